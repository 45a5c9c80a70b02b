#include "platform/ManagedText.h"

#include <bit>
#include <cstdint>
#include <vector>

#include "engine/Text.h"

namespace {
// The managed side's texts are 16 bits a character, those beyond in two halves.
constexpr uint32_t kFirstPair = 0x10000;
constexpr uint32_t kHighHalf = 0xD800;
constexpr uint32_t kLowHalf = 0xDC00;
constexpr uint32_t kHalfBits = 0x3FF;
constexpr uint32_t kLastCharacter = 0x10FFFF;
constexpr uint32_t kUnreadable = 0xFFFD; // Shown in place of what is no character.

bool isHighHalf(uint32_t unit) { return (unit & ~kHalfBits) == kHighHalf; }
bool isLowHalf(uint32_t unit) { return (unit & ~kHalfBits) == kLowHalf; }

void append(std::string& text, uint32_t character)
{
    const int further = character < 0x80 ? 0 : character < 0x800 ? 1 : character < kFirstPair ? 2 : 3;
    constexpr uint32_t kLeads[] = {0, 0xC0, 0xE0, 0xF0};
    text += static_cast<char>(kLeads[further] | character >> (6 * further));
    for (int left = further - 1; left >= 0; --left)
        text += static_cast<char>(0x80 | (character >> (6 * left) & 0x3F));
}

// The first character of a text in UTF-8, which loses it.
uint32_t takeCharacter(std::string_view& text)
{
    constexpr uint32_t kLowest[] = {0, 0x80, 0x800, kFirstPair}; // Longer writings of the same are refused.
    const auto lead = static_cast<uint8_t>(text.front());
    const int further = std::countl_one(lead) == 0 ? 0 : std::countl_one(lead) - 1;
    text.remove_prefix(1);
    if (further > 3 || (lead >= 0x80 && further == 0))
        return kUnreadable;
    uint32_t character = further == 0 ? lead : lead & (0x3Fu >> further);
    for (int i = 0; i < further; ++i) {
        if (text.empty() || !continuesCharacter(text.front()))
            return kUnreadable;
        character = character << 6 | (static_cast<uint8_t>(text.front()) & 0x3F);
        text.remove_prefix(1);
    }
    const bool isHalf = isHighHalf(character) || isLowHalf(character);
    return character < kLowest[further] || character > kLastCharacter || isHalf ? kUnreadable : character;
}
}

std::string textFrom(JNIEnv* environment, jstring text)
{
    if (!text)
        return {};
    std::vector<jchar> units(static_cast<size_t>(environment->GetStringLength(text)));
    environment->GetStringRegion(text, 0, static_cast<jsize>(units.size()), units.data());
    std::string copy;
    for (size_t i = 0; i < units.size(); ++i) {
        const bool isPair = isHighHalf(units[i]) && i + 1 < units.size() && isLowHalf(units[i + 1]);
        if (isPair)
            append(copy, kFirstPair + ((units[i] & kHalfBits) << 10) + (units[i + 1] & kHalfBits));
        else
            append(copy, isHighHalf(units[i]) || isLowHalf(units[i]) ? kUnreadable : units[i]);
        i += isPair;
    }
    return copy;
}

jstring managedText(JNIEnv* environment, std::string_view text)
{
    std::vector<jchar> units;
    units.reserve(text.size());
    while (!text.empty()) {
        const uint32_t character = takeCharacter(text);
        if (character < kFirstPair) {
            units.push_back(static_cast<jchar>(character));
        } else {
            units.push_back(static_cast<jchar>(kHighHalf | (character - kFirstPair) >> 10));
            units.push_back(static_cast<jchar>(kLowHalf | ((character - kFirstPair) & kHalfBits)));
        }
    }
    return environment->NewString(units.data(), static_cast<jsize>(units.size()));
}
