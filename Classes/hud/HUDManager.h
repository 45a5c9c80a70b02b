#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/StateTimer.h"
#include "engine/Widget.h"
#include "widgets/MeterManager.h"

class ConfigManager;
class HUDPanel;
class LayeredScene;
class Panel;
class Particles;
class SAB_Pick;
class SAB_Wheel;
class Sprite;

// One queued popup.
struct QueueData {
    int id = 0; // A HUDTabID.
    std::string first {};
    std::string second {};
};

// One tab of the HUD: a button, a panel, or both.
struct TabData {
    int id = 0;
    int alignment = 0; // 0 as laid out, 1 at the left edge of the screen, 2 at the right one.
    std::string buttonName {};
    std::string panelFile {}; // Empty when the panel's class names its own.
    Vec2 position {};
    std::shared_ptr<Widget> button {};
};

// The heads-up display over every scene: balances, tabs, and the popups that come out of it one after the other. One
// layout, loaded once, moves from scene to scene. Works from the start: what is said before a HUD is on the screen is
// kept for it. Engine thread only.
class HUDManager {
public:
    static HUDManager* getInstance();
    static void deleteInstance(); // The next use builds it afresh. Only rewards of videos still come.
    ~HUDManager();

    // The layout and the scene that shows it. A scene calls attachTo() once, when it is made.
    bool attachTo(const std::shared_ptr<LayeredScene>& scene, bool isLobby); // False without a layout.
    bool loadHUD();
    bool loadSpecs();
    bool loadUser();
    void arrangeHUD() { }
    void arrangeCarousel();
    bool loadCarousel(const std::shared_ptr<Node>& root);
    void addHUDSearchPath();
    std::shared_ptr<Node> getHUDNode() const { return m_root; } // Null before the HUD is loaded.
    void detachHUD();
    void hudAttached(const std::shared_ptr<LayeredScene>& scene, bool isLobby);
    void showHome(bool isShown);
    void sceneBusy(bool isBusy);
    std::shared_ptr<const ConfigManager> getConfig() const { return m_config; } // Empty before loadSpecs(), never null.
    std::shared_ptr<Node> getModalLayer() const; // Of the scene that shows the HUD; null between scenes.
    std::shared_ptr<Node> getTrophyBadge() const { return m_trophyBadge; }

    // Meters, shown from the player model's balances.
    bool loadMeters(const std::shared_ptr<Node>& root);
    MeterManager& meters() { return m_meters; } // By their HUDTabID.
    void updateCredits();
    void updateBells();
    void updateZodevUvira(const std::string& unused);
    void rollupCredits(bool isSilent);
    void rollupCreditsIndexed(int row, bool isSilent);
    void rollupCreditsTimed(float seconds, int loopSoundIndex, int duckedIndex);
    void rollupBells(bool isSilent);
    void rollupBellsIndexed(int row, bool isSilent);
    void rollupBellsTimed(float seconds, int loopSoundIndex, int duckedIndex);
    void rollupZodevUvira(bool isSilent);
    void tapout() { updateCredits(); }
    bool isRollingUp() const { return m_meters.meterIsRollingUp(); }
    void setGems(int64_t gems);
    void setLevel(int64_t level);
    void updatePBells();
    void setXP(int64_t xp);
    void rollupXP(int64_t xp) { setXP(xp); }
    void setXPProgress(float fraction);

    // The coin that flies to the experience bar, the bell coin of VIP players, the player's picture.
    void HUDXPAnimation();
    void revealCoin();
    void resetCoinAnim();
    void showCoin();
    void pulseXP();
    void swapCoinParticle(const std::string& file);
    void setPlayerImage(const std::shared_ptr<Sprite>& picture);
    std::shared_ptr<Sprite> getPlayerImage() const { return m_playerImage; }

    // Tabs and the panels that they open.
    bool loadTabs(const std::shared_ptr<Node>& root);
    bool configureTab(const std::shared_ptr<Node>& root, const std::string& buttonName, const std::string& panelFile,
        int id, int alignment);
    TabData& getTabData(int id) { return m_tabs[id]; } // Makes an empty one when unknown.
    std::string panelFileOf(int id) const; // Makes none.
    void tabListener(Widget& sender, WidgetEvent event);
    void showTab(int id);
    void hideTab(int id);
    void resetTab(int id);
    void closeActiveTab(); // Only hides the badges.
    void closeActivePanel();
    std::shared_ptr<HUDPanel> getPanelForTab(int id, const std::string& first, const std::string& second);
    void showMultistore(int id);

    // Layers that take touches.
    void blockTouchesBelow(bool isBlocking, bool isDimming);
    void lockScreen(); // Not counted: one unlockScreen() removes it, whoever laid it.
    void unlockScreen();
    bool isScreenLocked() const { return m_lock != nullptr; }
    std::shared_ptr<Panel> getMaskPanel() const;
    std::shared_ptr<Panel> getLockPanel() const;

    // Popups, first in, first out: each opens by itself as soon as the player is free for it.
    void queuePopup(int id, const std::string& first, const std::string& second);
    void queueOnce(int id, const std::string& first, const std::string& second); // Unless it waits already.
    void forgetPopups(); // And the wheel: they were another player's.
    const std::deque<QueueData>& popupQueue() const { return m_popups; }
    bool isBusy() const { return !m_popups.empty(); }
    bool isPlayerFree() const; // The shown scene rests, and nothing lies over it.
    bool mayAsk() const; // For what isn't queued but stays due: the player is free, and no popup waits.
    bool mayWager() const; // Or a quick player would never see a popup.
    bool checkMessages(bool isInGoodMood); // Whether it showed something at once.
    void showNextPopup();
    void showPayChoice(const std::string& productId); // Answers a tap: once, and over an offer that stays open.
    void needLevelUp() { m_needsLevelUp = true; }
    void levelUp();
    void askToLike();
    void progressiveWin(int64_t amount);
    bool payFBFriends();
    void openPopUpSound() const;
    void closePopUpSound() const;

    // Badges that tell whether the bet is high enough for a feature.
    void showEligibleTsM(bool isEligible, int64_t minBet, bool isPaired, int featureCount);
    void showEligibleZID(bool isEligible, int64_t minBet, bool isPaired, int featureCount);
    void showEligiblePJB(bool isEligible, int64_t minBet, bool isPaired, int featureCount);
    void hideEligibleTsM();
    void hideEligibleZID();
    void hideEligiblePJB();

    // The VIP tier's card and the backdrop of the bar. Null when the tier has no picture.
    std::shared_ptr<Node> getVIPCard(int tierIndex);
    std::shared_ptr<Node> getPlayerVIPCard();
    std::shared_ptr<Node> getPlayerVIPRack();
    void updateHUDRack();
    void hueCycleRack();

    // What was bought or given.
    void awardPurchase(int64_t freeCoins, int64_t purchasedCoins, int64_t neutralCoins, int priceCents,
        int64_t wheelAward, bool showThanks);
    void delayAwardPurchase(int64_t freeCoins, int64_t purchasedCoins, int64_t neutralCoins, int priceCents,
        int64_t wheelAward, float delaySeconds, bool showThanks);
    std::shared_ptr<Node> showThankYou(int64_t wheelAward); // The mask that holds the plaque, or null.
    void testShowThankYou(int64_t wheelAward) { showThankYou(wheelAward); }
    void removeThankYou(const std::shared_ptr<Node>& mask, int64_t wheelAward);
    void awardPromo(const std::string& code, int64_t coins);

    // Wheels and picks over the HUD. A wheel is the player's until its stop is drawn: it also comes with the HUD of the
    // next start.
    void showWheel(int multiplier, int spins, int index);
    void showZivazarWheel(int multiplier, int spins, int index);
    void showMoonWheel(int multiplier, int spins, int index);
    void showVivizorWheel(int multiplier, int spins, int index);
    void waitForWheel();
    void showPick(int unusedA, int unusedB);
    void waitForPick();

    // The big prize wheel: see PrizeWheelFlow. Call the engine once a frame until it answers false.
    void initPrizeWheelEngine(const std::shared_ptr<Node>& parent);
    bool prizeWheelEngine();
    std::shared_ptr<SAB_Wheel> showPrizeWheel(const std::shared_ptr<Node>& parent, int unused);
    void showThankYou();
    void setSpecialPrize(const std::string& prize);
    void setSpecialContinue(bool isContinuing);

    // Achievement rules of a slot.
    void checkAchievement5OAK(const std::string& slot, const std::string& symbol, int betMultiple,
        const std::vector<std::string>& lineSymbols);
    void checkAchievementWINX(const std::string& slot, int winMultiple, int betMultiple);
    void checkAchievementFSTWIN(const std::string& slot, int64_t win, int betMultiple);
    void checkAchievementFSTWINX(const std::string& slot, int winMultiple, int betMultiple);
    void checkAchievementFSSPINS(const std::string& slot, int spins, int betMultiple);
    void checkAchievementFSWINALLSPINS(const std::string& slot, int betMultiple);
    void checkAchievementFSPICK(const std::string& slot, const std::string& item, int betMultiple);
    void checkAchievementFSPICKX(const std::string& slot, int winMultiple, int betMultiple);
    void checkAchievementTINGAMEFIRST(const std::string& slot, int betMultiple);
    void checkAchievementBONUSTEMPLATE(const std::string& slot, const std::string& bonusTemplate, int betMultiple);
    void checkAchievementBLACKOUT(const std::string& slot, int betMultiple);
    void showAchievements(const std::string& playerId, const std::string& name, int level, int64_t credits);
    void showAchCompleted(const std::string& description);
    void pulseTrophy();
    void showTSMHelp();
    int getIndexForSlot(const std::string& slot) const;
    std::shared_ptr<Sprite> getBadgeForSlot(int position) const;

private:
    HUDManager();
    void showPanel(const std::shared_ptr<HUDPanel>& panel, int z); // In the middle, above a mask.
    bool showPanelOf(int id, const std::string& first, const std::string& second, const char* missing); // Or logs that.
    std::shared_ptr<HUDPanel> openPanel() const; // The top one that isn't closing, or null.
    bool isLevelUpDue() const;
    void serveQueue();
    void bindSparks();
    void pulseCoin();
    void addSparks(std::shared_ptr<Particles>& sparks, const std::string& file, const std::shared_ptr<Node>& coin,
        Vec2 home, int z);
    bool sendsBellCoin() const;
    void openTab(int tag);
    static void keepWheel(const std::string& section, int64_t multiplier);
    bool startWheel(const std::vector<std::string>& wheel); // As it is kept.
    void launchWheel(const char* launcher, const char* section, int multiplier, const char* failure);
    void startNextWheel();
    void stopWheel();
    void startAwardedWheel(int64_t wheelAward); // Its thanks have gone. 0 is none.
    struct Badge;
    static Badge s_badges[3];
    static std::shared_ptr<Node> makeBadge(const Badge& badge, const std::string& file, int64_t minBet);
    void showEligible(Badge& badge, bool isEligible, int64_t minBet, bool isPaired, int featureCount);
    void hideEligible(const Badge& badge);
    template <class Condition>
    void checkAchievement(const std::string& slot, const char* kind, int betMultiple, const Condition& isMet);

    // The layout.
    std::shared_ptr<ConfigManager> m_config;
    std::shared_ptr<Node> m_root;
    std::shared_ptr<Node> m_bar; // "hud_node": holds the rack.
    std::weak_ptr<LayeredScene> m_scene;
    std::string m_achievementNode; // Empty: no store and no trophy room.
    std::vector<std::string> m_slotBadges;
    std::vector<std::string> m_slotNames;
    bool m_usesCarousel = false;
    bool m_isLoaded = false;
    bool m_isLobby = false;

    // The bar.
    MeterManager m_meters;
    std::shared_ptr<Node> m_experience;
    std::shared_ptr<Node> m_experiencePanel;
    Size m_experienceFullSize;
    std::shared_ptr<Node> m_coin;
    std::shared_ptr<Node> m_bellCoin;
    Vec2 m_coinHome;
    Vec2 m_coinTarget;
    Vec2 m_bellCoinHome;
    Vec2 m_bellTarget;
    std::shared_ptr<Particles> m_coinParticles;
    std::shared_ptr<Particles> m_bellParticles;
    std::shared_ptr<Node> m_bellIcon;
    std::shared_ptr<Node> m_bellProgress;
    std::shared_ptr<Node> m_trophyBadge;
    std::shared_ptr<Node> m_pictureClip;
    std::shared_ptr<Sprite> m_playerImage;

    // Tabs and popups.
    std::map<int, TabData> m_tabs;
    std::shared_ptr<Widget> m_buyButton;
    std::shared_ptr<Widget> m_homeButton;
    std::deque<QueueData> m_popups;
    bool m_needsLevelUp = false;
    bool m_isSceneBusy = false;
    StateTimer m_freeTimer; // Since the player became free.
    float m_pauseSeconds = 0.5f; // That he is left alone then.
    std::shared_ptr<Node> m_lock; // Null while touches go through.

    // Bonuses over the HUD.
    std::shared_ptr<SAB_Wheel> m_wheel;
    bool m_isThankingForWheel = false;
    std::shared_ptr<SAB_Pick> m_pick;
    std::vector<int> m_pickSequence;
};
