#pragma once

#include "engine/Node.h"

class TouchListener;

// Invisible. While enabled it takes every touch and remembers that the player tapped.
class TapOutNode : public Node {
public:
    static std::shared_ptr<TapOutNode> create() { return initialised(new TapOutNode); }
    static std::shared_ptr<TapOutNode> createOverScreen();

    void enable();
    void disable() { removeListener(); } // Happens by itself after the first tap.
    void clear() { m_hasTappedOut = false; }
    bool hasTappedOut() const { return m_hasTappedOut; }

private:
    TapOutNode() = default;
    void addListener();
    void removeListener();

    bool m_hasTappedOut = false;
    std::shared_ptr<TouchListener> m_listener;
};
