#include "bank/ZIDManager.h"
#include "base/ConfigManager.h"
#include "shell/GameApplication.h"
#include "start/StartTest.h"

using testing::ElementsAre;
using testing::UnorderedElementsAre;

TEST_F(StartTest, BringsANewGuestToTheLobbyAndKnowsHimNextTime)
{
    launch();
    chooseGuest();
    EXPECT_EQ(finish(), "Lobby") << error();
    EXPECT_THAT(m_messages,
        ElementsAre("Connecting to the Internet", "Checking Guest User Data", "Synchronizing Devices",
            "Loading Casino Data", "Confirming Existing Files", "Loading Configuration", "Feeding the Hamster",
            "Polishing the Trophies", "Loosening the Slots", "Shuffling Card Decks", "Picking Random Numbers",
            "Oiling the Reels", "Enjoy the Games!"));
    const std::string id = PlatformLink::getLocalStringForKey("GuestUUID");
    EXPECT_EQ(id.size(), 36u);
    EXPECT_EQ(PlatformLink::getLocalStringForKey("UUID"), id);
    EXPECT_FALSE(m_cloud->row("UCounters", {{"UUID", textValue(id)}}).empty());
    for (const LocalCloud::Call& call : m_cloud->calls())
        EXPECT_FALSE(call.isOnEngineThread) << call.name << " freezes the picture";

    takeDownloads();
    launch();
    EXPECT_EQ(finish(), "Lobby") << error();
    EXPECT_THAT(takeDownloads(), ElementsAre(kMaster));
    EXPECT_EQ(PlatformLink::getLocalStringForKey("UUID"), id);
}

TEST_F(StartTest, LeavesEverythingReadyForThePlayer)
{
    launch();
    chooseNetwork("1001");
    EXPECT_EQ(finish(), "Lobby") << error();
    m_driver.settle();
    EXPECT_EQ(m_player.getProfileData("FacebookID"), "1001");
    EXPECT_TRUE(m_player.didPlay(1, 1));
    EXPECT_GT(m_player.getXPRequired(), 0);
    EXPECT_GT(m_player.getLevelData(2).XPReq, 0) << "for the first level-up";
    EXPECT_EQ(m_player.getVIPTier(1), "Silver");
    EXPECT_TRUE(m_player.isZIDEnabled());
    EXPECT_NE(m_player.getProgresivesData("NeonDancers").nodeName, "");
    EXPECT_EQ(m_player.getProductIndex("coinpack0"), 0);
    EXPECT_NE(m_player.getAchievementData("CoralDrift", 0).achid, "");
    EXPECT_TRUE(m_player.prizeWheelActive());
    EXPECT_FALSE(m_cloud->rows("FBFriends").empty());
    const Item counters = m_cloud->row("UCounters", {{"UUID", textValue(m_player.getPlayerUUID())}});
    EXPECT_NE(textIn(counters, "LastLogin"), "");
    EXPECT_EQ(m_player.getTrophyTimerStart(), 30);

    PlatformLink::saveZIDData("CoralDrift", {.currentMeter = 70});
    launch();
    finish();
    m_driver.settle();
    EXPECT_EQ(ZIDManager::getInstance()->getZIDLiveData("CoralDrift").currentMeter, 70);

    GameApplication::getConfigManager()->loadConfigString("{}"); // A new day, and the prize wheel is over.
    GameApplication::loadPrizeWheel("");
    EXPECT_FALSE(m_player.prizeWheelActive());
}

TEST_F(StartTest, DownloadsWhatChanged)
{
    launch();
    chooseGuest();
    finish();
    takeDownloads();
    for (const char* key : {"achievementsVersion", "coinStoreZipVersion", "trophySoundsVersion", "hudSpecVersion",
             "lobbies.poker.lobbySpecVersion", "lobbies.poker.lobbySoundsVersion", "triviaQoDSpecVersion",
             "triviaTsmVersion"})
        PlatformLink::setVersionForFile("0", key);
    launch();
    EXPECT_EQ(finish(), "Lobby") << error();
    EXPECT_THAT(takeDownloads(),
        UnorderedElementsAre(kMaster, versioned("Config/achievements.json"), versioned("CoinStore/CoinStore.zip"),
            versioned("Achievements/TrophyRoom_A/TrophyRoom_A.zip"), versioned("Config/ConfigHUD.json"),
            versioned("Config/ConfigLobbyPoker.json"), versioned("LobbyPoker_A/LobbyPoker_A.zip"),
            versioned("Specs/SpecsTriviaQoD.json"), versioned("Config/ConfigTriviaTsm.json")));
    launch();
    finish();
    EXPECT_THAT(takeDownloads(), ElementsAre(kMaster));
}
