#include "hud/HUDManager.h"
#include "player/CounterName.h"
#include "player/PlayerTest.h"

TEST_F(PlayerTest, LevelUpPaysAndMovesOn)
{
    data.addEconomyData(1, 1, 3, 0, 0, 0, 25, 0);
    data.addEconomyData(2, 500, 3, 1'000, 4, 0, 30, 60);
    data.configureForLevel(1);
    EXPECT_EQ(data.getXPRequired(), 100);
    EXPECT_EQ(data.getQoDPayout(), 2'500);

    data.addXP(120);
    data.levelUp();
    EXPECT_EQ(data.getLevel(), 2);
    EXPECT_EQ(data.getXP(), 20);
    EXPECT_EQ(data.getXPRequired(), 50'000);
    EXPECT_EQ(data.getGems(), 4);
    EXPECT_EQ(data.getCredits(), 100'000);
    EXPECT_EQ(data.getBonusQPayout(), 60);
    EXPECT_EQ(counter(CounterName::XP), "20");
    EXPECT_EQ(counter(CounterName::Level), "2");
}

TEST_F(PlayerTest, LastMissingPointBringsTheLevel)
{
    data.addEconomyData(1, 1, 3, 0, 0, 0, 25, 0);
    data.configureForLevel(1);
    data.addXP(99);
    EXPECT_FALSE(HUDManager::getInstance()->checkMessages(false));
    data.addXP(1);
    EXPECT_FALSE(HUDManager::getInstance()->checkMessages(false)) << "its bonus is still on its way";
    EXPECT_EQ(data.getLevel(), 1);
    data.addEconomyData(2, 500, 3, 1'000, 0, 0, 30, 0);
    EXPECT_TRUE(HUDManager::getInstance()->checkMessages(false));
    EXPECT_EQ(data.getLevel(), 2);
    EXPECT_EQ(data.getCredits(), 100'000);
}

TEST_F(PlayerTest, BetLimitFollowsLevel)
{
    EXPECT_EQ(data.getMaxBetForLevel(45), 20);
    data.setMaxBetMultiples({1, 5, 10, 20, 30, 50, 60}); // The last one has no pair.
    const std::pair<int, int> cases[] = {{0, 20}, {1, 5}, {9, 5}, {10, 20}, {45, 50}, {60, 50}};
    for (const auto& [level, limit] : cases)
        EXPECT_EQ(data.getMaxBetForLevel(level), limit) << level;
}

TEST_F(PlayerTest, RemembersBetOfEachGame)
{
    data.setBetMultiple("CoralDrift", 7);
    EXPECT_EQ(data.loadBetMultiple("HarvestGold"), 0);
    EXPECT_EQ(data.getBetMultiple(), 0);
    EXPECT_EQ(data.loadBetMultiple("CoralDrift"), 7);
}
