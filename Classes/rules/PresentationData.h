#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/SoundData.h"
#include "engine/Color.h"

class SpecKeys;

// How a title looks and sounds. Each field bears its key's name; times are seconds.
struct PresentationData {
    std::vector<std::string> animations {}; // The symbols that have win animations.

    std::map<std::string, SoundData_t> sounds {};
    std::vector<std::string> reelSpinSounds {}; // Names of `sounds`, as the next lists.
    std::vector<std::string> paylineSounds {};
    std::vector<std::string> exclamSounds {};
    std::vector<std::string> awwSounds {};
    int exclamMultiple = 0;
    int spinAudioStyle = 0;
    std::string bonusMusicLoop {};

    std::string messageFont {};
    std::string meterFont {};
    std::string paytableFont {};
    std::string triviaFont {};
    std::string winFont {};
    bool useWinFontColor = false;
    Color3 winFontColor {.r = 0, .g = 0, .b = 0}; // ".winFontRed", ".winFontGreen" and ".winFontBlue".

    std::string messageIn {}; // Of a bonus, as all down to the buttons.
    std::string messageOut {};
    double launchDelay = 0;
    double exitTimer = 0;
    std::string buttonStartUp {};
    std::string buttonStartDown {};
    std::string buttonParticle {};
    double buttonParticleDelay = 0;
    std::string buttonParticleSound {};
    int fadeBonusMusic = 0;
    bool initiateFromPick = false;

    double idleDelay = 0;
    double paylineTime = 0;
    double paylineDelay = 0;
    double paylineSetDelay = 0;
    float headerTime = 0;
    std::vector<std::string> headers {};
    int cycleBackgrounds = 0;
    float backgroundTime = 0;
    std::vector<std::string> backgrounds {};
    float backgroundFade = 0;
    std::string standAloneBackground {};

protected:
    void loadAnimations(const SpecKeys& keys);
    void loadSounds(const SpecKeys& keys);
    void loadFontNames(const SpecKeys& keys);
    void loadMessages(const SpecKeys& keys);
};
