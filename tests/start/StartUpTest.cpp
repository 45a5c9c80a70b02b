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

    takeDownloads();
    launch();
    EXPECT_EQ(finish(), "Lobby") << error();
    EXPECT_THAT(takeDownloads(), ElementsAre(kMaster));
    EXPECT_EQ(PlatformLink::getLocalStringForKey("UUID"), id);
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
