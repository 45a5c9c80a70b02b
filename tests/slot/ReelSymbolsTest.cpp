#include <gmock/gmock.h>

#include "engine/Clipping.h"
#include "rules/Window.h"
#include "slot/ReelsTest.h"
#include "widgets/NodeHelpers.h"

using testing::ElementsAre;

namespace {
const std::string kAnimated = R"("animations": {"A": {"filename": "win.csb", "sequences": ["intro", "loop", "outro"],
    "intro": {"startFrame": 0, "stopFrame": 9}, "loop": {"startFrame": 10, "stopFrame": 19, "loop": 1},
    "outro": {"startFrame": 20, "stopFrame": 29}},
    "C_B": {"filename": "win.csb"}}, "columnAnimationSymbols": ["B"],)";

class ReelSymbolsTest : public ReelsTest {
protected:
    ReelSymbolsTest()
    {
        folder.write("win.csb", R"({"nodes": [], "timeline": {"frames": 30}})");
        for (const char* sound : {"one.wav", "two.wav", "nudge.wav", "stop.wav"})
            folder.sound(sound, 0.1F);
    }

    // Lands the reels one after another and answers what was heard.
    std::vector<std::string> hear(const std::vector<int>& stops, const std::vector<int>& evalStops)
    {
        auto outcome = scene->play(1);
        outcome->addStops(0, stops);
        outcome->setEvalStops(0, evalStops);
        spin(std::move(outcome));
        run(1);
        heard.clear();
        for (int reel = 0; reel < 5; ++reel) {
            reels->StopReel(reel, 0);
            run(0.6F);
        }
        return heard;
    }
};
}

TEST_F(ReelSymbolsTest, TellsByEarWhatLands)
{
    open(R"("triggers": {"T": {"symbolCount": 3, "sounds": {
            "trigger_1": {"main": "one.wav", "volume": 1.0}, "trigger_2": {"main": "two.wav", "volume": 1.0}}}},
        "sounds": {"sound_will_nudge": {"main": "nudge.wav", "volume": 1.0}},)");
    for (int spins = 0; spins < 2; ++spins) // The count begins anew.
        EXPECT_THAT(hear({5, 0, 0, 5, 5}, {5, 0, 0, 5, 5}), ElementsAre("one.wav", "two.wav"));
    EXPECT_THAT(hear({0, 0, 0, 0, 0}, {0, 1, 0, 0, 0}), ElementsAre("nudge.wav"));

    reels->setReelStopSound({.main = "stop.wav", .volume = 1});
    EXPECT_EQ(hear({0, 0, 0, 0, 0}, {0, 0, 0, 0, 0}).size(), 5u);
    spin(1);
    run(1);
    heard.clear();
    reels->setTappedOut();
    for (int reel = 0; reel < 5; ++reel)
        reels->StopReel(reel, 0);
    run(1);
    EXPECT_THAT(heard, ElementsAre("stop.wav"));
}

// Two triggers land, one of them where the spin before has left a wild.
TEST_F(ReelSymbolsTest, PassesOverATriggerUnderAHeldWild)
{
    open(R"("triggers": {"T": {"symbolCount": 3, "sounds": {
        "trigger_1": {"main": "one.wav", "volume": 1.0}, "trigger_2": {"main": "two.wav", "volume": 1.0}}}},)");
    constexpr int kMiddleRow = 1;
    auto outcome = scene->play(1);
    outcome->addStuckValues(0, {windowIndex(0, kMiddleRow, 3)});
    const int stop = outcome->addStop();
    outcome->setPaytables(stop, scene->getSCD().getPaytableSet());
    outcome->addStops(stop, {5, 0, 0, 5, 0});
    spin(std::move(outcome));
    run(1);
    heard.clear();
    for (int reel = 0; reel < 5; ++reel)
        reels->StopReel(reel, stop);
    const auto isPulsing
        = [this](int reel) { return !reels->getReels()[reel]->getActiveSymbolAtRow(kMiddleRow)->isVisible(); };
    for (int frame = 0; frame < 120 && !isPulsing(3); ++frame)
        run(Driver::kFrame);
    EXPECT_TRUE(isPulsing(3));
    EXPECT_FALSE(isPulsing(0));
    EXPECT_THAT(heard, ElementsAre("one.wav"));
}

TEST_F(ReelSymbolsTest, PlaysWinAnimationsInTheSymbolsPlace)
{
    open(kAnimated);
    rest({0, 0, 0, 0, 0}); // The first reel shows C, B, A, the second W, A, B.
    const auto& reel = reels->getReels()[0];
    const auto symbol = reel->getActiveSymbolAtRow(2);
    EXPECT_TRUE(reel->animateSymbolAtRow(2));
    EXPECT_TRUE(reel->symbolAtRowIsAnimating(2));
    EXPECT_EQ(symbol->opacity(), 0);
    EXPECT_FALSE(reel->animateSymbolAtRow(0)); // Has none.
    reel->endAnimationAtRow(2);
    run(1);
    EXPECT_FALSE(reel->symbolAtRowIsAnimating(2));
    EXPECT_TRUE(reel->clearAnimationAtRow(2));
    EXPECT_EQ(symbol->opacity(), 255);
    EXPECT_EQ(reel->getReelStripNode()->childCount(), 5);

    const int children = reel->parent()->childCount();
    reel->animateSymbolAtRow(1); // Its animation covers the whole reel until that moves.
    EXPECT_EQ(reel->parent()->childCount(), children + 1);
    reel->spin();
    run(0.1F);
    EXPECT_EQ(reel->parent()->childCount(), children);
}

TEST_F(ReelSymbolsTest, DimsTheReelsAnew)
{
    open();
    reels->dimReels(200);
    run(1);
    reels->dimReels(100);
    run(2);
    const auto masks = deepSearch(reels, "dimMask");
    ASSERT_EQ(masks.size(), 5u);
    EXPECT_EQ(masks[0]->opacity(), 100);
    reels->unDimReels();
    run(2);
    EXPECT_EQ(reels->getReels()[0]->parent()->childCount(), 5);
}

TEST_F(ReelSymbolsTest, LeavesNothingBehindAfterManySpins)
{
    open(R"("columnAnimationSymbols": [],)" + kAnimated);
    size_t nodes = 0;
    for (uint32_t seed = 1; seed <= 60; ++seed) {
        spin(seed);
        run(0.7F);
        for (int reel = 0; reel < 5; ++reel)
            reels->StopReel(reel, 0);
        ASSERT_TRUE(land());
        reels->showAllWins(0);
        run(static_cast<float>(seed % 4));
        reels->stopWinCycle();
        reels->clearResults();
        run(0.3F);
        if (seed == 10)
            nodes = deepSearch(reels, "").size();
        ASSERT_TRUE(seed < 10 || deepSearch(reels, "").size() == nodes) << seed;
        ASSERT_EQ(reels->runningActionCount(), 0);
    }
}
