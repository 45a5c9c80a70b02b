#pragma once

#include <cstdint>

// One level's row of the economy. Four columns are held times 100, as marked.
struct LevelMapData {
    int64_t XPReq = 0; // x 100. XP needed to leave the level.
    int BetMultMax = 0; // x 100. Not the bet limit: that is DataManager::getMaxBetForLevel.
    int64_t BonusCredits = 0; // x 100. Paid on reaching the level.
    int64_t Gems = 0; // Paid on reaching the level.
    int Unlock = 0; // The slot that the level unlocks; 0 for none.
    int64_t QoD = 0; // x 100. Payout of the question of the day.
    int64_t BonusQ = 0; // Payout of the bonus question.
};
