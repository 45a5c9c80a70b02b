#include "engine/Audio.h"

#include <vector>

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "engine/Driver.h"

namespace {
class AudioTest : public testing::Test {
protected:
    AudioTest()
    {
        m_folder.sound("short.wav", 0.5f);
        m_folder.sound("long.wav", 2);
    }
    void wait(double seconds)
    {
        m_driver.settle(); // Long files are read aside.
        m_driver.step(static_cast<float>(seconds));
    }
    int play(const std::string& file, bool isLooping = false)
    {
        const int id = m_audio.play(file, isLooping, 1);
        m_audio.setFinishCallback(id, [this](int, const std::string& name) { m_finished.push_back(name); });
        return id;
    }

    TestFolder m_folder;
    Driver m_driver;
    Audio& m_audio = Audio::get();
    std::vector<std::string> m_finished;
};

TEST_F(AudioTest, EndsSoundsOnTheEnginesClock)
{
    const int paused = play("short.wav");
    const int looping = play("short.wav", true);
    const int stopped = play("short.wav");
    const int next = play("long.wav");
    wait(0.4);
    m_audio.pause(paused);
    m_audio.stop(stopped);
    wait(1.5);
    EXPECT_TRUE(m_finished.empty());
    EXPECT_EQ(m_audio.state(paused), Audio::State::Paused);
    m_audio.resume(paused);
    wait(0.09);
    EXPECT_EQ(m_audio.state(paused), Audio::State::Playing);
    wait(0.02);
    EXPECT_EQ(m_finished, (std::vector<std::string> {"short.wav", "long.wav"}));
    EXPECT_EQ(m_audio.state(next), Audio::State::Other);
    EXPECT_EQ(m_audio.state(looping), Audio::State::Playing);
}

TEST_F(AudioTest, PlaysTheNextFileFromAFinishCallback)
{
    const int lead = m_audio.play("short.wav", false, 1);
    int main = -1;
    m_audio.setFinishCallback(lead, [&](int, const std::string&) { main = play("long.wav"); });
    wait(0.5);
    EXPECT_EQ(m_audio.state(main), Audio::State::Playing);
    wait(2);
    EXPECT_EQ(m_finished.size(), 1u);
}

TEST_F(AudioTest, StartsLongFilesWhenTheyAreRead)
{
    m_folder.write("noise.ogg", std::string(100'000, 'x'));
    play("noise.ogg", true);
    const int paused = play("long.wav");
    m_audio.pause(paused);
    wait(5);
    EXPECT_EQ(m_finished, (std::vector<std::string> {"noise.ogg"}));
    m_audio.resume(paused);
    wait(1.9);
    EXPECT_EQ(m_audio.state(paused), Audio::State::Playing);
    wait(0.2);
    EXPECT_EQ(m_finished.size(), 2u);
}

TEST_F(AudioTest, RefusesBadFilesAndTooManySounds)
{
    m_folder.write("noise.wav", "not a sound");
    EXPECT_EQ(play("noise.wav"), -1);
    EXPECT_EQ(play("missing.wav"), -1);
    m_audio.setMaxSounds(2);
    EXPECT_GE(play("short.wav"), 0);
    EXPECT_GE(play("short.wav"), 0);
    EXPECT_EQ(play("short.wav"), -1);
    wait(0.5);
    EXPECT_GE(play("short.wav"), 0);
}
}
