#pragma once

#include <optional>
#include <string>

#include "engine/Geometry.h"

// What the command line asks for.
struct Options {
    std::string dataFolder {}; // Empty: the user's own.
    std::string stepsFile {}; // Empty: play in a window.
    Size screen {1920, 1080}; // On which steps are played.
    std::string email {}; // What the player answers when asked for an address.
    std::string edition {}; // Whose lobbies to play. Empty: the first's.
};

// None, with a line that says why, when it makes no sense.
std::optional<Options> readOptions(int count, char** arguments);
