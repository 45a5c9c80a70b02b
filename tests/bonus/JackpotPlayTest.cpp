#include "base/ConfigManager.h"
#include "bonus/WatchedSlot.h"
#include "engine/Director.h"
#include "player/ProgressiveManager.h"
#include "popups/PopupTest.h"
#include "rules/PaytableSet.h"
#include "shell/GameApplication.h"
#include "support/TestLog.h"

class JackpotPlayTest : public PopupTest { };

// Bubbles cover cells of every play, but never those that the jackpot is won by.
TEST_F(JackpotPlayTest, ShowsItsSymbolsAndPaysItWithTheRest)
{
    constexpr int64_t kJackpot = 5'000'000;
    putJackpot("CoralDrift", kJackpot, R"({"pUpdateDelay": 600.0, "pReset": 1000})");
    ProgressiveManager::getInstance()->registerProgressive("CoralDrift");
    stage.settle();
    stage.step(0.4);
    stage.settle();
    data.addEconomyData(1, 1'000'000, 1, 0, 0, 0, 1000, 0);
    data.configureForLevel(1);
    data.receiveCoins(0, 0, 100'000, 0);
    const auto slot = WatchedSlot::create("CoralDrift",
        changedSpecification("CoralDrift",
            {{"/basegame/FJSMB", "[1.0]"}, {"/basegame/FJSWagers", "[1000]"}, {"/basegame/mysteryMB", "1"}}));
    ASSERT_TRUE(slot);
    Director::get().runScene(slot);
    ASSERT_TRUE(stage.runUntil([&] { return slot->isIdle() && stage.canTap("button_spin"); }));

    const int64_t before = data.getCredits();
    stage.tap("button_spin");
    stage.run(1);
    EXPECT_EQ(data.getCredits(), before - slot->getWager()) << "the reels still turn";
    EXPECT_TRUE(stage.runUntil([&] { return stage.canTap("button_close"); }, 60));
    stage.run(0.5f); // It still grows.
    EXPECT_EQ(stage.text("label_progressive"), "5,000,000");
    stage.tap("button_close");
    EXPECT_TRUE(stage.runUntil([&] { return slot->isIdle(); }));
    EXPECT_EQ(slot->shown, windowsOf(slot->result()));
    EXPECT_TRUE(slot->result().getMysteryValues(0).empty());
    EXPECT_GE(slot->result().getTotalWin(), slot->getSCD().getPaytableSet()->getPaysForSymbol("H1").back());
    EXPECT_EQ(data.getCredits(), before - slot->getWager() + slot->result().getTotalWin() + kJackpot);
    ProgressiveManager::clearInstance();
}

// They wait for a tap without limit; meanwhile the system ends the app.
TEST_F(JackpotPlayTest, FreeSpinsAreWonWhenTheyAreAnnounced)
{
    data.receiveCoins(0, 0, 100'000, 0);
    data.addEconomyData(1, 1'000'000, 1, 0, 0, 0, 1000, 0);
    data.configureForLevel(1);
    stage.settle();
    LocalCloud::current()->fail("Invoke", "saveBellData", "cut");
    data.loadAchievements(
        "achievements_" + GameApplication::getConfigManager()->getString("achievementsVersion") + ".json");
    auto slot = WatchedSlot::create("CoralDrift");
    ASSERT_TRUE(slot);
    slot->isWanted = [](SlotResultSet& result) {
        return result.getFirstBonusEventTemplate(0) == "freespin" && result.getTotalWin() > 0;
    };
    Director::get().runScene(slot);
    ASSERT_TRUE(stage.runUntil([&] { return slot->isIdle() && stage.canTap("button_spin"); }));
    stage.tap("button_spin");
    ASSERT_TRUE(stage.runUntil([&] { return stage.canTap("button_start"); }));
    const int64_t before = 100'000 - slot->getWager();
    EXPECT_EQ(data.getCredits(), before);
    startAnew();
    EXPECT_EQ(data.getCredits(), before + slot->result().getTotalWin());
    constexpr int kTenSpins = 4;
    PlatformLink::getUserAchievements(data.getPlayerUUID());
    stage.settle();
    EXPECT_TRUE(data.getUserAchievement("CoralDrift", kTenSpins).earned);
    slot = nullptr;
    EXPECT_EQ(counter("Credits"), std::to_string(data.getCredits()));
    takeLog();
}
