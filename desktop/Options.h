#pragma once

#include <optional>
#include <string>

// What the command line asks for.
struct Options {
    std::string dataFolder {}; // Empty: the user's own.
    std::string stepsFile {}; // Empty: play in a window.
    bool isHelpAsked = false;
};

// None, with a line that says why, when it makes no sense.
std::optional<Options> readOptions(int count, char** arguments);

extern const char* const kHelp;
