#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"

class Node;
class Action;
using ActionPtr = std::shared_ptr<Action>;

enum class Ease { SineIn, SineOut, SineInOut, BackIn, BackOut, BackInOut, BounceOut };

// Something that a node does over time. Start values are read when its turn begins, end values are set exactly.
// An action runs on one node at a time; one that has ended or was stopped can be run again.
class Action : public Object {
public:
    static ActionPtr delay(float seconds);
    static ActionPtr call(std::function<void()> function); // Must not own the node that runs it.
    static ActionPtr sequence(std::vector<ActionPtr> steps); // Null steps are left out.
    static ActionPtr repeat(int times, ActionPtr body);
    static ActionPtr repeatForever(ActionPtr body); // A body without length runs once a frame.
    static ActionPtr removeSelf();

    static ActionPtr moveTo(float seconds, Vec2 position);
    static ActionPtr moveBy(float seconds, Vec2 distance);
    static ActionPtr bezierTo(float seconds, Vec2 control1, Vec2 control2, Vec2 end); // Points in the parent's space.
    static ActionPtr scaleTo(float seconds, float scale);
    static ActionPtr scaleTo(float seconds, float scaleX, float scaleY);
    static ActionPtr rotateTo(float seconds, float degrees); // Straight to the value, no shorter way round.
    static ActionPtr rotateBy(float seconds, float degrees);
    static ActionPtr fadeTo(float seconds, uint8_t opacity);
    static ActionPtr fadeIn(float seconds) { return fadeTo(seconds, 255); }
    static ActionPtr fadeOut(float seconds) { return fadeTo(seconds, 0); } // The node stays visible.
    static ActionPtr ease(Ease ease, ActionPtr timed); // Round one of the timed actions above.

    int tag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }
    bool isDone() const { return m_isDone; }

    // For the engine and for actions made of others.
    virtual void attach(Node&) { } // Once the node has it, a frame before its turn begins.
    virtual void begin(Node& node) = 0;
    // Answers the time left over once it has ended, empty while it goes on.
    virtual std::optional<float> advance(Node& node, float seconds) = 0;

private:
    friend class ActionRunner;
    int m_tag = -1;
    bool m_isDone = false;
};
