#pragma once

#include <cstdint>

// The time spent in a state, on the steady clock. Never marked it measures from the clock's start.
class StateTimer {
public:
    void mark();
    bool waitFor(float seconds) const;
    float elapsed() const;

private:
    int64_t m_mark = 0; // Nanoseconds.
};
