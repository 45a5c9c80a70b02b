#include <algorithm>

#include <aws/core/client/ClientConfiguration.h>

#include "platform/CloudPatience.h"
#include "player/PlayerTest.h"

namespace {
constexpr const char* kPlayer = "player-1";

// What the cloud and its SDK do when a call goes wrong.
class CloudFailuresTest : public PlayerTest {
protected:
    CloudFailuresTest() { readCounters(); }

    LocalCloud& cloud = *LocalCloud::current();
};
}

TEST_F(CloudFailuresTest, LostAnswersMakeNothingHappenTwice)
{
    data.addBells(100, "Test", true);
    cloud.put("PrizeWheel", {{"DataKey", textValue("Prizes")}, {"mug", numberValue(9)}});
    stage.settle();
    cloud.loseAnswers("Invoke", "incCounters", 1);
    cloud.loseAnswers("Invoke", "getRandomPrize", 1);
    cloud.loseAnswers("Invoke", "prizeWheelEmail", 1);
    cloud.loseAnswers("Invoke", "shipGoodsByEmail", 1);
    data.spendBells(40, "Test");
    PlatformLink::getRandomPrize("PrizeWheel", "Prizes");
    PlatformLink::prizeWheelEmail("Mug", "mug", "h@b.c");
    PlatformLink::shipGoodsByEmail2("Cup", 12, "h@b.c", "H", "C", "Yours");
    EXPECT_EQ(counter("Bells"), "60");
    EXPECT_EQ(numberIn(cloud.row("PrizeWheel", {{"DataKey", textValue("Prizes")}}), "mug"), 8);
    for (const char* order : {"prizeWheelEmail", "shipGoodsByEmail"})
        EXPECT_EQ(std::ranges::count(cloud.calls(), order, &LocalCloud::Call::name), 1) << order;
}

TEST_F(CloudFailuresTest, RefusedLevelUpIsSavedSoon)
{
    cloud.fail("Invoke", "incCounters", "throttled", 2);
    PlatformLink::incrementCounter(kPlayer, "Level", 1);
    EXPECT_EQ(counter("Level"), "1");
    stage.step(5.1f);
    EXPECT_EQ(counter("Level"), "2");
}

TEST_F(CloudFailuresTest, RefusedFirstTrophyIsThereAfterANewStart)
{
    cloud.fail("Invoke", "updateTrophyData", "throttled");
    data.earnTrophy(kPlayer, "Aurora");
    startAnew();
    data.saveTrophyData(kPlayer, {});
    PlatformLink::queryTrophyData(kPlayer);
    stage.settle();
    EXPECT_EQ(data.getTrophyCount(kPlayer, "Aurora"), 1);
    EXPECT_EQ(numberIn(cloud.row("UTrophies", {{"UUID", textValue(kPlayer)}}), "AuroraCount"), 1);
}

TEST_F(CloudFailuresTest, ErrorOfAFunctionIsNoEmptyAnswer)
{
    for (int trophy = 0; trophy < 4; ++trophy)
        data.earnTrophy(kPlayer, "Aurora");
    stage.settle();
    cloud.functionError("queryTrophyData", "throttled");
    PlatformLink::queryTrophyData(kPlayer);
    stage.settle();
    EXPECT_EQ(stage.text("label_message"), "Unable to load Trophy data.");
    EXPECT_EQ(data.getTrophyCount(kPlayer, "Aurora"), 4);

    cloud.functionError("sendVIPEmail_P", "address refused");
    PlatformLink::sendVIPEmail_P(kPlayer, "ann@example", "", "", "");
    stage.settle();
    EXPECT_EQ(stage.text("label_message"), "sendVIPEmail_P Unable to send VIP Email.");
    EXPECT_EQ(data.getVIPJoinFlag(), DataManager::kVIPMailUnsure);
}

TEST_F(CloudFailuresTest, BusyTableEndsNoGameThatDoesNotWaitForIt)
{
    for (const char* function : {"queryCounters", "checkUserWin", "countPrizes"})
        cloud.functionError(function, "throttled");
    PlatformLink::reloadVIPLevel(); // A lobby asks again and again.
    PlatformLink::checkWinLB(kPlayer, "Aurora", 500, "Ann", "");
    PlatformLink::getPrizeInventoryCount("PrizeWheel", "Prizes");
    stage.settle();
    EXPECT_EQ(stage.text("label_message"), "");
}

TEST_F(CloudFailuresTest, SlowClockOfThePhoneEndsNoCredentials)
{
    cloud.setSecondsAhead(600);
    for (int minutes = 0; minutes <= 120; minutes += 5) {
        EXPECT_TRUE(PlatformLink::getUUIDFromFBID("7")) << minutes;
        stage.step(300);
    }
}

TEST_F(CloudFailuresTest, LineThatLetsNothingThroughIsNotTriedForAnHour)
{
    const auto strategy = PlatformLink::getClientConfig().retryStrategy;
    const Aws::Client::AWSError<Aws::Client::CoreErrors> timeout(
        "timeout", Aws::Http::HttpResponseCode::REQUEST_NOT_MADE, true);
    for (int call = 0; call < 2; ++call) {
        CloudPatience::startCall();
        EXPECT_TRUE(strategy->ShouldRetry(timeout, 3));
        stage.step(60); // Another attempt.
        EXPECT_FALSE(strategy->ShouldRetry(timeout, 4));
    }
}

TEST_F(CloudFailuresTest, ConnectionThatHasDiedUnseenFailsNoCall)
{
    const auto strategy = PlatformLink::getClientConfig().retryStrategy;
    const Aws::Client::AWSError<Aws::Client::CoreErrors> timeout(
        "timeout", Aws::Http::HttpResponseCode::REQUEST_NOT_MADE, true);
    CloudPatience::startCall();
    stage.step(60);
    EXPECT_TRUE(strategy->ShouldRetry(timeout, 0));
    stage.step(60); // Nor does a new one get through.
    EXPECT_FALSE(strategy->ShouldRetry(timeout, 1));
}
