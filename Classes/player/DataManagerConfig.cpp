#include "player/DataManager.h"

#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "engine/Log.h"
#include "shell/GameApplication.h"

void DataManager::loadMasterConfig(const ConfigManager& config)
{
    setMaxBetMultiples(config.getIntArray("maxBetMultiples"));
    setMysteryTriviaPay(config.getInt("mysteryTriviaPay"));
    setMYsteryTriviaChance(config.getInt("mysteryTriviaChance"));
    setLockout(config.getInt("versionLockout") > 0);
    m_triviaCount = config.getInt("triviaCount");
    m_isQoDDisabled = config.getInt("QoDDisable") > 0;
    m_isUnlockByLevelDisabled = config.getInt("unlockByLevelDisabled") > 0;
    loadBellData(config);
}

void DataManager::loadZID()
{
    const ConfigManager& config = *GameApplication::getConfigManager();
    for (const std::string& slot : config.getKeys("ZID")) {
        const std::string prefix = "ZID." + slot + ".";
        log("=0=0=0=0=0= Loading ZID data for %s", slot.c_str());
        m_banks[slot] = {
            .playZodevUviraBonus = config.getInt(prefix + "playZodevUviraBonus") > 0,
            .symbols = config.getStringArray(prefix + "VBSymbols"),
            .symbolDescriptions = config.getStringArray(prefix + "VBSymbolDescriptions"),
            .hitCountRequired = config.getInt(prefix + "HitCountRequired"),
            .startAward = config.getDouble(prefix + "VBStartAward"),
            .thresholdWager = config.getInt(prefix + "ThresholdWager"),
            .targetSpins = config.getInt(prefix + "TargetSpins"),
            .wagerTiers = config.getIntArray(prefix + "WagerTiers"),
            .zoneBase = config.getDoubleArray(prefix + "ZedBase"),
            .zonePercent = config.getDoubleArray(prefix + "ZonePercent"),
            .zoneDecrementFactor = config.getDoubleArray(prefix + "ZoneDecrementFactor"),
        };
    }
}

Glimmerosa DataManager::getZIDData(const std::string& slot) const { return valueAt(m_banks, slot); }

void DataManager::loadProgressives()
{
    const ConfigManager& config = *GameApplication::getConfigManager();
    for (const std::string& game : config.getKeys("Progressives")) {
        const std::string prefix = "Progressives." + game + ".";
        log("Loading Progressive data for %s", game.c_str());
        m_progressives[game] = {
            .Progressives = config.getBool(prefix + "Progressives"),
            .nodeName = config.getString(prefix + "nodeName"),
            .maxWidthLobby = config.getDouble(prefix + "maxWidthLobby"),
            .maxWidthTitle = config.getDouble(prefix + "maxWidthTitle"),
        };
    }
}

Progressive DataManager::getProgresivesData(const std::string& game) const { return valueAt(m_progressives, game); }
