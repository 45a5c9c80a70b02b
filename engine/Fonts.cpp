#include "engine/Fonts.h"

#include <cmath>
#include <map>
#include <set>
#include <tuple>

#include "engine/Files.h"
#include "engine/Log.h"

namespace {
constexpr size_t kMostOpenFonts = 48;
constexpr float kLargestSize = 2000;

struct OpenFont {
    TTF_Font* font = nullptr;
    uint64_t lastUse = 0;
};
using Key = std::tuple<std::string, unsigned, int>; // Path, dots per inch, outline.

std::map<Key, OpenFont>& openFonts()
{
    static auto* const fonts = new std::map<Key, OpenFont>;
    return *fonts;
}

void reportOnce(const std::string& name, const char* reason)
{
    static auto* const reported = new std::set<std::string>;
    if (reported->insert(name).second)
        log(LogLevel::Warning, "font", "\"%s\": %s", name.c_str(), reason);
}

void closeOldest()
{
    auto& fonts = openFonts();
    if (fonts.size() < kMostOpenFonts)
        return;
    const auto oldest = std::min_element(fonts.begin(), fonts.end(),
        [](const auto& left, const auto& right) { return left.second.lastUse < right.second.lastUse; });
    if (oldest->second.font)
        TTF_CloseFont(oldest->second.font);
    fonts.erase(oldest);
}

TTF_Font* open(const std::string& path, unsigned dotsPerInch, int outlineWidth)
{
    static uint64_t uses = 0;
    const Key key {path, dotsPerInch, outlineWidth};
    auto found = openFonts().find(key);
    if (found == openFonts().end()) {
        closeOldest();
        if (!TTF_WasInit())
            TTF_Init();
        // The library takes whole sizes only; the resolution carries the fraction.
        TTF_Font* font = TTF_OpenFontDPI(path.c_str(), 1, dotsPerInch, dotsPerInch);
        if (font) {
            TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
            TTF_SetFontOutline(font, outlineWidth);
        } else {
            reportOnce(path, TTF_GetError());
        }
        found = openFonts().emplace(key, OpenFont {.font = font}).first;
    }
    found->second.lastUse = ++uses;
    return found->second.font;
}
}

TTF_Font* Fonts::get(const std::string& name, float size, int outlineWidth)
{
    if (!(size > 0))
        return nullptr;
    const auto dotsPerInch = std::max(1u, static_cast<unsigned>(std::lround(std::min(size, kLargestSize) * 72)));
    if (const std::string path = name.empty() ? "" : Files::fullPath(name); !path.empty()) {
        if (TTF_Font* font = open(path, dotsPerInch, outlineWidth))
            return font;
    }
    const std::string path = Files::fullPath(kDefault);
    if (!path.empty())
        return open(path, dotsPerInch, outlineWidth);
    reportOnce(kDefault, "no such file, texts stay empty");
    return nullptr;
}
