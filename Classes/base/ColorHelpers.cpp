#include "base/ColorHelpers.h"

#include <algorithm>
#include <cctype>

namespace {
bool isHex(const std::string& text, size_t length)
{
    return text.size() == length
        && std::all_of(text.begin(), text.end(), [](unsigned char digit) { return std::isxdigit(digit) != 0; });
}

uint8_t channel(const std::string& text, size_t at)
{
    return static_cast<uint8_t>(std::stoul(text.substr(at, 2), nullptr, 16));
}
}

Color3 color3BFromHex(const std::string& text)
{
    return isHex(text, 6) ? Color3 {channel(text, 0), channel(text, 2), channel(text, 4)} : kWhite;
}

Color4 color4BFromHex(const std::string& text)
{
    return isHex(text, 8) ? Color4 {channel(text, 0), channel(text, 2), channel(text, 4), channel(text, 6)} : Color4 {};
}
