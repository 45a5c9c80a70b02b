#include <gmock/gmock.h>

#include "rules/Window.h"
#include "slot/ReelsTest.h"
#include "slot/SeenSymbol.h"
#include "support/TestLog.h"

using testing::ElementsAre;

namespace {
class ReelFeaturesTest : public ReelsTest {
protected:
    // What the player sees in each cell against what pays.
    SymbolNames seen() const
    {
        SymbolNames symbols;
        for (const auto& reel : reels->getReels())
            for (int row = 0; row < 3; ++row)
                symbols.push_back(seenSymbol(*reel, row));
        return symbols;
    }
    SymbolNames paid() const
    {
        SymbolNames symbols;
        for (int position = 0; position < 15; ++position)
            symbols.push_back(result->getEvalSymbols(0)[windowIndex(position, 3)]);
        return symbols;
    }
};
}

// Whatever features the play has drawn, every cell shows the symbol that is paid: on the reels or on a tile over them.
TEST_F(ReelFeaturesTest, ShowWhatIsPaid)
{
    const std::string mystery = R"("mysteryMB": 1, "mysterySymbols": ["E", "A"], "mysterySymbolCount": 5,)";
    const std::string copies = R"("wildReplicator": 1, "replicateSymbol": "R", "replicateMin": 2, "replicateMax": 4,
        "replicateParticle": "sparks.plist",)";
    const std::string bursts = R"("burstingSymbols": 1, "burstingSymbolSet": ["B", "C"], "burstingTo": "W",)";
    const std::string reelsOfOne = kMysteryReels + R"("mysteryReelsMB": 1,)";
    folder.write("sparks.plist", R"({"image": "A.png", "duration": 0.2, "life": 0.3})");
    for (const std::string& keys : {mystery, copies, bursts, reelsOfOne, mystery + copies, bursts + copies}) {
        open(keys);
        const SlotConfigData& spec = scene->getSCD();
        for (uint32_t seed = 1; seed <= 40; ++seed) {
            scene->clearMysterySymbols(spec);
            scene->clearReplicatorSymbols(spec);
            spin(seed);
            run(0.5F);
            if (!scene->checkMysterySymbols(*result, 0, spec))
                scene->swapMysteryReels(*result, 0, spec);
            for (int reel = 0; reel < 5; ++reel)
                reels->StopReel(reel, 0);
            ASSERT_TRUE(land());
            if (scene->checkBurstingSymbols(*result, 0, spec)) {
                scene->swapToBursting(*result, 0);
                run(0.1F);
                scene->reloadBurstingSymbols(spec);
            }
            scene->setReplicatorDelay(0);
            scene->showReplicatedWilds(*result, 0, spec);
            run(scene->getReplicatorDelay() + 1);
            ASSERT_EQ(seen(), paid()) << keys << seed;

            // A bonus borrows the reels and gives them back.
            scene->hideMysterySymbols(spec);
            scene->clearReplicatorSymbols(spec);
            reels->resetReels();
            scene->reloadBurstingSymbols(spec);
            scene->reloadReplicatedSymbols(spec);
            scene->reloadMysterySymbols(spec);
            ASSERT_EQ(seen(), paid()) << keys << seed;
        }
        scene->clearMysterySymbols(spec);
        scene->clearReplicatorSymbols(spec);
        EXPECT_EQ(reels->getReels()[0]->parent()->childCount(), 5); // The particles too have gone.
    }
    takeLog(); // Bursting symbols have no pictures here.
}

TEST_F(ReelFeaturesTest, HoldsEachWildWithOneTile)
{
    open(R"("basicSticky": 1, "stickyWildAnimation": "held.csb", "mysteryBackground": "box.png",)");
    folder.write("held.csb", R"({"nodes": [], "timeline": {"frames": 30}})");
    rest({0, 0, 0, 0, 0});
    const auto parent = reels->getReels()[0]->parent();
    result->addStickyValues(0, {3, 7});
    scene->showStickyWilds(*result, 0, scene->getSCD());
    EXPECT_EQ(parent->childCount(), 5 + 2);
    result->addStickyValues(0, {3, 7, 8});
    scene->showStickyWilds(*result, 0, scene->getSCD());
    EXPECT_EQ(parent->childCount(), 5 + 3);
    EXPECT_THAT(result->getStuckValues(0), ElementsAre(6, 12, 13));
    scene->clearStickyWilds(scene->getSCD());
    EXPECT_EQ(parent->childCount(), 5);
    EXPECT_THAT(scene->getStuckEvals(), ElementsAre());
}

TEST_F(ReelFeaturesTest, TellsWhereTheTriggersStand)
{
    open();
    rest({5, 0, 0, 0, 0}); // The middle of the first reel.
    result->addEvalSymbols(0, shown());
    EXPECT_THAT(scene->getTriggerVectors(), ElementsAre(Vec2 {-200, 0}));
}

TEST_F(ReelFeaturesTest, TakesNudgesBack)
{
    open();
    rest({5, 0, 0, 0, 0});
    const SymbolNames drawn = shown();
    result->setEvalStops(0, {6, 0, 0, 0, 0});
    reels->setReelsToStop(result->getEvalStops(0));
    EXPECT_NE(shown(), drawn);
    scene->revertNudges();
    EXPECT_EQ(shown(), drawn);
}
