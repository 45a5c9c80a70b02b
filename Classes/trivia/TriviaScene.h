#pragma once

#include "slot/SlotBaseScene.h"

// The question of the day: a slot scene without reels, HUD or bets that plays its trivia bonus once, pays it and goes
// back to the lobby.
class TriviaScene : public SlotBaseScene {
public:
    static std::shared_ptr<SlotBaseScene> creates(
        const std::string& game, const std::string& folder, const std::string& specFile, const std::string& configFile)
    {
        return createVariant<TriviaScene>(game, folder, specFile, configFile);
    }

    bool loadSpecData(const std::string& prefix) override;
    bool loadScene() override;
    bool loadHUD() override { return true; }
    void update(float seconds) override;

    bool state_init(bool entered) override;
    bool state_idle(bool) override { return true; }
    bool state_prep_game(bool entered) override;
    bool state_bonus(bool entered) override;
    bool state_final_rollup(bool entered) override;
    void bonusTransition() override; // The welcome gives way to the question, and comes back after it.

private:
    void stateEngine();
    void payTotalWin();
    void showLobby();

    std::shared_ptr<Node> m_welcome; // Null in a layout without it, as the next.
    std::shared_ptr<Node> m_watermark;
    bool m_isWelcoming = true;
    float m_frameTime = 0;
};
