#include <random>

#include "bank/ZIDManager.h"
#include "engine/Files.h"
#include "player/CounterName.h"
#include "player/PlayerTest.h"
#include "prizes/Prize.h"
#include "prizes/PrizeOrder.h"
#include "shell/GameApplication.h"
#include "support/Managed.h"
#include "support/TestLog.h"

namespace {
constexpr const char* kPlayer = "player-1";

// A player whose cloud fails, and whose app ends without a word.
class NothingLostTest : public PlayerTest {
protected:
    NothingLostTest()
    {
        GameApplication::getConfigManager()->loadConfigString(R"({"ZID": {"Aurora": {"playZodevUviraBonus": 1,
            "VBSymbols": ["A", "B"], "HitCountRequired": 2, "VBStartAward": 2.5, "ThresholdWager": 100}}})");
        data.loadZID();
        PlatformLink::updateFriendsList({{"7", "Bo", ""}});
        stage.settle();
        readRows();
    }

    void readRows()
    {
        readCounters();
        PlatformLink::getUserAchievements(kPlayer);
        PlatformLink::queryTrophyData(kPlayer);
        PlatformLink::getFBFriends();
        ZIDManager::getInstance()->initPlayer();
        stage.settle();
    }

    void startAnew()
    {
        PlayerTest::startAnew();
        readRows();
    }

    void playElsewhere(int64_t coins, int64_t bells)
    {
        Item row = cloud.row("UCounters", {{"UUID", textValue(kPlayer)}});
        row["Credits"] = numberValue(numberIn(row, "Credits") + coins);
        row["Bells"] = numberValue(numberIn(row, "Bells") + bells);
        cloud.put("UCounters", row);
    }

    void putAwayAndPlayElsewhere(int64_t coins, int64_t bells)
    {
        data.setProfileReady(true);
        data.setPlayerReady(true);
        Application::instance()->onEnteredBackground();
        stage.run(1);
        playElsewhere(coins, bells);
    }

    LocalCloud& cloud = *LocalCloud::current();
};

struct Possession {
    const char* name;
    void (*change)(DataManager& data);
    int64_t (*held)(DataManager& data);
};

const Possession kPossessions[] = {
    {"coins", [](DataManager& data) { data.receiveCoins(5, 0, 7'000, 0); },
        [](DataManager& data) { return data.getCredits(); }},
    {"bells", [](DataManager& data) { data.addBells(5, "Test", true); },
        [](DataManager& data) { return data.getBells(); }},
    {"bank cents", [](DataManager& data) { data.addZodevUvira(250, "Test", true); },
        [](DataManager& data) { return data.getZodevUvira(); }},
    {"gems", [](DataManager& data) { data.addGems(2); }, [](DataManager& data) { return data.getGems(); }},
    {"XP",
        [](DataManager& data) {
            PlatformLink::incrementCounter(kPlayer, CounterName::XP, 30);
            data.setCounter(kPlayer, CounterName::XP, data.getXP() + 30);
        },
        [](DataManager& data) { return data.getXP(); }},
    {"highest price", [](DataManager& data) { data.setHPC(data.getHPC() + 500); },
        [](DataManager& data) { return data.getHPC(); }},
    {"a timer's mark",
        [](DataManager&) {
            PlatformLink::saveSyncIntForKey(PlatformLink::getSyncIntForKey("LobbyBonus") + 60, "LobbyBonus");
        },
        [](DataManager&) { return int64_t {PlatformLink::getSyncIntForKey("LobbyBonus")}; }},
    {"an achievement",
        [](DataManager& data) {
            const int bet = data.getUserAchievement("Aurora", 3).value + 10;
            data.addAchievement("Aurora", 3, bet);
            PlatformLink::saveAchievement(kPlayer, "Aurora", 3, bet);
        },
        [](DataManager& data) { return int64_t {data.getUserAchievement("Aurora", 3).value}; }},
    {"a trophy", [](DataManager& data) { data.earnTrophy(kPlayer, "Aurora"); },
        [](DataManager& data) { return int64_t {data.getTrophyCount(kPlayer, "Aurora")}; }},
    {"a found symbol",
        [](DataManager&) { ZIDManager::getInstance()->checkForWinner("Aurora", 100, SymbolNames(9, "A"), 1, 3); },
        [](DataManager&) { return int64_t {ZIDManager::getInstance()->countSymbolsFound("Aurora")}; }},
    {"a paid friend", [](DataManager& data) { data.paidNewFBFriend("7"); },
        [](DataManager& data) { return int64_t {data.getFBFriends().at(0).BonusAwarded == "Yes"}; }},
};
}

TEST_F(NothingLostTest, PlayerHasAllOnceAfterANewStart)
{
    for (const bool isArriving : {false, true, false}) {
        for (const char* operation : {"Invoke", "PutItem", "UpdateItem"})
            isArriving ? cloud.loseAnswers(operation, "") : cloud.fail(operation, "", "cut");
        std::vector<int64_t> expected;
        for (const Possession& one : kPossessions) {
            one.change(data);
            expected.push_back(one.held(data));
            EXPECT_GT(expected.back(), 0) << one.name;
        }
        stage.settle();
        for (const char* start : {"first", "second"}) { // The second finds all of it in the cloud.
            startAnew();
            for (size_t i = 0; i < expected.size(); ++i)
                EXPECT_EQ(kPossessions[i].held(data), expected[i])
                    << kPossessions[i].name << ", " << start << " start, " << (isArriving ? "unanswered" : "refused");
        }
        EXPECT_TRUE(UnconfirmedFile::get().unconfirmed(kPlayer, "").empty());
    }
}

TEST_F(NothingLostTest, PlayerHasAllWhateverFailsAndEnds)
{
    std::minstd_rand random(7);
    const auto draw = [&](unsigned count) { return random() % count; };
    const char* const operations[] = {"Invoke", "PutItem", "UpdateItem"};
    for (int round = 0; round < 40; ++round) {
        for (int step = 0; step < 15; ++step) {
            kPossessions[draw(std::size(kPossessions))].change(data);
            if (draw(3) == 0)
                cloud.recover();
            if (draw(3) == 0)
                cloud.fail(operations[draw(3)], "", "cut", 1 + static_cast<int>(draw(6)));
            if (draw(4) == 0)
                cloud.loseAnswers(operations[draw(3)], "");
            if (draw(3) == 0)
                stage.settle();
            if (draw(8) == 0)
                stage.step(5.1f); // What was refused is tried again.
        }
        std::vector<int64_t> expected;
        for (const Possession& one : kPossessions)
            expected.push_back(one.held(data));
        startAnew();
        for (size_t i = 0; i < expected.size(); ++i)
            EXPECT_EQ(kPossessions[i].held(data), expected[i]) << kPossessions[i].name << ", round " << round;
    }
    takeLog();
}

TEST_F(NothingLostTest, RefusedAchievementTakesNoOtherAway)
{
    const auto earn = [&](int index) {
        data.addAchievement("Aurora", index, 10);
        PlatformLink::saveAchievement(kPlayer, "Aurora", index, 10);
        stage.settle();
    };
    for (int index = 0; index < 3; ++index)
        earn(index);
    cloud.fail("PutItem", "", "throttled");
    earn(3);
    stage.step(5.1f);
    stage.settle();
    startAnew();
    EXPECT_EQ(data.countAchievementsForPlayer("Aurora"), 4);
    takeLog();
}

TEST_F(NothingLostTest, RefundSurvivesASignIn)
{
    data.addBells(100, "Test", true);
    data.setPlayerReady(true);
    data.setProfileReady(true);
    stage.settle();
    cloud.fail("Invoke", "shipGoodsByEmail", "unreachable", 1);
    cloud.hold("Invoke", "shipGoodsByEmail");
    EXPECT_TRUE(PrizeOrder::ship({.id = "mug", .kind = "shipment", .name = "Mug", .cost = 60}));
    stage.step(0.1f);
    data.startSignIn(); // A new day.
    cloud.release();
    stage.settle();
    stage.step(0.1f);
    startAnew();
    EXPECT_EQ(data.getBells(), 100);
    takeLog();
}

TEST_F(NothingLostTest, UnansweredWritesCountOnce)
{
    cloud.loseAnswers("Invoke", "incCounters");
    for (int write = 0; write < 2; ++write) {
        data.addBells(5, "Test", true);
        stage.settle();
        stage.step(5.1f); // It is tried again.
    }
    EXPECT_EQ(counter("Bells"), "10");
    startAnew();
    EXPECT_EQ(data.getBells(), 10);
    EXPECT_EQ(counter("Bells"), "10");
}

TEST_F(NothingLostTest, OtherDevicesWorkStays)
{
    cloud.fail("Invoke", "", "cut");
    data.addBells(5, "Test", true);
    data.spendCredits(500, "Test");
    data.setHPC(499);
    stage.settle();
    Item row = cloud.row("UCounters", {{"UUID", textValue(kPlayer)}});
    row["Bells"] = numberValue(100);
    row["Credits"] = numberValue(9'000);
    row["HPC"] = numberValue(999);
    cloud.put("UCounters", row);
    startAnew();
    EXPECT_EQ(data.getBells(), 105);
    EXPECT_EQ(data.getCredits(), 8'500);
    EXPECT_EQ(data.getHPC(), 999);
    EXPECT_EQ(counter("Bells"), "105");
    EXPECT_EQ(counter("Credits"), "8500");
}

TEST_F(NothingLostTest, OtherDevicesWorkStaysWhileThisOneRests)
{
    data.setProfileReady(true);
    data.setPlayerReady(true);
    int64_t coins = data.getCredits();
    for (const int64_t bought : {0, 5'000'000}) {
        data.receiveCoins(0, 0, 1'000, 0);
        Application::instance()->onEnteredBackground();
        stage.settle();
        playElsewhere(bought, 0);
        Application::instance()->onWillEnterForeground();
        stage.run(1);
        EXPECT_EQ(Director::get().runningScene()->name() == "WelcomeScene", bought > 0) << "he signs in again";
        data.receiveCoins(0, 0, 1'000, 0);
        EXPECT_EQ(counter("Credits"), std::to_string(coins += bought + 2'000));
    }
}

// The line was dead when this device was put away, or is when it is taken up again.
TEST_F(NothingLostTest, OtherDevicesWorkStaysAfterADeadLine)
{
    data.setProfileReady(true);
    data.setPlayerReady(true);
    int64_t coins = data.getCredits();
    int64_t bells = data.getBells();
    for (const bool isDeadBefore : {true, false}) {
        data.setProfileReady(true);
        data.setPlayerReady(true);
        if (isDeadBefore)
            cloud.fail("Invoke", "", "cut");
        data.receiveCoins(0, 0, 1'000, 0);
        data.addBells(5, "Test", true);
        Application::instance()->onEnteredBackground();
        stage.run(1);
        playElsewhere(5'000'000, 100);
        cloud.recover();
        if (isDeadBefore)
            stage.run(10); // A refused write is due again.
        else
            cloud.fail("GetItem", "", "cut", 1);
        Application::instance()->onWillEnterForeground();
        stage.run(0.1f);
        data.receiveCoins(0, 0, 1'000, 0);
        stage.run(20);
        EXPECT_EQ(counter("Credits"), std::to_string(coins += 5'002'000)) << isDeadBefore;
        EXPECT_EQ(counter("Bells"), std::to_string(bells += 105)) << isDeadBefore;
    }
}

TEST_F(NothingLostTest, OtherDevicesWorkStaysWhoeverPlaysNext)
{
    putAwayAndPlayElsewhere(5'000'000, 100);
    cloud.fail("GetItem", "", "cut", 2);
    Application::instance()->onWillEnterForeground();
    data.receiveCoins(0, 0, 1'000, 0);
    signIn("player-2");
    stage.run(20);
    const Item row = cloud.row("UCounters", {{"UUID", textValue(kPlayer)}});
    EXPECT_EQ(numberIn(row, "Credits"), 7'501'000);
    EXPECT_EQ(numberIn(row, "Bells"), 100);
    takeLog();
}

TEST_F(NothingLostTest, OtherDevicesWorkStaysOnANewDay)
{
    putAwayAndPlayElsewhere(5'000'000, 100);
    stage.clock()->advance(12 * 3600);
    Application::instance()->onWillEnterForeground();
    data.receiveCoins(0, 0, 1'000, 0); // The scene that ends still owed it.
    stage.run(1);
    EXPECT_EQ(counter("Credits"), "7501000");
    EXPECT_EQ(counter("Bells"), "100");
}

TEST_F(NothingLostTest, NothingIsSpentTwiceOnTwoDevices)
{
    data.addBells(100, "Test", true);
    putAwayAndPlayElsewhere(0, -100); // For a prize, which costs no coins.
    Application::instance()->onWillEnterForeground();
    stage.run(0.1f);
    EXPECT_EQ(data.getBells(), 0);
}

TEST_F(NothingLostTest, OtherDevicesTrophiesStayAfterADeadLine)
{
    data.earnTrophy(kPlayer, "Aurora");
    stage.settle();
    cloud.fail("Invoke", "", "cut");
    data.earnTrophy(kPlayer, "Aurora");
    putAwayAndPlayElsewhere(5'000, 0);
    cloud.put("UTrophies", {{"UUID", textValue(kPlayer)}, {"AuroraCount", numberValue(4)}});
    cloud.recover();
    Application::instance()->onWillEnterForeground();
    stage.run(20); // A refused write is due again.
    readRows();
    EXPECT_EQ(data.getTrophyCount(kPlayer, "Aurora"), 5);
    takeLog();
}

TEST_F(NothingLostTest, OtherDevicesBellsStayWhenOneWriteFails)
{
    playElsewhere(0, 100);
    cloud.fail("Invoke", "incCounters", "cut", 1);
    data.addBells(5, "Test", true);
    stage.run(6); // What was refused is due again.
    EXPECT_EQ(counter("Bells"), "105");
    takeLog();
}

TEST_F(NothingLostTest, SignInGoesOnWhenNothingIsLeftToSend)
{
    cloud.fail("UpdateItem", "Lumevale_USync", "cut", 1);
    PlatformLink::saveSyncIntForKey(7, "LobbyBonus");
    PlatformLink::syncDataNow();
    stage.settle();
    playElsewhere(5'000, 0);
    cloud.hold("GetItem", "Lumevale_UCounters");
    stage.step(5.1f); // What was refused is due again, but the row is looked at first.
    bool hasRead = false;
    startThread("sign-in", [&] { hasRead = PlatformLink::queryCounters(kPlayer); });
    stage.step();
    cloud.release();
    stage.settle();
    EXPECT_TRUE(hasRead);
    EXPECT_EQ(data.getCredits(), 2'505'000);
    takeLog();
}

TEST_F(NothingLostTest, TwoDevicesLeaveNoDebt)
{
    const Item key {{"UUID", textValue(kPlayer)}};
    for (const char* name : {CounterName::Credits, CounterName::Bells, CounterName::ZodevUvira, CounterName::Gems,
             CounterName::XP, CounterName::VIPPoints})
        for (const int64_t inCloud : {0, -300}) { // The other one was offline as well, or both were online.
            Item row = cloud.row("UCounters", key);
            row[name] = numberValue(500);
            cloud.put("UCounters", row);
            startAnew();
            cloud.fail("Invoke", "", "cut");
            if (inCloud == 0)
                PlatformLink::incrementCounter(kPlayer, name, -500);
            stage.settle();
            row[name] = numberValue(inCloud);
            cloud.put("UCounters", row);
            startAnew();
            PlatformLink::incrementCounter(kPlayer, name, 40);
            EXPECT_EQ(counter(name), "40") << name << inCloud;
        }
    takeLog();
}

TEST_F(NothingLostTest, PaidBankIsNotPaidAgain)
{
    ZIDManager& banks = *ZIDManager::getInstance();
    for (const char* symbol : {"A", "B"})
        banks.checkForWinner("Aurora", 100, SymbolNames(9, symbol), 1, 3);
    stage.settle();
    cloud.fail("Invoke", "", "cut");
    cloud.fail("PutItem", "", "cut");
    data.addZodevUvira(250, "Test", true);
    banks.reset("Aurora");
    stage.settle();
    startAnew();
    EXPECT_EQ(data.getZodevUvira(), 250);
    EXPECT_FALSE(banks.isWon("Aurora"));
}

TEST_F(NothingLostTest, BankPaidOnAnotherDeviceIsNotPaidAgain)
{
    ZIDManager& banks = *ZIDManager::getInstance();
    const Item key {{"playerKey", textValue("player-1-Aurora")}};
    banks.reset("Aurora");
    stage.settle();
    const Item next = cloud.row("ZID", key);
    for (const char* symbol : {"A", "B"})
        banks.checkForWinner("Aurora", 100, SymbolNames(9, symbol), 1, 3);
    stage.settle();
    cloud.put("ZID", next); // The other one has paid it, and begun this one.
    readRows(); // A new day.
    EXPECT_EQ(banks.countSymbolsFound("Aurora"), 0);
}

TEST_F(NothingLostTest, ReportedPurchaseComesOnceWithTheNextStart)
{
    Managed::fire("purchasedProduct", {"pack", "T1", "$9.99"}); // Long before the products are known.
    startAnew();
    writeConfig("store.json", R"({"purchaseData": {"pack": {"startCoins": 5000, "price": 999}}})");
    const int64_t before = data.getCredits();
    data.loadStoreData("store.json");
    data.setProfileReady(true);
    data.setPlayerReady(true);
    PlatformLink::deliverPurchases();
    stage.settle();
    EXPECT_EQ(data.getCredits(), before + 5'000);

    startAnew();
    Managed::fire("purchasedProduct", {"pack", "T1", "$9.99"});
    data.setProfileReady(true);
    data.setPlayerReady(true);
    stage.settle();
    EXPECT_EQ(data.getCredits(), before + 5'000);
}

TEST_F(NothingLostTest, BackgroundSendsWhatStillWaits)
{
    PlatformLink::saveSyncIntForKey(77, "LobbyBonus");
    ZIDManager::getInstance()->checkForWinner("Aurora", 100, SymbolNames(9, "A"), 1, 3);
    Application::instance()->onEnteredBackground();
    stage.settle(); // No time passes, and no frame.
    for (const char* prefix : {"", "USync/", "ZID/Aurora/"})
        EXPECT_TRUE(UnconfirmedFile::get().unconfirmed(kPlayer, prefix).empty()) << prefix;
    Application::instance()->onWillEnterForeground();
    startAnew();
    EXPECT_EQ(PlatformLink::getSyncIntForKey("LobbyBonus"), 77);
    EXPECT_EQ(ZIDManager::getInstance()->countSymbolsFound("Aurora"), 1);
}

TEST_F(NothingLostTest, BackgroundKeepsAllInItsFileAtOnce) // A phone may end the app right then.
{
    cloud.fail("Invoke", "", "cut");
    cloud.fail("UpdateItem", "", "cut");
    PlatformLink::saveSyncIntForKey(77, "LobbyBonus");
    Application::instance()->onEnteredBackground();
    EXPECT_NE(
        Files::readText(PlatformLink::getFilesPath() + "/unconfirmed.json").find("LobbyBonus"), std::string::npos);
}
