#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"

class Node;
class Widget;

// One finger on the screen, in design units.
struct Touch {
    int id = 0;
    Vec2 location {};
    Vec2 startLocation {};
};

// Hears touches without a hit test of its own. Answering true to `onBegan` claims the finger: only claimants hear of
// it from then on. A swallowing claimant hides it from everything below.
class TouchListener : public Object {
public:
    static std::shared_ptr<TouchListener> create(bool isSwallowing = false);

    std::function<bool(const Touch&)> onBegan;
    std::function<void(const Touch&)> onMoved;
    std::function<void(const Touch&)> onEnded;
    std::function<void(const Touch&)> onCancelled;
    bool isSwallowing = false;

private:
    TouchListener() = default;
};

enum class TouchPhase { Began, Moved, Ended, Cancelled };

// Offers each finger to widgets and node listeners in reverse draw order, then to listeners with a fixed priority.
class TouchDispatcher {
public:
    static TouchDispatcher& get();

    void addListener(const std::shared_ptr<TouchListener>& listener, int priority); // Until removed.
    void removeListener(const std::shared_ptr<TouchListener>& listener);

    // The one entry for fingers, in design units; dispatched in the next frame.
    void feed(TouchPhase phase, int finger, Vec2 location);

    // For the engine.
    void dispatchFed();
    void cancelAll();
    void takeFromInside(int finger, const Node& list); // What lies in the list loses the finger that drags it.

    std::vector<std::shared_ptr<Widget>> widgetsAt(Vec2 location) const; // The uppermost first.

private:
    struct Receiver;
    struct State;
    TouchDispatcher();
    void collect(const std::shared_ptr<Node>& node, bool isVisible, std::vector<Receiver>& receivers) const;
    bool isAlive(const Receiver& receiver) const;
    static bool offer(const Receiver& receiver, const Touch& touch, std::vector<Receiver>& claimants);
    static void tell(const Receiver& receiver, TouchPhase phase, const Touch& touch);
    void tellAll(const std::vector<Receiver>& claimants, TouchPhase phase, const Touch& touch);
    void begin(int finger, Vec2 location);
    void follow(TouchPhase phase, int finger, Vec2 location);

    std::shared_ptr<State> m_state;
};
