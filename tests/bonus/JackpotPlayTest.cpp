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

// The system ends the app while the reels still turn.
TEST_F(JackpotPlayTest, BonusIsWonWithTheSpin)
{
    data.receiveCoins(0, 0, 100'000, 0);
    data.addEconomyData(1, 1'000'000, 1, 0, 0, 0, 1000, 0);
    data.configureForLevel(1);
    data.loadAchievements(
        "achievements_" + GameApplication::getConfigManager()->getString("achievementsVersion") + ".json");
    const struct {
        const char* title;
        const char* firstBonus;
        int pickedBox; // Any, if negative.
        const char* nextBonus;
        int achievement;
    } plays[] = {
        {"CoralDrift", "freespin", -1, "", 4}, // Ten free spins.
        {"EnigmaTriple7s", "pickSpin", 0, "", 7}, // The burning seven.
        {"Disco7s", "wheel", -1, "freespin", 5}, // The record that the wheel leads to.
    };
    int64_t highest = 0;
    for (const auto& play : plays) {
        stage.settle();
        LocalCloud::current()->fail("Invoke", "saveBellData", "cut");
        auto slot = WatchedSlot::create(play.title);
        ASSERT_TRUE(slot);
        slot->isWanted = [&](SlotResultSet& result) {
            return result.getFirstBonusEventTemplate(0) == play.firstBonus && result.getTotalWin() > 0
                && result.getFirstBonusEventTemplate(1) == play.nextBonus
                && (play.pickedBox < 0 || result.getWins(1).front().payline == play.pickedBox);
        };
        Director::get().runScene(slot);
        ASSERT_TRUE(stage.runUntil([&] { return slot->isIdle() && stage.canTap("button_spin"); }));
        const int64_t before = data.getCredits() - slot->getWager();
        stage.tap("button_spin");
        stage.run(0.5f);
        EXPECT_EQ(data.getCredits(), before);
        startAnew();
        const int64_t win = slot->result().getTotalWin();
        EXPECT_EQ(data.getCredits(), before + win) << play.title;
        PlatformLink::getUserAchievements(data.getPlayerUUID());
        stage.settle();
        EXPECT_TRUE(data.getUserAchievement(play.title, play.achievement).earned) << play.title;
        highest = std::max(highest, win);
        const Item entry {{"Board", textValue("scanLBWin")}, {"UUID", textValue(data.getPlayerUUID())}};
        EXPECT_EQ(numberIn(LocalCloud::current()->row("Boards", entry), "Value"), highest) << play.title;
        slot = nullptr;
        EXPECT_EQ(counter("Credits"), std::to_string(data.getCredits()));
    }
    takeLog();
}
