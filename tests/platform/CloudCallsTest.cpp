#include <algorithm>
#include <functional>

#include <gmock/gmock.h>

#include "bank/ZIDManager.h"
#include "base/ConfigManager.h"
#include "cloud/ClientCount.h"
#include "cloud/LocalCloud.h"
#include "engine/Director.h"
#include "engine/Driver.h"
#include "engine/Workers.h"
#include "platform/DynamoDBManager.h"
#include "platform/LambdaManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "support/Stage.h"
#include "support/TestLog.h"
#include "trivia/TriviaQuestion.h"

namespace {
constexpr const char* kPlayer = "ann";
constexpr const char* kNoMembers = R"({"tablePrefix":"Lumevale_"})"; // Of its own.

class CloudCallsTest : public testing::Test {
protected:
    CloudCallsTest()
    {
        Director::get().runScene(Scene::create());
        DataManager::getInstance()->initPlayer(kPlayer);
    }

    Driver m_driver;
    std::shared_ptr<LocalCloud> m_cloud = LocalCloud::current();
};

// What the player reads when the fatal-error scene is up.
std::string fatalText() { return sceneOnStage()->name() == "FatalErrorScene" ? textOnStage("label_message") : ""; }
}

TEST_F(CloudCallsTest, SendsWhatTheServerReadsAndTellsItsFailures)
{
    struct Case {
        const char* function;
        std::function<void()> call;
        std::string payload;
        std::string fatalText; // Empty for a failure that is only logged.
    };
    const Case cases[] = {
        {"incCounters", [] { PlatformLink::setLoginTimeStamp(); },
            R"({"UUID":"ann","tablePrefix":"Lumevale_","UpdateExpression":"SET LastLogin = :val1",)"
            R"("ExpressionAttributeValues":{":val1":{"S":"2026/01/07 12:00:00"}}})",
            "Unable to set login timestamp."},
        {"incCounters", [] { PlatformLink::incrementCounter(kPlayer, "Bells", -5'000'000'000); },
            R"({"UUID":"ann","tablePrefix":"Lumevale_","UpdateExpression":"ADD #keyName :val1",)"
            R"("ExpressionAttributeNames":{"#keyName":"Bells"},"ExpressionAttributeValues":{":val1":{"N":"-5000000000"}}})",
            "Unable to increment counter data."},
        {"incCounters", [] { PlatformLink::setCounter(kPlayer, "VIPLevel", 3); },
            R"({"UUID":"ann","tablePrefix":"Lumevale_","UpdateExpression":"SET #keyName = :val1",)"
            R"("ExpressionAttributeNames":{"#keyName":"VIPLevel"},"ExpressionAttributeValues":{":val1":{"N":"3"}}})",
            "Unable to set counter data."},
        {"saveBellData", [] { PlatformLink::saveBellData(1, 2, 3, 0.25f, 1e-7f, 6, 7, 8, 9, 10); },
            R"({"playerUUID":"ann","tablePrefix":"Lumevale_","uCoins":"1","sCoins":"2","Credits":"3",)"
            R"("eUBells":"250000","eSBells":"0","eBellsU":"8000000","eBellsP":"9000000",)"
            R"("bellAccumulator":"10000000","spinsU":"6","spinsP":"7"})",
            ""},
        {"saveProfileData", [] { PlatformLink::saveProfileData("shipCity", "Zürich"); },
            R"({"UUID":"ann","tablePrefix":"Lumevale_","UpdateExpression":"SET #keyName = :val1",)"
            R"("ExpressionAttributeNames":{"#keyName":"shipCity"},"ExpressionAttributeValues":{":val1":{"S":"Zürich"}}})",
            "Unable to save Profile data."},
        {"logFatalError", [] { PlatformLink::logFatalError("broken", "Sorry", "here", 12); },
            R"({"UUID":"ann","tablePrefix":"Lumevale_","EpochDay":"20460","ErrorMessage":"broken",)"
            R"("DisplayMessage":"Sorry","FacebookID":"","CognitoID":"","FunctionName":"here","LineNumber":"12"})",
            ""},
        {"alertTheMothership", [] { PlatformLink::alertTheMothership("odd", "wheel", 7); },
            R"({"UUID":"ann","tablePrefix":"Lumevale_","AlertMessage":"odd","AlertFunction":"wheel",)"
            R"("AlertLineNumber":"7"})",
            "Unable to send MS alert."},
        {"logFeedback", [] { PlatformLink::logFeedback("Fun"); },
            R"({"playerUUID":"ann","tablePrefix":"Lumevale_","feedbackMessage":"Fun"})",
            "Unable to log player feedback."},
        {"logPlayerEvent", [] { PlatformLink::logPlayerEvent("VIP", "joined"); },
            R"({"playerUUID":"ann","tablePrefix":"Lumevale_","eventDetail":"joined","eventType":"VIP"})",
            "Unable to log player event."},
        {"queryProfileData", [] { PlatformLink::queryProfileData(); }, R"({"UUID":"ann","tablePrefix":"Lumevale_"})",
            "Unable to load Guest Profile data."},
        {"queryProfile", [] { PlatformLink::queryProfile(kPlayer); }, R"({"UUID":"ann","tablePrefix":"Lumevale_"})",
            "Unable to query profile data."},
        {"queryCounters", [] { PlatformLink::queryCounters(kPlayer); }, R"({"UUID":"ann","tablePrefix":"Lumevale_"})",
            "Unable to load Guest counter data."},
        {"addSale", [] { PlatformLink::addSaleLog(kPlayer, "today", "$5", "pack", "T1"); },
            R"({"UUID":"ann","tablePrefix":"Lumevale_","PurchaseDate":"today","price":"$5",)"
            R"("productIdentifier":"pack","transactionID":"T1"})",
            "Unable to save Sale log."},
        {"sendVIPEmail_P", [] { PlatformLink::sendVIPEmail_P(kPlayer, "a@b.c", "T", "S", "Hello"); },
            R"({"playerUUID":"ann","tablePrefix":"Lumevale_","bucket":"qvd-lumevale","template":"T","source":"S",)"
            R"("subject":"Hello","email":"a@b.c"})",
            "sendVIPEmail_P Unable to send VIP Email."},
        {"updateEmail", [] { PlatformLink::updateEmail(kPlayer, "a@b.c", 2); },
            R"({"playerUUID":"ann","tablePrefix":"Lumevale_","email":"a@b.c","VIPLevel":"2"})",
            "Unable to update Email."},
        {"prizeWheelEmail", [] { PlatformLink::prizeWheelEmail("Car", "car", "h@b.c"); },
            R"({"playerUUID":"ann","tablePrefix":"Lumevale_","prizeName":"Car","shipHandlerEmail":"h@b.c",)"
            R"("shipName":"","shipAddress1":"","shipAddress2":"","shipCity":"Zürich","shipState":"","shipZip":"",)"
            R"("shipCountry":"","shipEmail":"","prizeCode":"car"})",
            ""},
        {"countPrizes", [] { PlatformLink::getPrizeInventoryCount("PrizeWheel", "Prizes"); },
            R"({"prizeKey":"Prizes","tablePrefix":"Lumevale_","prizeEvent":"PrizeWheel"})",
            "Unable to retrieve Prize inventory."},
        {"addPlayer", [] { PlatformLink::addPrizePlayer("Ann", "Lee", "", "1980-07-04"); },
            R"({"queryStringParameters":{"playerUUID":"ann","tablePrefix":"Lumevale_","playerNameFirst":"Ann",)"
            R"("playerNameLast":"Lee","playerClubID":"","playerDOB":"1980-07-04"}})",
            ""},
        {"getRandomPrize", [] { PlatformLink::getRandomPrize("PrizeWheel", "Prizes"); },
            R"({"prizeKey":"Prizes","tablePrefix":"Lumevale_","prizeEvent":"PrizeWheel"})",
            "Unable to get Random Prize."},
        {"shipGoodsByEmail", [] { PlatformLink::shipGoodsByEmail2("Cup", 12, "h@b.c", "H", "C", "Yours"); },
            R"({"playerUUID":"ann","tablePrefix":"Lumevale_","prizeName":"Cup","prizeCost":12,)"
            R"("shipHandlerEmail":"h@b.c","customerTemplate":"C","handlerTemplate":"H","emailSubject":"Yours",)"
            R"("derivedBucketName":"qvd-lumevale","shipName":"","shipAddress1":"","shipAddress2":"",)"
            R"("shipCity":"Zürich","shipState":"","shipZip":"","shipCountry":"","shipEmail":""})",
            ""},
        {"updateProfile", [] { PlatformLink::saveVIPEmail(kPlayer, "a@b.c"); },
            R"({"UUID":"ann","tablePrefix":"Lumevale_","ExpressionAttributeValues":{":val1":{"S":"a@b.c"}},)"
            R"("ExpressionAttributeNames":{"#keyName":"VIPEmail"},"UpdateExpression":"set #keyName = :val1"})",
            "Unable to save VIP Email."},
        {"scanLBLevel", [] { PlatformLink::loadLeaderboard(); }, kNoMembers, "Unable to load Leaderboard data."},
        {"scanLBTrophy", [] { PlatformLink::loadTrophyLeaderboard(); }, kNoMembers,
            "Unable to load Trophy Leaderboard data."},
        {"scanLBWin", [] { PlatformLink::loadWinLeaderboard(); }, kNoMembers, "Unable to load Win Leaderboard data."},
        {"scanLBWinX", [] { PlatformLink::loadWinXLeaderboard(); }, kNoMembers,
            "Unable to load WinX Leaderboard data."},
        {"scanLBPWin", [] { PlatformLink::loadPWinLeaderboard(); }, kNoMembers,
            "Unable to load Poker Win Leaderboard data."},
        {"scanLBPWinX", [] { PlatformLink::loadPWinXLeaderboard(); }, kNoMembers,
            "Unable to load Poker WinX Leaderboard data."},
        {"scanLBTrivia", [] { PlatformLink::loadTriviaLeaderboard(); }, kNoMembers,
            "Unable to load Trivia Leaderboard data."},
        {"checkUserWin", [] { PlatformLink::checkWinLB(kPlayer, "Aurora", 5'000'000'000, "Ann", "7"); },
            R"({"SlotName":"Aurora","WinAmount":"5000000000","UUID":"ann","tablePrefix":"Lumevale_","Name":"Ann",)"
            R"("FacebookID":"7"})",
            "Unable to check Win Amount for Leaderboard."},
        {"checkUserPWin", [] { PlatformLink::checkPWinLB(kPlayer, "Deuces", 500, "Ann", ""); },
            R"({"GameName":"Deuces","WinAmount":"500","UUID":"ann","tablePrefix":"Lumevale_","Name":"Ann",)"
            R"("FacebookID":"none"})",
            "Unable to check Poker Win Amount for Leaderboard."},
        {"checkUserPWinX", [] { PlatformLink::checkPWinXLB(kPlayer, "Deuces", 7500, "Ann", ""); },
            R"({"GameName":"Deuces","WinMultiple":"7500","UUID":"ann","tablePrefix":"Lumevale_","Name":"Ann",)"
            R"("FacebookID":"none"})",
            "Unable to check Poker Win Amount Multiple for Leaderboard."},
        {"checkUserTrivia", [] { PlatformLink::checkTriviaLB(kPlayer, 40, "Ann", ""); },
            R"({"TriviaFirstCount":"40","UUID":"ann","tablePrefix":"Lumevale_","Name":"Ann","FacebookID":"none"})",
            "Unable to check Trivia Count for Leaderboard."},
        {"checkUserTrophy", [] { PlatformLink::checkTrophyLB(kPlayer, "Aurora", "Ann", ""); },
            R"({"UUID":"ann","tablePrefix":"Lumevale_","Name":"Ann","FacebookID":"none","SlotName":"Aurora"})",
            "Unable to check Trophy for Leaderboard."},
        {"CheckUserWinX", [] { PlatformLink::checkWinXLB(kPlayer, "Aurora", 7500, "Ann", ""); },
            R"({"SlotName":"Aurora","WinMultiple":"7500","UUID":"ann","tablePrefix":"Lumevale_","Name":"Ann",)"
            R"("FacebookID":"none"})",
            "Unable to check Win Amount Multiple for Leaderboard."},
        {"updateFBFriends",
            [] {
                PlatformLink::updateFriendsList({{"7", "Bo", "No"}});
            },
            R"({"UUID":"ann","tablePrefix":"Lumevale_","FBFriends":[{"FriendFBID":"7","Name":"Bo"}]})",
            "Unable to update FB Friends."},
        {"queryFBFriends", [] { PlatformLink::getFBFriends(); }, R"({"UUID":"ann","tablePrefix":"Lumevale_"})",
            "Unable to load FB Friend data."},
        {"paidNewFBFriend", [] { PlatformLink::setFBFriendPayed("7"); },
            R"({"UUID":"ann","tablePrefix":"Lumevale_","FriendFBID":"7"})", "Unable to mark FB Friend as paid."},
        {"queryAchievements", [] { PlatformLink::getUserAchievements(kPlayer); },
            R"({"UUID":"ann","tablePrefix":"Lumevale_"})", "Unable to load Guest achievement data."},
        {"resetAchievements", [] { PlatformLink::resetAchievements(kPlayer, "Aurora"); },
            R"({"playerID":"ann","tablePrefix":"Lumevale_","slotID":"Aurora"})", "Unable to reset achievements."},
        {"updateTrophyData", [] { PlatformLink::updateTrophyData(kPlayer, "Aurora", 3, 0); },
            R"({"playerID":"ann","tablePrefix":"Lumevale_","slotName":"Aurora","count":"3","collected":"0"})",
            "Unable to save Trophy data."},
        {"queryTrophyData", [] { PlatformLink::queryTrophyData(kPlayer); },
            R"({"playerID":"ann","tablePrefix":"Lumevale_"})", "Unable to load Trophy data."},
        {"incTriviaStats", [] { PlatformLink::incrementTriviaStats(17, 2); },
            R"({"AttributeUpdates":{"Guess_2":{"Value":{"N":"1"},"Action":"ADD"}},"tablePrefix":"Lumevale_",)"
            R"("TriviaIndex":"17"})",
            ""},
    };
    m_cloud->put("UCounters", {{"UUID", textValue(kPlayer)}, {"Credits", numberValue(5)}});
    m_cloud->put("UProfile", {{"UUID", textValue(kPlayer)}, {"Name", textValue("Ann")}});
    for (const Case& one : cases) {
        const auto before = static_cast<ptrdiff_t>(m_cloud->calls().size());
        one.call();
        ASSERT_TRUE(m_driver.settle());
        const auto calls = m_cloud->calls();
        const auto call = std::ranges::find(calls.begin() + before, calls.end(), one.function, &LocalCloud::Call::name);
        ASSERT_NE(call, calls.end()) << one.function;
        EXPECT_EQ(call->request, one.payload);
        EXPECT_EQ(fatalText(), "") << one.function;

        m_cloud->fail("Invoke", one.function, "cut");
        one.call();
        ASSERT_TRUE(m_driver.settle());
        m_cloud->recover();
        EXPECT_EQ(fatalText(), one.fatalText) << one.function;
        Director::get().runScene(Scene::create());
    }
}

TEST_F(CloudCallsTest, WritesBalancesInTheirOrder)
{
    const auto saveCredits = [](int64_t credits) { PlatformLink::saveBellData(0, 0, credits, 0, 0, 0, 0, 0, 0, 0); };
    m_cloud->hold("Invoke", "saveBellData");
    for (int64_t credits = 1; credits <= 5; ++credits) {
        saveCredits(credits);
        m_driver.settle();
    }
    PlatformLink::incrementCounter(kPlayer, "Credits", 100);
    startThread("sign-in", [] { PlatformLink::queryCounters(kPlayer); });
    m_driver.settle();
    EXPECT_EQ(m_cloud->calls().size(), 1u);
    m_cloud->release();
    m_driver.settle();

    std::vector<std::string> functions;
    for (const LocalCloud::Call& call : m_cloud->calls())
        functions.push_back(call.name);
    EXPECT_EQ(functions, (std::vector<std::string> {"saveBellData", "saveBellData", "incCounters", "queryCounters"}));
    EXPECT_EQ(DataManager::getInstance()->getCredits(), 105);
}

TEST_F(CloudCallsTest, LosesNoSyncedValueToAnOutage)
{
    m_cloud->put("USync", {{"PlayerUUID", textValue(kPlayer)}, {"paidFB", numberValue(0)}});
    PlatformLink::initSyncData();
    m_driver.settle();
    m_cloud->fail("UpdateItem", "", "cut", 6); // Each of two flushes writes both and the UUID.
    PlatformLink::saveSyncIntForKey(1, "paidFB");
    PlatformLink::saveSyncDoubleForKey(0.5, "share");
    PlatformLink::syncDataNow();
    m_driver.settle();
    PlatformLink::saveSyncIntForKey(2, "paidFB"); // Newer than the one that has failed.

    PlatformLink::initSyncData(); // A new sign-in of the same player: the row is read, but still can't be written.
    m_driver.settle();
    for (int retry = 0; retry < 3; ++retry)
        m_driver.step(5.1f);
    const Item row = m_cloud->row("USync", {{"PlayerUUID", textValue(kPlayer)}});
    EXPECT_EQ(numberIn(row, "paidFB"), 2);
    EXPECT_EQ(row.at("share").GetN(), "0.5");
}

TEST_F(CloudCallsTest, LosesNoSyncedValueOfAPlayerWhoLeavesInAnOutage)
{
    DataManager& player = *DataManager::getInstance();
    m_cloud->put("USync", {{"PlayerUUID", textValue(kPlayer)}, {"paidFB", numberValue(0)}});
    PlatformLink::initSyncData();
    m_driver.settle();
    PlatformLink::saveSyncIntForKey(1, "paidFB");
    m_cloud->fail("UpdateItem", "", "cut", 2);
    player.initPlayer("bob");
    m_driver.settle();
    EXPECT_EQ(PlatformLink::getSyncIntForKey("paidFB"), 0);

    player.initPlayer(kPlayer);
    PlatformLink::initSyncData();
    m_driver.settle();
    EXPECT_EQ(PlatformLink::getSyncIntForKey("paidFB"), 1);
}

TEST_F(CloudCallsTest, ReadsSyncedValuesByTheirForm)
{
    Item row {{"PlayerUUID", textValue(kPlayer)}, {"lastQoD", numberValue(20460)}, {"daysPlayed", textValue("3,2")}};
    row["share"].SetN("2.000000");
    m_cloud->put("USync", row);
    PlatformLink::saveLocalIntForKey(7, "onlyHere");
    PlatformLink::initSyncData();
    m_driver.settle();
    EXPECT_EQ(PlatformLink::getSyncIntForKey("lastQoD"), 20460);
    EXPECT_EQ(PlatformLink::getSyncDoubleForKey("share"), 2);
    EXPECT_EQ(PlatformLink::getSyncStringForKey("daysPlayed"), "3,2");
    EXPECT_EQ(PlatformLink::getSyncIntForKey("onlyHere"), 7);
}

TEST_F(CloudCallsTest, FillsAConfigurationOrMarksItFailed)
{
    struct Case {
        const char* key;
        const char* json64;
        int status;
    };
    const Case cases[] = {{"good", "eyJhIjogMX0=", ConfigStatus::Ready}, {"text", "bm90aGluZw==", ConfigStatus::Failed},
        {"missing", "", ConfigStatus::Failed}, {"cut", "", ConfigStatus::Failed}};
    for (const Case& one : cases) {
        if (*one.json64)
            m_cloud->put("PrizeWheel", {{"DataKey", textValue(one.key)}, {"json64", textValue(one.json64)}});
        if (one.key == std::string("cut"))
            m_cloud->fail("GetItem", "", "cut");
        const auto config = std::make_shared<ConfigManager>();
        PlatformLink::loadDynamoDBConfig("PrizeWheel", "DataKey", one.key, config);
        m_driver.settle();
        EXPECT_EQ(config->getStatus(), one.status) << one.key;
    }
    EXPECT_EQ(fatalText(), "Unable to load configuration.");
    EXPECT_THAT(takeLog(), testing::Contains(testing::HasSubstr("nothing"))); // The text that is no JSON.
}

TEST_F(CloudCallsTest, KnowsEveryLevel)
{
    m_cloud->put("GEconomy", {{"Level", numberValue(68)}, {"XPReq", numberValue(5)}}); // Incomplete.
    for (const int level : {69, 70, 71, 75})
        PlatformLink::loadGameLevelData(level);
    m_driver.settle();
    const DataManager& player = *DataManager::getInstance();
    EXPECT_EQ(player.getLevelData(70).XPReq, 500'000'000);
    EXPECT_EQ(player.getLevelData(70).Unlock, 0) << "every game is open by then";
    EXPECT_EQ(player.getLevelData(75).XPReq, 550'000'000);
    EXPECT_GT(player.getLevelData(69).XPReq, 0);
    EXPECT_EQ(fatalText(), "");
    PlatformLink::loadGameLevelData(68);
    m_driver.settle();
    EXPECT_EQ(fatalText(), "Unable to load Level data.");
}

TEST_F(CloudCallsTest, KeepsAJackpotInTheCloud)
{
    int64_t value = 0;
    const auto read = [&] {
        PlatformLink::getProgressiveValue("Aurora", [&](const std::string&, int64_t read) { value = read; });
        m_driver.settle();
        return value;
    };
    EXPECT_EQ(read(), 0); // Without a row there is no answer.
    PlatformLink::resetProgressive("Aurora", 5'000'000'000);
    PlatformLink::incrementProgressive("Aurora", 25);
    m_driver.settle();
    EXPECT_EQ(read(), 5'000'000'025);
    m_cloud->fail("UpdateItem", "", "cut", 2);
    PlatformLink::incrementProgressive("Aurora", 25);
    PlatformLink::resetProgressive("Aurora", 1);
    m_driver.settle();
    m_cloud->fail("GetItem", "", "cut", 1);
    EXPECT_EQ(read(), 5'000'000'025);
    EXPECT_EQ(fatalText(), "");
}

TEST_F(CloudCallsTest, MakesEachClientOnce)
{
    for (int worker = 0; worker < 8; ++worker)
        startThread("first caller", [] {
            LambdaManager::getInstance()->getLambdaClient();
            DynamoDBManager::getInstance()->getDynamoDBClient();
        });
    m_driver.settle();
    const std::map<std::string, int> expected {
        {"CognitoIdentity", 1}, {"CognitoCredentials", 2}, {"Lambda", 1}, {"DynamoDB", 1}};
    EXPECT_EQ(clientCounts(), expected);
}

TEST_F(CloudCallsTest, FillsEveryBoard)
{
    const DataManager& player = *DataManager::getInstance();
    m_cloud->put("UCounters", {{"UUID", textValue(kPlayer)}, {"Level", numberValue(9'000)}});
    for (int index = 0; index < 9; ++index)
        PlatformLink::saveAchievement(kPlayer, "Aurora", index, 2'500'000);
    PlatformLink::checkWinLB(kPlayer, "Aurora", 5'000'000'000, "Ann", "");
    PlatformLink::checkWinXLB(kPlayer, "Coral", 900'000, "Ann", "");
    PlatformLink::checkPWinLB(kPlayer, "Deuces", 6'000'000'000, "Ann", "");
    PlatformLink::checkPWinXLB(kPlayer, "Jacks", 800'000, "Ann", "");
    PlatformLink::checkTriviaLB(kPlayer, 70'000, "Ann", "7");
    m_driver.settle();
    for (const auto load : {&PlatformLink::loadLeaderboard, &PlatformLink::loadTrophyLeaderboard,
             &PlatformLink::loadWinLeaderboard, &PlatformLink::loadWinXLeaderboard, &PlatformLink::loadPWinLeaderboard,
             &PlatformLink::loadPWinXLeaderboard, &PlatformLink::loadTriviaLeaderboard})
        load(0);
    m_driver.settle();
    EXPECT_EQ(player.getLevelLeader(1)->Level, 9'000);
    EXPECT_EQ(player.getTrophyLeader(1)->TrophySize, 22'500'000);
    EXPECT_EQ(player.getTrophyLeader(1)->SlotName, "Aurora");
    EXPECT_EQ(player.getWinLeader(1)->WinAmount, 5'000'000'000);
    EXPECT_EQ(player.getWinLeader(1)->SlotName, "Aurora");
    EXPECT_EQ(player.getWinXLeader(1)->WinMultiple, 900'000);
    EXPECT_EQ(player.getWinXLeader(1)->SlotName, "Coral");
    EXPECT_EQ(player.getPWinLeader(1)->WinAmount, 6'000'000'000);
    EXPECT_EQ(player.getPWinLeader(1)->SlotName, "Deuces");
    EXPECT_EQ(player.getPWinXLeader(1)->WinMultiple, 800'000);
    EXPECT_EQ(player.getPWinXLeader(1)->SlotName, "Jacks");
    EXPECT_EQ(player.getTriviaLeader(1)->TriviaFirstCount, 70'000);
    EXPECT_EQ(player.getTriviaLeader(1)->FacebookID, "7");
}

TEST_F(CloudCallsTest, TellsWhetherAPrizeIsKnownToTheCloud)
{
    const DataManager& player = *DataManager::getInstance();
    const auto ask = [&] {
        PlatformLink::addPrizePlayer("Ann", "Lee", "", "1980-07-04");
        PlatformLink::saveRedeemablePrize("cup", "A cup", 12);
        m_driver.settle();
        return std::pair(player.getFlag("addPrizePlayer"), player.getFlag("saveRedeemablePrize"));
    };
    EXPECT_EQ(ask(), std::pair(int64_t {1}, int64_t {1}));
    m_cloud->functionError("addPlayer", "too young");
    m_cloud->fail("PutItem", "", "cut", 1);
    EXPECT_EQ(ask(), std::pair(int64_t {2}, int64_t {2}));
}

TEST_F(CloudCallsTest, BringsBackWhatOthersAskFor)
{
    DataManager& player = *DataManager::getInstance();
    PlatformLink::saveAchievement(kPlayer, "Disco7s", 3, 25);
    PlatformLink::updateTrophyData(kPlayer, "Disco7s", 2, 1);
    PlatformLink::updateFriendsList({{"7", "Bo", ""}});
    m_driver.settle();
    PlatformLink::getUserAchievements(kPlayer);
    PlatformLink::queryTrophyData(kPlayer);
    PlatformLink::getFBFriends();
    m_driver.settle();
    EXPECT_EQ(player.getAchievementsForUUID(kPlayer), (AchievementResults {{{"Disco7s", 3}, 25}}));
    EXPECT_EQ(player.getTrophyCount(kPlayer, "Disco7s"), 2);
    ASSERT_EQ(player.getFBFriends().size(), 1);
    EXPECT_EQ(player.getFBFriends()[0].BonusAwarded, "No");

    m_cloud->put("UCounters", {{"UUID", textValue(kPlayer)}});
    m_cloud->confirmVIP(kPlayer); // By the link in the mail.
    PlatformLink::reloadVIPLevel();
    m_driver.settle();
    EXPECT_EQ(player.getVIPLevel(), 1);
}

TEST_F(CloudCallsTest, AsksTriviaWithTheRightAnswerFirst)
{
    m_cloud->put("TriviaQuestions",
        {{"QuestionID", numberValue(3)}, {"question", textValue("2 + 2?")}, {"answer_a", textValue("4")},
            {"answer_b", textValue("3")}, {"answer_c", textValue("5")}, {"answer_d", textValue("22")},
            {"followup", textValue("Well counted!")}, {"category", textValue("Numbers")}});
    const TriviaQuestion_t asked = PlatformLink::requestTriviaSync(3, "TriviaQuestions");
    EXPECT_EQ(asked.question + asked.answer_a + asked.answer_b + asked.answer_c + asked.answer_d, "2 + 2?43522");
    EXPECT_EQ(asked.followup + asked.category, "Well counted!Numbers");
    EXPECT_EQ(asked.questionIndex, 3);
    EXPECT_EQ(PlatformLink::requestTriviaSync(-1, "TriviaQuestions").question, "");
}

TEST_F(CloudCallsTest, KeepsABank)
{
    Glimmerosa_Live bank;
    bank.currentMeter = 1.5;
    bank.totalWager = 5'000'000'000;
    bank.meterValues[2] = 0.25;
    PlatformLink::saveZIDData("Aurora", bank);
    PlatformLink::loadZIDData("Aurora");
    m_driver.settle();
    const Glimmerosa_Live& loaded = ZIDManager::getInstance()->getZIDLiveData("Aurora");
    EXPECT_EQ(loaded.currentMeter, 1.5);
    EXPECT_EQ(loaded.totalWager, 5'000'000'000);
    EXPECT_EQ(loaded.meterValues.at(2), 0.25);
    EXPECT_EQ(loaded.spinCounts.size(), 5);

    PlatformLink::saveZIDWin("Aurora", bank);
    m_driver.settle();
    const Item row = m_cloud->row("ZID", {{"playerKey", textValue("ann-Aurora")}});
    EXPECT_EQ(row.at("winAmount").GetN(), "1.5");

    ZIDManager::getInstance()->getZIDLiveData("Aurora").currentMeter = 2.5;
    PlatformLink::loadZIDData("Aurora");
    m_driver.settle();
    EXPECT_EQ(ZIDManager::getInstance()->getZIDLiveData("Aurora").currentMeter, 1.5); // Won, and still to be paid.
}
