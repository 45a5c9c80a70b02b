#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

std::string base64_encode(const uint8_t* bytes, size_t length);
std::vector<uint8_t> base64_decode(const std::string& text); // Ends at the first foreign character.
