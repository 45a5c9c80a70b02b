#include "engine/Widget.h"

#include "engine/Touch.h"

void Widget::setHandler(Handler handler) { m_handler = std::move(handler); }

void Widget::setTouchEnabled(bool isEnabled)
{
    m_isTouchEnabled = isEnabled;
    if (!isEnabled)
        m_isFollowing = m_isHighlighted = false; // It hears no more of the finger that is on it.
}

void Widget::setEnabled(bool isEnabled) { m_isEnabled = isEnabled; }

void Widget::raise(WidgetEvent event)
{
    if (!m_isEnabled || !m_handler)
        return;
    const auto self = shared_from_this(); // The handler may remove the widget,
    const auto handler = m_handler; // or set another handler.
    handler(*this, event);
}

bool Widget::isHit(Vec2 worldPoint) const
{
    const Vec2 local = toLocal(worldPoint);
    const Size size = contentSize();
    return Rect {{}, size}.contains(local) && size.width > 0 && size.height > 0 && isPointShown(worldPoint);
}

bool Widget::touchBegan(const Touch&)
{
    m_isFollowing = true;
    m_isHighlighted = m_isEnabled;
    raise(WidgetEvent::Began);
    return true;
}

void Widget::touchMoved(const Touch& touch)
{
    m_isHighlighted = m_isEnabled && isHit(touch.location);
    raise(WidgetEvent::Moved);
}

void Widget::touchEnded(const Touch& touch)
{
    m_isFollowing = false;
    m_isHighlighted = false;
    raise(isHit(touch.location) ? WidgetEvent::Ended : WidgetEvent::Cancelled);
}

void Widget::touchCancelled(const Touch&)
{
    m_isFollowing = false;
    m_isHighlighted = false;
    raise(WidgetEvent::Cancelled);
}

void Widget::onStageChanged()
{
    m_isFollowing = false;
    m_isHighlighted = false;
}
