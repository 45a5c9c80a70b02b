#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

class ConfigManager;
class Scene;
struct lobbydata;

// Which scene plays a game or shows a lobby, by its template. A factory answers null when its creation fails.
struct SceneFactories {
    using GameFactory = std::function<std::shared_ptr<Scene>(const std::string& game, const std::string& sceneFolder,
        const std::string& specsFile, const std::string& tsmFile)>;
    using CardFactory = std::function<std::shared_ptr<Scene>(const std::string& game, const std::string& sceneFolder,
        const std::string& specsFile, const std::shared_ptr<ConfigManager>& cardCommon)>;
    using LobbyFactory = std::function<std::shared_ptr<Scene>(const lobbydata& lobby)>;

    std::map<std::string, GameFactory> slots;
    std::map<std::string, CardFactory> cards;
    std::map<std::string, LobbyFactory> lobbies;
    GameFactory questionOfTheDay;

    static SceneFactories& get();
};
