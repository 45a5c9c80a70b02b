#include <map>

#include "engine/Audio.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "start/StartTest.h"

TEST_F(StartTest, BringsEveryPlayerToHisOwnAccount)
{
    struct Case {
        const char* socialId; // "" plays as a guest.
        const char* account;
        const char* name;
        int credits; // At the start.
    };
    const Case cases[] = {
        {"1003", "Clara", "Clara Finch", 2'500'000}, // New, and no guest on the device.
        {"", "guest", "Guest", 2'500'000}, // New.
        {"", "guest", "Guest", 77}, // Known.
        {"1001", "guest", "Ann Marlow", 77}, // The guest becomes Ann's.
        {"1002", "Ben", "Ben Okoro", 2'500'000}, // New: the guest is Ann's.
        {"1001", "guest", "Ann Marlow", 77}, // Known.
        {"1003", "Clara", "Clara Finch", 77},
    };
    for (const char* socialId : {"1002", "1003"})
        m_cloud->put("FacebookUsers", {{"FacebookID", textValue(socialId)}}); // They have never played.
    std::map<std::string, std::string> ids;
    launch();
    for (const Case& one : cases) {
        *one.socialId ? chooseNetwork(one.socialId) : chooseGuest();
        EXPECT_EQ(finish(), "Lobby") << error();
        const std::string id = m_player.getPlayerUUID();
        EXPECT_EQ(ids.emplace(one.account, id).first->second, id) << one.name;
        EXPECT_EQ(m_player.getCredits(), one.credits) << one.name;
        const Item key = {{"UUID", textValue(id)}};
        EXPECT_EQ(textIn(m_cloud->row("UProfile", key), "Name"), one.name);
        m_cloud->put("UCounters", {{"UUID", textValue(id)}, {"Credits", numberValue(77)}});

        m_player.setLoginState(loginStateNone);
        PlatformLink::Logout();
        m_driver.run(1);
    }
    EXPECT_EQ(ids.size(), 3u);
}

TEST_F(StartTest, HealsAFirstStartThatWasCutShort)
{
    m_cloud->fail("PutItem", "Lumevale_UProfile", "cut", 1);
    m_cloud->fail("Invoke", "queryProfile", "cut", 1);
    launch();
    chooseGuest();
    EXPECT_EQ(finish(), "FatalErrorScene");
    launch(); // Finds no row of the guest's.
    EXPECT_EQ(finish(), "Lobby") << error();
}

TEST_F(StartTest, KeepsTheRewardOfAVideoForItsPlayer)
{
    std::vector<float> volumes;
    Audio::get().setStartListener([&](const Audio::Started& started) { volumes.push_back(started.volume); });
    const auto popups = [] {
        std::vector<int> ids;
        for (const QueueData& popup : HUDManager::getInstance()->popupQueue())
            ids.push_back(popup.id);
        return ids;
    };
    launch();
    chooseGuest();
    finish();
    HUDManager::getInstance()->queuePopup(HUDTabBankWin, "CoralDrift", ""); // Queued again by the bank itself.
    PlatformLink::showRV("Lobby", true);
    launch(); // A new day, during the video.
    EXPECT_EQ(finish(), "Lobby");
    EXPECT_THAT(popups(), testing::ElementsAre(HUDTabVideoReward));
    volumes.clear(); // The taps were heard, too.
    PlatformLink::playSoundFile("HUD", "", "", "S_Level_Up.caf", "", 1, false);
    m_driver.run(0.1f);
    EXPECT_THAT(volumes, testing::ElementsAre(1));

    PlatformLink::saveLocalStringForKey("", PlatformLink::kGuestKey); // The next guest is another.
    launch();
    EXPECT_EQ(finish(), "Lobby");
    EXPECT_THAT(popups(), testing::IsEmpty());
    Audio::get().setStartListener(nullptr);
}
