#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

// The MT19937 generator behind every draw that decides a game: one seed fixes a whole play. Each call below takes
// exactly one output, so the order of the calls is part of the rules.
class SeededRNG {
public:
    explicit SeededRNG(uint32_t seed) { this->seed(seed); }

    void seed(uint32_t seed);
    uint32_t rand_u32();
    int32_t rand() { return static_cast<int32_t>(rand_u32() & 0x7fffffff); }
    // The plain remainder, uneven top range included: anything else gives other games for the same seed. 0 for n = 0.
    uint32_t randMod(uint32_t n);

private:
    void generate_numbers();

    std::array<uint32_t, 624> m_words;
    std::size_t m_index = 0; // At 0 the words are refreshed before the next output.
};
