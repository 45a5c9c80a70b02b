#pragma once

#include <cstdint>
#include <functional>
#include <utility>

// The two random sources of the system; any thread may draw. Seeded generators of the game stand apart.
float randomReal(); // Uniform in [0, 1), never 1.
uint32_t randomBits();

template <class Items> void shuffleRandomly(Items& items)
{
    for (size_t i = 0; i + 1 < items.size(); ++i)
        std::swap(items[i], items[i + randomBits() % (items.size() - i)]);
}

// Scripted values for tests; null brings back the system's. One draw at a time: a source must not draw itself.
void setRandomReal(std::function<float()> source);
void setRandomBits(std::function<uint32_t()> source);
void seedRandom(uint32_t seed); // Both sources at once, repeatable.
