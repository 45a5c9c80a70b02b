#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>

enum PlayerStage { stageLead = 0, stageMain = 1, stageTail = 2, stageDone = 3 };

// One logical sound: a lead, a main part and a tail, played one after another. For the engine thread once it is
// registered with its manager, which it leaves by itself at its end.
class ManagedAudioPlayer {
public:
    ManagedAudioPlayer(
        std::string lead, std::string main, std::string tail, double volume, bool loop, double masterFraction);
    ~ManagedAudioPlayer();
    ManagedAudioPlayer(const ManagedAudioPlayer&) = delete;
    ManagedAudioPlayer& operator=(const ManagedAudioPlayer&) = delete;

    void setIndex(uint32_t index) { m_index = index; }
    void setGroup(const std::string& group) { m_group = group; }
    const std::string& group() const { return m_group; }

    void begin(); // Plays the first file, unless the sound was stopped before it could.
    void play(); // The current stage, or on from a pause.
    void stop(); // On to the tail, if there is one.
    void pause();
    void resume(); // From a pause, or from the fade that leads to one.
    bool isPaused() const { return m_isPaused; }
    void playNext();
    void dismiss(); // Leaves the manager, which destroys the player unless the caller holds it.
    void purge() { dismiss(); }

    void mute();
    void unMute();
    void setMasterVolume(double fraction);
    void duckVolume(double factor);
    void resetVolume();
    void fadeInToVolume(float target, float seconds); // Begins the sound too.
    void fadeOutWithDuration(float seconds, bool pauseAfterwards);

private:
    using FadeToken = std::shared_ptr<std::atomic<bool>>; // True while the fade goes on.
    const std::string& getCurrentSoundFile() const;
    double getAdjustedVolume() const; // What the engine plays.
    bool isInEngine() const;
    void playStage(PlayerStage stage);
    void halt();
    void onFileEnded(int audioId);
    void applyVolume();
    void startFade(double from, double to, float seconds, const char* replacedMessage);
    void waitForFade(const FadeToken& token, double seconds, const char* replacedMessage) const;
    void doVolumeFade(const FadeToken& token);
    void endFade(const FadeToken& token);

    std::string m_leadFile;
    std::string m_mainFile;
    std::string m_tailFile;
    PlayerStage m_stage = stageDone;
    uint32_t m_index = 0;
    int m_audioId = -1; // The engine's; -1 before the first file has started.
    double m_volume = 0;
    double m_requestedVolume = 0;
    double m_masterVolume = 1;
    int64_t m_fadeStartNanoseconds = 0;
    double m_fadeFrom = 0;
    double m_fadeTo = 0;
    float m_fadeSeconds = 0;
    bool m_pausesAfterFade = false;
    bool m_loops = false;
    bool m_isStopped = false;
    bool m_isPaused = false;
    bool m_isMuted = false;
    FadeToken m_fadeToken;
    std::string m_group;
};
