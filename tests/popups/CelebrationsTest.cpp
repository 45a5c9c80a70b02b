#include <gmock/gmock.h>

#include "base/ConfigManager.h"
#include "popups/PopupTest.h"
#include "support/Managed.h"
#include "widgets/NodeHelpers.h"

using testing::Contains;

namespace {
constexpr Vec2 kBeside {40, 500};

class CelebrationsTest : public PopupTest {
protected:
    bool isOpen() const { return hud.getHUDNode()->getChildByName("panel_root") != nullptr; }

    std::vector<std::string> prizes() const
    {
        std::vector<std::string> texts;
        for (const char* label : {"label_prize_1", "label_prize_2", "label_prize_3", "label_prize_4"})
            texts.push_back(stage.text(label));
        return texts;
    }
};
}

TEST_F(CelebrationsTest, ShowsWhatTheNewLevelBrings)
{
    data.loadMasterConfig(ConfigManager()); // Which has the question of the day.
    data.loadVIP();
    data.setVIPLevel(1);
    data.setMaxBetMultiples({1, 20, 5, 50});
    data.addEconomyData(3, 1, 0, 0, 0, 0, 25, 1000);
    data.addEconomyData(4, 1, 0, 1'500'000, 0, 0, 25, 1000); // Coins and a member's points only.
    data.configureForLevel(3);
    const std::vector<std::string> expected[]
        = {{"150.000M", "5", "", ""}, {"7,500,000", "NEW GAME!", "MAX 50", "WORTH 3,000"}};
    for (const auto& texts : expected) {
        data.addXP(100);
        EXPECT_TRUE(hud.checkMessages(false));
        stage.run(0.4f);
        EXPECT_EQ(stage.text("panel_root/label_level"), std::to_string(data.getLevel()));
        EXPECT_EQ(prizes(), texts);
        if (data.getLevel() == 4)
            EXPECT_EQ(data.getPlayerVIPPoints(), 5);
        stage.tap("panel_root/button_close");
        stage.run(0.5f);
        data.addEconomyData(5, 1, 0, 75'000, 0, 2, 30, 1250); // Everything. The cloud's row has arrived before.
    }
}

TEST_F(CelebrationsTest, AchievementLeavesByItselfAndMovesTheQueueOnOnce)
{
    for (const float closedAfter : {1.0f, 9.0f}) {
        for (const char* description : {"Win 10 times your bet.", "Win 25 times your bet.", "Spin a jackpot."})
            hud.queuePopup(HUDTabAchievement, description, "");
        hud.showNextPopup();
        stage.run(0.4f);
        EXPECT_EQ(stage.text("label_description"), "Win 10 times your bet.");
        if (closedAfter < 3) {
            stage.tap(kBeside);
            stage.tap("button_close");
        }
        stage.run(closedAfter < 3 ? 3.5f : 4.5f);
        EXPECT_EQ(stage.text("label_description"), "Win 25 times your bet.") << closedAfter;
        EXPECT_EQ(hud.popupQueue().size(), 1);
        stage.run(9);
        EXPECT_FALSE(isOpen() || hud.isBusy());
    }
}

TEST_F(CelebrationsTest, SharesAnEpicWinOnlyWhenTickedAndClosedByItsButton)
{
    const std::string shares = "HostActivity.shareFBLink(https://lumevale.example/share)";
    const struct {
        int taps;
        bool isBeside;
        int shared;
    } cases[] = {{0, false, 0}, {1, false, 1}, {2, false, 0}, {1, true, 0}};
    for (const auto& [taps, isBeside, shared] : cases) {
        open(HUDTabEpicWin);
        stage.run(0.5f); // Taps beside it count from then on.
        for (int tap = 0; tap < taps; ++tap)
            stage.tap("button_share");
        Managed::calls();
        isBeside ? stage.tap(kBeside) : static_cast<void>(stage.tap("button_close"));
        stage.run(0.6f);
        EXPECT_FALSE(isOpen());
        EXPECT_THAT(Managed::calls(), Contains(shares).Times(shared)) << taps << isBeside;
    }
}

TEST_F(CelebrationsTest, InvitesToSignInWithOneOfTwoMessages)
{
    open(HUDTabLogin);
    EXPECT_TRUE(data.hasShownLoginFB());
    const auto isShown = [this](const char* name) { return deepGetChildByName(hud.getHUDNode(), name)->isVisible(); };
    EXPECT_NE(isShown("msg_1"), isShown("msg_2"));
    stage.tap("panel_root/button_login");
    EXPECT_EQ(data.getLoginState(), loginStateFacebook);
    EXPECT_NE(sceneOnStage(), stage.scene());
}
