#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "prizes/PrizeWheelFlow.h"
#include "shell/GameApplication.h"

void GameApplication::loadLobbyConfigData()
{
    const ConfigManager& config = *getConfigManager();
    std::vector<lobbydata> lobbies; // Replaces the list: after a new day the old versions must be gone.
    for (const std::string& name : config.getKeys("lobbies")) {
        const std::string key = "lobbies." + name;
        lobbies.push_back({
            .lobbyVersion = config.getString(key + ".lobbyVersion"),
            .lobbySoundsVersion = config.getString(key + ".lobbySoundsVersion"),
            .lobbySpecVersion = config.getString(key + ".lobbySpecVersion"),
            .lobbyTemplate = config.getString(key + ".lobbyTemplate"),
            .lobbyPath = config.getString(key + ".lobbyPath"),
            .lobbyConfigFile = config.getString(key + ".lobbyConfigFile"),
            .popupTransitions = config.getStringArray(key + ".popupTransitions"),
            .configKey = key,
        });
        log("Loaded Lobby config data for: %s", lobbies.back().lobbyPath.c_str());
    }
    self().m_lobbies = std::move(lobbies);
}

void GameApplication::loadCardCommon(const std::string& version)
{
    self().m_cardCommon = std::make_shared<ConfigManager>("ConfigCards_" + version + ".json", "Config", kBrand);
}

void GameApplication::loadPrizeWheel(const std::string&)
{
    const std::string start = getConfigManager()->getString("prizeWheelStart");
    DataManager::getInstance()->setHavePrizeWheel(!start.empty());
    if (start.empty() && !PrizeWheelFlow::isWaiting()) { // Who has won on its last day still gets it.
        log("PrizeWheel not Available");
        self().m_prizeWheel = nullptr; // A new day's configuration may have none.
        return;
    }
    log("loadPrizeWheel");
    self().m_prizeWheel = std::make_shared<ConfigManager>();
    PlatformLink::loadDynamoDBConfig("PrizeWheel", "DataKey", "ConfigPrizeWheel3", self().m_prizeWheel);
    DataManager::getInstance()->setPrizeWheelStart(start);
    PlatformLink::getPrizeInventoryCount("PrizeWheel", "Prizes");
}

std::string GameApplication::getTransitionPopups()
{
    const GameApplication& application = self();
    if (application.m_activeLobby >= application.m_lobbies.size())
        return "";
    const auto& popups = application.m_lobbies[application.m_activeLobby].popupTransitions;
    if (popups.empty())
        return "";
    return popups[static_cast<size_t>(randomReal() * static_cast<float>(popups.size()))];
}
