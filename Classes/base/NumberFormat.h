#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Amounts as the player reads them, and small text utilities.

// Grouped digits. Abbreviated from 100,000,000: always three decimals, "123.456M", "1.050B".
std::string commaString(int64_t value, bool abbreviate);
// Abbreviated from 1,000,000, without trailing zeros: "1.05M", "1B".
std::string tightCommaString(int64_t value, bool abbreviate);
std::string priceString(int64_t cents); // "$1.99"
std::string priceStringFloat(int64_t cents); // "1.99"
std::string decimalString(int64_t value, int digits); // value / 10^digits.

// Lists of positive numbers in one text, "20001,19999". Entries that are 0 or below are left out.
void extractLongArray(const std::string& text, int32_t* array, int capacity);
std::string packLongArray(const int32_t* array, int count);

std::vector<std::string> extractStrings(const std::string& text, const std::string& separator); // Non-empty pieces.
std::string completeGuestName(const std::string& name, const std::string& playerID); // "Guest_0123456789AB"
std::string nameToShow(const std::string& name); // "Player" for one of which nothing can be seen.
std::string fileExtension(const std::string& text); // After the last "."; the whole text without one.
inline std::string suffix(const std::string& text) { return fileExtension(text); }
std::string random_string(unsigned length); // Letters and digits.
