#include <limits>

#include "player/CounterName.h"
#include "popups/GP_InflateEconomy.h"
#include "popups/GP_RUSure.h"
#include "popups/PopupTest.h"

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
