#pragma once

#include <cstdint>
#include <string>

// One playable sound: up to three files played one after another.
struct SoundData_t {
    std::string lead {};
    std::string main {};
    std::string tail {};
    double volume = 0;
    double playTime = 0; // Seconds for whoever times something by the sound; 0 for none.
    int32_t useAppResource = 0; // Not 0: the files ship with the app.
};
