#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "cloud/LocalCloud.h"
#include "engine/Application.h"
#include "engine/Director.h"
#include "engine/Driver.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/SceneFactories.h"
#include "support/Stage.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
constexpr const char* kMaster = "android_config_lumevale_1_1_3.json";

// From the launch to the first lobby, against the content that ships and the cloud inside the process.
class StartUpTest : public testing::Test {
protected:
    StartUpTest()
    {
        for (auto& [name, factory] : SceneFactories::get().lobbies)
            factory = [](const lobbydata&) {
                auto lobby = Scene::create();
                lobby->setName("Lobby");
                return lobby;
            };
    }

    void launchAsGuest()
    {
        Application::instance()->onLaunched();
        m_driver.run(0.5f);
        EXPECT_TRUE(m_driver.tap("button_guest"));
        m_driver.run(0.5f);
        EXPECT_TRUE(m_driver.tap("panel_root/button_guest"));
    }
    void launchAgain()
    {
        PlatformLink::resetDownloads();
        Director::get().runScene(Scene::create());
        Application::instance()->onLaunched();
    }

    // The scene in which the start ends, and the messages shown on the way.
    std::string finish(float atMostSeconds = 60)
    {
        const std::set<std::string> ends {"Lobby", "OfflineScene", "LockoutScene", "FatalErrorScene"};
        const bool hasEnded = m_driver.runUntil(
            [&] {
                const std::string message = textOnStage("label_action");
                if (!message.empty() && (m_messages.empty() || m_messages.back() != message))
                    m_messages.push_back(message);
                return ends.contains(sceneOnStage()->name());
            },
            atMostSeconds);
        return hasEnded ? sceneOnStage()->name() : "";
    }
    static std::string error() { return textOnStage("label_message"); }
    int countCalls(const std::string& operation) const
    {
        int count = 0;
        for (const auto& call : m_cloud->calls())
            count += call.operation == operation;
        return count;
    }

    Driver m_driver;
    std::shared_ptr<LocalCloud> m_cloud = LocalCloud::current();
    std::vector<std::string> m_messages;
};
}

TEST_F(StartUpTest, BringsANewGuestToTheLobbyAndKnowsHimNextTime)
{
    launchAsGuest();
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

    const int downloads = countCalls("Download");
    launchAgain();
    EXPECT_EQ(finish(), "Lobby") << error();
    EXPECT_EQ(countCalls("Download"), downloads + 1); // Only the master configuration.
    EXPECT_EQ(PlatformLink::getLocalStringForKey("UUID"), id);
}

TEST_F(StartUpTest, EndsWhereADownloadFails)
{
    struct Case {
        std::string object;
        const char* scene;
        const char* text;
    };
    const Case cases[] = {
        {kMaster, "OfflineScene", ""},
        {"Config/achievements_1.json", "FatalErrorScene", "Unable to download necessary files.\n"},
        {"CoinStore/CoinStore_1.zip", "FatalErrorScene", "(Coin Store)"},
        {"Config/ConfigTrophyRoom_1.json", "FatalErrorScene", "(Trophy Room)"},
        {"Lobby_A/Lobby_A_1.zip", "FatalErrorScene", "(Lobby)"},
        {"Specs/SpecsTriviaQoD_1.json", "FatalErrorScene", "(Trivia QoD)"},
        {"Config/ConfigTriviaTsm_1.json", "FatalErrorScene", "(Trivia Tsm)"},
    };
    launchAsGuest();
    for (const Case& one : cases) {
        m_cloud->fail("Download", one.object, "cut", 1);
        EXPECT_EQ(finish(), one.scene) << one.object;
        EXPECT_THAT(error(), HasSubstr(one.text)) << one.object;
        launchAgain();
    }
    EXPECT_EQ(finish(), "Lobby") << error();
}

TEST_F(StartUpTest, GivesUpOnADeviceSyncThatNeverAnswers)
{
    m_cloud->hold("GetItem", "Lumevale_USync");
    launchAsGuest();
    EXPECT_EQ(finish(40), "FatalErrorScene");
    EXPECT_THAT(error(), HasSubstr("Unable to sync devices (timeout)."));
    m_cloud->release();
}

TEST_F(StartUpTest, ObeysTheMasterConfiguration)
{
    const std::pair<const char*, const char*> cases[]
        = {{"{ broken", "OfflineScene"}, {R"({"versionLockout": 1})", "LockoutScene"}};
    const std::filesystem::path storage = PlatformLink::getFilesPath() + "/storage";
    std::filesystem::create_directories(storage / "qvd-lumevale");
    PlatformLink::saveLocalIntForKey(loginStateGuest, "loginState");
    const auto cloud = LocalCloud::open(":memory:", storage, "");
    for (const auto& [text, scene] : cases) {
        std::ofstream(storage / "qvd-lumevale" / kMaster) << text;
        launchAgain();
        EXPECT_EQ(finish(), scene) << text;
        EXPECT_THAT(m_messages, ElementsAre("Connecting to the Internet"));
        m_messages.clear();
    }
}
