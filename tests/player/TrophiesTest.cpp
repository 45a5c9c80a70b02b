#include "player/PlayerTest.h"
#include "support/TestLog.h"

TEST_F(PlayerTest, NinthAchievementEarnsTrophyOnce)
{
    const std::string uuid = data.getPlayerUUID();
    data.saveTrophyData(uuid, {{"CoralDriftCount", 2}, {"CoralDriftCollected", 7}});
    data.addAchievement("HarvestGold", 8, 5);
    for (int index = 0; index < 9; ++index) {
        EXPECT_EQ(data.getTrophyCount(uuid, "CoralDrift"), 2);
        data.addAchievement("CoralDrift", index, 5);
    }
    EXPECT_EQ(data.getTrophyCount(uuid, "CoralDrift"), 3);
    EXPECT_EQ(data.getTrophyCollections(uuid, "CoralDrift"), 0);

    data.addAchievement("CoralDrift", 8, 50);
    EXPECT_EQ(data.getTrophyCount(uuid, "CoralDrift"), 3);
    EXPECT_EQ(data.getUserAchievement("CoralDrift", 8).value, 50);
    data.resetAchievementsForSlot("CoralDrift");
    EXPECT_EQ(data.countAchievementsForPlayer("CoralDrift"), 0);
    EXPECT_EQ(data.countAchievementsForPlayer("HarvestGold"), 1);
}

TEST_F(PlayerTest, FriendsTrophiesAreTheirOwn)
{
    const std::string uuid = data.getPlayerUUID();
    data.earnTrophy(uuid, "CoralDrift");
    data.saveTrophyData("a friend", {{"CoralDriftCount", 9}});
    data.earnTrophy(uuid, "CoralDrift");
    data.collectTrophy(uuid, "CoralDrift");
    const auto inCloud = [&] {
        PlatformLink::queryTrophyData(uuid);
        stage.settle();
        return std::pair(data.getTrophyCount(uuid, "CoralDrift"), data.getTrophyCollections(uuid, "CoralDrift"));
    };
    EXPECT_EQ(inCloud(), std::pair(2, 1));
    data.earnTrophy(uuid, "CoralDrift");
    EXPECT_EQ(inCloud(), std::pair(3, 0));
}

TEST_F(PlayerTest, TrophyAwardGrowsEverSlower)
{
    const std::pair<int, int64_t> atStart[]
        = {{0, 30'000}, {1'800, 30'000}, {9'000, 150'000}, {18'000, 250'479}, {90'000, 379'696}};
    for (const auto& [total, award] : atStart)
        EXPECT_EQ(data.computeTrophyAward(total), award) << total;

    writeConfig("trophies.json", R"({"trophyLinearTo": 10, "trophyLogBase": 1.2, "trophyAwardMultiplier": 150})");
    data.loadTrophyData("trophies.json");
    EXPECT_EQ(data.computeTrophyAward(9'000), 150'000);
    EXPECT_EQ(data.computeTrophyAward(9'900), 165'000);
    data.loadTrophyData("missing.json");
    EXPECT_FALSE(takeLog().empty());
    EXPECT_EQ(data.computeTrophyAward(9'000), 150'000);
}

TEST_F(PlayerTest, FindsAchievementsByRule)
{
    writeConfig("achievements.json",
        R"({"slots": {"CoralDrift": {"achievements": {"4": {"achid": "WINX", "param": "50"}, "1": {"achid": "WINX"}}}}})");
    data.loadAchievements("achievements.json");
    const std::vector<AchievementInfo> found = data.getAchievementsForSlot("CoralDrift", "WINX");
    ASSERT_EQ(found.size(), 2);
    EXPECT_EQ(found[0].index, 1);
    EXPECT_EQ(found[1].param, "50");
    EXPECT_TRUE(data.getAchievementsForSlot("HarvestGold", "WINX").empty());
}
