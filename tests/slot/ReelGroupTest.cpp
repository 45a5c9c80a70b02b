#include "engine/Clipping.h"
#include "rules/ReelStripSet.h"
#include "slot/ReelsTest.h"
#include "support/TestLog.h"

namespace {
class ReelGroupTest : public ReelsTest { };
}

TEST_F(ReelGroupTest, IsMadeOnlyWhenItCanRun)
{
    const struct {
        const char* keys;
        size_t reels; // 0: not made.
    } cases[] = {
        {"", 5},
        {R"("reels": ["reel1", "lost", "reel2", "reel3"],)", 3},
        {R"("reels": [],)", 0},
        {R"("reelColumns": 4,)", 0},
        {R"("reelTargetVelocity": 0,)", 0},
        {R"("symbolHeight": 0,)", 0},
        {R"("strips": {"reel1": ["A"], "reel2": [], "reel3": ["A"], "reel4": ["A"], "reel5": ["A"]},)", 0},
        {R"("strips": {"reel1": ["A"]},)", 0},
    };
    for (const auto& one : cases) {
        open(one.keys);
        EXPECT_EQ(reels ? reels->getReels().size() : 0, one.reels) << one.keys;
        EXPECT_EQ(takeLog().empty(), one.reels == 5) << one.keys;
    }
}

TEST_F(ReelGroupTest, LeavesOutWhatIsMissing)
{
    open(R"("reels": ["reel1", "reel2"],)", layout("reel_frame"));
    EXPECT_EQ(reels->getCenterPos(), (Vec2 {810, 540}));
    EXPECT_EQ(reels->getReels()[1]->toWorld({50, 150}), (Vec2 {860, 540}));
    reels->setToAlternateFrame();
    reels->setToAlternateFrame2();
    reels->restoreToBaseFrame();
    reels->setReelsToStop({1, 2, 3, 4, 5});
    reels->resetReel(2);
    reels->setResults(&scene->hold(scene->play(1)));
    reels->StopReel(4, 0);
    reels->showAllWins(0);
}

TEST_F(ReelGroupTest, ChangesFramesAtOnceOrByFading)
{
    for (const bool isFading : {false, true}) {
        open(isFading ? R"("frameFadeTime": 1.0,)" : "");
        const auto base = reels->getChildByName("reel_frame");
        const auto bonus = reels->getChildByName("frame_bonus");
        EXPECT_FALSE(bonus->isVisible());
        reels->setToAlternateFrame();
        EXPECT_TRUE(bonus->isVisible());
        EXPECT_EQ(base->isVisible(), isFading);
        run(0.5F);
        EXPECT_NEAR(bonus->opacity(), isFading ? 128 : 255, 5);
        reels->restoreToBaseFrame();
        run(1); // A fade that goes on would hide it again.
        EXPECT_FALSE(bonus->isVisible());
        EXPECT_TRUE(base->isVisible());
        EXPECT_EQ(base->opacity(), 255);
    }
}

TEST_F(ReelGroupTest, RocksAndShakesRoundItsPlace)
{
    open();
    const Vec2 place = reels->position();
    reels->startShakeReels();
    run(0.1F);
    EXPECT_FLOAT_EQ(std::abs(reels->position().x - place.x), 5);
    run(3);
    EXPECT_EQ(reels->position(), place);

    reels->startRockReels();
    run(0.5F);
    EXPECT_NEAR(reels->rotation(), 6, 0.1F);
    reels->stopRockReels(false);
    EXPECT_NEAR(reels->position().x, place.x + 80, 1);
    run(0.6F);
    EXPECT_EQ(reels->position(), place);
    EXPECT_EQ(reels->rotation(), 0);
}

TEST_F(ReelGroupTest, GrowsByRowsAndGoesOnSpinning)
{
    open();
    reels->setGroupRows(4);
    const auto& last = reels->getReels()[4];
    EXPECT_EQ(last->toWorld({0, 0}).y, 390); // The lower edge stays.
    EXPECT_EQ(last->contentSize().height, 400);
    EXPECT_TRUE(last->isPointShown({960, 780}));
    EXPECT_FALSE(last->isPointShown({960, 800}));
    reels->startSpin(0, scene->getSCD());
    run(1);
    EXPECT_TRUE(last->isSpinning());
}

TEST_F(ReelGroupTest, GivesListedReelsTheirOwnStrips)
{
    open();
    const auto bonus = ReelStripSet::create();
    for (int reel = 0; reel < 5; ++reel) {
        const auto strip = ReelStrip::create();
        strip->replaceStrip({"E"});
        bonus->addStrip(reel, strip);
    }
    const auto base = scene->getSCD().getStripSet();
    const auto shownBy = [&](int reel) { return reels->getReels()[reel]->getReelStripNode()->getReelStripDelegate(); };
    reels->setReelstrip(*bonus, *base, {1, 3});
    for (int reel = 0; reel < 5; ++reel)
        EXPECT_EQ(shownBy(reel), (reel % 2 ? *bonus : *base).getStrip(reel)) << reel;
    reels->setReelstrip(*base, *base, {});
    EXPECT_EQ(shownBy(1), bonus->getStrip(1));
}
