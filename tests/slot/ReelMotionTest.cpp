#include "engine/Random.h"
#include "slot/ReelsTest.h"

namespace {
class ReelMotionTest : public ReelsTest { };
}

// Whatever the moment at which the reels are told to stop, they show what the rules drew.
TEST_F(ReelMotionTest, LandsOnWhatWasDrawn)
{
    for (const std::string keys : {"", R"("reelDirection": 1,)", R"("reelTargetVelocity": 9000,)"}) {
        open(keys);
        ASSERT_TRUE(reels);
        for (uint32_t seed = 1; seed <= 40; ++seed) {
            spin(seed);
            run(static_cast<float>(randomBits() % 70) / 60); // From before the last reel starts to full speed.
            for (int reel = 0; reel < 5; ++reel) {
                reels->stopReelAfter(reel, 0, static_cast<float>(randomBits() % 20) / 60);
            }
            run(0.35F);
            ASSERT_TRUE(land()) << seed;
            ASSERT_EQ(shown(), result->getAllStopSymbols(0)) << keys << seed;
            run(0.5F);
            ASSERT_TRUE(reels->reelsAreStopped()); // No late start.
        }
        reels->removeFromParent();
    }
}
