#include "engine/Clock.h"

#include <atomic>
#include <chrono>
#include <cmath>
#include <ctime>

#include "engine/AtomicPointer.h"
#include "engine/Workers.h"

namespace {
class SystemClock : public Clock {
public:
    int64_t steadyNanoseconds() const override
    {
        return std::chrono::nanoseconds(std::chrono::steady_clock::now().time_since_epoch()).count();
    }
    double wallSeconds() const override
    {
        return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
    }
    int localOffsetSeconds() const override
    {
        tzset(); // Looks whether the user has changed it.
        const std::time_t now = std::time(nullptr);
        std::tm parts {};
        localtime_r(&now, &parts);
        return static_cast<int>(parts.tm_gmtoff);
    }
};

AtomicPointer<Clock>& currentClock()
{
    static AtomicPointer<Clock> clock {std::make_shared<SystemClock>()};
    return clock;
}
}

struct SteppedClock::State {
    std::atomic<int64_t> steadyNanoseconds = 1'000'000'000;
    std::atomic<double> wallSeconds = 0;
    std::atomic<int> localOffsetSeconds = 0;
};

std::shared_ptr<Clock> Clock::current() { return currentClock().load(); }

void Clock::replace(std::shared_ptr<Clock> clock)
{
    currentClock() = clock ? std::move(clock) : std::make_shared<SystemClock>();
    wakeSleepers();
}

SteppedClock::SteppedClock(double wallSeconds, int localOffsetSeconds)
    : m_state(std::make_shared<State>())
{
    m_state->wallSeconds = wallSeconds;
    m_state->localOffsetSeconds = localOffsetSeconds;
}

void SteppedClock::advance(double seconds)
{
    m_state->steadyNanoseconds += std::llround(seconds * 1e9);
    m_state->wallSeconds = m_state->wallSeconds + seconds;
    wakeSleepers();
}

void SteppedClock::setWallSeconds(double seconds) { m_state->wallSeconds = seconds; }
int64_t SteppedClock::steadyNanoseconds() const { return m_state->steadyNanoseconds; }
double SteppedClock::wallSeconds() const { return m_state->wallSeconds; }
int SteppedClock::localOffsetSeconds() const { return m_state->localOffsetSeconds; }
