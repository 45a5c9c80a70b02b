#pragma once

#include <cstdint>
#include <string>

// What the rows of every leaderboard begin with.
struct LBRow {
    int32_t LeaderPlace = 0; // Counted from 1.
    std::string UUID {};
    std::string Name {};
    std::string FacebookID {};
};

struct LBLevel : LBRow {
    int32_t Level = 0;
};

struct LBTrophy : LBRow {
    int32_t TrophySize = 0;
    std::string SlotName {};
};

// Slot and poker wins alike; the poker board puts its game into SlotName.
struct LBWin : LBRow {
    int64_t WinAmount = 0;
    std::string SlotName {};
};

struct LBWinX : LBRow {
    int32_t WinMultiple = 0; // Hundredths of the total bet.
    std::string SlotName {};
};

struct LBTrivia : LBRow {
    int32_t TriviaFirstCount = 0;
    std::string SlotName {}; // Always empty.
};
