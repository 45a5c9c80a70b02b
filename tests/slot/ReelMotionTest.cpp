#include "engine/Random.h"
#include "rules/ReelStripSet.h"
#include "slot/ReelsTest.h"

namespace {
class ReelMotionTest : public ReelsTest { };
}

// Whatever the moment at which they are told to stop.
TEST_F(ReelMotionTest, LandsOnWhatWasDrawn)
{
    for (const std::string keys : {"", R"("reelDirection": 1,)", R"("reelTargetVelocity": 9000,)"}) {
        open(keys);
        for (uint32_t seed = 1; seed <= 40; ++seed) {
            spin(seed);
            run(static_cast<float>(randomBits() % 70) / 60); // From before the last reel starts to full speed.
            for (int reel = 0; reel < 5; ++reel)
                reels->stopReelAfter(reel, 0, static_cast<float>(randomBits() % 20) / 60);
            run(0.35F + static_cast<float>(randomBits() % 30) / 60);
            for (int reel = 0; reel < 5; ++reel)
                reels->StopReel(reel, 0); // The player taps, wherever each reel is by now.
            ASSERT_TRUE(land(0.8F)) << seed;
            ASSERT_EQ(shown(), result->getAllStopSymbols(0)) << keys << seed;
            run(0.5F);
            ASSERT_TRUE(reels->reelsAreStopped()); // No late start.
        }
    }
}

TEST_F(ReelMotionTest, SpinsOnWhileATriggerMayStillCome)
{
    open(R"("triggers": {"T": {"symbolCount": 3, "hyperSpinReels": [0, 0, 1, 0, 0], "hyperSpinVelocity": 700,
        "hyperSpinEffect": "glow.csb"}},)");
    folder.write("glow.csb", R"({"nodes": []})");
    const auto& all = reels->getReels();
    auto outcome = scene->play(1);
    outcome->setHyperspin(2, 0);
    spin(std::move(outcome));
    run(1);
    all[1]->linkReel(all[2]);
    all[2]->linkReel(all[3]);
    const auto effect = [&] { return all[2]->parent()->getChildByName("HyperSpin_reel3"); };

    reels->StopReel(1, 0);
    run(0.2F);
    EXPECT_FALSE(all[2]->isHyperspinning());
    run(0.5F);
    EXPECT_TRUE(all[1]->isReelStopped());
    EXPECT_TRUE(all[2]->isHyperspinning());
    EXPECT_TRUE(effect());
    EXPECT_EQ(reels->getHyperSpinCount(), 1);

    const float before = all[2]->getReelStripNode()->position().y;
    run(1);
    EXPECT_NEAR(before - all[2]->getReelStripNode()->position().y, 700, 20);
    for (const int reel : {0, 2, 3, 4})
        reels->StopReel(reel, 0);
    run(2);
    EXPECT_EQ(shown(), result->getAllStopSymbols(0));
    EXPECT_FALSE(all[3]->isSpinning());
    run(3);
    EXPECT_FALSE(effect());
}

TEST_F(ReelMotionTest, NudgesByTheWayToTheStop)
{
    open();
    rest({5, 0, 3, 3, 3});
    const auto& all = reels->getReels();
    const auto bottom = [&](int reel) { return all[reel]->getReelStripNode()->getCurrentStop(); };
    all[0]->nudgeReel(6);
    all[1]->nudgeReel(-1); // Below the strip's first symbol is its last.
    run(0.1F);
    EXPECT_GT(all[1]->getReelStripNode()->position().y, 0);
    EXPECT_TRUE(land(0.5F)); // None goes round.
    EXPECT_EQ(bottom(0), 6);
    EXPECT_EQ(bottom(1), 10);
}

TEST_F(ReelMotionTest, KeepsTheBaseGamesSpeedForABonusWithoutOne)
{
    open();
    const SlotConfigData bonus;
    reels->setConfigData(bonus);
    reels->loadReelSettings();
    reels->startSpin(0, bonus);
    run(1);
    EXPECT_TRUE(reels->getReels()[4]->isSpinning());
}

TEST_F(ReelMotionTest, SwapsASymbolWithAllThatWasShownForIt)
{
    open();
    rest({0, 0, 0, 0, 0});
    const auto& reel = reels->getReels()[0];
    const auto& strip = reel->getReelStripNode();
    const int children = reels->childCount();
    reel->getActiveSymbolAtRow(1)->Pulse(10, 5, 0.4F);
    EXPECT_EQ(reels->childCount(), children + 1);
    strip->swapSymbolAtStop(reel->getActiveSymbolAtRow(1)->getStop(), "W");
    EXPECT_EQ(reels->childCount(), children);
    EXPECT_EQ(strip->childCount(), 5);
    EXPECT_EQ(reel->getActiveSymbolAtRow(1)->getSymbol(), "W");
    reels->resetReels();
    EXPECT_EQ(reel->getActiveSymbolAtRow(1)->getSymbol(), "B");
}

// Mystery strips may hold fewer symbols than the window shows.
TEST_F(ReelMotionTest, ShowsAShortStripAllAround)
{
    open();
    const auto strip = ReelStrip::create();
    strip->replaceStrip({"A", "B", "C"});
    const auto& reel = reels->getReels()[0];
    reel->getReelStripNode()->setReelStripDelegate(strip);
    reel->setStop(4);
    reels->resetReels();
    reel->getReelStripNode()->swapSymbolAtStop(reel->getActiveSymbolAtRow(0)->getStop(), "W");
    const SymbolNames window {"B", "W", "C", "B", "A"};
    for (int row = -1; row <= 3; ++row)
        EXPECT_EQ(reel->getActiveSymbolAtRow(row)->getSymbol(), window[row + 1]) << row;
}
