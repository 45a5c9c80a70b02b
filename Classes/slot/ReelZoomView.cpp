#include "slot/ReelZoomView.h"

#include <algorithm>

std::shared_ptr<ReelZoomView> ReelZoomView::create(Size size, std::shared_ptr<Node> container)
{
    return initialised(new ReelZoomView(size, std::move(container)));
}

void ReelZoomView::setZoomScale(float scale)
{
    if (scale == zoomScale())
        return;
    const Vec2 middle = toWorld({contentSize().width / 2, contentSize().height / 2});
    const Vec2 inside = container()->toLocal(middle);
    container()->setScale(std::max(minScale(), std::min(maxScale(), scale)));
    const Vec2 offset = middle - container()->toWorld(inside);
    tellZoomed();
    setContentOffset(contentOffset() + offset);
}

bool ReelZoomView::touchDown(const Touch& touch)
{
    const bool isClaimed = ZoomView::touchDown(touch);
    m_isDragging = false;
    return isClaimed;
}

void ReelZoomView::touchMove(const Touch&)
{
    if (!isShown() || m_touches.size() != 2 || m_isDragging || m_touchLength <= 0)
        return; // Two fingers on one point have no distance to measure by.
    setZoomScale(zoomScale() * touchDistance() / m_touchLength);
}
