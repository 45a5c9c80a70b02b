#include "engine/Director.h"
#include "engine/Touch.h"
#include "popups/PopupTest.h"
#include "slot/SlotBaseScene.h"
#include "support/Content.h"

namespace {
constexpr Vec2 kSpinButton {1580, 207};
constexpr Vec2 kBetUpButton {932, 158};

void feed(TouchPhase phase)
{
    TouchDispatcher::get().feed(phase, 0, kSpinButton);
    TouchDispatcher::get().feed(phase, 1, kBetUpButton);
}
}

// Two fingers, lifted within one frame: the bet that was checked against the credits is the one that is played.
TEST_F(PopupTest, KeepsTheBetOfASpinThatWasAskedFor)
{
    data.addEconomyData(1, 10, 1, 0, 0, 0, 10, 0);
    data.configureForLevel(1);
    data.receiveCoins(0, 0, 1000, 0);
    const auto slot = SlotBaseScene::creates("CoralDrift", "CoralDrift", specificationOf("CoralDrift").filename(), "");
    ASSERT_TRUE(slot);
    Director::get().runScene(slot);
    ASSERT_TRUE(stage.runUntil([this] { return stage.canTap("button_spin"); }));
    const int64_t wager = slot->getWager();
    data.playerWagered("CoralDrift", "Slot", data.getCredits() - wager);
    feed(TouchPhase::Began);
    stage.step();
    feed(TouchPhase::Ended);
    stage.step();
    EXPECT_EQ(slot->getWager(), wager);
    EXPECT_EQ(data.getCredits(), 0);
}

// Whoever can't pay the wager comes to the store, and three times an hour to a video behind it.
TEST_F(PopupTest, OffersVideosToWhoCantPay)
{
    const auto slot
        = SlotBaseScene::creates("HarvestGold", "HarvestGold", specificationOf("HarvestGold").filename(), "");
    ASSERT_TRUE(slot);
    Director::get().runScene(slot);
    int videos = 0;
    for (int visit = 0; visit < 4; ++visit) {
        if (visit > 0)
            stage.tap("button_spin");
        ASSERT_TRUE(stage.runUntil([this] { return stage.canTap("button_coins"); }));
        stage.run(1);
        stage.tap("button_close");
        stage.run(2);
        if (!stage.canTap("button_watch"))
            continue;
        ++videos;
        stage.tap("button_close");
        stage.run(2);
    }
    EXPECT_EQ(videos, 3);
}
