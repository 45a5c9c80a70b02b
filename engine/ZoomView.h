#pragma once

#include <functional>
#include <vector>

#include "engine/Node.h"
#include "engine/Touch.h"

// A container that one finger pans and two fingers zoom. Claims and swallows touches on it while visible.
class ZoomView : public Node {
public:
    enum class Direction { None, Both };
    static std::shared_ptr<ZoomView> create(Size size, std::shared_ptr<Node> container = nullptr);
    bool init() override;

    const std::shared_ptr<Node>& container() const { return m_container; } // Children go into it.
    void setDirection(Direction direction) { m_direction = direction; }
    void setScaleRange(float lowest, float highest) { m_minScale = lowest, m_maxScale = highest; } // For later zooms.
    float minScale() const { return m_minScale; }
    float maxScale() const { return m_maxScale; }
    float zoomScale() const { return m_container->scale(); }
    void setZoomScale(float scale); // Kept inside the range; tells the zoom callback.
    Vec2 contentOffset() const { return m_container->position(); }
    void setContentOffset(Vec2 offset) { m_container->setPosition(offset); }
    void setZoomCallback(std::function<void(ZoomView&)> callback) { m_onZoomed = std::move(callback); }

protected:
    ZoomView(Size size, std::shared_ptr<Node> container);
    const Node& content() const override { return m_container ? static_cast<const Node&>(*m_container) : *this; }
    virtual bool touchDown(const Touch& touch); // Answers whether it claims the finger.
    virtual void touchMove(const Touch& touch); // Of a finger in `m_touches`, which holds its new place already.
    virtual void touchUp(const Touch& touch); // Also when the view leaves the stage under the finger.
    void onStageChanged() override;

    void tellZoomed(); // For subclasses with a zoom of their own.
    float touchDistance() const; // Between the two fingers, in the container's space.

    std::vector<Touch> m_touches; // The fingers held, two at most; more are swallowed.
    float m_touchLength = 0; // Their distance when the second came down, in the container's space.
    bool m_isDragging = false;

private:
    void followTouch(const Touch& touch);

    std::shared_ptr<Node> m_container;
    std::function<void(ZoomView&)> m_onZoomed;
    Direction m_direction = Direction::Both;
    float m_minScale = 1;
    float m_maxScale = 1;
    Vec2 m_lastPlace; // Of the finger that pans.
};
