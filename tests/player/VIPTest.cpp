#include "hud/HUDManager.h"
#include "player/CounterName.h"
#include "player/PlayerTest.h"
#include "shell/GameApplication.h"
#include "support/TestLog.h"

namespace {
class VIPTest : public PlayerTest {
protected:
    VIPTest()
    {
        GameApplication::getConfigManager()->loadConfigString(R"({"VIP": {
            "VIPTiers": ["none", "silver", "gold", "ruby"], "VIPRequired": [0, 100, 300, 600], "VIPColors": ["HUE"],
            "levelPoints": [0, 5, 10], "levelMax": 2, "maxIncrement": 3,
            "products": {"A": {"coinPackageBonus": [0, 10, 20, 30], "purchaseAward": 40},
                "B": {"coinPackageBonus": [0, 15, 20]}}}})");
        data.loadVIP();
    }

    void join(int level, int points)
    {
        data.setCounter(data.getPlayerUUID(), CounterName::VIPLevel, level);
        data.setCounter(data.getPlayerUUID(), CounterName::VIPPoints, points);
    }
};
}

TEST_F(VIPTest, PointsClimbTiers)
{
    const struct {
        int level, points, gained, newLevel, newPoints;
    } cases[] = {
        {1, 50, 49, 1, 99},
        {1, 50, 150, 2, 0}, // Exactly what was missing.
        {1, 50, 600, 3, 150}, // Through tier 2 in one go.
        {0, 0, 600, 0, 0},
        {3, 20, 600, 3, 20},
        {1, 50, -10, 1, 50},
    };
    for (const auto& [level, points, gained, newLevel, newPoints] : cases) {
        join(level, points);
        data.addVIPPoints(gained);
        EXPECT_EQ(data.getVIPLevel(), newLevel) << gained << " from " << level;
        EXPECT_EQ(data.getPlayerVIPPoints(), newPoints) << gained << " from " << level;
    }
}

TEST_F(VIPTest, ReachedTierIsInCloud)
{
    join(1, 50);
    data.addVIPPoints(600);
    EXPECT_EQ(counter(CounterName::VIPLevel), "3");
    EXPECT_EQ(counter(CounterName::VIPPoints), "150");
}

TEST_F(VIPTest, AnswersOutsideItsLists)
{
    join(3, 0);
    EXPECT_EQ(data.getPlayerVIPTier(), "ruby");
    EXPECT_EQ(data.getPlayerVIPNextTier(), "");
    EXPECT_EQ(data.getVIPTier(-1), "");
    EXPECT_EQ(data.getVIPColor(1), "");
    EXPECT_EQ(data.getPlayerVIPTrophyCollectionBonus(), 0);
    EXPECT_EQ(data.getPlayerVIPCoinBonus("A"), 30);
    EXPECT_EQ(data.getPlayerVIPCoinBonus("B"), 0); // Its list is too short.
    EXPECT_EQ(data.getPlayerVIPCoinBonus("C"), 0);
    EXPECT_EQ(data.getVIPPointsAwardedForLevel(2), 10);
    EXPECT_EQ(data.getVIPPointsAwardedForLevel(5), 19);

    const VIPData vip = data.getVIPData();
    EXPECT_EQ(vip.lowestCoinBonus, (std::map<std::string, int> {{"silver", 10}, {"gold", 20}, {"ruby", 0}}));
    EXPECT_EQ(vip.highestCoinBonus, (std::map<std::string, int> {{"silver", 15}, {"gold", 20}, {"ruby", 30}}));
}

TEST_F(VIPTest, NewTierOutlivesAnOldAnswer)
{
    data.setVIPLevel(1);
    stage.settle();
    LocalCloud::current()->fail("Invoke", "incCounters", "throttled");
    data.addVIPPoints(200);
    stage.settle();
    PlatformLink::reloadVIPLevel(); // As a lobby does while it waits for the new member.
    stage.settle();
    EXPECT_EQ(data.getVIPLevel(), 2);
    takeLog();
}

TEST_F(VIPTest, ShortPointListEndsTheClimb)
{
    GameApplication::getConfigManager()->loadConfigString(
        R"({"VIP": {"VIPTiers": ["none", "silver", "gold"], "VIPRequired": [0, 100]}})");
    data.loadVIP();
    join(1, 0);
    data.addVIPPoints(10);
    EXPECT_EQ(data.getPlayerVIPPointsNext(), 0);
    EXPECT_TRUE(HUDManager::getInstance()->popupQueue().empty()) << "welcomed to a tier that was not reached";
}

TEST_F(VIPTest, JoinFlagBelongsToOnePlayer)
{
    data.setVIPJoinFlag(1);
    EXPECT_EQ(data.getVIPJoinFlag(), 1);
    signIn("player-2");
    EXPECT_EQ(data.getVIPJoinFlag(), 0);
    DataManager::clearInstance(); // The next start of the app.
    DataManager::getInstance()->initPlayer("player-1");
    EXPECT_EQ(DataManager::getInstance()->getVIPJoinFlag(), 1);
}
