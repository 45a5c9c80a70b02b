#pragma once

#include <cstdint>
#include <memory>

// Where every time in the game comes from. Tests and steps files put a SteppedClock in its place.
class Clock {
public:
    virtual ~Clock() = default;
    static std::shared_ptr<Clock> current(); // Never null; from any thread.
    static void replace(std::shared_ptr<Clock> clock); // Null brings back the system's.

    virtual int64_t steadyNanoseconds() const = 0;
    virtual double wallSeconds() const = 0; // Since 1970, UTC.
    virtual int localOffsetSeconds() const = 0; // East of UTC, daylight saving included.
    virtual bool movesByItself() const { return true; }
};

// Stands still until it is moved; moving it ends the waits of sleeping workers that are due.
class SteppedClock : public Clock {
public:
    static constexpr double kWednesdayNoon = 1'767'787'200; // 7 January 2026, 12:00 UTC.
    explicit SteppedClock(double wallSeconds = kWednesdayNoon, int localOffsetSeconds = 0);

    void advance(double seconds);
    void setWallSeconds(double seconds); // Leaves the steady time alone.

    int64_t steadyNanoseconds() const override;
    double wallSeconds() const override;
    int localOffsetSeconds() const override;
    bool movesByItself() const override { return false; }

private:
    struct State;
    std::shared_ptr<State> m_state;
};
