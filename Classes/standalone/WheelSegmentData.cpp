#include "standalone/WheelSegmentData.h"

#include <iterator>

#include "engine/Log.h"

std::optional<WheelSegmentType> wheelSegmentType(std::string_view word)
{
    constexpr std::string_view kWords[] = {"Numeric", "SuperWheel", "Bonus", "Bells", "Prize"};
    for (size_t i = 0; i < std::size(kWords); ++i)
        if (kWords[i] == word)
            return static_cast<WheelSegmentType>(i);
    return {};
}

int wheelWeight(const WheelSegments& segments)
{
    int total = 0;
    for (const auto& [index, segment] : segments)
        total += segment.weight;
    return total;
}

int segmentIndexByWeight(const WheelSegments& segments, int target)
{
    log("target weight: %d", target);
    int sum = 0;
    for (const auto& [index, segment] : segments) {
        sum += segment.weight;
        if (target < sum)
            return index;
    }
    log(LogLevel::Error, "", "SAB_Wheel: Error: invalid targetWeight (%d) for wheel", target);
    return 0;
}
