#include "engine/ScrollView.h"

#include <algorithm>
#include <utility>

#include "engine/Touch.h"

namespace {
constexpr float kSlowing = 4; // How quickly a fling ends: the speed falls by this share a second.
constexpr float kReturning = 12; // The same for coming back from beyond an edge.
constexpr float kNewestShare = 0.6f; // Of a frame's speed in that of the fling: fingers report unevenly.
constexpr float kRubber = 0.5f; // A finger drags a container beyond its edge at this share.
constexpr float kStandstill = 5; // Units a second.
constexpr float kTapDistance = 20; // A finger that has gone further along the list presses nothing in it.
constexpr float kSettled = 0.5f; // Units.
}

ScrollView::ScrollView() { setTouchEnabled(true); }

std::shared_ptr<ScrollView> ScrollView::create(Size size, ScrollDirection direction)
{
    auto view = initialised(new ScrollView);
    view->m_direction = direction;
    view->setContentSize(size);
    view->jumpToTopLeft();
    return view;
}

bool ScrollView::init()
{
    if (!Panel::init())
        return false;
    setClipping(true);
    auto container = Node::create();
    m_container = container;
    adopt(container);
    scheduleUpdate();
    return true;
}

void ScrollView::setInnerSize(Size size)
{
    const Size own = contentSize();
    m_container->setContentSize({std::max(size.width, own.width), std::max(size.height, own.height)});
}

void ScrollView::setContentSize(Size size)
{
    Panel::setContentSize(size);
    setInnerSize(innerSize());
}

Vec2 ScrollView::lowest() const
{
    return {contentSize().width - innerSize().width, contentSize().height - innerSize().height};
}

float& ScrollView::axis(Vec2& point) const { return m_direction == ScrollDirection::Horizontal ? point.x : point.y; }

void ScrollView::setInnerPosition(Vec2 position)
{
    if (position == innerPosition())
        return;
    m_container->setPosition(position);
    raise(WidgetEvent::ContainerMoved);
}

void ScrollView::jumpTo(Vec2 position)
{
    m_speed = 0;
    setInnerPosition(position);
}

void ScrollView::jumpToTop() { jumpTo({innerPosition().x, lowest().y}); }
void ScrollView::jumpToBottom() { jumpTo({innerPosition().x, 0}); }
void ScrollView::jumpToTopLeft() { jumpTo({0, lowest().y}); }

void ScrollView::jumpToPercentHorizontal(float percent)
{
    jumpTo({lowest().x * std::clamp(percent, 0.0f, 100.0f) / 100, innerPosition().y});
}

bool ScrollView::touchBegan(const Touch& touch)
{
    m_lastTouch = toLocal(touch.location);
    m_speed = 0;
    m_movedThisFrame = 0;
    return Panel::touchBegan(touch);
}

void ScrollView::touchMoved(const Touch& touch)
{
    Vec2 now = toLocal(touch.location);
    Vec2 position = innerPosition();
    float moved = axis(now) - axis(m_lastTouch);
    m_lastTouch = now;
    Vec2 low = lowest();
    if (axis(position) > 0 || axis(position) < axis(low))
        moved *= kRubber;
    if (isEnabled() && moved != 0) {
        axis(position) += moved;
        m_movedThisFrame += moved;
        m_container->setPosition(position);
        raise(WidgetEvent::Scrolling);
    }
    Vec2 way = touch.location - touch.startLocation;
    if (std::abs(axis(way)) > kTapDistance)
        TouchDispatcher::get().takeFromInside(touch.id, *this);
    Panel::touchMoved(touch);
}

// Inertia while nobody holds it, and back to the edge from beyond.
void ScrollView::update(float seconds)
{
    if (seconds <= 0)
        return;
    if (isFollowing() || m_movedThisFrame != 0) { // A quick flick may end in the frame of its last move.
        m_speed += (std::exchange(m_movedThisFrame, 0.0f) / seconds - m_speed) * kNewestShare;
        if (isFollowing())
            return;
    }
    Vec2 position = innerPosition();
    Vec2 low = lowest();
    float& place = axis(position);
    const float edge = std::clamp(place, axis(low), 0.0f);
    if (place != edge) {
        m_speed = 0;
        place += (edge - place) * std::min(kReturning * seconds, 1.0f);
        if (std::abs(place - edge) < kSettled)
            place = edge;
    } else if (std::abs(m_speed) > kStandstill) {
        place += m_speed * seconds;
        m_speed *= std::max(1 - kSlowing * seconds, 0.0f);
    } else {
        m_speed = 0;
    }
    setInnerPosition(position);
}
