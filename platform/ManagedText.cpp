#include "platform/ManagedText.h"

#include <cstdint>
#include <vector>

#include "engine/Utf8.h"

namespace {
// The managed side's texts are 16 bits a character, those beyond in two halves.
constexpr uint32_t kFirstPair = 0x10000;
constexpr uint32_t kHighHalf = 0xD800;
constexpr uint32_t kLowHalf = 0xDC00;
constexpr uint32_t kHalfBits = 0x3FF;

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
            append(copy, isHighHalf(units[i]) || isLowHalf(units[i]) ? kUnreadableCharacter : units[i]);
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
