#pragma once

#include <functional>
#include <memory>
#include <string>

// Plays sound files. For the engine thread only; unknown ids are ignored.
class Audio {
public:
    enum class State { Other, Playing, Paused };
    static Audio& get();

    bool init(); // On first use too. Without a sound device it plays for nobody.
    int maxSounds() const { return m_maxSounds; }
    void setMaxSounds(int count) { m_maxSounds = count; }

    // -1 when missing, broken, or too many play. A long file starts when a worker has read it; broken, it ends then.
    int play(const std::string& file, bool isLooping, float volume);
    void preload(const std::string& file); // Reads a long file ahead, so that it starts at once.
    void forget(const std::string& folder); // What was read from there: nobody is about to play it.
    void setVolume(int id, float volume); // 0 to 1.
    void pause(int id);
    void resume(int id);
    void stop(int id);
    State state(int id) const;
    // When the file ends by itself, never for a looping (unless it is broken) or stopped one. Measured on the engine's
    // clock.
    void setFinishCallback(int id, std::function<void(int id, const std::string& file)> callback);

    struct Started {
        std::string file {};
        float volume = 1;
        bool isLooping = false;
    };
    // Told of every sound that starts, for tests; null ends that.
    void setStartListener(std::function<void(const Started&)> listener);

    // For the director: ends what is due.
    void update();
    // The app leaves the screen and comes back. A phone's device stands still meanwhile, but the clock goes on.
    void rest();
    void wake();

private:
    struct Impl;
    Audio();
    std::unique_ptr<Impl> m_impl;
    int m_maxSounds = 24;
};
