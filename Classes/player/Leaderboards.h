#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

enum class LeaderboardKind { Level, Trophy, Win, WinX, Trivia, PWin, PWinX };

// What every row begins with.
struct LBPlayer {
    int LeaderPlace = 0; // From 1 at the top.
    std::string UUID {};
    std::string Name {};
    std::string FacebookID {}; // Empty when unknown.
};

struct LBLevel : LBPlayer {
    int Level = 0;
};

struct LBTrophy : LBPlayer {
    int TrophySize = 0;
    std::string SlotName {};
};

struct LBWin : LBPlayer {
    int64_t WinAmount = 0;
    std::string SlotName {}; // Or the poker game's.
};

struct LBWinX : LBPlayer {
    int WinMultiple = 0; // Hundredths of the bet.
    std::string SlotName {}; // Or the poker game's.
};

struct LBTrivia : LBPlayer {
    int TriviaFirstCount = 0;
};

// One board as last loaded. A shorter load leaves the rows of the places it does not name.
template <class Row> struct Leaderboard {
    std::map<int, Row> rows {};
    bool isLoaded = false;

    void update(const std::vector<Row>& fresh)
    {
        for (const Row& row : fresh)
            rows[row.LeaderPlace] = row;
        isLoaded = true;
    }

    const Row* at(int place) const
    {
        const auto found = rows.find(place);
        return found == rows.end() ? nullptr : &found->second;
    }

    int count() const { return static_cast<int>(rows.size()); }
};
