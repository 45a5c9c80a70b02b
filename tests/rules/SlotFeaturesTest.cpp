/*
 * Runs slot features on windows laid out by hand and checks what they write into the
 * SlotResultSet. showing turns rows of letters into stop 0 of a new result, and a scene built from
 * a small title evaluates a feature on it. The scene remembers sticky wilds and its place in the
 * mystery sequences from one stop to the next until preparePlay clears them, so the order of calls
 * matters. FeatureScene adds bonuses and overrides where a test has to steer the outcome, and some
 * tests run a whole play from a seed instead.
 */
#include <gmock/gmock.h>

#include "engine/Random.h"
#include "rules/SmallTitle.h"
#include "support/RulesScene.h"
#include "support/TestLog.h"

namespace {
// Three spins without a look at the reels.
class ThreeSpins : public SlotBonus {
public:
    using SlotBonus::SlotBonus;
    // Leaves stop, a reference to the caller's variable, at the last stop added, so that a bonus
    // queued behind this one goes on from there. The win of 30 is returned, not written into the
    // result.
    int64_t evaluate(
        SlotResultSet& result, SeededRNG& random, int& stop, SymbolName, int, const std::vector<int>&) override
    {
        for (int i = 0; i < 3; ++i) {
            stop = result.addStop();
            result.addStops(stop, {static_cast<int>(random.randMod(10))});
        }
        return 30;
    }
};

class FeatureScene : public RulesScene {
public:
    using RulesScene::RulesScene;
    void addBonus(const std::string& name) { m_bonuses[name] = std::make_unique<ThreeSpins>(*this); }
    // Copied again at every evaluation and not cleared here, so an override lasts until the test
    // changes it.
    void evaluateEarlyOverride() override { m_activeOverride = nextOverride; }

    std::optional<Override_Data> nextOverride;
};

// A stop whose visible rows are these texts, one letter for each reel.
std::shared_ptr<SlotResultSet> showing(const SlotBaseScene& scene, const std::vector<std::string>& rows)
{
    const SlotConfigData& spec = scene.getSCD();
    auto result = std::make_shared<SlotResultSet>(
        spec.getStripSet(), spec.getPaylineSet(), spec.getPaytableSet(), spec.getSymbolSet());
    // Filled reel by reel from top to bottom with one extra row at both ends. With three rows a
    // reel takes five places, so the middle row of reel 1 is at 5 + 2 = 7.
    SymbolNames window;
    for (int reel = 0; reel < spec.reelColumns; ++reel) {
        window.push_back("T"); // Above and below, nothing may count.
        for (const std::string& row : rows)
            window.push_back(row.substr(reel, 1));
        window.push_back("T");
    }
    result->addStopSymbols(0, window, spec.reelRows, spec.reelColumns);
    return result;
}

std::string triggers(const std::string& list) { return "\"triggers\": {" + list + "},"; }
}

TEST(SlotFeaturesTest, QueuesTheBonusesOfAStopOneAfterAnother)
{
    // T shows on three reels. B shows once and C makes it two, which also picks "other", the
    // template at C's place in the list. E needs just one. A shows six times but on three reels,
    // fewer than the five it needs, so it queues nothing.
    FeatureScene scene(smallTitle(triggers(R"(
        "T": {"symbolCount": 3, "bonusTemplate": "spins", "hyperSpinReels": [0, 0, 1, 1, 1]},
        "B": {"symbolCount": 2, "bonusTemplate": "spins", "keySymbols": ["C", "D"], "keyTemplates": ["other", "gone"]},
        "E": {"symbolCount": 1, "bonusTemplate": "null"},
        "A": {"symbolCount": 5, "bonusTemplate": "spins"})")));
    takeLog(); // The title lacks its bonuses until now.
    scene.addBonus("spins");
    scene.addBonus("other");
    const auto result = showing(scene, {"TABEA", "ATTEA", "ACEEA"});
    int stop = 0;
    scene.evaluateBonuses(*result, stop, scene.getSCD());

    // Two bonuses add three stops each; "null" adds none.
    EXPECT_EQ(stop, 6);
    EXPECT_EQ(result->getFirstBonusEventTemplate(0), "spins");
    EXPECT_EQ(result->getNextBonusEventTemplate(0), "other"); // C stands beside the only B.
    EXPECT_EQ(result->getNextBonusEventTemplate(0), "null");
    EXPECT_EQ(result->getNextBonusEvent(0), nullptr);
    // Each ThreeSpins brings 30. The sum stays with stop 0 and does not enter the total here.
    EXPECT_EQ(result->getStopWin(0), 60);
    EXPECT_EQ(result->getTotalWin(), 0);
    ASSERT_EQ(result->getWins(0).size(), 3U);
    EXPECT_EQ(result->getWins(0)[1].bonusEvent, 1);
    EXPECT_EQ(result->getWins(0)[2].amount, 0);
    const std::vector<int> hyperspins {
        result->getHyperspin(1, 0), result->getHyperspin(2, 0), result->getHyperspin(3, 0), result->getHyperspin(4, 0)};
    EXPECT_EQ(hyperspins, (std::vector<int> {0, 1, 1, 1}));
}

TEST(SlotFeaturesTest, PaysTriggersWithoutABonus)
{
    // The third entry of the list pays for a count of three. In the second case T shows four times
    // on three reels and still pays 5; with countAllTriggers three T on two reels do so too. Four
    // reels run past the list, which pays 0 and logs its length and the count.
    struct {
        std::string keys;
        std::vector<std::string> rows;
        WinKind kind;
        int64_t amount;
        // Extra spins are no coins, so the 5 of winType 2 does not show up here.
        int64_t stopWin;
        std::string titleKeys {};
    } const cases[] = {
        {R"("winType": 2, "paytable": [0, 0, 5])", {"TAAAA", "ATAAA", "AATAA"}, WinKind::ExtraSpins, 5, 0},
        {R"("paytable": [0, 0, 5])", {"TAAAA", "TTAAA", "AATAA"}, WinKind::Bonus, 5, 5}, // Counted by reel.
        {R"("paytable": [0, 0, 5])", {"TAAAA", "ATAAT", "AATAA"}, WinKind::Bonus, 0, 0}, // Beyond the list.
        {R"("paytable": [0, 0, 5])", {"TAAAA", "TTAAA", "AAAAA"}, WinKind::Bonus, 5, 5, "\"countAllTriggers\": 1,"},
    };
    for (const auto& test : cases) {
        FeatureScene scene(
            smallTitle(test.titleKeys + triggers(R"("T": {"symbolCount": 3, "triggerOnly": 1, )" + test.keys + "}")));
        scene.betMultiple = 10; // Changes nothing here.
        const auto result = showing(scene, test.rows);
        int stop = 0;
        scene.evaluateBonuses(*result, stop, scene.getSCD());
        ASSERT_EQ(result->getWins(0).size(), 1U) << test.keys;
        EXPECT_EQ(result->getWins(0)[0].kind, test.kind) << test.keys;
        EXPECT_EQ(result->getWins(0)[0].amount, test.amount) << test.keys;
        EXPECT_EQ(result->getStopWin(0), test.stopWin) << test.keys;
    }
    EXPECT_THAT(takeLog(), testing::ElementsAre("Freespin retrigger paytable error: 3 4"));
}

TEST(SlotFeaturesTest, KeepsStickyWildsForThePlayOnly)
{
    RulesScene scene(smallTitle("\"basicSticky\": 1,"));
    const SlotConfigData& spec = scene.getSCD();
    const auto first = showing(scene, {"AAAAA", "AWAAA", "AAAAA"});
    scene.evaluateStickyWilds(*first, 0, spec);
    // Places are numbered without the extra rows: reel 1 x 3 rows + row 1 = 4. The top row of reel
    // 4 gives 12 below.
    EXPECT_EQ(first->getStickyValues(0), std::vector<int> {4});

    const auto second = showing(scene, {"AAAAW", "AAAAA", "AAAAA"});
    scene.evaluateStickyWilds(*second, 0, spec);
    EXPECT_EQ(second->getStickyValues(0), (std::vector<int> {4, 12}));
    // The earlier wild counts in the evaluation, while the symbols of the stop itself stay as they
    // fell.
    EXPECT_EQ(second->getEvalSymbols(0)[7], "W");
    EXPECT_EQ(second->getAllStopSymbols(0)[7], "A");

    scene.preparePlay();
    const auto next = showing(scene, {"AAAAA", "AAAAA", "AAAAA"});
    scene.evaluateStickyWilds(*next, 0, spec);
    EXPECT_TRUE(next->getStickyValues(0).empty());
}

TEST(SlotFeaturesTest, TakesMysteriesInSequence)
{
    RulesScene scene(smallTitle(R"("mysteryMB": 2, "mysterySymbols": ["A", "B"], "mysterySequence": 1,
        "mysteryReelsSymbolsSequence": 1,)"
        + kMysteryReels));
    // The second play must read the same letters as the first, which shows that preparePlay takes
    // both sequences back to their start.
    for (int play = 0; play < 2; ++play) {
        const auto result = showing(scene, {"CCCCC", "CCCCC", "CCCCC"});
        scene.preparePlay();
        std::string symbols, reels;
        for (int stop = 0; stop < 3; ++stop) {
            scene.evaluateMysterySymbols(*result, 0, scene.getSCD());
            symbols += result->getMysterySymbol(0).text();
            scene.evaluateMysteryReels(*result, 0, scene.getSCD());
            reels += result->getMysteryReels(0).begin()->second->getSymbol(3).text();
        }
        EXPECT_EQ(symbols, "ABB"); // The last one stays.
        EXPECT_EQ(reels, "ABA");
    }
}

TEST(SlotFeaturesTest, DrawsOneMysteryOrTheOther)
{
    RulesScene scene(smallTitle(R"("mysteryMB": 2, "mysterySymbols": ["A"], "mysteryReelsMB": 2,)" + kMysteryReels));
    int symbols = 0, reels = 0;
    for (uint32_t seed = 0; seed < 40; ++seed) {
        const auto result = scene.play(seed);
        symbols += !result->getMysteryValues(0).empty();
        reels += !result->getMysteryReels(0).empty();
    }
    // With mysteryMB at 2 about half of the 40 plays should draw a symbol; 12 to 28 are accepted.
    EXPECT_NEAR(symbols, 20, 8);
    EXPECT_EQ(symbols + reels, 40); // At these odds there is always one.
}

TEST(SlotFeaturesTest, ReplicatesNoWildThatIsStuck)
{
    RulesScene scene(smallTitle(R"("basicSticky": 1, "wildReplicator": 1, "replicateSymbol": "R",)"));
    const auto replicator = showing(scene, {"AARAA", "AAAAA", "AAAAA"});
    EXPECT_TRUE(scene.evaluateReplicator(*replicator, 0, scene.getSCD()));
    // Makes a wild stick at the top of reel 2, just where the R of the first window stands. The
    // same window then replicates nothing, because the scene remembers that place.
    scene.evaluateStickyWilds(*showing(scene, {"AAWAA", "AAAAA", "AAAAA"}), 0, scene.getSCD());
    EXPECT_FALSE(scene.evaluateReplicator(*replicator, 0, scene.getSCD()));
}

TEST(SlotFeaturesTest, StampsTheReelsThatShowedAStamp)
{
    RulesScene scene(smallTitle());
    const auto result = showing(scene, {"AATAA", "AAAAA", "AAAAA"});
    // Every reel has a T right above and below its visible rows, yet just reel 2, which shows one,
    // is flagged.
    const auto flags = scene.evaluateStampSymbols(*result, 0, scene.getSCD());
    ASSERT_EQ(flags, (std::vector<int> {0, 0, 1, 0, 0}));

    uint32_t draws = 0;
    // One draw for each of the 13 symbols of the strip: the first hits, the second misses, so the
    // seven even places become W_b.
    setRandomBits([&draws] { return ++draws % 2 ? 1369 : 1370; }); // Every second one just misses.
    scene.setStampReels(*result, flags);
    // Has to be undone before the test ends, since the function refers to the local variable
    // draws.
    setRandomBits(nullptr);
    const SymbolNames stamped {"W_b", "A", "W_b", "R", "W_b", "W", "W_b", "C", "W_b", "B", "W_b", "D", "W_b"};
    EXPECT_EQ(*result->getReelStripSet(0)->getStrip(2)->getSymbolsPtr(), stamped);
    EXPECT_EQ(result->getReelStripSet(0)->getStrip(1)->getSymbol(7), "T");
    EXPECT_EQ(scene.getSCD().getStripSet()->getStrip(2)->getSymbol(0), "C"); // The title's own strips stay.
}

TEST(SlotFeaturesTest, NudgesARunIntoView)
{
    const auto strip = ReelStrip::create();
    strip->replaceStrip({"T", "T_b", "A", "B", "C", "T", "D", "E"});
    const auto same = ReelStrip::create();
    same->replaceStrip({"T", "T", "T"});
    // The window has the stop in its bottom row and stop + 2 at the top. At stop 3 the T of place
    // 5 is on top, and at 4 it is in the middle. At stop 1 T_b is at the bottom with the T of
    // place 0 below it; -1 lifts that T to the middle and T_b to the top.
    struct {
        const ReelStrip& strip;
        int stop;
        int nudged;
    } const cases[] = {
        {*strip, 3, 4}, // In the top row: comes to the second from the bottom.
        {*strip, 1, -1}, // A run that reaches below the window.
        {*strip, 2, 1}, // None in view: one step.
        {*same, 0, -1}, // One turn at most.
    };
    for (const auto& test : cases)
        EXPECT_EQ(SlotBaseScene::getNudgeStop(test.strip, "T", test.stop, 3), test.nudged) << test.stop;
}

TEST(SlotFeaturesTest, ObeysAnOverride)
{
    FeatureScene scene(smallTitle("\"mysteryReelsMB\": 50," + kMysteryReels));
    scene.nextOverride = Override_Data {.reelStopOverride = true, .stops = {1, 2, 3, 4, 5}};
    EXPECT_EQ(scene.play(3)->getStops(0), (std::vector<int> {1, 2, 3, 4, 5}));
    scene.nextOverride->stops.pop_back(); // Not one for each reel.
    // Four stops for five reels are ignored, and the play draws all five itself.
    EXPECT_EQ(scene.play(3)->getStops(0).size(), 5U);

    // Four reels are asked for, but the selection marks just reels 1 and 3, so these two are
    // replaced and both take the symbol C.
    scene.nextOverride = Override_Data {.mysteryReelOverride = true,
        .mysteryReelCount = 4,
        .mysteryReelSymbols = {"C"},
        .mysteryReelSelection = {0, 1, 0, 1, 0}};
    const auto result = scene.play(3);
    const auto& reels = result->getMysteryReels(0);
    ASSERT_EQ(reels.size(), 2U); // No more can be chosen.
    EXPECT_EQ(reels.at(3)->getSymbol(0), "C");
    EXPECT_TRUE(reels.contains(1));
}
