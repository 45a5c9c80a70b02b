#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

class ManagedAudioPlayer;

// Owns every sound that plays and hands out the index by which callers reach it. Index 0 means no sound.
// For the engine thread; players are built on threads of their own, so that a start answers at once.
class LocalAudioManager {
public:
    static LocalAudioManager* sharedInstance();

    uint32_t playSoundFileLead(const std::string& lead, const std::string& main, const std::string& tail, double volume,
        bool loop, double masterFraction, const std::string& group);
    uint32_t fadeInSoundFileLead(const std::string& lead, const std::string& main, const std::string& tail,
        double volume, bool loop, double masterFraction, const std::string& group, float fadeSeconds);
    void stopSoundWithIndex(uint32_t index);
    void fadeOutSoundWithIndex(uint32_t index, float seconds, bool pauseAfterwards);
    void pauseSoundWithIndex(uint32_t index);
    void resumeSoundWithIndex(uint32_t index);
    void duckSound(double factor, uint32_t index);
    void resetSoundVolumeWithIndex(uint32_t index);
    void stopAllSounds(const std::string& group = ""); // Of all groups without a name.

    void mute();
    void muteWithException(const std::string& group);
    void unMute();
    void resetMuteExceptions();
    void setMasterVolume(float fraction); // Of what plays; a new sound brings its own.

    void preload(const std::string& file); // It starts at once when it is played soon.
    uint32_t lastIndex(); // Of the sound that was asked for last.

    // For the players.
    std::shared_ptr<ManagedAudioPlayer> getPlayerForIndex(uint32_t index);
    void removePlayerWithIndex(uint32_t index);
    void purgePlayerWithIndex(uint32_t index);

private:
    struct Request;
    LocalAudioManager();
    uint32_t start(Request request);
    void build(const Request& request);
    void retryStopSound(uint32_t index, int attempts, double waitSeconds);
    uint32_t newPlayerIndex();
    bool checkPlayerCount(const std::string& main, const std::string& group);
    bool isMuteException(const std::string& group) const; // With the lock held.
    static std::string useOGG(const std::string& name);

    std::mutex m_tableMutex; // Guards all below. Never held while a player is stopped: it unregisters itself.
    uint32_t m_nextIndex = 1;
    std::map<uint32_t, std::shared_ptr<ManagedAudioPlayer>> m_players;
    std::vector<std::string> m_muteExceptions;
    bool m_isMuted = false;
};
