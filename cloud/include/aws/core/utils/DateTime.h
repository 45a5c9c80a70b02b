#pragma once

#include <chrono>

namespace Aws::Utils {
class DateTime {
public:
    DateTime() = default;
    explicit DateTime(double secondsSince1970)
        : m_seconds(secondsSince1970)
    {
    }
    static DateTime Now(); // By the device's clock.
    double SecondsWithMSPrecision() const { return m_seconds; }
    DateTime operator+(const std::chrono::milliseconds& time) const
    {
        return DateTime(m_seconds + std::chrono::duration<double>(time).count());
    }

private:
    double m_seconds = 0;
};
}
