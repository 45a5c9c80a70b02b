#include "base/Base64.h"

#include <string_view>

namespace {
constexpr std::string_view kAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
}

std::string base64_encode(const uint8_t* bytes, size_t length)
{
    std::string text;
    for (size_t at = 0; at < length; at += 3) {
        const size_t count = length - at < 3 ? length - at : 3;
        uint32_t group = 0;
        for (size_t index = 0; index < 3; ++index)
            group = group << 8 | (index < count ? bytes[at + index] : 0u);
        for (size_t index = 0; index < 4; ++index)
            text += index <= count ? kAlphabet[group >> (18 - 6 * index) & 63] : '=';
    }
    return text;
}

std::vector<uint8_t> base64_decode(const std::string& text)
{
    std::vector<uint8_t> bytes;
    uint32_t bits = 0;
    int bitCount = 0;
    for (const char character : text) {
        const size_t value = kAlphabet.find(character);
        if (value == std::string::npos)
            break;
        bits = bits << 6 | static_cast<uint32_t>(value);
        bitCount += 6;
        if (bitCount < 8)
            continue;
        bitCount -= 8;
        bytes.push_back(static_cast<uint8_t>(bits >> bitCount));
    }
    return bytes;
}
