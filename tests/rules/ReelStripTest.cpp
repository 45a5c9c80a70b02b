/*
 * Checks that a ReelStrip wraps round at both ends and that symbols are inserted and copied into
 * the right places.
 */
#include "rules/ReelStrip.h"

#include <gtest/gtest.h>

namespace {
std::shared_ptr<ReelStrip> makeStrip(SymbolNames symbols)
{
    const auto strip = ReelStrip::create();
    strip->replaceStrip(std::move(symbols));
    return strip;
}
}

TEST(ReelStripTest, IsReadAround)
{
    const auto strip = makeStrip({"A", "B", "C", "D"});
    // With four symbols, -5, -1 and 11 all come down to place 3.
    const std::pair<int, const char*> cases[] = {{0, "A"}, {-1, "D"}, {4, "A"}, {-5, "D"}, {11, "D"}};
    for (const auto& [stop, symbol] : cases)
        EXPECT_EQ(strip->getSymbol(stop), symbol) << stop;
    EXPECT_TRUE(makeStrip({})->getSymbol(3).isEmpty());
}

TEST(ReelStripTest, TakesSymbolsIn)
{
    const auto strip = makeStrip({"K", "W", "Q"});
    strip->insertAboveSymbol("W", {"A", "B"});
    // A symbol that is not found sends the new ones to the end.
    strip->insertAboveSymbol("missing", {"Z"});
    EXPECT_EQ(*strip->getSymbolsPtr(), (SymbolNames {"K", "A", "B", "W", "Q", "Z"}));

    const auto source = makeStrip({"0", "1", "2", "3", "4"});
    // Places 4, 3 and 2 of the source go to places 0, 5 and 4 of the strip.
    strip->copySymbols(*source, 4, 0, 3, 1); // Downwards, round the end.
    EXPECT_EQ(*strip->getSymbolsPtr(), (SymbolNames {"4", "A", "B", "W", "2", "3"}));
}
