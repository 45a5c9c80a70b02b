#include "lobby/LobbyBonusTimer.h"

#include "player/DataManager.h"

void LobbyBonusTimer::doTask()
{
    constexpr int kRollupRow = 3;
    const int64_t payout = DataManager::getInstance()->getBonusQPayout();
    countUp(payout, kRollupRow);
    DataManager::getInstance()->addCreditsIndexed(0, 0, payout, 0, kRollupRow, "LobbyBonus", true);
}
