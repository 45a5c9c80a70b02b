/*
 * Checks that a trophy and the wait for its next payment follow the player to another device. The
 * change of device is played within one process: local data, shared objects and files are wiped,
 * then the start runs again and signs in to the same account. The player earns and collects on the
 * first device, so what the second one shows has to come back from the cloud.
 */
#include "engine/Clock.h"
#include "hud/HUDManager.h"
#include "player/SyncManager.h"
#include "start/StartTest.h"

namespace {
constexpr const char* kSlot = "CoralDrift";

class NewDeviceTest : public StartTest {
protected:
    void signInOnNewDevice()
    {
        // Read first, as the two calls below need it to clear this player's data.
        const std::string id = m_player.getPlayerUUID();
        m_player.clearAchievementsForUUID(id);
        m_player.saveTrophyData(id, {});
        m_player.setLoginState(loginStateNone);
        PlatformLink::Logout();
        // Shared objects outlive a launch within one process, so they are dropped by hand;
        // otherwise the new device would remember the old one.
        SyncManager::clearInstance();
        Managed::forgetAll();
        std::filesystem::remove_all(PlatformLink::getFilesPath() + "/lumevale");
        launch();
        chooseNetwork("1001");
        ASSERT_EQ(finish(), "Lobby") << error();
    }

    void enterTrophyRoom()
    {
        // The scene has to be running before the HUD is attached to it and can show the room.
        Director::get().runScene(m_driver.scene());
        HUDManager& hud = *HUDManager::getInstance();
        ASSERT_TRUE(hud.attachTo(m_driver.scene(), false));
        hud.showAchievements(m_player.getPlayerUUID(), "Ann", 3, m_player.getCredits());
        m_driver.run(1);
        m_driver.tap(Vec2 {960, 540}); // On the announcement, once on each device.
        m_driver.run(2);
    }

    void passMinutes(int minutes)
    {
        m_driver.clock()->advance(60.0 * minutes);
        m_driver.run(1.5f);
    }
};
}

TEST_F(NewDeviceTest, HasTheTrophyAndTheTimeOfItsNextAward)
{
    signInOnNewDevice();
    HUDManager& hud = *HUDManager::getInstance();
    const std::string id = m_player.getPlayerUUID();
    // Together these wins complete the slot's trophy, which the room then shows with 9000.
    hud.checkAchievement5OAK(kSlot, "H1", 1000, {});
    hud.checkAchievementWINX(kSlot, 50, 1000);
    hud.checkAchievementFSSPINS(kSlot, 10, 1000);
    hud.checkAchievementFSTWINX(kSlot, 50, 1000);
    hud.checkAchievementTINGAMEFIRST(kSlot, 1000);
    hud.checkAchievementBONUSTEMPLATE(kSlot, "freespin", 1000);
    hud.forgetPopups();
    enterTrophyRoom();
    EXPECT_EQ(m_driver.text("label_trophy"), "9000");
    passMinutes(31);
    // Worked out before the tap, so that it holds the balance with exactly one payment added.
    const int64_t credits = m_player.getCredits() + 150'000;
    m_driver.tap("button_collect");
    // Gives the payment time to be stored before the device is wiped.
    m_driver.run(5);

    signInOnNewDevice();
    EXPECT_EQ(m_player.getPlayerUUID(), id);
    EXPECT_EQ(m_player.getCredits(), credits);
    enterTrophyRoom();
    EXPECT_EQ(m_driver.text("label_trophy"), "9000");
    EXPECT_EQ(m_driver.text("label_collected"), "1/10 Collected");
    // The count of payments has come along too: a trophy that began anew would already pay after
    // these 31 minutes, as it did above.
    passMinutes(31); // The second time takes an hour.
    EXPECT_FALSE(m_driver.canTap("button_collect"));
    passMinutes(30);
    EXPECT_TRUE(m_driver.canTap("button_collect"));
}
