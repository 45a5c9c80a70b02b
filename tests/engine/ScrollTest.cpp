#include <algorithm>

#include <gtest/gtest.h>

#include "engine/Director.h"
#include "engine/Driver.h"
#include "engine/ScrollView.h"
#include "engine/ZoomView.h"

namespace {
class ScrollTest : public testing::Test {
protected:
    ScrollTest() { Director::get().runScene(m_scene); }
    std::shared_ptr<ScrollView> addList(ScrollDirection direction, Size inner)
    {
        const auto list = ScrollView::create({400, 400}, direction);
        list->setInnerSize(inner);
        list->setHandler([this](Widget&, WidgetEvent event) { m_events.push_back(event); });
        m_scene->addChild(list);
        return list;
    }
    std::ptrdiff_t takeCount(WidgetEvent event)
    {
        const auto count = std::ranges::count(m_events, event);
        m_events.clear();
        return count;
    }

    Driver m_driver;
    std::shared_ptr<Scene> m_scene = Scene::create();
    std::vector<WidgetEvent> m_events;
};

TEST_F(ScrollTest, JumpsToItsEnds)
{
    const auto list = addList(ScrollDirection::Vertical, {0, 1000});
    EXPECT_EQ(list->innerSize(), (Size {400, 1000}));
    list->jumpToTop();
    EXPECT_EQ(list->innerPosition(), (Vec2 {0, -600}));
    list->jumpToBottom();
    EXPECT_EQ(list->innerPosition(), (Vec2 {0, 0}));
    const auto row = addList(ScrollDirection::Horizontal, {1000, 0});
    row->jumpToPercentHorizontal(50);
    EXPECT_EQ(row->innerPosition(), (Vec2 {-300, 0}));
    EXPECT_EQ(takeCount(WidgetEvent::ContainerMoved), 3);
}

TEST_F(ScrollTest, FollowsTheFingerThenGlidesAndComesBackFromBeyondItsEdge)
{
    const auto list = addList(ScrollDirection::Vertical, {400, 2000});
    list->jumpToTop();
    takeCount(WidgetEvent::ContainerMoved);
    m_driver.touchDown({200, 100});
    m_driver.touchMove({200, 130});
    m_driver.touchMove({260, 160});
    EXPECT_EQ(list->innerPosition(), (Vec2 {0, -1540}));
    EXPECT_EQ(takeCount(WidgetEvent::Scrolling), 2);
    m_driver.touchUp({260, 160});
    m_driver.run(0.2f);
    EXPECT_GT(list->innerPosition().y, -1500);
    EXPECT_GT(takeCount(WidgetEvent::ContainerMoved), 5);
    list->jumpToBottom();
    m_driver.drag({200, 100}, {200, 300});
    EXPECT_GT(list->innerPosition().y, 50);
    m_driver.run(2);
    EXPECT_EQ(list->innerPosition().y, 0);
}

TEST_F(ScrollTest, TakesTheFingerThatDragsItFromWhatLiesInIt)
{
    const auto list = addList(ScrollDirection::Vertical, {400, 1000});
    const auto row = Panel::create({400, 1000});
    std::vector<WidgetEvent> heard;
    row->setTouchEnabled(true);
    row->setHandler([&](Widget&, WidgetEvent event) { heard.push_back(event); });
    list->addChild(row);
    EXPECT_EQ(list->getChildByName(""), row);
    for (const bool isSwallowing : {true, false}) {
        row->setSwallowing(isSwallowing);
        list->jumpToBottom();
        m_driver.drag({200, 300}, {200, 200}, 2);
        EXPECT_LT(list->innerPosition().y, -50) << isSwallowing;
        EXPECT_EQ(heard.back(), WidgetEvent::Cancelled) << isSwallowing;
        m_driver.drag({200, 300}, {200, 285}, 2); // A finger is never quite still,
        EXPECT_EQ(heard.back(), WidgetEvent::Ended) << isSwallowing;
        m_driver.drag({200, 300}, {300, 300}, 2); // and may leave the way that the list scrolls.
        EXPECT_EQ(heard.back(), WidgetEvent::Ended) << isSwallowing;
    }
    const size_t count = heard.size();
    m_driver.tap(Vec2 {200, 500}); // The row is cut off there.
    EXPECT_EQ(heard.size(), count);
}

TEST_F(ScrollTest, MayBeRemovedByItsOwnCallback)
{
    auto view = ZoomView::create({400, 400});
    view->setScaleRange(1, 2);
    view->setZoomCallback([](ZoomView& sender) { sender.removeFromParent(); });
    const std::weak_ptr<ZoomView> watched = view;
    m_scene->addChild(std::exchange(view, nullptr));
    m_driver.touchDown({100, 200}, 0);
    m_driver.touchDown({200, 200}, 1);
    m_driver.touchMove({300, 200}, 1);
    EXPECT_TRUE(watched.expired());
}

TEST_F(ScrollTest, PansWithOneFingerAndZoomsWithTwoAroundTheirMiddle)
{
    const auto below = addList(ScrollDirection::Vertical, {400, 1000});
    const auto view = ZoomView::create({400, 400});
    view->setScaleRange(1, 1.5f);
    int zooms = 0;
    view->setZoomCallback([&](ZoomView&) { ++zooms; });
    m_scene->addChild(view);
    m_driver.drag({200, 200}, {230, 190}, 3);
    EXPECT_EQ(view->contentOffset(), (Vec2 {30, -10}));
    const Vec2 held = view->container()->toLocal({200, 200});
    m_driver.touchDown({150, 200}, 0);
    m_driver.touchDown({250, 200}, 1);
    m_driver.touchDown({200, 300}, 2); // Swallowed, and otherwise ignored.
    m_driver.touchMove({140, 200}, 0);
    m_driver.touchMove({260, 200}, 1);
    m_driver.touchMove({200, 100}, 2);
    EXPECT_FLOAT_EQ(view->zoomScale(), 1.2f);
    EXPECT_NEAR(view->container()->toLocal({200, 200}).distance(held), 0, 10);
    m_driver.touchMove({0, 200}, 0);
    EXPECT_EQ(view->zoomScale(), 1.5f);
    EXPECT_EQ(zooms, 3);
    EXPECT_TRUE(m_events.empty());
    for (const int finger : {0, 1, 2})
        m_driver.touchUp({200, 200}, finger);
    view->setZoomScale(1);
    m_driver.touchDown({200, 200}, 1);
    view->detach();
    m_scene->addChild(view);
    const Vec2 before = view->contentOffset();
    m_driver.drag({200, 200}, {230, 190}); // The only finger that it knows: no zoom.
    EXPECT_EQ(view->contentOffset() - before, (Vec2 {30, -10}));
    view->setVisible(false);
    m_driver.tap(Vec2 {200, 200});
    EXPECT_EQ(takeCount(WidgetEvent::Ended), 1);
}
}
