#include "player/DataManager.h"

#include "platform/PlatformLink.h"

namespace {
constexpr int64_t kLowestWinXMinimum = 5000; // 50 times the bet, in hundredths.
}

void DataManager::loadLevelLeaderboard()
{
    m_levelBoard.isLoaded = false;
    PlatformLink::loadLeaderboard();
}

void DataManager::loadTrophyLeaderboard()
{
    m_trophyBoard.isLoaded = false;
    PlatformLink::loadTrophyLeaderboard();
}

void DataManager::loadWinLeaderboard()
{
    m_winBoard.isLoaded = false;
    PlatformLink::loadWinLeaderboard();
}

void DataManager::loadWinXLeaderboard()
{
    m_winXBoard.isLoaded = false;
    PlatformLink::loadWinXLeaderboard();
}

void DataManager::loadTriviaLeaderboard()
{
    m_triviaBoard.isLoaded = false;
    PlatformLink::loadTriviaLeaderboard();
}

void DataManager::loadPWinLeaderboard()
{
    m_pWinBoard.isLoaded = false;
    PlatformLink::loadPWinLeaderboard();
}

void DataManager::loadPWinXLeaderboard()
{
    m_pWinXBoard.isLoaded = false;
    PlatformLink::loadPWinXLeaderboard();
}

void DataManager::setWinXLeaderboardMinimum(int64_t hundredths)
{
    if (hundredths > kLowestWinXMinimum)
        m_winXMinimum = hundredths;
}

void DataManager::setPWinXLeaderboardMinimum(int64_t hundredths)
{
    if (hundredths > kLowestWinXMinimum)
        m_pWinXMinimum = hundredths;
}
