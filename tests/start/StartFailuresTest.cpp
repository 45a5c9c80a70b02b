/*
 * Disturbs the start of the game at chosen points and checks the scene it ends in, the error it
 * shows and what the next start downloads. A test calls launch, chooses the guest account once,
 * and lets finish run the start until it can name the final scene. The hook m_onMessage hears the
 * progress messages and so can strike at a certain step, while the cloud can refuse, hold back and
 * release single calls. Files and the login outlive a launch, which lets a later start show how it
 * recovers.
 */
#include <filesystem>
#include <fstream>

#include "base/ConfigManager.h"
#include "engine/Files.h"
#include "hud/HUDManager.h"
#include "lobby/LobbySlotLumevaleScene.h"
#include "shell/GameApplication.h"
#include "start/StartTest.h"
#include "support/TestLog.h"

using testing::ElementsAre;
using testing::HasSubstr;

// Lets one call fail in each start, then checks that a start without a failure still reaches the
// lobby.
TEST_F(StartTest, EndsAtTheStepThatFails)
{
    struct Case {
        const char* from; // The message from which on the cloud refuses the call, once.
        const char* operation;
        std::string name;
        const char* text;
    };
    // The cases follow the order of the start. What a start has downloaded before it fails stays
    // on the device and isn't fetched again, so a file has to be refused the first time it is
    // asked for. The refused CoinStore.zip, for example, is fetched by the start of the following
    // case, and a case placed later could no longer make it fail.
    const Case cases[] = {
        {"Connecting to the Internet", "Invoke", "queryProfile", "account data.\nPlease check your Internet"},
        {"Connecting to the Internet", "Invoke", "queryCounters", "Unable to load Guest counter data."},
        {"Checking Guest User Data", "GetItem", "Lumevale_USync", "unable to Sync player data"},
        {"Synchronizing Devices", "Invoke", "queryProfileData", "Unable to load Guest Profile data."},
        {"Synchronizing Devices", "GetItem", "Lumevale_GEconomy", "Unable to load Level data."},
        {"Confirming Existing Files", "Download", versioned("Config/achievements.json"), "necessary files.\n"},
        {"Loading Configuration", "Invoke", "queryAchievements", "Unable to load Guest achievement data."},
        {"Loading Configuration", "Download", versioned("CoinStore/CoinStore.zip"), "(Coin Store)"},
        {"Feeding the Hamster", "Invoke", "queryTrophyData", "Unable to load Trophy data."},
        {"Feeding the Hamster", "Download", versioned("Config/ConfigTrophyRoom.json"), "(Trophy Room)"},
        {"Polishing the Trophies", "Download", versioned("Lobby_A/Lobby_A.zip"), "(Lobby)"},
        {"Loosening the Slots", "Download", versioned("CardCommon/CardCommon.zip"), "(CardCommon)"},
        {"Shuffling Card Decks", "Download", versioned("HUD/HUD.zip"), "(HUD)"},
        {"Picking Random Numbers", "Download", versioned("Config/SpecsTrivia.json"), "(Trivia)"},
        {"Picking Random Numbers", "Download", versioned("Specs/SpecsTriviaQoD.json"), "(Trivia QoD)"},
        {"Picking Random Numbers", "Download", versioned("Config/ConfigTriviaTsm.json"), "(Trivia Tsm)"},
    };
    launch();
    // Chosen only once: the login is kept, so the later launches go on as guest.
    chooseGuest();
    for (const Case& one : cases) {
        m_onMessage = [&](const std::string& message) {
            // The last argument limits the refusal to a single call; the next start gets its
            // answer.
            if (message == one.from)
                m_cloud->fail(one.operation, one.name, "cut", 1);
        };
        EXPECT_EQ(finish(), "FatalErrorScene") << one.name;
        EXPECT_THAT(error(), HasSubstr(one.text)) << one.name;
        // Steps still under way must not replace the error scene when they end.
        m_driver.run(2);
        EXPECT_EQ(sceneOnStage()->name(), "FatalErrorScene") << one.name;
        m_messages.clear();
        // Starts the next case. After the last one it begins the start that is checked below the
        // loop.
        launch();
    }
    // Otherwise the hook would refuse the last case's file once more.
    m_onMessage = nullptr;
    EXPECT_EQ(finish(), "Lobby") << error();
}

TEST_F(StartTest, FetchesAgainWhatCouldNotBeUnpacked)
{
    // Makes the next unpacking report a failure although the download itself went well.
    Managed::next("unzip", "broken");
    launch();
    chooseGuest();
    EXPECT_EQ(finish(), "FatalErrorScene");
    EXPECT_EQ(error(), "Unable to unpack downloaded files.");
    // Empties the list, so that the check below sees only what the second start fetches.
    takeDownloads();
    launch();
    EXPECT_EQ(finish(), "Lobby") << error();
    // An archive that couldn't be unpacked doesn't count as held, so it is downloaded a second
    // time.
    EXPECT_THAT(takeDownloads(), testing::Contains(versioned("CoinStore/CoinStore.zip")));
}

TEST_F(StartTest, FetchesAgainWhatTheDeviceHasLost)
{
    launch();
    chooseGuest();
    finish();
    takeDownloads();
    const std::filesystem::path held = PlatformLink::getFilesPath() + "/lumevale";
    const std::string damaged = versioned("Config/ConfigTrophyRoom.json");
    const std::string lost = versioned("Specs/SpecsTriviaQoD.json");
    // The stream is a temporary object that closes at the end of the statement, so the damaged
    // text is on the disk before the launch.
    std::ofstream(held / damaged) << "{";
    std::filesystem::remove(held / lost);
    std::filesystem::remove_all(held / "HUD_A");
    launch();
    EXPECT_EQ(finish(), "Lobby") << error();
    // Exactly these and no more: the master configuration is fetched although it wasn't touched,
    // the others because they are damaged, missing or without their folder. Whatever else the
    // device still holds is left alone.
    EXPECT_THAT(takeDownloads(), testing::UnorderedElementsAre(kMaster, damaged, lost, versioned("HUD_A/HUD_A.zip")));
    EXPECT_TRUE(std::filesystem::exists(held / "HUD_A"));

    std::ofstream(held / "HUD" / "HUD.csb") << "{"; // Noticed only by the first lobby.
    // The start checks that this file is there but not what is in it. Loading the HUD finds the
    // damage, and the next start then fetches the archive again.
    EXPECT_FALSE(HUDManager::getInstance()->loadHUD());
    EXPECT_FALSE(takeLog().empty());
    launch();
    finish();
    EXPECT_THAT(takeDownloads(), testing::Contains(versioned("HUD/HUD.zip")));
}

TEST_F(StartTest, FetchesALobbyAgainThatCannotBeShown)
{
    launch();
    chooseGuest();
    finish();
    const std::filesystem::path held = PlatformLink::getFilesPath() + "/lumevale";
    const std::string specification = versioned("Config/ConfigLobby.json");
    // The name contains a version from the configuration, so it can only be put together after a
    // first start has loaded that.
    const std::string art
        = "Lobby/Lobby_" + GameApplication::getConfigManager()->getString("lobbies.slots.lobbyVersion") + ".zip";
    // Puts in the lobby scene that reads these files; damage to them wouldn't be noticed without
    // it.
    SceneFactories::get().lobbies["lumevale_slots"] = LobbySlotLumevaleScene::create;
    // One file isn't valid JSON; the other is valid but empty, so it can be parsed and fails only
    // when the lobby is built from it.
    const std::pair<std::filesystem::path, const char*> cases[]
        = {{held / "Lobby" / "Lobby.csb", "{"}, {held / specification, "{}"}};
    for (const auto& [damaged, text] : cases) {
        std::ofstream(damaged) << text;
        launch();
        // This start still trusts the files it holds and fails when it shows the lobby. Only the
        // one after it downloads them again.
        EXPECT_EQ(finish(), "FatalErrorScene") << damaged;
        takeDownloads();
        launch();
        EXPECT_TRUE(m_driver.runUntil([] { return sceneOnStage()->name() == "LobbySlotLumevaleScene"; }, 60))
            << damaged;
        // Either damage brings back both the specification and the art, as the failing lobby can't
        // tell which of them was at fault.
        EXPECT_THAT(takeDownloads(),
            testing::UnorderedElementsAre(kMaster, specification, art, versioned("Lobby_A/Lobby_A.zip")));
    }
    EXPECT_FALSE(takeLog().empty());
}

TEST_F(StartTest, ObeysTheMasterConfiguration)
{
    const std::pair<const char*, const char*> cases[] = {
        {"", "OfflineScene"}, // Not there.
        {"{ broken", "OfflineScene"},
        {R"({"versionLockout": 1, "VideoSources": ["lobby"]})", "LockoutScene"},
    };
    const std::filesystem::path storage = PlatformLink::getFilesPath() + "/storage";
    // Only the folder is made here. The first case writes nothing, so the cloud has no master
    // configuration to give.
    std::filesystem::create_directories(storage / "qvd-lumevale");
    // Set directly, so that no account has to be chosen in these starts.
    m_player.setLoginState(loginStateGuest);
    const auto cloud = LocalCloud::open(":memory:", storage, "");
    for (const auto& [text, scene] : cases) {
        if (*text)
            std::ofstream(storage / "qvd-lumevale" / kMaster) << text;
        launch();
        EXPECT_EQ(finish(), scene) << text;
        // Nothing may follow the first message: each of these starts has to end before it asks for
        // any player data.
        EXPECT_THAT(m_messages, ElementsAre("Connecting to the Internet"));
        m_messages.clear();
    }
    EXPECT_FALSE(takeLog().empty());
    EXPECT_THAT(Managed::calls(), testing::Not(testing::Contains(HasSubstr("AdManager")))); // No use to look for ads.
}

TEST_F(StartTest, ReadsTriviaOnlyWhenItIsPlayed)
{
    struct Case {
        const char* from; // The message at which the file, downloaded by then, changes.
        std::string file;
        std::string before, after;
        const char* scene;
    };
    // The first case spoils the trivia file after its download, which ends the start with an
    // error. The second changes nothing and gets a fresh file. The third edits the master
    // configuration, so that its trivia count becomes 0.
    const Case cases[] = {
        {"Oiling the Reels", versioned("Config/SpecsTrivia.json"), "{", "broken", "FatalErrorScene"},
        {"", "", "", "", "Lobby"}, // It has been fetched again.
        {"Connecting to the Internet", kMaster, R"("triviaCount": 1)", R"("triviaCount": 0)", "Lobby"},
    };
    launch();
    chooseGuest();
    for (const Case& one : cases) {
        m_onMessage = [&](const std::string& message) {
            const std::string path = PlatformLink::getFilesPath() + "/lumevale/" + one.file;
            std::string text = Files::readText(path);
            // Stays npos at any other message, or if the text isn't found, and then the file is
            // left as it is.
            const size_t place = message == one.from ? text.find(one.before) : std::string::npos;
            // The whole text has been read by now, so opening the same file for writing, which
            // empties it, loses nothing.
            if (place != std::string::npos)
                std::ofstream(path) << text.replace(place, one.before.size(), one.after);
        };
        EXPECT_EQ(finish(), one.scene) << error();
        m_messages.clear();
        launch();
    }
    EXPECT_FALSE(takeLog().empty());
}

TEST_F(StartTest, GivesUpOnADeviceSyncThatNeverAnswers)
{
    // The answer is held back and not refused, so only the start's own time limit can end the
    // waiting. For that, finish gets 40 seconds.
    m_cloud->hold("GetItem", "Lumevale_USync");
    launch();
    chooseGuest();
    EXPECT_EQ(finish(40), "FatalErrorScene");
    EXPECT_THAT(error(), HasSubstr("Unable to sync devices (timeout)."));
    m_cloud->release();
}

// Counts the attempts by reporting an error in each of them. The cloud's answer is held back, so
// none can succeed in the meantime.
TEST_F(StartTest, TriesADeviceSyncThreeTimes)
{
    m_cloud->hold("GetItem", "Lumevale_USync");
    launch();
    chooseGuest();
    int errors = 0;
    m_driver.runUntil(
        [&] {
            // An error is only set when none is pending. The start has to take back the last one
            // for a new attempt, so each attempt gets one error and the counter ends at 3.
            if (textOnStage("label_action") == "Synchronizing Devices" && !GameApplication::syncError()) {
                GameApplication::setSyncError(true, 7);
                ++errors;
            }
            return sceneOnStage()->name() == "FatalErrorScene";
        },
        20);
    // The full stop and line break right after "devices" tell this error from the one for a
    // timeout.
    EXPECT_THAT(error(), HasSubstr("Unable to sync devices.\n"));
    EXPECT_EQ(errors, 3);
    m_cloud->release();
}

TEST_F(StartTest, StaysWithAnErrorThatComesAtTheEnd)
{
    // Strikes at the message shown when the loading is done and the lobby is about to open; the
    // error must still win.
    m_onMessage = [](const std::string& message) {
        if (message == "Enjoy the Games!")
            PlatformLink::fatalError("test", 1, "late", "");
    };
    launch();
    chooseGuest();
    EXPECT_EQ(finish(), "FatalErrorScene");
    // Long enough for a lobby that was already on its way to show up in place of the error.
    m_driver.run(3);
    EXPECT_EQ(error(), "late");
}
