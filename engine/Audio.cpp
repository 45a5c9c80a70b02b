#include "engine/Audio.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <unordered_map>
#include <utility>
#include <vector>

#include <SDL.h>
#include <SDL_mixer.h>

#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace {
constexpr int kRate = 44100;
constexpr int kChannels = 2;
constexpr int kBytesPerSecond = kRate * kChannels * 2;
constexpr int kBufferSamples = 1024;
constexpr int kVoices = 64; // More than sounds: the last bit of an ended one is still heard.
constexpr size_t kKeptBytes = 64 << 20;

using Chunk = std::shared_ptr<Mix_Chunk>;

void setVoiceVolume(int voice, float volume)
{
    Mix_Volume(voice, static_cast<int>(std::lround(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME)));
}

bool openDevice(const char* driver)
{
    if (driver)
        SDL_SetHint(SDL_HINT_AUDIODRIVER, driver);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
        return false;
    if (Mix_OpenAudioDevice(kRate, AUDIO_S16SYS, kChannels, kBufferSamples, nullptr, 0) == 0)
        return true;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
}
}

struct Audio::Impl {
    struct Sound {
        std::string file {};
        Chunk chunk {};
        int voice = -1;
        bool isLooping = false;
        bool isPaused = false;
        int64_t endNanoseconds = 0; // While paused: the time that is left.
        std::function<void(int, const std::string&)> onFinished {};
    };
    struct Kept {
        Chunk chunk {};
        uint64_t lastUse = 0;
    };

    bool isOpen = false;
    int lastId = -1;
    uint64_t uses = 0;
    std::map<int, Sound> sounds {};
    std::unordered_map<std::string, Kept> kept {}; // Decoded files by path.
    std::function<void(const Started&)> onStarted {};

    Sound* find(int id)
    {
        const auto found = sounds.find(id);
        return found == sounds.end() ? nullptr : &found->second;
    }
    Chunk load(const std::string& file);
    void dropOldest();
    int startVoice(const Sound& sound, float volume);
    void end(int id);
};

Chunk Audio::Impl::load(const std::string& file)
{
    const std::string path = Files::fullPath(file);
    auto found = kept.find(path);
    if (found == kept.end()) {
        Mix_Chunk* loaded = path.empty() ? nullptr : Mix_LoadWAV(path.c_str());
        if (!loaded) {
            log(LogLevel::Error, "audio", "\"%s\": %s", file.c_str(), path.empty() ? "no such file" : Mix_GetError());
            return nullptr;
        }
        found = kept.emplace(path, Kept {.chunk = Chunk(loaded, Mix_FreeChunk)}).first;
    }
    found->second.lastUse = ++uses;
    const Chunk chunk = found->second.chunk;
    dropOldest();
    return chunk;
}

void Audio::Impl::dropOldest()
{
    size_t bytes = 0;
    auto oldest = kept.end();
    for (auto entry = kept.begin(); entry != kept.end(); ++entry) {
        bytes += entry->second.chunk->alen;
        if (entry->second.chunk.use_count() == 1
            && (oldest == kept.end() || entry->second.lastUse < oldest->second.lastUse))
            oldest = entry;
    }
    if (bytes > kKeptBytes && oldest != kept.end())
        kept.erase(oldest);
}

int Audio::Impl::startVoice(const Sound& sound, float volume)
{
    const auto start = [&] { return Mix_PlayChannel(-1, sound.chunk.get(), sound.isLooping ? -1 : 0); };
    int voice = start();
    for (int other = 0; voice < 0 && other < kVoices; ++other) {
        const bool isHeld = std::ranges::any_of(sounds, [&](const auto& entry) { return entry.second.voice == other; });
        if (isHeld)
            continue;
        Mix_HaltChannel(other); // Ended on the engine's clock.
        voice = start();
    }
    if (voice >= 0)
        setVoiceVolume(voice, volume);
    return voice;
}

void Audio::Impl::end(int id)
{
    const auto found = sounds.find(id);
    if (found == sounds.end())
        return;
    if (found->second.voice >= 0)
        Mix_HaltChannel(found->second.voice);
    sounds.erase(found);
}

Audio& Audio::get()
{
    static auto* const audio = new Audio; // Never destroyed: SDL isn't shut down either.
    return *audio;
}

Audio::Audio()
    : m_impl(std::make_shared<Impl>())
{
}

bool Audio::init()
{
    if (m_impl->isOpen)
        return true;
    // Faster than real time nobody can listen.
    const bool isHeard = Clock::current()->movesByItself();
    m_impl->isOpen = (isHeard && openDevice(nullptr)) || openDevice("dummy");
    if (m_impl->isOpen)
        Mix_AllocateChannels(kVoices);
    else
        log(LogLevel::Error, "audio", "no sound: %s", SDL_GetError());
    return m_impl->isOpen;
}

int Audio::play(const std::string& file, bool isLooping, float volume)
{
    if (!init())
        return -1;
    if (static_cast<int>(m_impl->sounds.size()) >= m_maxSounds) {
        log(LogLevel::Warning, "audio", "\"%s\": %d sounds play already", file.c_str(), m_maxSounds);
        return -1;
    }
    Impl::Sound sound {.file = file, .chunk = m_impl->load(file), .isLooping = isLooping};
    if (!sound.chunk)
        return -1;
    sound.voice = m_impl->startVoice(sound, volume);
    sound.endNanoseconds
        = Clock::current()->steadyNanoseconds() + sound.chunk->alen * int64_t {1'000'000'000} / kBytesPerSecond;
    const int id = ++m_impl->lastId;
    m_impl->sounds[id] = std::move(sound);
    if (const auto onStarted = m_impl->onStarted)
        onStarted({.file = file, .volume = volume, .isLooping = isLooping});
    return id;
}

void Audio::setVolume(int id, float volume)
{
    const auto* sound = m_impl->find(id);
    if (sound && sound->voice >= 0)
        setVoiceVolume(sound->voice, volume);
}

void Audio::pause(int id)
{
    auto* sound = m_impl->find(id);
    if (!sound || std::exchange(sound->isPaused, true))
        return;
    sound->endNanoseconds -= Clock::current()->steadyNanoseconds();
    if (sound->voice >= 0)
        Mix_Pause(sound->voice);
}

void Audio::resume(int id)
{
    auto* sound = m_impl->find(id);
    if (!sound || !std::exchange(sound->isPaused, false))
        return;
    sound->endNanoseconds += Clock::current()->steadyNanoseconds();
    if (sound->voice >= 0)
        Mix_Resume(sound->voice);
}

void Audio::stop(int id) { m_impl->end(id); }

Audio::State Audio::state(int id) const
{
    const auto* sound = m_impl->find(id);
    return !sound ? State::Other : sound->isPaused ? State::Paused : State::Playing;
}

void Audio::setFinishCallback(int id, std::function<void(int, const std::string&)> callback)
{
    if (auto* sound = m_impl->find(id))
        sound->onFinished = std::move(callback);
}

void Audio::setStartListener(std::function<void(const Started&)> listener) { m_impl->onStarted = std::move(listener); }

void Audio::update()
{
    const int64_t now = Clock::current()->steadyNanoseconds();
    std::vector<int> due;
    for (const auto& [id, sound] : m_impl->sounds) {
        if (!sound.isLooping && !sound.isPaused && sound.endNanoseconds <= now)
            due.push_back(id);
    }
    for (const int id : due) {
        const auto found = m_impl->sounds.find(id);
        if (found == m_impl->sounds.end())
            continue; // Stopped by another's callback.
        const auto sound = std::move(found->second);
        m_impl->sounds.erase(found); // Not its voice: the device may be a little behind.
        if (sound.onFinished)
            sound.onFinished(id, sound.file);
    }
}
