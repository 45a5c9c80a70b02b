#include "player/DataManager.h"

#include <algorithm>

#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/CounterName.h"
#include "shell/GameApplication.h"

namespace {
constexpr int64_t kTableScale = 100; // The economy table gives most of its columns in hundreds.
constexpr int kDefaultMaxBet = 20;

std::string betMultipleKey(const std::string& game) { return game + "_betMultiple"; }
}

void DataManager::addEconomyData(int64_t level, int64_t XPReq, int64_t BetMultMax, int64_t BonusCredits, int64_t Gems,
    int64_t Unlock, int64_t QoD, int64_t BonusQ)
{
    log("====== Adding economy data for level: %lld", static_cast<long long>(level));
    m_economy[static_cast<int>(level)] = {
        .XPReq = XPReq * kTableScale,
        .BetMultMax = static_cast<int>(BetMultMax * kTableScale),
        .BonusCredits = BonusCredits * kTableScale,
        .Gems = Gems,
        .Unlock = m_isUnlockByLevelDisabled ? 0 : static_cast<int>(Unlock),
        .QoD = QoD * kTableScale,
        .BonusQ = BonusQ,
    };
    m_isEconomyReady = true;
}

void DataManager::setEconomyVersion(int64_t version)
{
    if (version == m_player.economyVersion)
        return;
    m_player.economyVersion = version;
    PlatformLink::setCounter(m_uuid, CounterName::economyV, version);
}

LevelMapData DataManager::getLevelData(int level) const
{
    if (const LevelMapData* const row = findLevelData(level))
        return *row;
    GameApplication::showFatalError("getLevelData", 466, "Level data missing.",
        "Unable to load new level information.\nPlease check your Internet connection and try again.");
    return {};
}

const LevelMapData* DataManager::findLevelData(int level) const
{
    const auto found = m_economy.find(level);
    return found == m_economy.end() ? nullptr : &found->second;
}

void DataManager::configureForLevel(int level)
{
    const LevelMapData row = getLevelData(level);
    m_player.level = level;
    m_player.XPRequired = row.XPReq;
    m_player.betMultipleMax = getMaxBetForLevel(level);
    m_player.bonusQPayout = row.BonusQ;
    m_player.qodPayout = row.QoD;
}

void DataManager::levelUp()
{
    m_player.XP = std::max<int64_t>(m_player.XP - m_player.XPRequired, 0);
    ++m_player.level;
    PlatformLink::incrementCounter(m_uuid, CounterName::Level, 1);
    PlatformLink::setCounter(m_uuid, CounterName::XP, m_player.XP);
    PlatformLink::loadGameLevelData(m_player.level + 1); // Ahead, so that the next level-up finds it.
    configureForLevel(m_player.level);

    const LevelMapData row = getLevelData(m_player.level);
    addGems(row.Gems);
    addCredits(0, 0, row.BonusCredits, 0, "Level", true);

    HUDManager& hud = *HUDManager::getInstance();
    hud.rollupCreditsIndexed(3, false);
    hud.setXP(m_player.XP);
    hud.setLevel(m_player.level);

    PlatformLink::analyticsSource("LevelUp", row.BonusCredits);
    PlatformLink::analyticsLevelUp(m_player.level);
    PlatformLink::logPlayerEvent("LevelUp", std::to_string(m_player.level));
}

void DataManager::addXP(int64_t xp)
{
    if (xp < 0)
        return;
    m_player.XP += xp;
    PlatformLink::incrementCounter(m_uuid, CounterName::XP, xp);
    HUDManager::getInstance()->rollupXP(m_player.XP);
    if (m_player.XP >= m_player.XPRequired)
        HUDManager::getInstance()->needLevelUp();
}

void DataManager::setMaxBetMultiples(const std::vector<int>& list)
{
    m_maxBetMultiples.clear();
    for (size_t i = 0; i + 1 < list.size(); i += 2)
        m_maxBetMultiples[list[i]] = list[i + 1];
}

int DataManager::getMaxBetForLevel(int level) const
{
    const auto above = m_maxBetMultiples.upper_bound(level);
    return above == m_maxBetMultiples.begin() ? kDefaultMaxBet : std::prev(above)->second;
}

int DataManager::getLevelForBet(int multiple) const
{
    const auto limit = std::ranges::find_if(m_maxBetMultiples, [&](const auto& row) { return row.second >= multiple; });
    return limit == m_maxBetMultiples.end() ? 0 : limit->first;
}

void DataManager::setBetMultiple(const std::string& game, int multiple)
{
    m_betMultiple = multiple;
    PlatformLink::saveLocalIntForKey(multiple, betMultipleKey(game));
}

int DataManager::loadBetMultiple(const std::string& game)
{
    m_betMultiple = PlatformLink::getLocalIntForKey(betMultipleKey(game));
    return m_betMultiple;
}
