/*
 * Holds SeededRNG against std::mt19937, the Mersenne Twister of the standard library, output by
 * output.
 */
#include "rules/SeededRNG.h"

#include <random>

#include <gtest/gtest.h>

TEST(SeededRNGTest, GivesThePublishedSequence)
{
    SeededRNG random(5489);
    uint32_t output = 0;
    for (int i = 0; i < 10'000; ++i)
        output = random.rand_u32();
    EXPECT_EQ(output, 4123659995); // The published check value of this seed.

    for (const uint32_t seed : {0U, 1U, 0xffffffffU}) {
        random.seed(seed); // A used generator starts afresh.
        std::mt19937 reference(seed);
        // The state is 624 words long, so 1300 outputs run past two refills.
        for (int i = 0; i < 1300; ++i)
            ASSERT_EQ(random.rand_u32(), reference()) << "seed " << seed << ", output " << i;
    }
}

TEST(SeededRNGTest, TakesOneOutputForEachDraw)
{
    SeededRNG random(7);
    std::mt19937 reference(7);
    EXPECT_EQ(random.randMod(0), 0U);
    EXPECT_EQ(random.randMod(1), 0U);
    // randMod uses up an output even where the result can only be 0; otherwise all later draws
    // would shift.
    reference.discard(2);
    EXPECT_EQ(random.randMod(1000), reference() % 1000);
    for (int i = 0; i < 20; ++i)
        ASSERT_EQ(random.rand(), static_cast<int32_t>(reference() & 0x7fffffff));
}
