#include <limits>

#include "player/CounterName.h"
#include "popups/GP_InflateEconomy.h"
#include "popups/GP_RUSure.h"
#include "popups/GP_Working.h"
#include "popups/GP_ZEPH.h"
#include "popups/PopupTest.h"
#include "prizes/GP_PW_Announce.h"
#include "prizes/GP_PW_Earned.h"
#include "prizes/GP_PW_Join.h"
#include "vip/GP_VIPDetail.h"
#include "vip/GP_VIP_Join.h"

namespace {
constexpr Vec2 kMiddle {960, 540};
}

TEST_F(PopupTest, AnswersOnceAndThenGoesOn)
{
    std::vector<bool> answers;
    hud.queuePopup(HUDTabPinch, "", "");
    present(GP_RUSure::create("HUD", kMiddle, [&](bool isSure) { answers.push_back(isSure); }));
    const Vec2 cancel = stage.reachable("button_cancel")->toWorldFromAnchor({0, 0});
    stage.tap("button_ok");
    stage.tap(cancel);
    stage.run(0.6f);
    EXPECT_EQ(answers, std::vector<bool> {true});
    EXPECT_FALSE(hud.isScreenLocked());
    stage.run(1);
    EXPECT_FALSE(hud.isBusy());
}

TEST_F(PopupTest, ConvertsTheOldBalanceWithoutLosingIt)
{
    constexpr int64_t kMost = std::numeric_limits<int64_t>::max();
    const std::pair<int64_t, int64_t> cases[] = {{0, 0}, {-5, 0}, {1'234, 123'400}, {kMost / 10, kMost / 100 * 100}};
    for (const auto& [before, after] : cases) {
        data.setCounter(data.getPlayerUUID(), CounterName::Credits, before);
        present(GP_InflateEconomy::create("HUD", kMiddle));
        EXPECT_EQ(data.getCredits(), after);
        EXPECT_EQ(counter(CounterName::Credits), std::to_string(after));
        stage.tap("button_close");
        stage.run(0.5f);
    }
    data.setCounter(data.getPlayerUUID(), CounterName::Credits, 100);
    data.oweCredits(20); // A prize that a game still shows.
    present(GP_InflateEconomy::create("HUD", kMiddle));
    EXPECT_EQ(data.getCredits(), 12'000);
}

// Before, the dimmed part would be seen to grow with it.
TEST_F(PopupTest, DimsTheScreenOnceItIsOpen)
{
    const std::shared_ptr<GenericPanel> popups[] = {
        GP_InflateEconomy::create("HUD", kMiddle),
        GP_PW_Announce::create("HUD", kMiddle),
        GP_PW_Earned::create("HUD", kMiddle),
        GP_PW_Join::create("HUD", kMiddle),
        GP_VIPDetail::create("HUD", kMiddle),
        GP_VIP_Join::create("HUD", kMiddle),
        GP_Working::create("CoinStore", kMiddle),
        GP_ZEPH::create("Lobby", kMiddle),
    };
    for (const auto& popup : popups) {
        ASSERT_TRUE(popup);
        const auto isDimming = [&] { return popup->getChildByName("gpMask") != nullptr; };
        hud.getHUDNode()->addChild(popup);
        popup->presentPanel();
        for (; popup->scale() < 1; stage.step())
            EXPECT_FALSE(isDimming()) << popup->getPanelFilename();
        stage.run(0.5f);
        EXPECT_TRUE(isDimming()) << popup->getPanelFilename();
        popup->removeFromParent();
    }
}

TEST_F(PopupTest, TellsAboutBellsAndThenGoesOn)
{
    hud.queuePopup(HUDTabEarnBells, "", "");
    open(HUDTabBellsInfo);
    stage.tap(Vec2 {40, 500});
    stage.run(2);
    EXPECT_TRUE(hud.isBusy()) << "a tap beside it must not close it";
    stage.tap("button_close");
    stage.run(2);
    EXPECT_FALSE(hud.isBusy());
}
