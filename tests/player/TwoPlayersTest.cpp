#include "player/CounterName.h"
#include "player/PlayerTest.h"
#include "player/SyncManager.h"

namespace {
constexpr const char* kPools[] = {CounterName::uCoins, CounterName::sCoins, CounterName::eUBells, CounterName::eSBells,
    CounterName::eBellsU, CounterName::eBellsP, CounterName::spinsU, CounterName::spinsP, CounterName::bellAccumulator};
constexpr const char* kCounters[] = {CounterName::PurchaseCount, CounterName::Credits, CounterName::Bells,
    CounterName::ZodevUvira, CounterName::VIPLevel, CounterName::VIPPoints, CounterName::Gems, CounterName::XP,
    CounterName::Level, CounterName::TriviaFirstCount, CounterName::HPC, CounterName::HPW};
}

TEST_F(PlayerTest, NextPlayerInheritsNothing)
{
    for (const char* name : kCounters)
        data.setCounter("player-1", name, 7'000'000);
    for (const char* name : kPools)
        data.setCounter("player-1", name, 7'000'000);
    data.setProfileData("shipName", "Ann", false);
    data.setFBFriends({{.FriendFBID = "1", .FriendName = "Sam", .BonusAwarded = "No"}});
    data.playedToday();
    data.fbLike();

    signIn("player-2");
    EXPECT_FALSE(data.hasMonetized());
    for (const int64_t balance : {data.getCredits(), data.getBells(), data.getZodevUvira(), data.getGems(),
             data.getXP(), data.getHPC(), data.getHPW()})
        EXPECT_EQ(balance, 0);
    EXPECT_EQ(data.getLevel(), 1);
    EXPECT_EQ(data.getVIPLevel() + data.getPlayerVIPPoints() + data.getTriviaFirst(), 0);
    EXPECT_EQ(data.getBellAccumulator(), 0);
    EXPECT_EQ(data.getProfileData("shipName"), "");
    EXPECT_TRUE(data.getFBFriends().empty());
    EXPECT_FALSE(data.facebookFriendsLoaded());
    EXPECT_FALSE(data.didPlay(1, 14));
    EXPECT_FALSE(data.hasLikedFB());
    data.receiveCoins(0, 0, 5, 0);
    for (const char* name : kPools)
        EXPECT_EQ(counter(name), "0") << name;
}

TEST_F(PlayerTest, ProfileComesBackToItsPlayerOnly)
{
    ASSERT_TRUE(PlatformLink::addProfileGuest("player-1"));
    data.setProfileData("shipCity", "Bern", true);
    stage.settle();
    for (const auto& [city, name] : {std::pair("Bern", "Guest"), std::pair("", "")}) {
        signIn("player-2");
        signIn("player-1");
        PlatformLink::queryProfileData();
        PlatformLink::queryProfile("player-1");
        if (!*city)
            signIn("player-2"); // Before the answers are read.
        stage.settle();
        EXPECT_EQ(data.getProfileData("shipCity"), city);
        EXPECT_EQ(data.getPlayerName(), name);
    }
}

TEST_F(PlayerTest, ChangeOfPlayerDuringSyncSpoilsNeither)
{
    const Item key = {{"PlayerUUID", textValue("player-1")}};
    LocalCloud::current()->put("USync", {*key.begin(), {"fbLike", numberValue(1)}});
    EXPECT_FALSE(data.hasLikedFB()); // All that the device knows yet.
    PlatformLink::initSyncData();
    signIn("player-2");
    stage.settle();
    EXPECT_FALSE(data.hasLikedFB());
    EXPECT_EQ(numberIn(LocalCloud::current()->row("USync", key), "fbLike"), 1);
}

TEST_F(PlayerTest, UnsavedChangesStayWithTheirPlayer)
{
    PlatformLink::initSyncData();
    stage.settle();
    data.fbLike();
    signIn("player-2");
    PlatformLink::syncDataNow();
    stage.settle();

    const auto liked = [this](const std::string& uuid) {
        signIn(uuid);
        PlatformLink::initSyncData();
        stage.settle();
        return data.hasLikedFB();
    };
    EXPECT_TRUE(liked("player-1"));
    EXPECT_FALSE(liked("player-2"));
}

TEST_F(PlayerTest, ChangeThatCloudRefusedIsSavedLater)
{
    PlatformLink::initSyncData();
    stage.settle();
    LocalCloud::current()->fail("UpdateItem", "Lumevale_USync", "no connection", 1);
    data.fbLike();
    for (int flush = 0; flush < 2; ++flush) {
        stage.step(5.1F);
        data.update(0);
        stage.settle();
    }
    const Item row = LocalCloud::current()->row("USync", {{"PlayerUUID", textValue("player-1")}});
    EXPECT_EQ(numberIn(row, "fbLike"), 1);
}

TEST_F(PlayerTest, RestartKeepsUnsavedChange)
{
    PlatformLink::initSyncData();
    stage.settle();
    PlatformLink::saveSyncIntForKey(5, "uses");
    PlatformLink::saveSyncIntForKey(5, "count");
    LocalCloud::current()->hold("GetItem", "Lumevale_USync");
    PlatformLink::initSyncData();
    stage.settle();
    PlatformLink::saveSyncIntForKey(6, "uses"); // While the row is on its way.
    LocalCloud::current()->release();
    stage.settle();
    EXPECT_EQ(PlatformLink::getSyncIntForKey("uses"), 6);
    EXPECT_EQ(PlatformLink::getSyncIntForKey("count"), 5);
}

TEST_F(PlayerTest, RestartKeepsSettings)
{
    EXPECT_EQ(data.getMasterVolume(), 100);
    data.setMasterVolume(30);
    data.setSpinStyle(2);
    DataManager::clearInstance();
    EXPECT_EQ(DataManager::getInstance()->getMasterVolume(), 30);
    EXPECT_EQ(DataManager::getInstance()->getSpinStyle(), 2);
}

TEST_F(PlayerTest, SamePlayerKeepsEverything)
{
    data.setCounter("player-1", CounterName::Credits, 500);
    data.fbLike();
    data.initPlayer("player-1"); // A guest who has just linked the social network.
    EXPECT_EQ(data.getCredits(), 500);
    EXPECT_TRUE(data.hasLikedFB());
}
