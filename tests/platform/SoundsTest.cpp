#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/SoundData.h"
#include "engine/Audio.h"
#include "engine/Driver.h"
#include "engine/TestFolder.h"
#include "platform/LocalAudioManager.h"
#include "platform/ManagedAudioPlayer.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "support/TestLog.h"

using testing::ElementsAre;
using testing::FloatEq;

namespace {
class SoundsTest : public testing::Test {
protected:
    SoundsTest()
    {
        for (const char* name : {"lead.ogg", "main.ogg", "tail.ogg"})
            m_folder.sound(name, 1);
        Audio::get().setStartListener([this](const Audio::Started& started) {
            m_files.push_back(started.file);
            m_volumes.push_back(started.volume);
        });
    }
    ~SoundsTest() override { Audio::get().setStartListener(nullptr); }

    uint32_t play(const std::string& main, const std::string& group = "HUD")
    {
        return m_sounds.playSoundFileLead("", main, "", 1, true, 1, group);
    }

    Driver m_driver;
    TestFolder m_folder;
    LocalAudioManager& m_sounds = *LocalAudioManager::sharedInstance();
    std::vector<std::string> m_files; // In the order in which they started.
    std::vector<float> m_volumes;
};
}

TEST_F(SoundsTest, PlaysItsPartsInTurn)
{
    struct Case {
        const char* name;
        std::string lead, tail;
        bool loops;
        float stopAfterSeconds;
        std::vector<std::string> expected;
    };
    const Case cases[] = {
        {"to its end", "lead.ogg", "tail.ogg", false, 9, {"lead.ogg", "main.ogg", "tail.ogg"}},
        {"stopped in the lead", "lead.ogg", "tail.ogg", false, 0.5f, {"lead.ogg", "tail.ogg"}},
        {"stopped in a loop", "", "tail.ogg", true, 5, {"main.ogg", "tail.ogg"}},
        {"without a tail", "", "", true, 0.5f, {"main.ogg"}},
    };
    for (const Case& one : cases) {
        m_files.clear();
        const uint32_t index = m_sounds.playSoundFileLead(one.lead, "main.caf", one.tail, 1, one.loops, 1, "HUD");
        ASSERT_TRUE(m_driver.run(one.stopAfterSeconds));
        m_sounds.stopSoundWithIndex(index);
        ASSERT_TRUE(m_driver.run(1.5f));
        EXPECT_EQ(m_files, one.expected) << one.name;
        EXPECT_EQ(m_sounds.getPlayerForIndex(index), nullptr) << one.name;
    }
}

TEST_F(SoundsTest, StopsASoundThatIsStillBeingBuilt)
{
    const uint32_t index = play("main.ogg");
    m_sounds.stopSoundWithIndex(index);
    m_driver.run(1);
    EXPECT_EQ(m_sounds.getPlayerForIndex(index), nullptr);
}

TEST_F(SoundsTest, FadesInTheGivenTime)
{
    const uint32_t index = play("main.ogg");
    m_driver.run(0.1f);
    m_sounds.fadeOutSoundWithIndex(index, 0.5f, true);
    m_driver.run(0.4f);
    EXPECT_FALSE(m_sounds.getPlayerForIndex(index)->isPaused());
    m_driver.run(0.2f);
    EXPECT_TRUE(m_sounds.getPlayerForIndex(index)->isPaused());
    m_sounds.resumeSoundWithIndex(index);
    m_sounds.fadeOutSoundWithIndex(index, 0.5f, true);
    m_driver.run(0.3f);
    m_sounds.resumeSoundWithIndex(index);
    m_driver.run(0.5f);
    EXPECT_FALSE(m_sounds.getPlayerForIndex(index)->isPaused()) << "resumed on its way to the pause";
    m_sounds.fadeOutSoundWithIndex(index, 0.5f, false);
    m_driver.run(0.7f);
    EXPECT_EQ(m_sounds.getPlayerForIndex(index), nullptr);
}

TEST_F(SoundsTest, EndsASoundThatFadesOutInItsLead)
{
    const uint32_t index = m_sounds.playSoundFileLead("lead.ogg", "main.ogg", "", 1, true, 1, "Aurora");
    m_driver.run(0.1f);
    m_sounds.fadeOutSoundWithIndex(index, 0.2f, false);
    m_driver.run(0.5f);
    EXPECT_EQ(m_sounds.getPlayerForIndex(index), nullptr);
}

TEST_F(SoundsTest, StartsAtTheRightVolume)
{
    m_sounds.playSoundFileLead("", "main.ogg", "", 0.8, true, 0.5, "HUD");
    m_driver.run(0.1f);
    m_sounds.muteWithException("HUD");
    play("main.ogg", "Wheel");
    m_driver.run(0.1f);
    play("main.ogg", "HUD");
    m_driver.run(0.1f);
    EXPECT_THAT(m_volumes, ElementsAre(FloatEq(0.2f), 0, 1));
}

// The tail starts as loud as the main part has become.
TEST_F(SoundsTest, FadesInToThePlayersVolume)
{
    for (const double atStart : {0.5, 0.0}) {
        m_volumes.clear();
        const uint32_t index
            = m_sounds.fadeInSoundFileLead("", "main.ogg", "tail.ogg", 0.8, true, atStart, "Lobby", 0.2f);
        m_driver.run(0.5f);
        if (atStart == 0)
            m_sounds.setMasterVolume(0.5f);
        m_sounds.stopSoundWithIndex(index);
        EXPECT_THAT(m_volumes, ElementsAre(0, FloatEq(0.2f))) << atStart;
    }
}

TEST_F(SoundsTest, IsAsLoudAsBeforeAfterEachDucking)
{
    const uint32_t index = m_sounds.playSoundFileLead("", "main.ogg", "tail.ogg", 0.8, true, 0.5, "Wheel");
    m_driver.run(0.1f);
    for (int ducking = 0; ducking < 2; ++ducking) {
        m_sounds.duckSound(0.2, index);
        m_sounds.resetSoundVolumeWithIndex(index);
    }
    m_sounds.stopSoundWithIndex(index);
    EXPECT_THAT(m_volumes, ElementsAre(FloatEq(0.2f), FloatEq(0.2f)));
}

TEST_F(SoundsTest, StaysSilentDuringAVideo)
{
    EXPECT_TRUE(PlatformLink::showRV("Lobby", true));
    play("main.ogg");
    m_driver.run(0.1f);
    PlatformLink::unMute(); // As the popup at its end does.
    play("main.ogg");
    m_driver.run(0.1f);
    EXPECT_THAT(m_volumes, ElementsAre(0, 1));
}

TEST_F(SoundsTest, RefusesTooManySounds)
{
    for (uint32_t index = 1; index <= 24; ++index)
        EXPECT_EQ(play("main.ogg"), index);
    m_driver.run(0.1f);
    EXPECT_EQ(play("main.ogg"), 0);
    EXPECT_THAT(takeLog(), ElementsAre("Maximum active players (24), skipping sound main.ogg in group HUD"));
    m_sounds.stopAllSounds();
    EXPECT_EQ(play("main.ogg"), 26);
}

TEST_F(SoundsTest, FindsTheSoundsOfAContentSet)
{
    m_folder.sound("Reels_A/main.ogg", 1);
    DataManager::getInstance()->setMasterVolume(50);
    const SoundData_t sound {.main = "main.caf", .volume = 1};
    PlatformLink::playSoundFile("Aurora", m_folder.path() + "/Reels", sound, false);
    m_driver.run(0.1f);
    PlatformLink::disableSounds();
    EXPECT_EQ(PlatformLink::playSoundFile("Aurora", "", sound, false), 0);
    PlatformLink::enableSounds();
    EXPECT_EQ(PlatformLink::playSoundFile("Aurora", "", SoundData_t(), false), 0);
    m_driver.run(0.1f);
    EXPECT_THAT(m_files, ElementsAre(m_folder.path() + "/Reels_A/main.ogg"));
    EXPECT_THAT(m_volumes, ElementsAre(FloatEq(0.25f)));
}
