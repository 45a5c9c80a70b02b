#pragma once

#include "engine/Panel.h"

enum class ScrollDirection { Horizontal, Vertical };

// Shows a part of a larger inner container, moved by finger with inertia and bounce. Clips by default.
class ScrollView : public Panel {
public:
    static std::shared_ptr<ScrollView> create(Size size, ScrollDirection direction = ScrollDirection::Vertical);
    bool init() override;

    const std::shared_ptr<Node>& container() const { return m_container; } // Children go into it.
    Size innerSize() const { return m_container->contentSize(); }
    void setInnerSize(Size size); // Raised per axis to the view's own.
    void setContentSize(Size size) override;
    void setDirection(ScrollDirection direction) { m_direction = direction; }

    // x runs from 0 to -(inner - view width); y is view - inner height at the top, 0 at the bottom.
    Vec2 innerPosition() const { return m_container->position(); }
    void setInnerPosition(Vec2 position);

    // At once; harmless when nothing scrolls.
    void jumpToTop();
    void jumpToBottom();
    void jumpToTopLeft();
    void jumpToPercentHorizontal(float percent); // 0 left, 100 right.

    // Inertia and bounce. Scheduled by init().
    void update(float seconds) override;

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;

protected:
    ScrollView();
    const Node& content() const override { return m_container ? static_cast<const Node&>(*m_container) : *this; }

private:
    float& axis(Vec2& point) const;
    void jumpTo(Vec2 position);
    Vec2 lowest() const;

    std::shared_ptr<Node> m_container;
    ScrollDirection m_direction = ScrollDirection::Vertical;
    Vec2 m_lastTouch;
    float m_speed = 0; // Units a second along the direction.
    float m_movedThisFrame = 0;
};
