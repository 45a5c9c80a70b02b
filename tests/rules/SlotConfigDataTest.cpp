/*
 * Feeds JSON specifications to SlotConfigData and checks which values are kept, which fall back to
 * a default and which make a title unplayable. loadConfigData reads one section, such as basegame,
 * together with keys of the outermost level, so a bonus shares the betMultiples of its title but
 * may name its own files. The refusal tests go through RulesScene instead and write one fault into
 * a small title that is playable otherwise; isReady and the log must agree. The last test steps
 * bets within the limit that the DataManager singleton holds.
 */
#include "rules/SlotConfigData.h"

#include <gtest/gtest.h>

#include "base/ConfigManager.h"
#include "player/DataManager.h"
#include "rules/PaylineSet.h"
#include "rules/PaytableSet.h"
#include "rules/ReelStripSet.h"
#include "rules/SmallTitle.h"
#include "support/RulesScene.h"
#include "support/TestLog.h"

namespace {
// Holds odd values on purpose, such as 300 for a colour, 2 for a switch, a whole number for a time
// and strips named against the alphabet, so that the test shows how they are read.
constexpr const char* kSpecification = R"({
    "betMultiples": [1, 2, 5, 10, 20],
    "paylineBoxFile": "box.csb",
    "basegame": {
        "reelColumns": 3, "useReelZoom": 2, "useStencil": 1,
        "launchDelay": 3, "exitTimer": 4.5, "winFontRed": 300, "symbolSheet": "sheet.plist",
        "strips": {"b": ["B"], "a": ["A"]},
        "paylines": {"p2": [1, 1, 1], "p1": [2, 2, 2]},
        "triggers": {
            "T": {"hyperSpinReels": [0, 1, 1], "hyperSpinTime": 1.5},
            "B": {"hyperSpinReels": [0, 0, 1], "hyperSpinTime": 2.5, "winType": 2}},
        "useExpandingStacks": 0, "expandingStackMax": [4],
        "FJSWagers": [250, 500], "eligibleTsm": 5},
    "freespin": {"reelRows": 4, "paylineBoxFile": "own.csb"}})";
}

TEST(SlotConfigDataTest, ReadsOnePrefixOfTheSpecification)
{
    ConfigManager spec;
    SlotConfigData base;
    // The same object is loaded for real right after, so a refused load must leave it usable.
    EXPECT_FALSE(base.loadConfigData("", spec, "basegame", "Test")); // Nothing was read.
    ASSERT_TRUE(spec.loadConfigString(kSpecification));
    ASSERT_TRUE(base.loadConfigData("", spec, "basegame", "Test"));

    // No key gives these; there is one value for each of the 3 reelColumns.
    EXPECT_EQ(base.reelZValues, (std::vector<int> {1, 2, 3}));
    EXPECT_EQ(base.reelDirection, -1);
    EXPECT_FALSE(base.useReelZoom); // Only 1 is true.
    EXPECT_TRUE(base.useStencil);
    EXPECT_EQ(base.launchDelay, 2.5); // A whole number is no time.
    EXPECT_EQ(base.exitTimer, 4.5);
    // 300 is cut to eight bits: 300 - 256 = 44.
    EXPECT_EQ(base.winFontColor.r, 44);
    EXPECT_EQ(base.paylineBoxFile, "box.csb");
    // The list [4] is dropped because useExpandingStacks is 0.
    EXPECT_TRUE(base.expandingStackMax.empty());

    EXPECT_EQ(base.getStripSet()->getStrip(0)->getSymbol(0), "B"); // The order counts, not the names.
    EXPECT_EQ(base.getPaylineSet()->getPayline(0), (std::vector<int> {1, 1, 1}));
    EXPECT_TRUE(base.getPaylineSet()->getPayline(-1).empty());
    // The one line comes from asking for payline -1, which gives an empty list.
    EXPECT_EQ(takeLog().size(), 1);
    // Reel 2 is marked by both triggers and takes the 2.5 of B; reel 0 is marked by neither and
    // gets no entry.
    EXPECT_EQ(base.hyperSpinTimeByReel, (std::map<int, float> {{1, 1.5F}, {2, 2.5F}}));
    EXPECT_EQ(base.getPaytableSet()->getTriggers()[0].winType, 1);
    EXPECT_EQ(base.getPaytableSet()->getTriggers()[1].winType, 2);

    EXPECT_TRUE(base.isEligibleTsm(5));
    EXPECT_FALSE(base.isEligiblePJB(125));
    EXPECT_TRUE(base.isEligiblePJB(250));

    SlotConfigData bonus;
    ASSERT_TRUE(bonus.loadConfigData("", spec, "freespin", "Test"));
    EXPECT_EQ(bonus.betMultiples, base.betMultiples);
    EXPECT_EQ(bonus.paylineBoxFile, "own.csb");
    // FJSWagers and eligibleTsm stand inside basegame, so the bonus gets nothing of them, unlike
    // the betMultiples outside.
    EXPECT_FALSE(bonus.isEnabledPJB());
    EXPECT_FALSE(bonus.isEligibleTsm(1000));
}

TEST(SlotConfigDataTest, RefusesATitleThatCannotBePlayedAsWritten)
{
    struct {
        // Goes into the middle of the small title's JSON, hence the comma at the end. In a
        // paytable group such as Any_B/F each name around the slash must be a known symbol, so F
        // is refused though B is fine.
        std::string keys;
        std::string line;
    } const cases[] = {
        {"", ""},
        {R"("strips": {"1": ["A"], "2": ["B"], "3": ["C"], "4": ["A"]},)", "basegame.strips has 4 reels, not 5"},
        {R"("strips": {"1": ["A"], "2": ["B"], "3": [], "4": ["A"], "5": ["A"]},)",
            "basegame.strips, reel 3: no symbols"},
        {R"("strips": {"1": ["A"], "2": ["A", "BB"], "3": ["A"], "4": ["A"], "5": ["A"]},)",
            R"(basegame.strips, reel 2: unknown symbol "BB")"},
        {R"("mysteryReelsMB": 60, "mysteryStrips": {},)", "basegame.mysteryStrips has 0 reels, not 5"},
        {"\"mysteryReelsMB\": 60," + kMysteryReels, ""},
        {R"("paytable": {"A": [0, 0, 5], "Any_B/F": [0, 0, 5]},)", R"(basegame.paytable: unknown symbol "F")"},
        {R"("paytable": {"A": "60"},)", "basegame.paytable.A is no list of numbers"},
        {R"("paytable": {"A": [0, 0, "60"]},)", "basegame.paytable.A is no list of numbers"},
        {R"("triggers": {"T": {"keySymbols": ["K"]}},)", R"(basegame.triggers: unknown symbol "K")"},
        {R"("triggers": {"T": {"bonusTemplate": "freespinn"}},)",
            R"(basegame.triggers.T: unknown bonusTemplate "freespinn")"},
        {R"("triggers": {"T": {"symbolCount": "3"}},)", "basegame.triggers.T.symbolCount is no number"},
        {R"("symbolHeight": 0,)", "basegame needs reelColumns, reelRows and symbolHeight above 0"},
    };
    for (const auto& [keys, line] : cases) {
        EXPECT_EQ(RulesScene(smallTitle(keys), "Aurora").isReady(), line.empty()) << keys;
        // Compared as a whole: a fault must give exactly one line, headed by the title's name, and
        // a good title none.
        EXPECT_EQ(takeLog(), line.empty() ? std::vector<std::string> {} : std::vector {"Aurora: " + line});
    }
}

TEST(SlotConfigDataTest, RefusesABonusThatCannotBePlayedAsWritten)
{
    // The object is left open here; the loop adds the keys of a case and the closing brace.
    const std::string reels
        = R"("freespin": {"startingSpins": [5], "symbolSheet": "none", "strips": {"1": ["A"]}, "symbols": {"A": ""},)";
    const std::string sizes = "Test: freespin needs reelColumns, reelRows and symbolHeight above 0";
    const std::pair<const char*, std::string> cases[] = {
        {R"("reelColumns": 1, "reelRows": 3, "symbolHeight": 100)", ""},
        {R"("reelRows": 3, "symbolHeight": 100)", sizes},
        {R"("reelColumns": 1, "symbolHeight": 100)", sizes},
        {R"("reelColumns": 1, "reelRows": 3)", sizes},
        {R"("reelColumns": 1, "reelRows": 3, "symbolHeight": 100, "usesShark": "1")",
            "Test: freespin.usesShark is no number"},
    };
    for (const auto& [keys, line] : cases) {
        const RulesScene scene(smallTitle("", R"("bonuses": ["freespin"],)" + reels + keys + "},"));
        EXPECT_EQ(scene.isReady(), line.empty()) << keys;
        // Just the expected line is counted, whatever else is logged. For the playable case this
        // looks for an empty line, which must not occur.
        EXPECT_EQ(std::ranges::count(takeLog(), line), line.empty() ? 0 : 1) << keys;
    }
}

TEST(SlotConfigDataTest, RefusesAWheelWithPrizesThatASlotDoesNotPay)
{
    for (const auto& [type, isPaid] :
        {std::pair {"Numeric", true}, {"Bonus", true}, {"Bells", false}, {"Prize", false}}) {
        // The type is put in as the last value; the three braces after it close the segment, the
        // wheel "main" and the record.
        const RulesScene scene(smallTitle("",
            R"("bonuses": ["wheel"], "wheel": {"wheelData": "record"}, "record": {"wheelSheet": "record.plist",
            "segmentCount": 1, "wheelSet": ["main"], "main": {"0": {"weight": 1, "type": ")"
                + std::string(type) + "\"}}},"));
        EXPECT_EQ(scene.isReady(), isPaid) << type;
        EXPECT_EQ(takeLog().empty(), isPaid) << type;
    }
}

TEST(SlotConfigDataTest, StepsTheBetWithinThePlayersLimit)
{
    DataManager& player = *DataManager::getInstance();
    player.addEconomyData(1, 1, 1, 1, 1, 0, 1, 1);
    // The limit is the highest multiple allowed at level 1. From 10 a step up stays at 10, since
    // 20 lies beyond it; from 20, which may no longer be bet, both directions lead to 10. With the
    // list {10, 20} and a limit of 3 there is nothing to step up to, and 1 comes back.
    struct {
        std::vector<int> multiples;
        int limit;
        int multiple;
        int next;
        int previous;
        bool mayBet; // Still, when he comes back.
    } const cases[] = {
        {{1, 2, 5, 10, 20}, 10, 2, 5, 1, true},
        {{1, 2, 5, 10, 20}, 10, 10, 10, 5, true},
        {{1, 2, 5, 10, 20}, 10, 20, 10, 10, false},
        {{1, 2, 5, 10, 20}, 10, 1, 2, 1, true},
        {{1, 2, 5, 10, 20}, 3, 2, 5, 1, true}, // Upwards five is always allowed.
        {{1, 2, 5, 10, 20}, 3, 5, 5, 2, true},
        {{10, 20}, 3, 1, 1, 10, false},
        {{}, 10, 7, 1, 7, false},
    };
    for (const auto& test : cases) {
        // The singleton keeps its limit from case to case, so it is set anew each time.
        player.setMaxBetMultiples({1, test.limit});
        player.configureForLevel(1);
        SlotConfigData config;
        config.betMultiples = test.multiples;
        EXPECT_EQ(config.getNextBetMultiple(test.multiple), test.next) << test.limit << ' ' << test.multiple;
        EXPECT_EQ(config.getPrevBetMultiple(test.multiple), test.previous) << test.limit << ' ' << test.multiple;
        EXPECT_EQ(config.mayBet(test.multiple), test.mayBet) << test.limit << ' ' << test.multiple;
    }
}
