#include "desktop/Options.h"

#include <cstdio>
#include <string_view>

const char* const kHelp
    = "Usage: play [--data DIR] [--steps FILE [--screen WxH]] [--coupon CODE] [--email TEXT]\n"
      "            [--edition zivazar]\n"
      "  --data DIR    keep the player and the local cloud in DIR instead of the user's data folder\n"
      "  --steps FILE  play the steps in FILE without a window, one a line:\n"
      "                until NAME, tap NAME, tap A/B, tap X Y, drag X Y X Y, wait SECONDS, day, type TEXT,\n"
      "                shot FILE, quit, show LAYOUT (one of the app's by its name, one of a set as SET/NAME),\n"
      "                seed NUMBER (of a slot's next play, as the rules benchmark names them)\n"
      "                (a new player each time, unless --data names one)\n"
      "  --screen WxH  play the steps on a screen of that size, such as 1440x1080 for a tablet\n"
      "  --coupon CODE start as if a link with this coupon had opened the game\n"
      "  --email TEXT  join the VIP club with this address\n"
      "  --edition zivazar\n"
      "                play in the lobbies of the second edition\n"
      "  --help        show this text\n";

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
    std::string screen = "1920x1080";
    for (int i = 1; i < count; ++i) {
        const std::string_view name = arguments[i];
        if (name == "--help") {
            options.isHelpAsked = true;
            continue;
        }
        std::string* const value = name == "--data" ? &options.dataFolder
            : name == "--steps"                     ? &options.stepsFile
            : name == "--screen"                    ? &screen
            : name == "--coupon"                    ? &options.coupon
            : name == "--email"                     ? &options.email
            : name == "--edition"                   ? &options.edition
                                                    : nullptr;
        if (!value || i + 1 == count) {
            std::fprintf(
                stderr, "%s %s; --help lists the options.\n", value ? "No value for" : "Unknown option", arguments[i]);
            return std::nullopt;
        }
        *value = arguments[++i];
    }
    if (!options.edition.empty() && options.edition != "zivazar") {
        std::fprintf(stderr, "There is no edition %s; --help lists the options.\n", options.edition.c_str());
        return std::nullopt;
    }
    if (!readScreen(screen, options.screen)) {
        std::fprintf(stderr, "%s is no screen size; 1440x1080 would be one.\n", screen.c_str());
        return std::nullopt;
    }
    return options;
}
