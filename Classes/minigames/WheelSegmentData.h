#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class SpecKeys;

enum class WheelSegmentType { Numeric, SuperWheel, Bonus, Bells, Prize };

// One segment of a wheel.
struct WheelSegmentData {
    std::string name {}; // Of a bonus segment: the bonus to start.
    std::string image {}; // A frame of the wheel's sheet.
    WheelSegmentType type = WheelSegmentType::Numeric;
    int weight = 0; // 0 is never drawn.
    int64_t value = 0; // Coins or bells, before the wheel's multiplier.
};

using WheelSegments = std::map<int, WheelSegmentData>; // By their place on the wheel, from 0.

std::optional<WheelSegmentType> wheelSegmentType(std::string_view word); // As configurations write it.
int wheelWeight(const WheelSegments& segments); // Of all together.
int segmentIndexByWeight(const WheelSegments& segments, int target); // 0, with a log line, at the total or above.
// The main wheel, then the super wheel if there is one. Empty, with a log line, when a wheel could not be played.
std::vector<WheelSegments> readWheelSets(const SpecKeys& section);
