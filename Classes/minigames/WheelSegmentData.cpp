#include "minigames/WheelSegmentData.h"

#include <iterator>

#include "engine/Log.h"
#include "rules/SpecKeys.h"

namespace {
constexpr size_t kMostSets = 2;

std::vector<WheelSegments> refuse(const std::string& problem)
{
    log(LogLevel::Error, "", "%s", problem.c_str());
    return {};
}
}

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

std::vector<WheelSegments> readWheelSets(const SpecKeys& section)
{
    const std::vector<std::string> names = section.texts(".wheelSet");
    const int count = section.integer(".segmentCount");
    if (names.empty() || names.size() > kMostSets || count <= 0)
        return refuse("loadWheelData: a wheel has one or two sets of segments");
    std::vector<WheelSegments> sets;
    for (const std::string& name : names) {
        WheelSegments& segments = sets.emplace_back();
        for (int i = 0; i < count; ++i) {
            const SpecKeys keys = section.under("", name + "." + std::to_string(i));
            const std::string word = keys.text(".type");
            const auto type = wheelSegmentType(word);
            if (!type)
                return refuse("SAB_Wheel::loadWheelData: Unknown segment type: " + word);
            if (*type == WheelSegmentType::SuperWheel && sets.size() == names.size())
                return refuse("loadWheelData: a super segment needs a further set");
            segments[i] = {.name = keys.text(".name"),
                .image = keys.text(".image"),
                .type = *type,
                .weight = keys.integer(".weight"),
                .value = keys.integer(".value")};
        }
        if (wheelWeight(segments) <= 0)
            return refuse("loadWheelData: a wheel without weights");
    }
    return sets;
}
