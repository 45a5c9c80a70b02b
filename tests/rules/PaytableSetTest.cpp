/*
 * Checks what a line pays, counted from its left end, against small pay lists built by hand. A
 * list gives the pay for one symbol first, then for two, and so on. PaytableSet keeps its wild
 * list and a line multiplier between calls, so the later tests depend on the order of their steps.
 */
#include "rules/PaytableSet.h"

#include <gtest/gtest.h>

namespace {
struct LineCase {
    SymbolNames line;
    int count;
    int64_t amount;
};

std::shared_ptr<PaytableSet> makePaytable()
{
    const auto paytable = PaytableSet::create();
    paytable->addPaytable("WILD", {0, 0, 100, 500, 1000});
    paytable->addPaytable("SEVEN", {0, 0, 20, 50, 100});
    paytable->addPaytable("BONUS", {0, 0, 2, 5, 10});
    paytable->addPaytable("BAR", {0, 0, 10, 25, 50});
    paytable->addPaytable("Any_BAR/SEVEN", {0, 0, 5, 10, 25});
    paytable->setWild({"WILD"});
    paytable->setWildExceptions({"BONUS"});
    return paytable;
}
}

TEST(PaytableSetTest, PaysTheBestCombinationOfALine)
{
    // The first line makes three SEVEN for 20 or four of the group for 10, and the better one
    // wins. In the second the group pays 25 x 2 = 50, more than the 20 x 2 = 40 of three SEVEN.
    const LineCase cases[] = {
        {{"WILD_a", "SEVEN", "SEVEN", "BAR", "CHERRY"}, 3, 20},
        {{"SEVEN", "2X", "SEVEN", "BAR", "BAR"}, 5, 50}, // The group, doubled.
        {{"SEVEN", "2X_glow", "2X", "BAR", "BAR"}, 5, 100}, // Doubled twice.
        {{"BAR", "BAR", "BAR", "BAR", "SEVEN"}, 4, 25}, // As much as the group, with fewer symbols.
        {{"WILD", "WILD", "WILD", "BONUS", "SEVEN"}, 3, 100},
        {{"BONUS", "BONUS", "BONUS", "SEVEN", "BAR"}, 3, 2},
        {{"BONUS", "WILD", "BONUS", "BONUS", "BONUS"}, 0, 0}, // Nothing wild stands for it.
        {{"CHERRY", "SEVEN", "SEVEN", "SEVEN", "SEVEN"}, 0, 0},
        {{"SEVEN", "SEVEN", "SEVEN", "SEVEN", "SEVEN", "SEVEN"}, 0, 0}, // More than the pay lists know.
        {{}, 0, 0},
    };
    const auto paytable = makePaytable();
    for (const LineCase& test : cases) {
        const windata win = paytable->getPaytableWin(test.line, 1);
        const std::string first = test.line.empty() ? "no line" : test.line.front().text();
        EXPECT_EQ(win.count, test.count) << first << ' ' << test.amount;
        EXPECT_EQ(win.amount, test.amount) << first;
    }
    EXPECT_EQ(paytable->getPaytableWin(cases[0].line, 50).amount, 1000);
}

TEST(PaytableSetTest, CarriesADoublingThatMatchedNothingOn)
{
    const auto paytable = PaytableSet::create();
    paytable->addPaytable("BONUS", {0, 0, 7});
    paytable->addPaytable("SEVEN", {0, 0, 10});
    paytable->setWildExceptions({"BONUS"});
    const SymbolNames line {"2X", "SEVEN", "SEVEN"};
    EXPECT_EQ(paytable->getPaytableWin(line, 1).amount, 40); // Once for BONUS, once for itself.

    // Here the 2X never finds a match, so its doubling is carried from call to call, towards 2 to
    // the power of 100. The pay must stay 0 all the way, and the reset must bring the factor back
    // to 1, or the last line would not pay a plain 7.
    const auto exceptions = PaytableSet::create();
    exceptions->addPaytable("BONUS", {0, 0, 7});
    exceptions->setWildExceptions({"BONUS"});
    for (int i = 0; i < 100; ++i) // More doublings than a number can hold.
        EXPECT_EQ(exceptions->getPaytableWin(line, 1).amount, 0);
    exceptions->resetLineMultiplier();
    EXPECT_EQ(exceptions->getPaytableWin(SymbolNames {"BONUS", "BONUS", "BONUS"}, 1).amount, 7);
}

TEST(PaytableSetTest, KnowsWildsByTheirListElseByTheirFirstLetter)
{
    const auto paytable = PaytableSet::create();
    paytable->addPaytable("A", {1, 1, 9});
    const SymbolNames line {"A", "Wolf_1", "JOKER_b"};
    // With no list set, Wolf_1 is wild by its W and JOKER_b is not: two symbols, which pay 1.
    EXPECT_EQ(paytable->getPaytableWin(line, 1).count, 2);
    EXPECT_TRUE(paytable->isWild("Wolf_1"));
    paytable->setWild({"JOKER", "Wolf"}); // Also after lines were paid.
    EXPECT_EQ(paytable->getPaytableWin(line, 1).amount, 9);
    // Replaces the list instead of adding to it, so Wolf_1 ends the run and A alone pays 1.
    paytable->setWild({"JOKER"});
    EXPECT_FALSE(paytable->isWild("W"));
    EXPECT_EQ(paytable->getPaytableWin(line, 1).amount, 1);
}
