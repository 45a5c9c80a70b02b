#pragma once

#include <cstdint>
#include <string_view>

constexpr uint32_t kUnreadableCharacter = 0xFFFD; // Shown in place of what is no character.

bool continuesCharacter(char byte); // Whether it is a further byte of a character in UTF-8.
uint32_t takeCharacter(std::string_view& text); // The first one of a text, which loses it.
