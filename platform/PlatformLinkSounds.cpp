#include "platform/PlatformLink.h"

#include "base/SoundData.h"
#include "engine/Audio.h"
#include "engine/Log.h"
#include "platform/LocalAudioManager.h"
#include "player/DataManager.h"

namespace {
constexpr double kClickVolume = 0.8;

struct SoundFiles {
    std::string lead {};
    std::string main {};
    std::string tail {};
};

// The sounds of a content set lie beside its art, in a folder of their own.
SoundFiles inFolder(const std::string& path, const SoundFiles& names)
{
    const auto full
        = [&](const std::string& name) { return name.empty() || path.empty() ? name : path + "_A/" + name; };
    return {.lead = full(names.lead), .main = full(names.main), .tail = full(names.tail)};
}

bool canPlay(const char* operation, const std::string& group, const std::string& main)
{
    if (PlatformLink::soundsAreDisabled())
        return false;
    if (main.empty())
        log(LogLevel::Error, "PlatformLink", "%s: empty sound in group: %s", operation, group.c_str());
    return !main.empty();
}

double masterFraction() { return static_cast<double>(DataManager::getInstance()->getMasterVolume()) / 100.0; }
LocalAudioManager& sounds() { return *LocalAudioManager::sharedInstance(); }
}

bool PlatformLink::soundsAreDisabled() { return getInstance()->m_areSoundsDisabled; }
void PlatformLink::disableSounds() { getInstance()->m_areSoundsDisabled = true; }
void PlatformLink::enableSounds() { getInstance()->m_areSoundsDisabled = false; }

uint32_t PlatformLink::playSoundFile(const std::string& group, const std::string& path, const std::string& lead,
    const std::string& main, const std::string& tail, double volume, bool loop)
{
    if (!canPlay("playSoundFile", group, main))
        return 0;
    const SoundFiles files = inFolder(path, {lead, main, tail});
    return sounds().playSoundFileLead(files.lead, files.main, files.tail, volume, loop, masterFraction(), group);
}

uint32_t PlatformLink::playSoundFile(
    const std::string& group, const std::string& path, const SoundData_t& sound, bool loop)
{
    return playSoundFile(
        group, sound.useAppResource ? "" : path, sound.lead, sound.main, sound.tail, sound.volume, loop);
}

uint32_t PlatformLink::fadeInSoundFile(const std::string& group, const std::string& path, const std::string& lead,
    const std::string& main, const std::string& tail, double volume, bool loop, float fadeSeconds)
{
    if (!canPlay("fadeInSoundFile", group, main))
        return 0;
    const SoundFiles files = inFolder(path, {lead, main, tail});
    return sounds().fadeInSoundFileLead(
        files.lead, files.main, files.tail, volume, loop, masterFraction(), group, fadeSeconds);
}

void PlatformLink::playClick()
{
    sounds().playSoundFileLead("", "S_Button.caf", "", kClickVolume, false, masterFraction(), "HUD");
}

uint32_t PlatformLink::lastSoundIndex() { return sounds().lastIndex(); }

void PlatformLink::preloadSound(const std::string& path, const SoundData_t& sound)
{
    const SoundFiles files = inFolder(sound.useAppResource ? "" : path, {sound.lead, sound.main, sound.tail});
    for (const std::string& file : {files.lead, files.main, files.tail})
        sounds().preload(file);
}

void PlatformLink::forgetSounds(const std::string& path) { Audio::get().forget(path + "_A"); }

void PlatformLink::stopSoundWithIndex(uint32_t index) { sounds().stopSoundWithIndex(index); }
void PlatformLink::fadeOutSoundWithIndex(uint32_t index, float seconds, bool pauseAfterwards)
{
    sounds().fadeOutSoundWithIndex(index, seconds, pauseAfterwards);
}
void PlatformLink::pauseSoundWithIndex(uint32_t index) { sounds().pauseSoundWithIndex(index); }
void PlatformLink::resumeSoundWithIndex(uint32_t index)
{
    if (!soundsAreDisabled())
        sounds().resumeSoundWithIndex(index);
}
void PlatformLink::duckSound(uint32_t index, double factor) { sounds().duckSound(factor, index); }
void PlatformLink::resetVolume(uint32_t index) { sounds().resetSoundVolumeWithIndex(index); }
void PlatformLink::stopAllSounds(const std::string& group) { sounds().stopAllSounds(group); }
void PlatformLink::mute() { sounds().mute(); }
void PlatformLink::unMute() { sounds().unMute(); }
void PlatformLink::muteWithExceptions(const std::string& group) { sounds().muteWithException(group); }
void PlatformLink::setMasterVolume(int64_t percent) { sounds().setMasterVolume(static_cast<float>(percent) / 100.0F); }
