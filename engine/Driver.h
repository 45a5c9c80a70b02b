#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/Color.h"
#include "engine/Geometry.h"

class Node;
class SteppedClock;

// Moves the engine by hand, on a stepped clock with a fixed date, time zone and seed: for tests and steps files.
class Driver {
public:
    static constexpr float kFrame = 1.0f / 60;
    Driver();
    ~Driver();

    const std::shared_ptr<SteppedClock>& clock() const { return m_clock; }

    // Time. Each frame is followed by a rest of the workers; false, with a log line, when they never rest.
    bool step(float seconds = kFrame);
    bool run(float seconds); // In frames.
    bool runUntil(const std::function<bool()>& isReached, float atMostSeconds = 60);
    bool hasRested() const { return m_hasRested; } // In the last frame, whoever stepped it.
    bool settle(); // Until posted calls and workers are at rest, without moving the clock.

    // Fingers, in design units, through the real dispatch.
    void touchDown(Vec2 point, int finger = 0);
    void touchMove(Vec2 point, int finger = 0);
    void touchUp(Vec2 point, int finger = 0);
    void tap(Vec2 point);
    void drag(Vec2 from, Vec2 to, int frames = 10);

    // A name, or "A/B": B somewhere below A. Of several the one that a touch would reach; null when none can be.
    Node* reachable(const std::string& path) const;
    bool tap(const std::string& path); // False when none can be reached.
    void type(const std::string& text); // "\b" deletes.

    // The drawn frame, offscreen unless a window is open.
    bool shot(const std::string& file);
    Color4 pixel(Vec2 point);

private:
    void draw();

    std::shared_ptr<SteppedClock> m_clock;
    bool m_hasRested = true;
};
