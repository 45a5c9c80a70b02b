#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "rules/SymbolName.h"

// Trigger-only wins carry their trigger's ".winType", so other values than these occur.
enum class WinKind : uint8_t {
    Line = 0,
    Bonus = 1,
    ExtraSpins = 2,
    Trivia = 3,
    PickedBox = 4, // Its number is in `payline`.
    Coins = 5, // Of a pick or a wheel.
    SuperWheel = 6,
    HandOver = 7, // To another bonus.
};

// One win of a stop.
struct windata {
    WinKind kind = WinKind::Line;
    uint8_t count = 0; // Matching symbols of a line, or trigger symbols.
    int32_t payline = 0;
    int32_t bonusEvent = 0; // Its place among the stop's events, for all but line wins.
    int64_t amount = 0; // Coins; spins for WinKind::ExtraSpins.
};

// What a round of free spins brings, nested or not.
struct FreespinRound {
    int64_t win = 0;
    int spins = 0;
    bool isEverySpinWon = true;
};

// What the bonuses of a play bring beside their coins, for the achievements.
struct BonusFeats {
    std::vector<std::string> templates {}; // Of the paid spin's, and of those that a pick or a wheel leads to.
    std::vector<std::string> pickedPrizes {};
    std::vector<int64_t> pickWins {};
    std::vector<FreespinRound> freespinRounds {};
};

inline bool winCompare(const windata& left, const windata& right) { return left.amount > right.amount; }

// A bonus that a stop has triggered.
struct bonusevent {
    std::string templateName {};
    SymbolName symbol {}; // The trigger's.
    int count = 0; // Trigger symbols counted.
    int triggerOnly = 0;
    int index = 0; // Its place among the stop's events.
    std::vector<std::string> parameters {};
};
