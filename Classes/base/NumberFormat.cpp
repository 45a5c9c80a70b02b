/*
 * Turns amounts into the text a player reads, and splits, packs and makes small strings. Large
 * amounts pass through inUnits(), which divides by the unit, cuts to three decimals and groups the
 * whole part; the caller adds the letter. Smaller and negative amounts go straight to grouped().
 * The two list functions are a pair: extractLongArray() reads what packLongArray() writes.
 */
#include "base/NumberFormat.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <limits>

#include "engine/Random.h"
#include "engine/TextFont.h"

namespace {
constexpr int64_t kMillion = 1'000'000;
constexpr int64_t kBillion = 1'000'000'000;

std::string grouped(int64_t value)
{
    std::string text = std::to_string(value);
    // A minus sign takes index 0, so that "-123456" becomes "-123,456" and not "-,123,456".
    const int firstDigit = value < 0 ? 1 : 0;
    // Going from right to left keeps the positions still to come valid: 1234567 gets a comma at 4,
    // then at 1, which gives "1,234,567".
    for (int at = static_cast<int>(text.size()) - 3; at > firstDigit; at -= 3)
        text.insert(static_cast<size_t>(at), ",");
    return text;
}

// "1.050" for 1,050,000,000 in billions. The fraction follows the double quotient: 2,300,000,000 gives "2.299".
std::string inUnits(int64_t value, int64_t unit)
{
    const double quotient = static_cast<double>(value) / static_cast<double>(unit);
    const auto whole = static_cast<int64_t>(quotient);
    // The cast cuts and does not round, so 1,999,999,999 in billions shows "1.999" and the player
    // never reads more than there is.
    const auto fraction = static_cast<int>((quotient - static_cast<double>(whole)) * 1000);
    char digits[8];
    std::snprintf(digits, sizeof digits, ".%03d", fraction);
    return grouped(whole) + digits;
}

std::string withoutTrailingZeros(std::string text)
{
    // Needs a text with a point, as inUnits() gives: "1.050" becomes "1.05" and "1.000" becomes
    // "1". A plain "100" would shrink to "1".
    text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.'))
        text.pop_back();
    return text;
}
}

std::string commaString(int64_t value, bool abbreviate)
{
    if (abbreviate && value >= kBillion)
        return inUnits(value, kBillion) + "B";
    if (abbreviate && value >= 100 * kMillion)
        return inUnits(value, kMillion) + "M";
    return grouped(value);
}

std::string tightCommaString(int64_t value, bool abbreviate)
{
    if (abbreviate && value >= kBillion)
        return withoutTrailingZeros(inUnits(value, kBillion)) + "B";
    if (abbreviate && value >= kMillion)
        return withoutTrailingZeros(inUnits(value, kMillion)) + "M";
    return grouped(value);
}

std::string priceString(int64_t cents) { return "$" + priceStringFloat(cents); }
std::string priceStringFloat(int64_t cents) { return decimalString(cents, 2); }

std::string decimalString(int64_t value, int digits)
{
    char text[64];
    std::snprintf(text, sizeof text, "%.*f", digits, static_cast<double>(value) / std::pow(10.0, digits));
    return text;
}

// Array places after the last number kept are not written and the count is not returned, so the
// caller has to clear the array first if it must find the end.
void extractLongArray(const std::string& text, int32_t* array, int capacity)
{
    int count = 0;
    for (const std::string& piece : extractStrings(text, ",")) {
        if (count == capacity)
            return;
        // A piece without a number reads as 0 and is dropped by the test below. Reading 64 bits
        // first lets too large a number be dropped instead of wrapping.
        const long long number = std::strtoll(piece.c_str(), nullptr, 10);
        if (number > 0 && number <= std::numeric_limits<int32_t>::max())
            array[count++] = static_cast<int32_t>(number);
    }
}

std::string packLongArray(const int32_t* array, int count)
{
    std::string text;
    for (int index = 0; index < count; ++index) {
        if (array[index] <= 0)
            continue;
        if (!text.empty())
            text += ",";
        text += std::to_string(array[index]);
    }
    return text;
}

std::vector<std::string> extractStrings(const std::string& text, const std::string& separator)
{
    std::vector<std::string> pieces;
    size_t start = 0;
    while (start <= text.size()) {
        const size_t end = separator.empty() ? text.size() : std::min(text.find(separator, start), text.size());
        if (end > start)
            pieces.push_back(text.substr(start, end - start));
        // The step is at least 1, so the loop also ends for an empty separator, which yields the
        // whole text as one piece. "a,,b" gives "a" and "b": the empty range at 2 is skipped.
        start = end + std::max<size_t>(separator.size(), 1);
    }
    return pieces;
}

std::string completeGuestName(const std::string& name, const std::string& playerID)
{
    constexpr size_t kLastGroup = 24; // Where the last group of a UUID starts.
    if (name != "Guest")
        return name;
    // A UUID has 36 characters, which leaves the last 12. An ID of 24 or fewer gives just
    // "Guest_".
    return name + "_" + (playerID.size() > kLastGroup ? playerID.substr(kLastGroup) : "");
}

std::string nameToShow(const std::string& name)
{
    constexpr float kAnySize = 40;
    return TextFont(Fonts::kDefault, kAnySize).hasInk(name) ? name : "Player";
}

// Without a point rfind() returns npos, and adding 1 wraps to 0.
std::string fileExtension(const std::string& text) { return text.substr(text.rfind('.') + 1); }

std::string random_string(unsigned length)
{
    constexpr char kAlphabet[] = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
    std::string text(length, '0');
    // sizeof counts the literal's closing zero, so 1 is taken off to keep it from being picked.
    for (char& character : text)
        character = kAlphabet[randomBits() % (sizeof kAlphabet - 1)];
    return text;
}
