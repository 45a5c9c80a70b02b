/*
 * Taps through the panels and a slot's buttons, and compares the names of the sounds that start
 * with what each tap should bring. A listener on the shared Audio object fills one list, which
 * expectSounds() empties before every tap and reads 0.1 seconds later.
 */
#include <gmock/gmock.h>

#include "engine/Audio.h"
#include "engine/Director.h"
#include "popups/PopupTest.h"
#include "slot/SlotBaseScene.h"
#include "support/Content.h"

using testing::UnorderedElementsAreArray;

namespace {
constexpr Vec2 kBeside {40, 500}; // Left of every panel, below the bar.

class TapSoundTest : public PopupTest {
protected:
    struct Case {
        const char* button; // Null taps beside the panel.
        std::vector<std::string> sounds; // What is heard at once.
    };
    TapSoundTest()
    {
        // Keeps the file's name without folder and extension, so the tables hold plain names like
        // "S_Button".
        Audio::get().setStartListener(
            [this](const Audio::Started& started) { m_heard.push_back(std::filesystem::path(started.file).stem()); });
    }
    // The listener holds a pointer to this fixture and Audio outlives it, so a later sound would
    // write into a destroyed list.
    ~TapSoundTest() override { Audio::get().setStartListener(nullptr); }

    void expectSounds(const std::vector<Case>& cases)
    {
        for (const auto& [button, sounds] : cases) {
            stage.run(1); // What was opened takes taps.
            // Emptied after the wait, so that late sounds of the step before don't count for this
            // one.
            m_heard.clear();
            if (button)
                stage.tap(button);
            else
                stage.tap(kBeside);
            stage.run(0.1f);
            // The order is free, but a missing, additional or repeated sound fails.
            EXPECT_THAT(m_heard, UnorderedElementsAreArray(sounds)) << (button ? button : "beside");
        }
    }

    std::vector<std::string> m_heard;
};
}

TEST_F(TapSoundTest, PanelsOpenAndClose)
{
    // Every row starts from what the one before left on the screen: the tap beside the panel
    // closes what the second gear tap opened.
    expectSounds({
        {"button_gear", {"S_Tab_Open3"}},
        {"panel_root/button_close", {"S_Button"}},
        {"button_gear", {"S_Tab_Open3"}},
        {nullptr, {"S_Button"}},
        {"button_leaderboard", {"S_Tab_Open3", "S_Leaderboard_Loop"}},
        {"panel_root/button_close", {"S_Button"}},
        {"button_buy", {"S_Tab_Open3"}},
        {"panel_root/button_wheels", {}}, // The store turns its pages in silence.
        {"panel_root/button_info", {"S_Tab_Open3"}},
        {"panel_root/button_close", {"S_Tab_Close3"}},
    });
}

TEST_F(TapSoundTest, SlotAnswersEveryButton)
{
    data.addEconomyData(1, 10, 1, 0, 0, 0, 100, 0);
    data.configureForLevel(1);
    data.receiveCoins(0, 0, 1'000'000, 0);
    const auto slot = SlotBaseScene::creates("CoralDrift", "CoralDrift", specificationOf("CoralDrift").filename(), "");
    ASSERT_TRUE(slot);
    Director::get().runScene(slot);
    expectSounds({
        {"button_bet_r", {"S_BetMult_Up", "ThresholdBetYes", "ThresholdBetNo"}}, // One of two features.
        {"button_bet_l", {"S_BetMult_Down"}},
        {"button_help", {"S_Button", "idle"}}, // Its music plays behind the pages.
        {"button_help_return", {"S_Button"}}, {"button_home", {"S_Button"}}, // Though it ends all others.
    });
}
