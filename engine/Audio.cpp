#include "engine/Audio.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <unordered_map>
#include <utility>
#include <vector>

#include <SDL.h>
#include <SDL_mixer.h>
#include <dlfcn.h>

#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Workers.h"

namespace {
constexpr int kRate = 44100;
constexpr int kChannels = 2;
constexpr int kBytesPerSecond = kRate * kChannels * 2;
constexpr int kBufferSamples = 1024;
constexpr int kVoices = 64; // More than sounds: the last bit of an ended one is still heard.
constexpr size_t kKeptBytes = 64 << 20;
constexpr int64_t kLongFileBytes = 64 << 10; // Some seconds of sound: reading more would hold up the picture.

using Chunk = std::shared_ptr<Mix_Chunk>;

void setVoiceVolume(int voice, float volume)
{
    Mix_Volume(voice, static_cast<int>(std::lround(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME)));
}

// Only SDL finds what lies in a phone's package.
bool isLong(const std::string& path)
{
    SDL_RWops* const file = SDL_RWFromFile(path.c_str(), "rb");
    const int64_t bytes = file ? SDL_RWsize(file) : 0;
    if (file)
        SDL_RWclose(file);
    return bytes > kLongFileBytes;
}

// Null, with a log line, when the file is broken. From any thread.
Chunk decoded(const std::string& path)
{
    if (Mix_Chunk* chunk = Mix_LoadWAV(path.c_str()))
        return {chunk, Mix_FreeChunk};
    log(LogLevel::Error, "audio", "\"%s\": %s", path.c_str(), Mix_GetError());
    return nullptr;
}

void ignoreALSA(const char*, int, const char*, int, const char*, ...) { }

// A missing device makes it print lines of its own.
void silenceALSA()
{
    using Setter = int (*)(decltype(&ignoreALSA));
    if (const auto set = reinterpret_cast<Setter>(dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler")))
        set(ignoreALSA);
}

bool openDevice(const char* driver)
{
    if (driver)
        SDL_SetHint(SDL_HINT_AUDIODRIVER, driver);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
        return false;
    Mix_Init(MIX_INIT_OGG | MIX_INIT_MP3); // Before workers would, at the same time.
    if (Mix_OpenAudioDevice(kRate, AUDIO_S16SYS, kChannels, kBufferSamples, nullptr, 0) == 0)
        return true;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
}
}

struct Audio::Impl {
    struct Sound {
        std::string file {};
        std::string path {};
        float volume = 1;
        Chunk chunk {}; // None while a worker reads the file.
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
    std::vector<int> resting {}; // Those that play on when the app comes back.
    std::unordered_map<std::string, Kept> kept {}; // Decoded files by path.
    std::set<std::string> decoding {}; // The paths that workers read.
    std::function<void(const Started&)> onStarted {};

    Sound* find(int id)
    {
        const auto found = sounds.find(id);
        return found == sounds.end() ? nullptr : &found->second;
    }
    Chunk findKept(const std::string& path);
    void keep(const std::string& path, const Chunk& chunk);
    void dropOldest(); // Until what stays has room. What plays always stays.
    void decodeAside(const std::string& path);
    void endDecoding(const std::string& path, const Chunk& chunk);
    void start(Sound& sound);
    int startVoice(const Sound& sound);
    void finish(int id);
};

// Counts as a use. So does a sound's end: one that has played for an hour may come again in a moment.
Chunk Audio::Impl::findKept(const std::string& path)
{
    const auto found = kept.find(path);
    if (found == kept.end())
        return nullptr;
    found->second.lastUse = ++uses;
    return found->second.chunk;
}

void Audio::Impl::keep(const std::string& path, const Chunk& chunk)
{
    kept[path] = {.chunk = chunk, .lastUse = ++uses};
    dropOldest();
}

// This object lives as long as the process.
void Audio::Impl::decodeAside(const std::string& path)
{
    if (!decoding.insert(path).second)
        return;
    startThread(
        "sound file", [this, path] { post([this, path, chunk = decoded(path)] { endDecoding(path, chunk); }); });
}

void Audio::Impl::endDecoding(const std::string& path, const Chunk& chunk)
{
    decoding.erase(path);
    if (chunk)
        keep(path, chunk);
    std::vector<int> waiting;
    for (const auto& [id, sound] : sounds)
        if (!sound.chunk && sound.path == path)
            waiting.push_back(id);
    for (const int id : waiting) {
        if (!chunk) {
            finish(id);
        } else if (Sound* sound = find(id)) {
            sound->chunk = chunk;
            start(*sound);
        }
    }
}

void Audio::Impl::dropOldest()
{
    size_t bytes = 0;
    std::map<uint64_t, std::string> unused; // By their last use.
    for (const auto& [path, entry] : kept) {
        bytes += entry.chunk->alen;
        if (entry.chunk.use_count() == 1)
            unused[entry.lastUse] = path;
    }
    for (auto oldest = unused.begin(); bytes > kKeptBytes && oldest != unused.end(); ++oldest) {
        bytes -= kept[oldest->second].chunk->alen;
        kept.erase(oldest->second);
    }
}

void Audio::Impl::start(Sound& sound)
{
    sound.voice = startVoice(sound);
    sound.endNanoseconds = sound.chunk->alen * int64_t {1'000'000'000} / kBytesPerSecond;
    if (!sound.isPaused)
        sound.endNanoseconds += Clock::current()->steadyNanoseconds();
    else if (sound.voice >= 0)
        Mix_Pause(sound.voice);
}

int Audio::Impl::startVoice(const Sound& sound)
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
        setVoiceVolume(voice, sound.volume);
    return voice;
}

void Audio::Impl::finish(int id)
{
    const auto found = sounds.find(id);
    if (found == sounds.end())
        return; // Stopped by another's callback.
    const auto sound = std::move(found->second);
    sounds.erase(found); // Not its voice: the device may be a little behind.
    findKept(sound.path);
    if (sound.onFinished)
        sound.onFinished(id, sound.file);
}

Audio& Audio::get()
{
    static auto* const audio = new Audio; // Never destroyed: SDL isn't shut down either.
    return *audio;
}

Audio::Audio()
    : m_impl(std::make_unique<Impl>())
{
}

bool Audio::init()
{
    if (m_impl->isOpen)
        return true;
    // Faster than real time nobody can listen.
    const bool isHeard = Clock::current()->movesByItself();
    if (isHeard) {
        silenceALSA();
        m_impl->isOpen = openDevice(nullptr);
        if (!m_impl->isOpen)
            log(LogLevel::Debug, "audio", "no sound device: playing without sound");
    }
    m_impl->isOpen = m_impl->isOpen || openDevice("dummy");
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
    const std::string path = Files::fullPath(file);
    if (path.empty()) {
        log(LogLevel::Error, "audio", "\"%s\": no such file", file.c_str());
        return -1;
    }
    Chunk chunk = m_impl->findKept(path);
    const bool isAside = !chunk && isLong(path);
    if (!chunk && !isAside) {
        chunk = decoded(path);
        if (!chunk)
            return -1;
        m_impl->keep(path, chunk);
    }
    const int id = ++m_impl->lastId;
    auto& sound = m_impl->sounds[id]
        = {.file = file, .path = path, .volume = volume, .chunk = std::move(chunk), .isLooping = isLooping};
    if (isAside)
        m_impl->decodeAside(path);
    else
        m_impl->start(sound);
    if (const auto onStarted = m_impl->onStarted)
        onStarted({.file = file, .volume = volume, .isLooping = isLooping});
    return id;
}

void Audio::preload(const std::string& file)
{
    const std::string path = Files::fullPath(file);
    if (init() && !path.empty() && isLong(path) && !m_impl->findKept(path))
        m_impl->decodeAside(path);
}

void Audio::forget(const std::string& folder)
{
    std::erase_if(m_impl->kept, [&](const auto& entry) { return entry.first.starts_with(folder + "/"); });
}

void Audio::setVolume(int id, float volume)
{
    auto* sound = m_impl->find(id);
    if (!sound)
        return;
    sound->volume = volume;
    if (sound->voice >= 0)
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

void Audio::stop(int id)
{
    const auto* sound = m_impl->find(id);
    if (!sound)
        return;
    if (sound->voice >= 0)
        Mix_HaltChannel(sound->voice);
    m_impl->findKept(sound->path);
    m_impl->sounds.erase(id);
}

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
        if (sound.chunk && !sound.isLooping && !sound.isPaused && sound.endNanoseconds <= now)
            due.push_back(id);
    }
    for (const int id : due)
        m_impl->finish(id);
}

void Audio::rest()
{
    for (const auto& [id, sound] : m_impl->sounds) {
        if (sound.isPaused)
            continue;
        pause(id);
        m_impl->resting.push_back(id);
    }
}

void Audio::wake()
{
    for (const int id : std::exchange(m_impl->resting, {}))
        resume(id);
}
