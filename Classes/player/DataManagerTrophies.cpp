#include "player/DataManager.h"

#include <algorithm>
#include <cmath>

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"

void DataManager::loadTrophyData(const std::string& fileName)
{
    const ConfigManager config(fileName, "Config", kBrand);
    if (config.getStatus() != ConfigStatus::Ready)
        return log(LogLevel::Warning, "", "trophies: no \"%s\", keeping the settings held", fileName.c_str());
    m_trophies = {
        .linearTo = config.getInt("trophyLinearTo"),
        .logBase = static_cast<float>(config.getDouble("trophyLogBase")),
        .awardMultiplier = config.getInt("trophyAwardMultiplier"),
        .timerStart = config.getInt("trophyTimerStart"),
        .timerIncrement = config.getInt("trophyTimerIncrement"),
        .timerMax = config.getInt("trophyTimerMax"),
        .collectionsMax = config.getInt("trophyCollectionsMax"),
    };
}

int64_t DataManager::computeTrophyAward(int total) const
{
    const double multiple = std::max(static_cast<double>(static_cast<float>(total) / 9) / 100.0, 2.0);
    const double linearTo = static_cast<double>(m_trophies.linearTo);
    double paid = multiple;
    if (multiple > linearTo)
        paid = std::min(multiple, linearTo + std::log(multiple - linearTo + 1) / std::log(m_trophies.logBase));
    return static_cast<int64_t>(static_cast<double>(m_trophies.awardMultiplier) * paid * 100.0);
}

void DataManager::saveTrophyData(const std::string& uuid, const std::map<std::string, int>& counters)
{
    m_trophyData[uuid] = counters;
}

bool DataManager::haveTrophyDataForUUID(const std::string& uuid) const { return m_trophyData.contains(uuid); }

int DataManager::getTrophyCount(const std::string& uuid, const std::string& slot)
{
    return m_trophyData[uuid][slot + "Count"];
}

int DataManager::getTrophyCollections(const std::string& uuid, const std::string& slot)
{
    return m_trophyData[uuid][slot + "Collected"];
}

void DataManager::earnTrophy(const std::string& uuid, const std::string& slot)
{
    const int count = ++m_trophyData[uuid][slot + "Count"];
    m_trophyData[uuid][slot + "Collected"] = 0;
    PlatformLink::updateTrophyData(uuid, slot, count, 0);
}

void DataManager::collectTrophy(const std::string& uuid, const std::string& slot)
{
    const int collected = ++m_trophyData[uuid][slot + "Collected"];
    PlatformLink::updateTrophyData(uuid, slot, getTrophyCount(uuid, slot), collected);
}
