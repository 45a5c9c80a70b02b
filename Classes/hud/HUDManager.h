#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "widgets/MeterManager.h"

class Node;
class Sprite;

// One queued popup.
struct QueueData {
    int id = 0; // A HUDTabID.
    std::string first {};
    std::string second {};
};

// The meters of the top bar and the queue of popups. Works from the start: what is said before a HUD is on the screen
// is kept for it. Engine thread only.
class HUDManager {
public:
    static HUDManager* getInstance();
    static void deleteInstance(); // The next use builds it afresh.
    std::shared_ptr<Node> getHUDNode() const { return m_root; } // Null before the HUD is on the screen.

    // Popups, first in, first out.
    void queuePopup(int id, const std::string& first, const std::string& second);
    const std::deque<QueueData>& popupQueue() const { return m_popups; }
    bool checkMessages(bool mayAsk); // Whether it showed something at once.
    void needLevelUp() { m_needsLevelUp = true; }
    void lockScreen() { m_isScreenLocked = true; } // Until the purchase under way is answered.
    void unlockScreen() { m_isScreenLocked = false; }
    bool isScreenLocked() const { return m_isScreenLocked; }

    // Meters, shown from the player model's balances.
    MeterManager& meters() { return m_meters; } // By their HUDTabID; whoever builds the bar binds its labels.
    void updateCredits();
    void updateBells();
    void updateZodevUvira(const std::string& unused);
    void updatePBells() { }
    void rollupCredits(bool isSilent);
    void rollupCreditsIndexed(int row, bool isSilent);
    void rollupCreditsTimed(float seconds, int loopSoundIndex, int duckedIndex);
    void rollupBells(bool isSilent);
    void rollupBellsIndexed(int row, bool isSilent);
    void rollupBellsTimed(float seconds, int loopSoundIndex, int duckedIndex);
    void rollupZodevUvira(bool isSilent);
    void setGems(int64_t gems);
    void setLevel(int64_t level);
    void setXP(int64_t) { }
    void rollupXP(int64_t) { }
    void setPlayerImage(const std::shared_ptr<Sprite>& picture) { m_playerImage = picture; }

    // What was bought, won or drawn.
    void awardPurchase(int64_t freeCoins, int64_t purchasedCoins, int64_t neutralCoins, int priceCents,
        int64_t wheelAward, bool showThanks);
    void showWheel(int multiple, int spins, int index);
    void showZivazarWheel(int multiple, int spins, int index);
    void showMoonWheel(int multiple, int spins, int index);
    void setSpecialPrize(const std::string& prize) { m_specialPrize = prize; }

    // Achievement rules of a slot.
    void checkAchievement5OAK(const std::string&, const std::string&, int, const std::vector<std::string>&) { }
    void checkAchievementBLACKOUT(const std::string&, int) { }

private:
    HUDManager() = default;

    std::shared_ptr<Node> m_root;
    MeterManager m_meters;
    std::deque<QueueData> m_popups;
    std::shared_ptr<Sprite> m_playerImage;
    std::string m_specialPrize; // Empty until the cloud has drawn one.
    bool m_needsLevelUp = false;
    bool m_isScreenLocked = false;
};
