#pragma once

#include <functional>

#include "engine/Node.h"

struct Touch;

// The numbers are those of the game's own handlers.
enum class WidgetEvent {
    Began = 0,
    Moved = 1,
    Ended = 2, // Released over the widget.
    Cancelled = 3,
    PercentChanged, // Sliders, when moved by touch.
    TextInserted, // Fields, after the text has changed by typing.
    TextDeleted,
    Scrolling, // Scroll views, by finger.
    ContainerMoved, // By fling, bounce or jump.
};

// A node that answers touches on its content rectangle. Follows one finger at a time and swallows the others.
class Widget : public Node {
public:
    using Handler = std::function<void(Widget& sender, WidgetEvent event)>;

    void setHandler(Handler handler); // A new one replaces it. It may remove the widget.
    void setTouchEnabled(bool isEnabled); // Off: as if the widget were not there.
    bool isTouchEnabled() const { return m_isTouchEnabled; }
    void setEnabled(bool isEnabled); // Off: keeps its place and its swallowing, raises no event.
    bool isEnabled() const { return m_isEnabled; }
    virtual void setBright(bool isBright) { m_isBright = isBright; } // Off: the dimmed look.
    bool isBright() const { return m_isBright; }
    void setSwallowing(bool isSwallowing) { m_isSwallowing = isSwallowing; }
    bool isSwallowing() const { return m_isSwallowing; }
    bool isHighlighted() const { return m_isHighlighted; } // A finger is down on it.
    bool isFollowing() const { return m_isFollowing; } // A finger that came down on it is still held.

    // For the dispatcher. Answers whether the point, in world units, lies on the widget where it can be seen.
    bool isHit(Vec2 worldPoint) const;
    virtual bool touchBegan(const Touch& touch);
    virtual void touchMoved(const Touch& touch);
    virtual void touchEnded(const Touch& touch);
    virtual void touchCancelled(const Touch& touch);

protected:
    explicit Widget(bool isTouchEnabled)
        : m_isTouchEnabled(isTouchEnabled)
    {
    }
    void raise(WidgetEvent event); // Silent while disabled.
    void onStageChanged() override;

private:
    Handler m_handler;
    bool m_isTouchEnabled;
    bool m_isEnabled = true;
    bool m_isBright = true;
    bool m_isSwallowing = true;
    bool m_isHighlighted = false;
    bool m_isFollowing = false;
};
