#include "engine/Random.h"

#include <mutex>
#include <random>

namespace {
std::mutex randomMutex;

struct Sources {
    std::function<float()> real;
    std::function<uint32_t()> bits;
    std::mt19937 generator {std::random_device {}()};
};

Sources& sources()
{
    static Sources current;
    return current;
}
}

float randomReal()
{
    const std::lock_guard lock(randomMutex);
    if (sources().real)
        return sources().real();
    return static_cast<float>(sources().generator() >> 8) * 0x1p-24f; // 24 bits: never rounds to 1.
}

uint32_t randomBits()
{
    const std::lock_guard lock(randomMutex);
    return sources().bits ? sources().bits() : static_cast<uint32_t>(sources().generator());
}

void setRandomReal(std::function<float()> source)
{
    const std::lock_guard lock(randomMutex);
    sources().real = std::move(source);
}

void setRandomBits(std::function<uint32_t()> source)
{
    const std::lock_guard lock(randomMutex);
    sources().bits = std::move(source);
}

void seedRandom(uint32_t seed)
{
    const std::lock_guard lock(randomMutex);
    sources() = {.real = nullptr, .bits = nullptr, .generator = std::mt19937(seed)};
}
