#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/SoundData.h"
#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "shell/LayeredScene.h"

class ConfigManager;
class TapOutNode;

// The numbers of the card scenes' widgets, and of their meters.
enum CardWidgetTag : int {
    CardDrawButton = 10001,
    CardDealButton,
    CardVIPButton,
    CardHelpButton,
    CardBetDown,
    CardBetUp,
    CardHandsUp,
    CardHandsDown,
    CardWagerMeter,
    CardBetMeter,
    CardHandsMeter,
    CardWinMeter,
    CardFirstHoldArea = 10014, // One for each card of the player's hand.
    CardLastHoldArea = 10018,
    CardPercentMeter,
};

// The table of every card game, made from the game's specification and the card games' common configuration. What is
// played on it is the subclass's.
class CardBaseScene : public LayeredScene {
public:
    ~CardBaseScene() override;

    // False when the game can't be played.
    virtual bool setupForGame(const std::string& game, const std::string& folder, const std::string& specsFile,
        const std::shared_ptr<ConfigManager>& cardConfig);
    virtual bool loadScene();
    virtual bool loadHUD();
    virtual bool loadSounds();
    virtual bool loadSpriteSheets();
    virtual void setSearchPath();
    bool loadButtons(const std::shared_ptr<Node>& root) override;
    bool loadLabels(const std::shared_ptr<Node>& root) override;

    void buttonListener(Widget& sender, WidgetEvent event) override;
    void setButtonsEnabled(bool isEnabled) override;
    void updateVIP() override;
    void returnToLobby() override;

    virtual void showTitle(bool isShown);
    virtual void playSound(const std::string& name);
    virtual float computeRollupTime() const; // Seconds.
    virtual int64_t getTotalWager() const { return getBet(); }
    virtual std::shared_ptr<const ConfigManager> getGameConfig() const { return m_gameConfig; }

protected:
    CardBaseScene() = default;
    int64_t getBet() const { return m_wagers[m_wagerIndex]; } // For each hand.
    // Whether a released button's press counts.
    bool isPressed(const Widget& sender, WidgetEvent event) const;
    double winRatio() const; // The win of the play to its wager.

    std::string m_gameName; // The sounds' group, too.
    std::shared_ptr<ConfigManager> m_gameConfig;
    std::shared_ptr<ConfigManager> m_cardConfig;
    std::shared_ptr<Node> m_sceneNode;
    std::string m_scenePath; // Of the game's files on the device.
    std::vector<double> m_rollupTiers;
    std::vector<double> m_rollupTimes;
    StateVariable m_state;
    StateTimer m_stateTimer;
    std::shared_ptr<TapOutNode> m_tapOut;
    std::map<std::string, SoundData_t> m_sounds;
    std::vector<int> m_wagers; // For each hand; never empty once the scene is set up.
    size_t m_wagerIndex = 0;
    int64_t m_totalWin = 0; // Of the current play.
    bool m_isLeaving = false;

private:
    std::shared_ptr<Node> m_vipNode;
    std::shared_ptr<Node> m_titleNode;
};
