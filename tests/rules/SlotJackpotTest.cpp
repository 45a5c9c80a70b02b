/*
 * Plays slot rules against a progressive jackpot kept in a local cloud, to pin when it is won,
 * what it pays and what value it leaves behind. A test first registers the jackpot and lets the
 * stage settle, then builds a rules scene from a small or a real title and plays a seed. The play
 * merely counts jackpots in its result. The shared value changes later, when takeJackpot has the
 * scene reward that result, so the order of play, check and take matters.
 */
#include <fstream>
#include <sstream>

#include <gtest/gtest.h>

#include "ContentFolder.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "player/PlayerTest.h"
#include "player/ProgressiveManager.h"
#include "rules/PaytableSet.h"
#include "rules/SmallTitle.h"
#include "slot/SlotSuperSequencesScene.h"
#include "support/RulesScene.h"

namespace {
constexpr int64_t kJackpot = 5'000'000;

template <class Scene> class JackpotSceneOf : public RulesSceneOf<Scene> {
public:
    using RulesSceneOf<Scene>::RulesSceneOf;
    // Claims what the result has won, so it changes the shared jackpot: the amount is read from
    // the scene after rewardPlay has set it. A later call finds the value that the win left.
    int64_t takeJackpot(SlotResultSet& result)
    {
        this->rewardPlay(result);
        return this->m_progressiveWinAmount;
    }
};
using JackpotScene = JackpotSceneOf<SlotBaseScene>;

// All reels show nothing but this symbol.
std::string onlyShowing(const std::string& symbol)
{
    // Symbol "W" gives "strips": {"1": ["W"], "2": ["W"], and so on. smallTitle puts its own
    // strips after these keys, so the tests rely on the first of two equal keys being used.
    std::string strips;
    for (const char* reel : {"1", "2", "3", "4", "5"})
        strips += (strips.empty() ? "\"" : ", \"") + std::string(reel) + R"(": [")" + symbol + R"("])";
    return "\"strips\": {" + strips + "},";
}

class SlotJackpotTest : public PlayerTest {
protected:
    // The manager is shared by the whole process. Clearing it keeps the jackpots of one test from
    // the next.
    ~SlotJackpotTest() override { ProgressiveManager::clearInstance(); }

    void registerJackpot(const std::string& name)
    {
        // pReset is what a won jackpot starts from again, which is why a second win in a row pays
        // 1,000.
        putJackpot(name, kJackpot, R"({"pUpdateDelay": 600.0, "pReset": 1000})");
        meetJackpot(name);
    }

    void meetJackpot(const std::string& name)
    {
        // Registering is not enough by itself: the stage has to settle, move on and settle again
        // before a test may count on the value.
        ProgressiveManager::getInstance()->registerProgressive(name);
        stage.settle();
        stage.step(0.4);
        stage.settle();
    }

    int64_t valueInCloud(const std::string& name)
    {
        // Writes may still be under way, so they are let through before the row is read.
        stage.settle();
        return numberIn(LocalCloud::current()->row("ProgressiveData", {{"PName", textValue(name)}}), "PValue");
    }

    void expectSign(const std::string& folder, const std::string& layout, const std::string& name)
    {
        Files::setSearchPaths({CONTENT_FOLDER "/sets/" + folder});
        const auto root = loadLayout(layout);
        // A layout that fails to load counts as a missing sign, so the test reports its name
        // instead of reading a null root.
        const auto sign = root ? root->getChildByName(name) : nullptr;
        EXPECT_TRUE(sign && sign->isVisible()) << layout;
    }

    // What a title shows, pays and leaves behind, with odds that always hit.
    template <class Scene> void expectOwnJackpot(const std::string& title, int64_t jackpot)
    {
        SCOPED_TRACE(title);
        const std::string sign = data.getProgresivesData(title).nodeName;
        expectSign("Lobby", "tile_" + title + ".csb", sign);
        expectSign(title, title + ".csb", sign);
        ASSERT_EQ(valueInCloud(title), jackpot);
        meetJackpot(title);

        std::ostringstream text;
        text << std::ifstream(specificationOf(title)).rdbuf();
        JackpotSceneOf<Scene> scene(text.str(), title);
        ASSERT_TRUE(scene.isReady());
        SlotConfigData spec = scene.getSCD();
        // Turns a wager in coins into a bet multiple at 20 coins each: 100 coins become multiple
        // 5.
        scene.betMultiple = spec.eligiblePJB / 20;
        EXPECT_TRUE(spec.validBetMultiple(scene.betMultiple));
        // Each wager must give the jackpot the same stated return, so better odds have to go with
        // larger bets. A jackpot of 5,000,000 with odds of one in 1,000,000 at a wager of 100 adds
        // 0.05 to the contribution.
        for (size_t bet = 0; bet < spec.FJSWagers.size(); ++bet)
            EXPECT_NEAR(progressiveData_t {}.contribution
                    + static_cast<double>(jackpot) / spec.FJSMB[bet] / spec.FJSWagers[bet],
                scene.getSpec()->getDouble("return.jackpot"), 0.0001);
        // Odds of one for each wager make the draw hit. This changes just the local copy, which is
        // why evaluatePlay is given it.
        spec.FJSMB.assign(spec.FJSWagers.size(), 1);
        const auto result = scene.evaluatePlay(1, spec);
        EXPECT_EQ(scene.takeJackpot(*result), jackpot);
        EXPECT_EQ(valueInCloud(title), jackpot) << "where it starts again";
        EXPECT_TRUE(std::ranges::any_of(result->getWins(0), [&](const windata& win) {
            return win.amount
                == spec.getPaytableSet()->getPaytableWin(SymbolNames(5, "H1"), 1).amount * scene.betMultiple;
        })) << "five of the best symbol";
    }
};
}

TEST_F(SlotJackpotTest, IsWonByForcedStopsAndWildBlackouts)
{
    // Odds of 1.0 hit on each play, while 0.0 leaves a blackout as the one way to win. The title
    // "Other" shows the same wilds as the first case but has no registered jackpot, so it takes
    // nothing.
    struct {
        const char* what;
        std::string keys;
        std::string slot;
        int64_t jackpot;
    } const cases[] = {
        {"forced stops, all wild", onlyShowing("W") + "\"FJSMB\": [1.0],", "Jackpot", kJackpot},
        {"a blackout of wilds", onlyShowing("W") + "\"FJSMB\": [0.0],", "Jackpot", kJackpot},
        {"a blackout of others", onlyShowing("A") + "\"FJSMB\": [0.0],", "Jackpot", 0},
        {"a title without a jackpot", onlyShowing("W") + "\"FJSMB\": [1.0],", "Other", 0},
    };
    registerJackpot("Jackpot");
    for (const auto& test : cases) {
        // A case that won has reset the value to 1,000, so it is put back before the next one.
        ProgressiveManager::getInstance()->receiveUpdate("Jackpot", kJackpot);
        JackpotScene scene(
            smallTitle(test.keys + R"("FJS": 1, "FJSWagers": [20], "FJSStops": [0, 0, 0, 0, 0],)"), test.slot);
        const int64_t before = data.getCredits();
        const auto result = scene.play(1);
        // Five W on each of the four paylines pay 4 x 1,000, so a total below 10,000 shows that
        // the jackpot is kept out of getTotalWin.
        EXPECT_LT(result->getTotalWin(), 10'000) << test.what; // The lines alone.
        EXPECT_EQ(ProgressiveManager::getInstance()->getProgressiveValue("Jackpot"), kJackpot) << "still everybody's";
        EXPECT_EQ(scene.takeJackpot(*result), test.jackpot) << test.what;
        EXPECT_EQ(data.getCredits(), before) << "a rules scene pays nothing";

        scene.betMultiple = 2; // Not a wager for jackpots.
        EXPECT_EQ(scene.play(1)->getJackpots(), 0) << test.what;
    }
}

TEST_F(SlotJackpotTest, DrawsWithTheOddsOfTheWager)
{
    registerJackpot("Jackpot");
    // The odds are found by the position of the wager: 20 coins have one in 1,000,000, 40 coins
    // have one in one. Reels full of A rule out a blackout, so the draw alone decides.
    JackpotScene scene(
        smallTitle(onlyShowing("A")
            + R"("FJS": 1, "FJSWagers": [20, 40], "FJSMB": [1000000.0, 1.0], "FJSStops": [0, 0, 0, 0, 0],)"),
        "Jackpot");
    EXPECT_EQ(scene.play(1)->getJackpots(), 0);
    scene.betMultiple = 2;
    EXPECT_EQ(scene.play(1)->getJackpots(), 1);
}

TEST_F(SlotJackpotTest, AddsUpTheJackpotsOfAPlay)
{
    registerJackpot("Jackpot");
    JackpotScene scene(
        smallTitle(onlyShowing("W") + R"("FJS": 1, "FJSWagers": [20], "FJSMB": [1.0], "FJSStops": [0, 0, 0, 0, 0],)"),
        "Jackpot");
    const auto result = scene.play(1);
    SlotConfigData freeSpins = scene.getSCD();
    freeSpins.FJSMB = {1'000'000};
    // The play already holds one jackpot. These odds make the new draw miss, so a second jackpot
    // could come only from wrongly reading the forced wilds as a blackout.
    scene.determineStops(*result, freeSpins, 1);
    scene.checkBlackout(*result, 0);
    EXPECT_EQ(result->getJackpots(), 1) << "the forced wilds are no blackout, whatever a free spin draws";

    scene.determineStops(*result, scene.getSCD(), 2);
    // Two jackpots are due now. The first pays 5,000,000 and resets the value, the second pays the
    // 1,000 it was reset to, and the next play finds 1,000 again.
    EXPECT_EQ(scene.takeJackpot(*result), kJackpot + 1'000);
    EXPECT_EQ(scene.takeJackpot(*scene.play(1)), 1'000);
}

TEST_F(SlotJackpotTest, BelongsToEachTitleThatShowsIt)
{
    useContent();
    data.loadProgressives();
    // The two titles start from different values, so a mix-up between their jackpots would show in
    // the amounts.
    expectOwnJackpot<SlotBaseScene>("CoralDrift", 5'000'000);
    expectOwnJackpot<SlotSuperSequencesScene>("NeonDancers", 1'000'000);
}
