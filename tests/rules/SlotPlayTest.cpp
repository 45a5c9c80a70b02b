/*
 * Pins the rules of a slot play on a title small enough to check by hand. Whole plays with a fixed
 * seed are compared by window, win and the number of random outputs used, so a change in the order
 * or number of draws is noticed even if the picture stays the same. Other tests call single steps,
 * the reading of strips and the paying of lines, on results filled by hand. The last one feeds
 * faulty specifications and expects each play to end with a bounded outcome.
 */
#include <random>

#include <gtest/gtest.h>

#include "rules/SmallTitle.h"
#include "rules/Window.h"
#include "support/RulesScene.h"
#include "support/TestLog.h"

namespace {
// Counts the outputs that a play took of its generator.
class CountingScene : public RulesScene {
public:
    using RulesScene::RulesScene;
    // Takes the next two outputs of the scene and moves a fresh generator of the same seed along
    // until it yields the same pair. After a play that used five outputs, the scene gives the
    // sixth and seventh, and the reference reaches them in five steps. A pair is compared because
    // a single value could match by chance. Call it once, after the play, since it uses up outputs
    // itself; 1000 means no match was found.
    int outputsTaken(uint32_t seed)
    {
        std::mt19937 reference(seed);
        uint32_t first = reference();
        uint32_t second = reference();
        int count = 0;
        // The two are drawn from left to right, so next is the earlier output.
        for (const uint32_t next = m_playRNG.rand_u32(), afterNext = m_playRNG.rand_u32();
             (first != next || second != afterNext) && count < 1000; ++count) {
            first = second;
            second = reference();
        }
        return count;
    }
};

// Gives one letter for each cell as long as the names have one letter, reel after reel.
std::string joined(const SymbolNames& names)
{
    std::string text;
    for (const SymbolName name : names)
        text += name.text();
    return text;
}

// A window has 25 letters, five for each reel from top to bottom. The first and last of each five
// stand just outside the three visible rows.
struct PlayCase {
    const char* feature;
    std::string keys;
    uint32_t seed;
    int outputs;
    int64_t win;
    const char* window;
};

// Three features share equal weights here, so the seed alone picks one. The three base game cases
// use these same keys with seeds 26, 8 and 5.
const std::string kBaseFeatures = R"("baseMB": 2, "pMB1": 1, "pMB2": 1, "pMB3": 1, "mysteryReelsMB": 1,
    "mysterySymbols": ["A", "B", "C"], "mysterySymbolCount": 4,
    "burstingSymbols": 1, "burstingSymbolSet": ["B", "E"],)"
    + kMysteryReels;
}

// The same seed must give the same game for ever: these came out the same from the rules written a second time.
TEST(SlotPlayTest, PinsAPlayOfEachFeature)
{
    // In the first case the reels read DACBA, BADCW, AWDRB, DACBE and ADBCT. Their top visible row
    // is A A W A D, four of A with a wild, which pays 50. The last case takes six outputs where
    // the plain title takes five: the jackpot draw uses one, and the reels use theirs although the
    // forced stops replace them.
    const PlayCase cases[] = {
        {"none", "", 1, 5, 50, "DACBABADCWAWDRBDACBEADBCT"},
        {"mystery symbols",
            R"("mysteryMB": 2, "mysterySymbols": ["A", "B", "C"], "mysterySymbolsRangeMin": [3],
               "mysterySymbolsRangeMax": [6],)",
            0, 15, 100, "TBDACDBWABABBRBTBWBCDBBTE"},
        {"mystery reels", "\"mysteryReelsMB\": 2," + kMysteryReels, 18, 11, 210, "AAABAAAACACAWDRAWBCDAAAAA"},
        {"base game: mystery symbols", kBaseFeatures, 26, 13, 10, "BBACBCWABECAWBRCBBTACTBAB"},
        {"base game: bursting symbols", kBaseFeatures, 8, 7, 140, "AWWADADCWAADWWTCWWTAADWCT"},
        {"base game: mystery reels", kBaseFeatures, 5, 12, 15, "BBBBBBCBBBTBBBBCDACBTEABC"},
        {"bursting symbols", R"("burstingSymbols": 1, "burstingSymbolSet": ["B", "E"],)", 5, 5, 260,
            "CWAWBWAWWCADWWTBWTAWCADWC"},
        {"replicator", R"("wildReplicator": 1, "replicateSymbol": "R", "replicateMin": 2, "replicateMax": 5,)", 25, 15,
            225, "EBAWCDWWABAWDWBBWTAWBCTWA"},
        {"expanding stacks",
            R"("useExpandingStacks": 1, "expandingStackEndCap": "E", "expandingStackSelection": ["A", "C"],
               "expandingStackMax": [3, 6],)",
            8, 22, 20, "BAACCCWABCBACADACBATCADBC"},
        {"forced jackpot stops", R"("FJS": 1, "FJSWagers": [20], "FJSMB": [4.5], "FJSStops": [0, 0, 0, 0, 0],)", 3, 6,
            0, "ACBAECWABERBACABCDACBCADB"},
    };
    for (const PlayCase& test : cases) {
        CountingScene scene(smallTitle(test.keys));
        scene.play(test.seed + 1); // Nothing of another play may stay.
        const auto result = scene.play(test.seed);
        EXPECT_EQ(joined(result->getEvalSymbols(0)), test.window) << test.feature;
        EXPECT_EQ(result->getTotalWin(), test.win) << test.feature;
        // This stands last because counting draws from the generator of the scene.
        EXPECT_EQ(scene.outputsTaken(test.seed), test.outputs) << test.feature;
    }
}

// Strips run upwards in the window. Stop 0 on the first reel shows the symbols 3, 2, 1 and 0, then
// the one before 0, which wraps to the last: A C B A E.
TEST(SlotPlayTest, ShowsTheStopInTheBottomRow)
{
    const RulesScene scene(smallTitle());
    SlotResultSet result(scene.getSCD().getStripSet(), nullptr, nullptr, nullptr);
    // From above the window to below it, round both ends of the strips.
    EXPECT_EQ(
        joined(scene.getStopSymbols(result, {0, 1, 11, 8, 8}, 0, scene.getSCD(), 3)), "ACBAEDCWABACADEDACBECADBC");
}

TEST(SlotPlayTest, PaysTheLinesOfAWindow)
{
    // Rows are given from top to bottom, and paylines count from 0 in the order middle, top,
    // bottom, v. In the second case the middle row D W E D E is five of Any_D/E for 10, the top
    // row counts A_1 as A for 50, and the v reads A W W D B, three of A for 10. In the third, T is
    // a wild exception, so three of them pay nothing.
    struct {
        SymbolNames rows[3];
        std::vector<std::pair<int, int64_t>> wins; // Payline and amount.
    } const cases[] = {
        {{{"D", "B", "C", "D", "A"}, {"A", "A", "A", "B", "C"}, {"C", "B", "D", "A", "C"}}, {{0, 10}}},
        {{{"A", "A", "W", "A_1", "B"}, {"D", "W", "E", "D", "E"}, {"B", "C", "W", "A", "A"}},
            {{0, 10}, {1, 50}, {3, 10}}},
        {{{"W", "W", "W", "W", "W"}, {"T", "T", "T", "A", "A"}, {"A", "T", "W", "A", "A"}}, {{1, 1000}}},
        {{{"A", "B", "C", "D", "E"}, {"B", "C", "D", "E", "A"}, {"C", "D", "E", "A", "B"}}, {}},
    };
    RulesScene scene(smallTitle());
    scene.betMultiple = 2;
    for (const auto& test : cases) {
        // Stop 0 comes with the result. No reel is spun here, so the strips can be null.
        SlotResultSet result(nullptr, scene.getSCD().getPaylineSet(), scene.getSCD().getPaytableSet(), nullptr);
        SymbolNames window(25, "A"); // What stands above and below must not pay.
        for (int reel = 0; reel < 5; ++reel) {
            for (int row = 0; row < 3; ++row)
                window[windowIndex(reel, row, 3)] = test.rows[row][reel];
        }
        result.addStop(); // A bonus spin: no achievements.
        // An added stop starts without paylines and paytables, so both must be set before it can
        // be evaluated.
        result.setPaylines(1, scene.getSCD().getPaylineSet());
        result.setPaytables(1, scene.getSCD().getPaytableSet());
        result.addStopSymbols(1, window, 3, 5);
        // The return value, the list of wins and the total of the result have to agree. A table
        // amount of 10 is won as 60 here.
        const int64_t stopWin = scene.evaluatePaytable(result, 1, scene.getSCD(), 3);

        std::vector<std::pair<int, int64_t>> wins;
        int64_t total = 0;
        for (const windata& win : result.getWins(1)) {
            wins.emplace_back(win.payline, win.amount / 6); // Bet multiple and line multiplier.
            total += win.amount;
        }
        EXPECT_EQ(wins, test.wins) << joined(window);
        EXPECT_EQ(stopWin, total);
        EXPECT_EQ(result.getTotalWin(), total);
    }
}

TEST(SlotPlayTest, EndsWithSpecificationsThatAskForTheImpossible)
{
    struct {
        const char* fault;
        std::string keys;
        int covered; // Cells, of the fifteen; -1: all without a trigger symbol.
        size_t mysteryReels;
    } const cases[] = {
        {"no strips", R"("strips": {}, "mysteryMB": 1, "mysterySymbols": ["A"],)", 1, 0},
        {"no weights", R"("baseMB": 2, "mysterySymbols": ["A"],)", 0, 0},
        {"too many cells", R"("mysteryMB": 1, "mysterySymbols": ["A"], "mysterySymbolCount": 99,)", -1, 0},
        {"a range upside down",
            R"("mysteryMB": 1, "mysterySymbols": ["A"], "mysterySymbolsRangeMin": [4], "mysterySymbolsRangeMax": [2],)",
            4, 0},
        {"half a range", R"("mysteryMB": 1, "mysterySymbols": ["A"], "mysterySymbolsRangeMax": [2],)", 0, 0},
        {"no mystery symbol", R"("mysteryMB": 1,)", 0, 0},
        {"too many reels",
            R"("mysteryReelsMB": 1, "mysteryReelsWeights": [0, 0, 0, 0, 0, 0, 1], "mysteryReelsSymbols": ["A"],
               "mysteryReelsSymbolWeights": [1],)"
                + kMysteryReels,
            0, 5},
        {"a symbol without weight's match", R"("mysteryReelsMB": 1, "mysteryReelsSymbols": [],)" + kMysteryReels, 0, 0},
        {"mystery reels without strips", R"("mysteryReelsMB": 1, "mysteryStrips": {},)" + kMysteryReels, 0, 0},
        {"odds below one", R"("FJS": 1, "FJSWagers": [20], "FJSMB": [0.5], "FJSStops": [12, 9, 9, 9, 9],)", 0, 0},
        {"too few forced stops", R"("FJS": 1, "FJSWagers": [20], "FJSMB": [1.0], "FJSStops": [12, 9],)", 0, 0},
        {"a replicator upside down",
            R"("wildReplicator": 1, "replicateSymbol": "R", "replicateMin": 99, "replicateMax": 5,)", 0, 0},
    };
    for (const auto& test : cases) {
        // Each case overrides or adds keys of the title, and thirty seeds give a rare draw a
        // chance to go wrong.
        RulesScene scene(smallTitle(test.keys));
        for (uint32_t seed = 0; seed < 30; ++seed) {
            const auto result = scene.play(seed);
            const auto triggers = scene.getTriggerPositions(*result, 0, scene.getSCD()).size();
            // Asking for 99 cells covers what there is: with two trigger symbols in view, 13 of
            // the fifteen.
            const size_t covered = test.covered < 0 ? 15 - triggers : test.covered;
            ASSERT_EQ(result->getMysteryValues(0).size(), covered) << test.fault << ", seed " << seed;
            ASSERT_EQ(result->getMysteryReels(0).size(), test.mysteryReels) << test.fault << ", seed " << seed;
            // The first strip has twelve symbols, numbered 0 to 11. A stop of 12 could come only
            // from the forced stops, which must not be used with odds below one or with too few
            // entries.
            ASSERT_NE(result->getStops(0).front(), 12) << test.fault << ", seed " << seed;
        }
    }
    EXPECT_FALSE(takeLog().empty());
}
