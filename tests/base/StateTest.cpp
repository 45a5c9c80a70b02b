#include <gtest/gtest.h>

#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "engine/Clock.h"
#include "engine/Panel.h"
#include "support/Stage.h"
#include "widgets/TapOutNode.h"

TEST(StateVariableTest, TellsWhenAStepHasChangedTheState)
{
    StateVariable state(3);
    state.next();
    EXPECT_FALSE(state.stateChanged());
    state.setNext(4);
    EXPECT_EQ(state.current(), 3u);
    EXPECT_EQ(state.next(), 4u);
    EXPECT_TRUE(state.stateChanged());
    EXPECT_EQ(state.lastState(), 3u);
    state.next();
    EXPECT_FALSE(state.stateChanged());
    state.resetToState(4);
    EXPECT_TRUE(state.stateChanged());
    state.next();
    EXPECT_FALSE(state.stateChanged());
}

TEST(StateTimerTest, WaitsForAWholeSpan)
{
    const Driver driver;
    driver.clock()->advance(1000);
    StateTimer timer;
    EXPECT_TRUE(timer.waitFor(60)); // Never marked.
    timer.mark();
    EXPECT_TRUE(timer.waitFor(0));
    driver.clock()->advance(0.999);
    EXPECT_FALSE(timer.waitFor(1));
    driver.clock()->advance(0.001);
    EXPECT_TRUE(timer.waitFor(1));
    EXPECT_FLOAT_EQ(timer.elapsed(), 1);
}

TEST(TapOutNodeTest, TakesOneTapFromWhatLiesBelow)
{
    Stage stage;
    int taps = 0;
    const auto below = stage.add(Panel::create({1920, 1080}));
    below->setTouchEnabled(true);
    below->setHandler([&](Widget&, WidgetEvent event) { taps += event == WidgetEvent::Ended; });
    const auto tapOut = stage.add(TapOutNode::create());

    tapOut->enable();
    tapOut->enable();
    stage.touchDown({300, 300});
    EXPECT_FALSE(tapOut->hasTappedOut());
    stage.touchUp({300, 300});
    EXPECT_TRUE(tapOut->hasTappedOut());
    EXPECT_EQ(taps, 0);
    stage.tap(Vec2 {300, 300}); // It has disabled itself.
    EXPECT_EQ(taps, 1);
    tapOut->clear();
    EXPECT_FALSE(tapOut->hasTappedOut());
}
