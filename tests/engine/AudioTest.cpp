#include "engine/Audio.h"

#include <vector>

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "engine/Clock.h"
#include "engine/Director.h"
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

TEST_F(AudioTest, RestsWithTheApp)
{
    const int playing = play("long.wav");
    const int paused = play("long.wav");
    m_audio.pause(paused);
    wait(1);
    Director::get().stopFrames();
    m_driver.clock()->advance(60);
    Director::get().startFrames();
    wait(0.9);
    EXPECT_EQ(m_audio.state(playing), Audio::State::Playing);
    wait(0.2);
    EXPECT_EQ(m_audio.state(playing), Audio::State::Other);
    EXPECT_EQ(m_audio.state(paused), Audio::State::Paused);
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

// Two of these tunes have room in memory.
TEST_F(AudioTest, KeepsWhatPlaysSoon)
{
    constexpr float kSeconds = 140;
    constexpr uint32_t kRate = 8000;
    const std::string samples(static_cast<size_t>(kSeconds * kRate), '\x80');
    const auto size = static_cast<uint32_t>(samples.size());
    const std::string tune = "RIFF" + littleEndian(36 + size, 4) + "WAVEfmt " + littleEndian(16, 4) + littleEndian(1, 2)
        + littleEndian(1, 2) + littleEndian(kRate, 4) + littleEndian(kRate, 4) + littleEndian(1, 2) + littleEndian(8, 2)
        + "data" + littleEndian(size, 4) + samples;
    for (const char* name : {"spinning.wav", "lobby.wav", "bonus.wav"})
        m_folder.write(name, tune);
    const auto startsAtOnce = [&](const std::string& file) {
        m_finished.clear();
        const int id = play(file);
        m_driver.step(kSeconds + 0.1f);
        m_audio.stop(id);
        return !m_finished.empty();
    };

    const int spinning = play("spinning.wav", true);
    wait(1);
    EXPECT_FALSE(startsAtOnce("lobby.wav"));
    m_audio.stop(spinning);
    m_audio.preload("bonus.wav");
    wait(1);
    EXPECT_TRUE(startsAtOnce("bonus.wav"));
    EXPECT_TRUE(startsAtOnce("spinning.wav")) << "it had played until a moment ago";
    EXPECT_FALSE(startsAtOnce("lobby.wav"));
    m_audio.forget(m_folder.path());
    EXPECT_FALSE(startsAtOnce("lobby.wav"));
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
