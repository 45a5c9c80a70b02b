#include "desktop/Options.h"

#include <cstdio>
#include <string_view>

const char* const kHelp
    = "Usage: play [--data DIR] [--steps FILE]\n"
      "  --data DIR    keep the player and the local cloud in DIR instead of the user's data folder\n"
      "  --steps FILE  play the steps in FILE without a window, one a line:\n"
      "                until NAME, tap NAME, tap A/B, tap X Y, wait SECONDS, type TEXT, shot FILE, quit\n"
      "                (a new player each time, unless --data names one)\n"
      "  --help        show this text\n";

std::optional<Options> readOptions(int count, char** arguments)
{
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view name = arguments[i];
        if (name == "--help") {
            options.isHelpAsked = true;
            continue;
        }
        std::string* const value = name == "--data" ? &options.dataFolder
            : name == "--steps"                     ? &options.stepsFile
                                                    : nullptr;
        if (!value || i + 1 == count) {
            std::fprintf(
                stderr, "%s %s; --help lists the options.\n", value ? "No value for" : "Unknown option", arguments[i]);
            return std::nullopt;
        }
        *value = arguments[++i];
    }
    return options;
}
