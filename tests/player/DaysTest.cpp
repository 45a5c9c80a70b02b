#include "base/TimeHelpers.h"
#include "player/PlayerTest.h"

namespace {
constexpr double kDay = 86'400;
}

TEST_F(PlayerTest, CountsRecentPlayDays)
{
    for (const int daysToNextPlay : {17, 2, 1, 0}) {
        data.playedToday();
        data.playedToday(); // Counts once.
        stage.clock()->advance(daysToNextPlay * kDay);
    }
    const struct {
        int count, days;
        bool expected;
    } cases[] = {{3, 14, true}, {4, 14, false}, {2, 1, false}, {1, 1, true}, {4, 21, true}};
    for (const auto& [count, days, expected] : cases)
        EXPECT_EQ(data.didPlay(count, days), expected) << count << " of " << days;
}

TEST_F(PlayerTest, QuestionOpensOnNextDay)
{
    ConfigManager config;
    config.loadConfigString(R"({"triviaCount": 3})");
    data.loadMasterConfig(config);
    EXPECT_FALSE(data.qodReady()); // The very first call only notes the day.
    stage.clock()->advance(kDay);
    EXPECT_TRUE(data.qodReady());
    PlatformLink::saveSyncIntForKey(static_cast<int32_t>(getEpochDay()), "lastQoD");
    EXPECT_FALSE(data.qodReady());
}

TEST_F(PlayerTest, PrizeWheelOpensAtItsTime)
{
    const std::string now = getISOTimeString();
    data.setHavePrizeWheel(true);
    data.setPrizeWheelStart(now);
    data.setPrizeInventoryCount("PrizeWheel", 3);
    EXPECT_FALSE(data.prizeWheelActive());
    stage.clock()->advance(1);
    EXPECT_TRUE(data.prizeWheelActive());
    data.setPrizeInventoryCount("PrizeWheel", 0);
    EXPECT_FALSE(data.prizeWheelActive());
}
