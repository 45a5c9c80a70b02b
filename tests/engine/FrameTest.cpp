#include <string>

#include <gtest/gtest.h>

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Touch.h"
#include "engine/Widget.h"
#include "engine/Workers.h"

namespace {
constexpr float kFrame = 1.0f / 60;

class Ticker : public Node {
public:
    static std::shared_ptr<Ticker> create(std::string& story, std::string word)
    {
        auto ticker = initialised(new Ticker(story));
        ticker->setName(std::move(word));
        return ticker;
    }
    void update(float) override { m_story += name(); }

private:
    explicit Ticker(std::string& story)
        : m_story(story)
    {
    }
    std::string& m_story;
};

class Plate : public Widget {
public:
    static std::shared_ptr<Plate> create(Size size)
    {
        auto plate = initialised(new Plate);
        plate->setContentSize(size);
        return plate;
    }

private:
    Plate()
        : Widget(true)
    {
    }
};

class FrameTest : public testing::Test {
protected:
    FrameTest() { Director::get().runScene(m_scene); }
    void steps(int count)
    {
        for (int step = 0; step < count; ++step)
            Director::get().step(kFrame);
    }
    std::string takeStory() { return std::exchange(m_story, ""); }
    std::function<void()> say(const char* word)
    {
        return [this, word] { m_story += word; };
    }
    std::shared_ptr<Plate> addPlate(const std::shared_ptr<Node>& parent, const char* word, int z)
    {
        const auto plate = Plate::create({100, 100});
        plate->setHandler([this, word](Widget&, WidgetEvent event) {
            m_story += word + std::to_string(static_cast<int>(event)) + " ";
        });
        parent->addChild(plate, z);
        return plate;
    }
    void touch(TouchPhase phase, Vec2 point, int finger = 0)
    {
        TouchDispatcher::get().feed(phase, finger, point);
        steps(1);
    }

    std::shared_ptr<Scene> m_scene = Scene::create();
    std::string m_story;
};
}

TEST_F(FrameTest, RunsCallsThenActionsThenUpdatesByPriority)
{
    const auto late = Ticker::create(m_story, "late ");
    const auto early = Ticker::create(m_story, "early ");
    m_scene->addChild(late);
    m_scene->addChild(early);
    late->scheduleUpdate(5);
    early->scheduleUpdate(-1);
    m_scene->runAction(Action::call(say("action ")));
    post([this] {
        m_story += "posted ";
        post(say("next "));
        m_scene->runAction(Action::call(say("started ")));
    });
    steps(1);
    EXPECT_EQ(takeStory(), "posted action early late ");
    steps(1);
    EXPECT_EQ(takeStory(), "next started early late ");
}

TEST_F(FrameTest, CutsSlowFramesAndLeavesPausesOut)
{
    const auto clock = std::make_shared<SteppedClock>();
    Clock::replace(clock);
    const auto frameAfter = [&](double seconds) {
        clock->advance(seconds);
        Director::get().tick();
        return m_scene->position().x;
    };
    frameAfter(1);
    m_scene->runAction(Action::moveBy(1, {100, 0}));
    EXPECT_FLOAT_EQ(frameAfter(0.02), 2);
    EXPECT_FLOAT_EQ(frameAfter(5), 12);
    Director::get().stopFrames();
    EXPECT_FLOAT_EQ(frameAfter(5), 12);
    clock->advance(5);
    Director::get().startFrames();
    EXPECT_FLOAT_EQ(frameAfter(0.02), 14);
}

TEST_F(FrameTest, LeavesAloneWhatWasRemovedInTheSamePhase)
{
    const auto first = Node::create();
    const auto second = Ticker::create(m_story, "second ");
    m_scene->addChild(first);
    m_scene->addChild(second);
    second->scheduleUpdate();
    first->runAction(
        Action::sequence({Action::call([&] { m_scene->removeAllChildren(); }), Action::call(say("ghost "))}));
    second->runAction(Action::call(say("ghost ")));
    steps(2);
    EXPECT_EQ(takeStory(), "");
    m_scene->addChild(second); // Comes back with nothing running.
    steps(2);
    EXPECT_EQ(takeStory(), "");
}

TEST_F(FrameTest, KeepsWhatRunsOnADetachedNodeForTheStage)
{
    const auto node = Node::create();
    node->callAfter(2 * kFrame, say("woke "));
    steps(5);
    m_scene->addChild(node);
    steps(1);
    node->detach();
    steps(5);
    EXPECT_EQ(takeStory(), "");
    m_scene->addChild(node);
    steps(1);
    EXPECT_EQ(takeStory(), "woke ");
}

TEST_F(FrameTest, PausesANodeWithoutItsChildren)
{
    const auto node = Ticker::create(m_story, "node ");
    const auto child = Ticker::create(m_story, "child ");
    m_scene->addChild(node);
    node->addChild(child);
    node->scheduleUpdate();
    child->scheduleUpdate();
    node->runAction(Action::repeatForever(Action::call(say("action "))));
    node->pause();
    steps(2);
    EXPECT_EQ(takeStory(), "child child ");
    node->resume();
    steps(1);
    EXPECT_EQ(takeStory(), "action node child ");
}

TEST_F(FrameTest, EndsActionsExactlyAndHandsOnTheTimeLeft)
{
    const auto node = Node::create();
    m_scene->addChild(node);
    node->runAction(Action::ease(Ease::BackOut, Action::scaleTo(0.3f, -2)));
    node->callAfter(0.3f, [&] { m_story += std::to_string(node->scale()); });
    steps(18);
    EXPECT_EQ(takeStory(), "-2.000000");
    node->runAction(Action::repeat(3, Action::sequence({Action::moveBy(0.1f, {10, 0}), Action::delay(0.1f)})));
    Director::get().step(0.45f);
    EXPECT_FLOAT_EQ(node->position().x, 25);
    const auto flying = Node::create();
    m_scene->addChild(flying);
    flying->runAction(Action::bezierTo(1, {0, 80}, {80, 80}, {80, 0})); // Up, then over and down.
    Director::get().step(0.25f);
    EXPECT_EQ(flying->position(), (Vec2 {12.5f, 45}));
    node->runAction(Action::repeatForever(Action::call(say("again "))));
    Director::get().step(10);
    EXPECT_EQ(takeStory(), "again ");
    EXPECT_EQ(node->position().x, 30);
}

TEST_F(FrameTest, OffersTouchesInReverseDrawOrder)
{
    const auto below = addPlate(m_scene, "below", -1);
    const auto under = addPlate(m_scene, "under", 0);
    const auto over = addPlate(under, "over", 0);
    over->setSwallowing(false);
    touch(TouchPhase::Began, {50, 50});
    EXPECT_EQ(takeStory(), "over0 under0 ");
    touch(TouchPhase::Moved, {500, 50});
    touch(TouchPhase::Ended, {500, 50});
    EXPECT_EQ(takeStory(), "over1 under1 over3 under3 ");

    over->setVisible(false);
    under->setEnabled(false); // Swallows in silence.
    touch(TouchPhase::Began, {50, 50});
    touch(TouchPhase::Ended, {50, 50});
    EXPECT_EQ(takeStory(), "");
    under->setTouchEnabled(false); // As if it were not there.
    touch(TouchPhase::Began, {50, 50});
    touch(TouchPhase::Ended, {50, 50});
    EXPECT_EQ(takeStory(), "below0 below2 ");
    under->setTouchEnabled(true);
    under->setEnabled(true);
    below->setZ(1); // Now it lies above.
    touch(TouchPhase::Began, {50, 50});
    EXPECT_EQ(takeStory(), "below0 ");
}

TEST_F(FrameTest, AWidgetFollowsOneFingerUntilItIsSwitchedOff)
{
    addPlate(m_scene, "below", 0);
    const auto plate = addPlate(m_scene, "plate", 1);
    touch(TouchPhase::Began, {50, 50}, 0);
    touch(TouchPhase::Began, {60, 50}, 1);
    touch(TouchPhase::Ended, {60, 50}, 1);
    EXPECT_EQ(takeStory(), "plate0 ");
    touch(TouchPhase::Ended, {50, 50}, 0);
    touch(TouchPhase::Began, {50, 50}, 0);
    plate->setTouchEnabled(false);
    touch(TouchPhase::Ended, {50, 50}, 0);
    EXPECT_EQ(takeStory(), "plate2 plate0 ");
}

TEST_F(FrameTest, ListenersClaimWithoutHitTestAndMayRemoveThemselves)
{
    const auto plate = addPlate(m_scene, "plate", 0);
    const auto cover = Node::create();
    m_scene->addChild(cover, 1);
    const auto listener = TouchListener::create(true);
    listener->onBegan = [](const Touch&) { return true; };
    listener->onEnded = [&](const Touch&) {
        m_story += "cover ";
        cover->removeTouchListener(listener);
    };
    cover->addTouchListener(listener);
    for (int round = 0; round < 2; ++round) {
        touch(TouchPhase::Began, {50, 50});
        touch(TouchPhase::Ended, {50, 50});
    }
    EXPECT_EQ(takeStory(), "cover plate0 plate2 ");
}

TEST_F(FrameTest, FadesBetweenScenesWithoutTouches)
{
    const auto plate = addPlate(m_scene, "old", 0);
    const auto second = Scene::create();
    const auto third = Scene::create();
    second->callAfter(0.2f, say("second "));
    third->callAfter(0.5f, say("third "));
    touch(TouchPhase::Began, {50, 50});
    Director::get().replaceScene(second, 0.5f);
    EXPECT_EQ(takeStory(), "old0 old3 ");
    EXPECT_NE(Director::get().runningScene(), second);
    touch(TouchPhase::Began, {50, 50});
    steps(12);
    EXPECT_EQ(takeStory(), "second "); // Its time counts from the start of the fade.
    Director::get().replaceScene(third, 0.5f);
    EXPECT_FALSE(m_scene->isOnStage());
    EXPECT_TRUE(second->isOnStage());
    steps(31);
    EXPECT_EQ(takeStory(), "third ");
    EXPECT_EQ(Director::get().runningScene(), third);
    EXPECT_FALSE(second->isOnStage());
}

TEST_F(FrameTest, NothingHearsATouchThatHasReplacedTheScene)
{
    addPlate(m_scene, "below", 0);
    const auto plate = addPlate(m_scene, "plate", 1);
    plate->setSwallowing(false);
    plate->setHandler([&](Widget&, WidgetEvent event) {
        m_story += "plate" + std::to_string(static_cast<int>(event)) + " ";
        if (event == WidgetEvent::Began)
            Director::get().replaceScene(Scene::create(), 0.5f);
    });
    touch(TouchPhase::Began, {50, 50});
    touch(TouchPhase::Ended, {50, 50});
    EXPECT_EQ(takeStory(), "plate0 plate3 ");
}

TEST(ClockTest, NoticesANewTimeZone)
{
    for (const int hours : {3, -5}) {
        setenv("TZ", ("XXX" + std::to_string(-hours)).c_str(), 1);
        EXPECT_EQ(Clock::current()->localOffsetSeconds(), hours * 3600);
    }
}

TEST_F(FrameTest, SleepersWakeWhenTheClockIsMovedOrTheyAreStopped)
{
    const auto clock = std::make_shared<SteppedClock>();
    Clock::replace(clock);
    const auto stop = std::make_shared<StopSignal>();
    const auto rest = [] {
        while (!busyWorkers().empty()) { }
    };
    startThread("sleeper", [this] {
        if (sleepFor(20))
            post(say("slept "));
    });
    startThread("stopped", [this, stop] {
        if (!sleepFor(30, stop))
            post(say("stopped "));
    });
    rest();
    clock->advance(20);
    rest();
    steps(1);
    EXPECT_EQ(takeStory(), "slept ");
    stop->stop();
    rest();
    steps(1);
    EXPECT_EQ(takeStory(), "stopped ");
}
