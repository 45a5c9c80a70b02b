#pragma once

#include <cstdint>

struct Color3 {
    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;

    bool operator==(const Color3&) const = default;
};

struct Color4 {
    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;
    uint8_t a = 255;

    bool operator==(const Color4&) const = default;
    Color3 rgb() const { return {r, g, b}; }
    // Each channel times the other's, 255 being one.
    Color4 times(Color4 other) const
    {
        const auto part = [](int left, int right) { return static_cast<uint8_t>((left * right + 127) / 255); };
        return {part(r, other.r), part(g, other.g), part(b, other.b), part(a, other.a)};
    }
};

constexpr Color3 kWhite {255, 255, 255};
