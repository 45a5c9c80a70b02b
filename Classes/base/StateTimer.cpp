/*
 * Measures the seconds since the last mark() as the difference of two steady clock readings, so
 * setting the device's time does not disturb a wait.
 */
#include "base/StateTimer.h"

#include "engine/Clock.h"

namespace {
double secondsSince(int64_t mark) { return static_cast<double>(Clock::current()->steadyNanoseconds() - mark) / 1e9; }
}

void StateTimer::mark() { m_mark = Clock::current()->steadyNanoseconds(); }
bool StateTimer::waitFor(float seconds) const { return secondsSince(m_mark) >= static_cast<double>(seconds); }
float StateTimer::elapsed() const { return static_cast<float>(secondsSince(m_mark)); }
