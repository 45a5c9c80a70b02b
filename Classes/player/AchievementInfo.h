#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>

// One of a slot's nine achievement definitions.
struct AchievementInfo {
    int index = 0; // 0 to 8.
    std::string achid {}; // The rule that grants it, such as "5OAK".
    std::string param {}; // The rule's parameter.
    std::string description {};
};

constexpr int kAchievementsPerSlot = 9;

// (slot, index) -> the bet multiple with which it was earned.
using AchievementResults = std::map<std::pair<std::string, int>, int>;

struct AchievementResult {
    int index = 0;
    bool earned = false;
    int64_t value = 0; // The bet multiple.
};
