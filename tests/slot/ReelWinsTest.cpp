#include <algorithm>

#include <gmock/gmock.h>

#include "engine/Text.h"
#include "player/DataManager.h"
#include "rules/SlotResultSet.h"
#include "slot/ReelsTest.h"
#include "widgets/NodeHelpers.h"

using testing::ElementsAre;

namespace {
class ReelWinsTest : public ReelsTest {
protected:
    ReelWinsTest()
    {
        folder.sound("win.wav", 0.1F);
        open(R"("paylineSounds": ["line"], "sounds": {"line": {"main": "win.wav", "volume": 1.0}},
            "triggers": {"T": {"symbolCount": 3}},)");
        rest({5, 0, 0, 0, 5}); // T stands in the middle of the first and last reel only.
        heard.clear();
    }

    void win(const std::vector<windata>& wins)
    {
        int64_t total = 0;
        for (const windata& one : wins)
            total += one.amount;
        result->addBonus("spins", 0, "T", 3, 0, {});
        result->addWins(0, wins, total);
        reels->showAllWins(0);
    }

    // The boxes in sight as "reel/row", with their amounts.
    std::vector<std::string> boxes() const
    {
        std::vector<std::string> found;
        for (const auto& box : deepSearch(reels, "paylineBox")) {
            const Vec2 corner = box->toWorld({0, 0}) - Vec2 {710, 390};
            const auto amount = std::dynamic_pointer_cast<Text>(box->getChildByName("winLabel"));
            found.push_back(std::to_string(static_cast<int>(corner.x) / 100) + "/"
                + std::to_string(2 - static_cast<int>(corner.y) / 100) + (amount ? " " + amount->text() : ""));
        }
        std::ranges::sort(found);
        return found;
    }
};
}

TEST_F(ReelWinsTest, ShowsAllWinsThenEachInTurn)
{
    const windata line {.count = 2, .payline = 1, .amount = 2500};
    const windata trigger {.kind = WinKind::Bonus, .count = 3, .amount = 40};
    const windata spins {.kind = WinKind::ExtraSpins, .count = 3, .amount = 5};
    win({line, spins, trigger});
    run(0.5F);
    EXPECT_THAT(boxes(), ElementsAre("0/0", "0/1", "1/0", "4/1"));
    EXPECT_EQ(stage.text("totalWinLabel"), "2,545");
    EXPECT_TRUE(heard.empty());

    run(2); // The cycle began half a second ago.
    EXPECT_EQ(stage.text("totalWinLabel"), "");
    run(0.1F);
    EXPECT_THAT(boxes(), ElementsAre("0/0", "1/0 2,500"));
    run(1.5F);
    EXPECT_THAT(boxes(), ElementsAre()); // Extra spins have no boxes.
    run(1.5F);
    EXPECT_THAT(boxes(), ElementsAre("0/1", "4/1 40"));
    EXPECT_EQ(heard.size(), 2u);

    EXPECT_TRUE(reels->isFirstCycle());
    run(2.5F); // A longer pause before the next round, which is silent.
    EXPECT_THAT(boxes(), ElementsAre());
    EXPECT_FALSE(reels->isFirstCycle());
    run(0.5F);
    EXPECT_THAT(boxes(), ElementsAre("0/0", "1/0 2,500"));
    EXPECT_EQ(heard.size(), 2u);
}

// The waits of a cycle that was stopped must not drive the next one.
TEST_F(ReelWinsTest, RunsOneCycleAtATime)
{
    const std::vector<windata> wins {{.count = 3, .payline = 0, .amount = 10}, {.count = 3, .payline = 1, .amount = 5}};
    win(wins);
    run(2.1F);
    reels->stopReelAfter(0, 0, 100);
    reels->stopWinCycle();
    EXPECT_EQ(reels->runningActionCount(), 1); // The reel's stop is still to come.
    win(wins);
    run(2.7F);
    EXPECT_THAT(boxes(), ElementsAre("0/1", "1/1", "2/1 10"));
    run(1);
    EXPECT_THAT(boxes(), ElementsAre());
}

TEST_F(ReelWinsTest, EndsTheCycleWithTheResults)
{
    win({{.count = 3, .payline = 0, .amount = 10}});
    run(3);
    reels->clearResults();
    run(2);
    EXPECT_FALSE(reels->isCycling());
    EXPECT_THAT(boxes(), ElementsAre());
    EXPECT_EQ(reels->runningActionCount(), 0);
}

// They were evaluated as wilds, whatever their pictures are.
TEST_F(ReelWinsTest, MarksWhatCountsDouble)
{
    folder.picture("double.png", 40, 40, Color4 {});
    open(R"("wild2xMarker": "double.png",)");
    rest({5, 0, 0, 0, 5});
    const SymbolName doubled = reels->getReels()[1]->getActiveSymbolAtRow(1)->getSymbol().base();
    ASSERT_NE(doubled, reels->getReels()[0]->getActiveSymbolAtRow(1)->getSymbol().base());
    result->addWild2xValues(0, {doubled});
    win({{.count = 2, .payline = 0, .amount = 10}});
    run(0.5F);
    const auto found = deepSearch(reels, "paylineBox");
    ASSERT_EQ(found.size(), 2u);
    EXPECT_EQ(found[0]->childCount(), 0);
    EXPECT_EQ(found[1]->childCount(), 1);
}

// By a feature: the reel still shows what it has drawn.
TEST_F(ReelWinsTest, MarksWhatHasTurnedWild)
{
    folder.picture("wild.png", 40, 40, Color4 {});
    open(R"("wildMarker": "wild.png",)");
    rest({0, 0, 0, 0, 0});
    SymbolNames window = shown();
    SlotBaseScene::setStopSymbol("W", window, 1, 1, 3, 5);
    result->addEvalSymbols(0, window);
    const auto markers = [&] {
        std::vector<int> found;
        for (const auto& box : deepSearch(reels, "paylineBox"))
            found.push_back(box->childCount());
        return found;
    };
    reels->showPayline(0, {}); // Before the reels have stopped, too.
    EXPECT_THAT(markers(), ElementsAre(0, 0, 0, 0, 0));
    reels->hidePayline();
    win({{.count = 3, .payline = 0, .amount = 10}});
    EXPECT_THAT(markers(), ElementsAre(0, 1, 0));
}
