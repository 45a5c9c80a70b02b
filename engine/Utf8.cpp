#include "engine/Utf8.h"

#include <bit>

bool continuesCharacter(char byte) { return (static_cast<uint8_t>(byte) & 0xC0) == 0x80; }

uint32_t takeCharacter(std::string_view& text)
{
    constexpr uint32_t kLowest[] = {0, 0x80, 0x800, 0x10000}; // Longer writings of the same are refused.
    constexpr uint32_t kLastCharacter = 0x10FFFF;
    const auto lead = static_cast<uint8_t>(text.front());
    const int further = std::countl_one(lead) == 0 ? 0 : std::countl_one(lead) - 1;
    text.remove_prefix(1);
    if (further > 3 || (lead >= 0x80 && further == 0))
        return kUnreadableCharacter;
    uint32_t character = further == 0 ? lead : lead & (0x3Fu >> further);
    for (int i = 0; i < further; ++i) {
        if (text.empty() || !continuesCharacter(text.front()))
            return kUnreadableCharacter;
        character = character << 6 | (static_cast<uint8_t>(text.front()) & 0x3F);
        text.remove_prefix(1);
    }
    const bool isHalfOfPair = character >= 0xD800 && character < 0xE000;
    return character < kLowest[further] || character > kLastCharacter || isHalfOfPair ? kUnreadableCharacter
                                                                                      : character;
}
