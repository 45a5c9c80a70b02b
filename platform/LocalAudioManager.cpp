#include "platform/LocalAudioManager.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/Audio.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/ManagedAudioPlayer.h"

namespace {
constexpr const char* kTag = "LocalAudioManager";
constexpr int kMaxPlayers = 24;
constexpr int kManyPlayers = 20;
constexpr double kFirstRetrySeconds = 0.5;
constexpr double kNextRetrySeconds = 0.1;
constexpr int kRetries = 2;
}

// What a player is built from.
struct LocalAudioManager::Request {
    std::string lead {};
    std::string main {};
    std::string tail {};
    double volume = 0;
    bool loops = false;
    double masterFraction = 1;
    std::string group {};
    std::optional<float> fadeInSeconds {}; // The sound starts at once without.
    uint32_t index = 0;
};

// Never destroyed: threads may still build players while the process ends.
LocalAudioManager* LocalAudioManager::sharedInstance()
{
    static LocalAudioManager* const instance = new LocalAudioManager;
    return instance;
}

LocalAudioManager::LocalAudioManager()
{
    Audio& audio = Audio::get();
    if (!audio.init()) {
        log(LogLevel::Error, kTag, "AudioEngine fail lazyInit()");
        return;
    }
    log(LogLevel::Debug, kTag, "AudioEngine initialized.");
    log(LogLevel::Debug, kTag, "AudioEngine max instances: %d -> %d", audio.maxSounds(), kMaxPlayers);
    audio.setMaxSounds(kMaxPlayers);
}

uint32_t LocalAudioManager::playSoundFileLead(const std::string& lead, const std::string& main, const std::string& tail,
    double volume, bool loop, double masterFraction, const std::string& group)
{
    return start({.lead = lead,
        .main = main,
        .tail = tail,
        .volume = volume,
        .loops = loop,
        .masterFraction = masterFraction,
        .group = group});
}

uint32_t LocalAudioManager::fadeInSoundFileLead(const std::string& lead, const std::string& main,
    const std::string& tail, double volume, bool loop, double masterFraction, const std::string& group,
    float fadeSeconds)
{
    return start({.lead = lead,
        .main = main,
        .tail = tail,
        .volume = volume,
        .loops = loop,
        .masterFraction = masterFraction,
        .group = group,
        .fadeInSeconds = fadeSeconds});
}

uint32_t LocalAudioManager::start(Request request)
{
    request.index = newPlayerIndex();
    if (!checkPlayerCount(request.main, request.group))
        return 0;
    startThread("sound " + request.main, [this, request] { build(request); });
    return request.index;
}

void LocalAudioManager::build(const Request& request)
{
    auto player = std::make_shared<ManagedAudioPlayer>(useOGG(request.lead), useOGG(request.main), useOGG(request.tail),
        request.volume, request.loops, request.masterFraction);
    player->setIndex(request.index);
    player->setGroup(request.group);
    {
        const std::lock_guard lock(m_tableMutex);
        if (m_isMuted && !isMuteException(request.group))
            player->mute();
        m_players[request.index] = std::move(player); // From here on the engine thread's, which destroys it too.
    }
    post([this, request] {
        const auto built = getPlayerForIndex(request.index);
        if (!built)
            return;
        if (request.fadeInSeconds)
            built->fadeInToVolume(static_cast<float>(request.volume), *request.fadeInSeconds);
        else
            built->begin();
    });
}

uint32_t LocalAudioManager::newPlayerIndex()
{
    const std::lock_guard lock(m_tableMutex);
    return m_nextIndex++;
}

// Players that are still being built do not count.
bool LocalAudioManager::checkPlayerCount(const std::string& main, const std::string& group)
{
    const std::lock_guard lock(m_tableMutex);
    const int count = static_cast<int>(m_players.size());
    if (count >= kMaxPlayers) {
        log(LogLevel::Error, kTag, "Maximum active players (%d), skipping sound %s in group %s", kMaxPlayers,
            main.c_str(), group.c_str());
        return false;
    }
    if (count > kManyPlayers)
        log(LogLevel::Debug, kTag,
            "[][][][][][][][][][][][][][][] Audio Player count getting high.  Adding player #%d / %d", count + 1,
            kMaxPlayers);
    return true;
}

// The player may still be under construction: two more tries.
void LocalAudioManager::stopSoundWithIndex(uint32_t index)
{
    if (!index)
        return;
    if (const auto player = getPlayerForIndex(index))
        player->stop();
    else
        retryStopSound(index, kRetries, kFirstRetrySeconds);
}

void LocalAudioManager::retryStopSound(uint32_t index, int attempts, double waitSeconds)
{
    startThread("sound's stop", [=, this] {
        sleepFor(waitSeconds);
        post([=, this] {
            if (const auto player = getPlayerForIndex(index)) {
                log(LogLevel::Debug, kTag, "retryStopSound: %u Success", index);
                player->stop();
            } else if (attempts > 1) {
                retryStopSound(index, attempts - 1, kNextRetrySeconds);
            }
        });
    });
}

void LocalAudioManager::fadeOutSoundWithIndex(uint32_t index, float seconds, bool pauseAfterwards)
{
    if (const auto player = index ? getPlayerForIndex(index) : nullptr)
        player->fadeOutWithDuration(seconds, pauseAfterwards);
}

void LocalAudioManager::pauseSoundWithIndex(uint32_t index)
{
    if (const auto player = index ? getPlayerForIndex(index) : nullptr)
        player->pause();
}

void LocalAudioManager::resumeSoundWithIndex(uint32_t index)
{
    if (const auto player = getPlayerForIndex(index))
        player->resume();
}

void LocalAudioManager::duckSound(double factor, uint32_t index)
{
    if (const auto player = index ? getPlayerForIndex(index) : nullptr)
        player->duckVolume(factor);
}

void LocalAudioManager::resetSoundVolumeWithIndex(uint32_t index)
{
    if (const auto player = index ? getPlayerForIndex(index) : nullptr)
        player->resetVolume();
}

void LocalAudioManager::stopAllSounds(const std::string& group)
{
    std::unique_lock lock(m_tableMutex);
    const auto players = m_players;
    lock.unlock();
    for (const auto& [index, player] : players)
        if (group.empty() || player->group() == group)
            player->purge();
}

void LocalAudioManager::mute()
{
    const std::lock_guard lock(m_tableMutex);
    m_isMuted = true;
    for (const auto& [index, player] : m_players)
        if (!isMuteException(player->group()))
            player->mute();
}

void LocalAudioManager::muteWithException(const std::string& group)
{
    std::unique_lock lock(m_tableMutex);
    m_muteExceptions.push_back(group);
    lock.unlock();
    mute();
}

void LocalAudioManager::unMute()
{
    const std::lock_guard lock(m_tableMutex);
    m_isMuted = false;
    m_muteExceptions.clear();
    for (const auto& [index, player] : m_players)
        player->unMute();
}

void LocalAudioManager::resetMuteExceptions()
{
    const std::lock_guard lock(m_tableMutex);
    m_muteExceptions.clear();
}

bool LocalAudioManager::isMuteException(const std::string& group) const
{
    return std::ranges::find(m_muteExceptions, group) != m_muteExceptions.end();
}

void LocalAudioManager::setMasterVolume(float fraction)
{
    const std::lock_guard lock(m_tableMutex);
    for (const auto& [index, player] : m_players)
        player->setMasterVolume(fraction);
}

void LocalAudioManager::preload(const std::string& file) { Audio::get().preload(useOGG(file)); }

uint32_t LocalAudioManager::lastIndex()
{
    const std::lock_guard lock(m_tableMutex);
    return m_nextIndex - 1;
}

std::shared_ptr<ManagedAudioPlayer> LocalAudioManager::getPlayerForIndex(uint32_t index)
{
    const std::lock_guard lock(m_tableMutex);
    const auto found = m_players.find(index);
    if (found != m_players.end())
        return found->second;
    log(LogLevel::Debug, kTag, "No audio player Found for index: %u", index);
    return nullptr;
}

void LocalAudioManager::removePlayerWithIndex(uint32_t index)
{
    const std::lock_guard lock(m_tableMutex);
    if (!m_players.erase(index))
        log(LogLevel::Debug, kTag, "removePlayerWithIndex: %u, NOT FOUND", index);
}

void LocalAudioManager::purgePlayerWithIndex(uint32_t index)
{
    if (const auto player = getPlayerForIndex(index))
        player->purge();
    else
        log(LogLevel::Error, kTag, "purgeSoundWithIndex: %u, NOT FOUND", index);
}

// Configuration names the sounds of another platform too.
std::string LocalAudioManager::useOGG(const std::string& name)
{
    const size_t point = name.rfind('.');
    const size_t extension = point == std::string::npos ? 0 : point + 1;
    return name.substr(extension) == "caf" ? name.substr(0, extension) + "ogg" : name;
}
