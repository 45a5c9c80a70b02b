#include "desktop/Options.h"

#include <cstdio>
#include <string_view>

namespace {
bool readScreen(const std::string& text, Size& screen)
{
    return std::sscanf(text.c_str(), "%fx%f", &screen.width, &screen.height) == 2 && screen.width >= 1
        && screen.height >= 1;
}
}

std::optional<Options> readOptions(int count, char** arguments)
{
    Options options;
    std::string screen;
    for (int i = 1; i < count; ++i) {
        const std::string_view name = arguments[i];
        std::string* const value = name == "--data" ? &options.dataFolder
            : name == "--steps"                     ? &options.stepsFile
            : name == "--screen"                    ? &screen
            : name == "--email"                     ? &options.email
            : name == "--edition"                   ? &options.edition
                                                    : nullptr;
        if (!value || i + 1 == count) {
            std::fprintf(stderr, "%s %s; ./play --help lists the options.\n", value ? "No value for" : "Unknown option",
                arguments[i]);
            return std::nullopt;
        }
        *value = arguments[++i];
    }
    if (!options.edition.empty() && options.edition != "zivazar") {
        std::fprintf(stderr, "There is no edition %s; ./play --help lists the options.\n", options.edition.c_str());
        return std::nullopt;
    }
    if (!screen.empty() && options.stepsFile.empty()) {
        std::fputs("--screen is for --steps; a window takes any size by itself.\n", stderr);
        return std::nullopt;
    }
    if (!screen.empty() && !readScreen(screen, options.screen)) {
        std::fprintf(stderr, "%s is no screen size; 1440x1080 would be one.\n", screen.c_str());
        return std::nullopt;
    }
    return options;
}
