/*
 * Checks the record of a play, which keeps its data stop by stop. Stop 0 exists from the start,
 * addStop appends further ones, and -1 stands for the latest. The tests cover reads of stops that
 * were not added, references that must outlive growth, the walk through bonus events and the
 * counting of symbols in view.
 */
#include "rules/SlotResultSet.h"

#include <gtest/gtest.h>

#include "rules/PaylineSet.h"

TEST(SlotResultSetTest, GivesEmptyValuesForStopsNeverWritten)
{
    const auto paylines = PaylineSet::create();
    SlotResultSet result(nullptr, paylines, nullptr, nullptr);
    EXPECT_EQ(result.getPaylineSet(-1), paylines);
    EXPECT_EQ(result.addStop(), 1);
    EXPECT_EQ(result.getPaylineSet(-1), nullptr); // The new stop has none yet.
    result.setPaylines(1, paylines);
    // Null does not erase what the stop already has.
    result.setPaylines(1, nullptr);
    EXPECT_EQ(result.getPaylineSet(1), paylines);

    EXPECT_TRUE(result.getStops(9).empty());
    EXPECT_EQ(result.getStopWin(9), 0);
    EXPECT_TRUE(result.getMysterySymbol(9).isEmpty());
    EXPECT_EQ(result.getHyperspin(3, 9), 0);
    EXPECT_EQ(result.getFirstBonusEvent(9), nullptr);
    EXPECT_EQ(result.countSymbols("A", 0, 9), 0);
}

TEST(SlotResultSetTest, KeepsReferencesWhileStopsAreAdded)
{
    SlotResultSet result(nullptr, nullptr, nullptr, nullptr);
    // This reference is taken before 200 stops are added. Storage that moved its elements while
    // growing would leave it dangling.
    auto& wins = result.getWins(0);
    for (int i = 0; i < 200; ++i)
        result.addStop();
    for (const int64_t amount : {5, 20, 20, 1})
        wins.push_back({.amount = amount});
    // The list is passed to the stop that owns it, so it must not be doubled or cleared. The sum
    // 46 is 5 + 20 + 20 + 1.
    result.addWins(0, wins, 46); // Its own list.
    result.sortWins(0);
    ASSERT_EQ(result.getWins(0).size(), 4U);
    EXPECT_EQ(wins.front().amount, 20);
    EXPECT_EQ(wins.back().amount, 1);
    EXPECT_EQ(result.getStopWin(0), 46);
}

TEST(SlotResultSetTest, WalksTheBonusEventsOfAStop)
{
    SlotResultSet result(nullptr, nullptr, nullptr, nullptr);
    EXPECT_EQ(result.addBonus("freespin", 0, "T", 3, 0, {}), 0);
    EXPECT_EQ(result.addBonus("wheel", 0, "B", 4, 0, {"12"}), 1);
    // Reading the first event starts the walk, and each further call moves on by one until null
    // ends it.
    EXPECT_EQ(result.getFirstBonusEvent(0)->templateName, "freespin");
    EXPECT_EQ(result.getNextBonusEvent(0)->index, 1);
    EXPECT_EQ(result.getNextBonusEvent(0), nullptr);

    // The event of a chained bonus, named after one of the same stop.
    result.addBonus(result.getBonusEvent(0, 1)->templateName, 0, "B", 1, 0, result.getBonusEvent(0, 1)->parameters);
    // The name and parameters came from an event in the list that was being extended, so they have
    // to survive its growth.
    EXPECT_EQ(result.getLastBonusTemplate(), "wheel");
    EXPECT_EQ(result.getLastBonusParameters(), std::vector<std::string> {"12"});
}

TEST(SlotResultSetTest, CountsVisibleSymbolsByBaseName)
{
    SlotResultSet result(nullptr, nullptr, nullptr, nullptr);
    // Two reels of five, of which the middle three are in view. The first shows A_1, B and A,
    // which count as two A; the second shows three B, and its outer A do not count.
    result.addStopSymbols(0, {"A", "A_1", "B", "A", "A", "A", "B", "B", "B", "A"}, 3, 2);
    EXPECT_EQ(result.countSymbols("A", 0, 0), 2);
    EXPECT_EQ(result.countSymbols("A", 1, 0), 0);

    // The two sets of symbols stay apart until stopsToEval makes the evaluated ones the symbols of
    // the stop.
    result.addEvalSymbols(0, SymbolNames(10, "W"));
    EXPECT_EQ(result.getStopSymbols(0, 1), (SymbolNames {"A", "B", "B", "B", "A"}));
    result.stopsToEval(0);
    EXPECT_EQ(result.getStopSymbols(0, 1), SymbolNames(5, "W"));
}
