/*
 * Derives day, hour and weekday numbers and a UTC time stamp from the wall clock; the local
 * numbers add the zone offset before dividing.
 */
#include "base/TimeHelpers.h"

#include <cmath>
#include <ctime>

#include "engine/Clock.h"

namespace {
int64_t localSeconds() { return getEpochSeconds() + Clock::current()->localOffsetSeconds(); }
}

int64_t getEpochSeconds() { return static_cast<int64_t>(std::floor(Clock::current()->wallSeconds())); }
int64_t getEpochDay() { return localSeconds() / 86400; }
int64_t getEpochHour() { return localSeconds() / 3600; }
int getDayOfWeek() { return static_cast<int>((getEpochDay() + 4) % 7); } // Day 0 was a Thursday.

// January and February count with the year before, which puts the leap day last. For 5 March 2024:
// 2024 + 506 - 20 + 5 + 2 + 5 = 2522, and 2522 % 7 = 2, a Tuesday.
int dayofweek(int day, int month, int year)
{
    constexpr int kMonths[] = {0, 3, 2, 5, 0, 3, 5, 1, 4, 6, 2, 4};
    year -= month < 3 ? 1 : 0;
    return (year + year / 4 - year / 100 + year / 400 + kMonths[month - 1] + day) % 7;
}

std::string getISOTimeString()
{
    const auto now = static_cast<std::time_t>(getEpochSeconds());
    std::tm parts {};
    gmtime_r(&now, &parts);
    char text[32];
    std::strftime(text, sizeof text, "%FT%TZ", &parts);
    return text;
}
