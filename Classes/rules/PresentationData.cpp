/*
 * Reads a title's animations, sounds, fonts, messages and timings into plain fields. The loaders
 * do not use each other's results, but SlotConfigData needs the animations before it builds its
 * symbol set. Most values are stored as read; among the exceptions are two times with defaults,
 * two lists cleared of empty names and the font colour, which is packed into bytes.
 */
#include "rules/PresentationData.h"

#include "rules/SpecKeys.h"

namespace {
constexpr double kLaunchDelaySeconds = 2.5;
constexpr double kExitSeconds = 6;

// An empty name would find the first thing without one.
std::vector<std::string> withoutEmpty(std::vector<std::string> names)
{
    // Later names move up, so positions in the result can differ from those in the spec.
    std::erase(names, "");
    return names;
}

// Only exactly 0 is replaced: a launchDelay of 0 becomes 2.5, while 0.1 or a negative time passes
// unchanged. The spec therefore cannot ask for no delay at all.
double orDefault(double seconds, double fallback) { return seconds == 0 ? fallback : seconds; }
}

void PresentationData::loadAnimations(const SpecKeys& keys) { animations = keys.members(".animations"); }

void PresentationData::loadSounds(const SpecKeys& keys)
{
    sounds = keys.sounds(".sounds");
    reelSpinSounds = keys.texts(".reelSpinSounds");
    paylineSounds = keys.texts(".paylineSounds");
    exclamSounds = keys.texts(".exclamSounds");
    awwSounds = keys.texts(".awwSounds");
    exclamMultiple = keys.integer(".exclamMultiple");
    spinAudioStyle = keys.integer(".spinAudioStyle");
    bonusMusicLoop = keys.text(".bonusMusicLoop");
}

void PresentationData::loadFontNames(const SpecKeys& keys)
{
    messageFont = keys.text(".messageFont");
    meterFont = keys.text(".meterFont");
    paytableFont = keys.text(".paytableFont");
    triviaFont = keys.text(".triviaFont");
    winFont = keys.text(".winFont");
    useWinFontColor = keys.integer(".useWinFontColor") != 0;
    // The cast keeps the low eight bits, so a channel is expected within 0 to 255: 300 would
    // become 44.
    const auto channel = [&keys](const char* key) { return static_cast<uint8_t>(keys.integer(key)); };
    winFontColor = {channel(".winFontRed"), channel(".winFontGreen"), channel(".winFontBlue")};
}

void PresentationData::loadMessages(const SpecKeys& keys)
{
    messageIn = keys.text(".messageIn");
    messageOut = keys.text(".messageOut");
    launchDelay = orDefault(keys.number(".launchDelay"), kLaunchDelaySeconds);
    exitTimer = orDefault(keys.number(".exitTimer"), kExitSeconds);
    buttonStartUp = keys.text(".buttonStartUp");
    buttonStartDown = keys.text(".buttonStartDown");
    buttonParticle = keys.text(".buttonParticle");
    buttonParticleDelay = keys.number(".buttonParticleDelay");
    buttonParticleSound = keys.text(".buttonParticleSound");
    fadeBonusMusic = keys.integer(".fadeBonusMusic");
    initiateFromPick = keys.integer(".initiateFromPick") != 0;

    idleDelay = keys.number(".idleDelay");
    paylineTime = keys.number(".paylineTime");
    paylineDelay = keys.number(".paylineDelay");
    paylineSetDelay = keys.number(".paylineSetDelay");
    headerTime = keys.real(".headerTime");
    headers = withoutEmpty(keys.texts(".headers"));
    cycleBackgrounds = keys.integer(".cycleBackgrounds");
    backgroundTime = keys.real(".backgroundTime");
    backgrounds = withoutEmpty(keys.texts(".backgrounds"));
    backgroundFade = keys.real(".backgroundFade");
    standAloneBackground = keys.text(".standAloneBackground");
}
