/*
 * Produces a repeatable series of 32-bit numbers: seed fills the words, generate_numbers refreshes
 * them in place, and rand_u32 scrambles one word per call, with a new refresh after 624 outputs.
 */
#include "rules/SeededRNG.h"

namespace {
constexpr std::size_t kMiddle = 397;

uint32_t twisted(uint32_t word, uint32_t next, uint32_t middle)
{
    const uint32_t joined = (word & 0x80000000) | (next & 0x7fffffff);
    // The negated low bit is all ones for an odd value and 0 for an even one, so the constant is
    // mixed in without a branch.
    return middle ^ (joined >> 1) ^ (-(joined & 1) & 0x9908b0df);
}
}

void SeededRNG::seed(uint32_t seed)
{
    uint32_t word = seed;
    m_words[0] = word;
    for (uint32_t i = 1; i < m_words.size(); ++i)
        m_words[i] = word = 1812433253 * (word ^ (word >> 30)) + i;
    m_index = 0;
}

void SeededRNG::generate_numbers()
{
    constexpr std::size_t size = std::tuple_size_v<decltype(m_words)>;
    for (std::size_t i = 0; i < size - kMiddle; ++i)
        m_words[i] = twisted(m_words[i], m_words[i + 1], m_words[i + kMiddle]);
    // From here the middle word wraps round to one already refreshed: word 227 reads word 0. The
    // loops must therefore run upwards.
    for (std::size_t i = size - kMiddle; i < size - 1; ++i)
        m_words[i] = twisted(m_words[i], m_words[i + 1], m_words[i + kMiddle - size]);
    m_words[size - 1] = twisted(m_words[size - 1], m_words[0], m_words[kMiddle - 1]);
}

uint32_t SeededRNG::rand_u32()
{
    if (m_index == 0)
        generate_numbers();
    uint32_t output = m_words[m_index];
    m_index = (m_index + 1) % m_words.size();
    output ^= output >> 11;
    output ^= (output << 7) & 0x9d2c5680;
    output ^= (output << 15) & 0xefc60000;
    return output ^ (output >> 18);
}

uint32_t SeededRNG::randMod(uint32_t n)
{
    const uint32_t output = rand_u32();
    return n ? output % n : 0;
}
