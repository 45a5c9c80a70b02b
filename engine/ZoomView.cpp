#include "engine/ZoomView.h"

#include <algorithm>
#include <utility>

ZoomView::ZoomView(Size size, std::shared_ptr<Node> container)
    : m_container(std::move(container))
{
    setContentSize(size);
}

std::shared_ptr<ZoomView> ZoomView::create(Size size, std::shared_ptr<Node> container)
{
    return initialised(new ZoomView(size, std::move(container)));
}

bool ZoomView::init()
{
    if (!Node::init())
        return false;
    if (!m_container) {
        m_container = Node::create();
        m_container->setContentSize(contentSize());
    }
    adopt(m_container);
    const auto listener = TouchListener::create(true);
    listener->onBegan = [this](const Touch& touch) {
        const bool isHit = Rect {{}, contentSize()}.contains(toLocal(touch.location));
        return isShown() && isHit && isPointShown(touch.location) && touchDown(touch);
    };
    listener->onMoved = [this](const Touch& touch) { followTouch(touch); };
    listener->onEnded = listener->onCancelled = [this](const Touch& touch) { touchUp(touch); };
    addTouchListener(listener); // Dies with this node.
    return true;
}

void ZoomView::onStageChanged()
{
    const auto held = m_touches;
    for (const Touch& touch : held)
        touchUp(touch);
}

void ZoomView::setZoomScale(float scale)
{
    scale = std::clamp(scale, m_minScale, std::max(m_minScale, m_maxScale));
    if (scale == zoomScale())
        return;
    m_container->setScale(scale);
    tellZoomed();
}

void ZoomView::tellZoomed()
{
    if (const auto callback = m_onZoomed) // A copy: it may set another.
        callback(*this);
}

float ZoomView::touchDistance() const
{
    return m_container->toLocal(m_touches[0].location).distance(m_container->toLocal(m_touches[1].location));
}

bool ZoomView::touchDown(const Touch& touch)
{
    if (m_touches.size() == 2)
        return true;
    m_touches.push_back(touch);
    m_isDragging = m_touches.size() == 1;
    m_lastPlace = toLocal(touch.location);
    if (m_touches.size() == 2)
        m_touchLength = touchDistance();
    return true;
}

void ZoomView::followTouch(const Touch& touch)
{
    const auto held
        = std::find_if(m_touches.begin(), m_touches.end(), [&](const Touch& old) { return old.id == touch.id; });
    if (held == m_touches.end())
        return;
    *held = touch;
    touchMove(touch);
}

void ZoomView::touchMove(const Touch& touch)
{
    const Vec2 place = toLocal(touch.location);
    const Vec2 moved = place - std::exchange(m_lastPlace, place);
    if (m_touches.size() == 2 && m_touchLength > 0) {
        // What lies between the fingers stays there.
        const Vec2 middle = (m_touches[0].location + m_touches[1].location) * 0.5f;
        const Vec2 kept = m_container->toLocal(middle);
        setZoomScale(zoomScale() * touchDistance() / m_touchLength);
        setContentOffset(contentOffset() + toLocal(middle) - toLocal(m_container->toWorld(kept)));
    } else if (m_isDragging && m_direction == Direction::Both) {
        setContentOffset(contentOffset() + moved);
    }
}

void ZoomView::touchUp(const Touch& touch)
{
    std::erase_if(m_touches, [&](const Touch& old) { return old.id == touch.id; });
    m_isDragging = m_touches.size() == 1;
    if (m_isDragging)
        m_lastPlace = toLocal(m_touches[0].location);
}
