#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Application.h"
#include "lobby/lobbydata.h"

class ConfigManager;
class Scene;

// The one application object: receives the engine's life cycle, holds the main configuration and a few flags of the
// whole process, and every change of screen goes through it. Engine thread only.
class GameApplication : public Application {
public:
    GameApplication();
    ~GameApplication() override;
    bool onLaunched() override;
    void onEnteredBackground() override;
    void onWillEnterForeground() override; // Another day restarts at the welcome scene.
    void didReceiveMemoryWarning() override;

    // Shared configurations.
    static std::shared_ptr<ConfigManager> getConfigManager(); // The master configuration.
    static std::shared_ptr<ConfigManager> getPrizeWheelConfig(); // Null without a prize wheel.
    static void configLoaded() { loadLobbyConfigData(); }
    static void loadLobbyConfigData();
    static void loadCardCommon(const std::string& version);
    static void loadPrizeWheel(const std::string& unused);
    static std::string getTransitionPopups(); // One of the active lobby's, "" without any.

    // Sign-in and device sync.
    static bool isLoggedIn();
    static bool isLoggingIn();
    static void requireLogin() { showWelcome(); }
    static bool isForcedLogin();
    static void setForcedLogin(bool isForced);
    static void initSyncData();
    static bool isDataSynced();
    static void setDataSynced(bool isSynced);
    static bool syncError();
    static void setSyncError(bool isError, int code);
    static int syncErrorCode();
    static void joinVIP();

    // System scenes and failures.
    static void showWelcome();
    static void criticalError(const std::string& message); // A log line, nothing else.
    // The player reads `detail`, or `message` when it is empty. Support finds the reporting place by `where` and
    // `line`: a fixed number that no other place has, above 20000 for new ones, never __LINE__.
    static void showFatalError(
        const std::string& where, int line, const std::string& message, const std::string& detail);
    static void showFatalError() { showFatalError("Unknown", 0, "Fatal Error", ""); }
    static void showOffline();
    static void showLockout();

    // Routing. Games and lobbies are built behind the transition scene. A game that can't be set up ends in an error;
    // then its content is of no use, and whoever launches the game has it fetched again.
    static void transitionToScene(const std::shared_ptr<Scene>& scene);
    static void transitionToSceneNamed(const std::string& name); // "QoD", "ActiveLobby", "Lockout".
    static void transitionToSlotNamed(const std::string& game, const std::string& sceneTemplate,
        const std::string& sceneFolder, const std::string& specsFile, std::function<void()> onUnusable = nullptr);
    static void transitionToCardGameNamed(const std::string& game, const std::string& sceneTemplate,
        const std::string& sceneFolder, const std::string& specsFile, std::function<void()> onUnusable = nullptr);
    static void transitionToActiveLobby();
    static void transitionToLobbyIndex(int index); // 0 for an index that does not exist.
    static void showActiveLobby();
    static void showTriviaQoD();
    static std::shared_ptr<Scene> getTemplateForSlot(const std::string& game);
    static std::shared_ptr<Scene> getTemplateForCardGame(const std::string& game);
    static void showScheduledSlot();
    static void showScheduledCardGame();
    static bool isWide();

    static void purgeEngineCaches();
    static void purgeTextures();

private:
    struct ScheduledGame {
        std::string game {};
        std::string sceneTemplate {};
        std::string sceneFolder {};
        std::string specsFile {};
        std::function<void()> onUnusable {};
    };
    static GameApplication& self();
    static void transitionAfter(float seconds, void (*build)());
    static void showScheduled(const std::shared_ptr<Scene>& scene, const std::string& where, int line);

    std::shared_ptr<ConfigManager> m_config;
    bool m_isForcedLogin = false;
    bool m_isDataSynced = false;
    bool m_hasSyncError = false;
    ScheduledGame m_scheduled;
    std::shared_ptr<ConfigManager> m_cardCommon;
    std::shared_ptr<ConfigManager> m_prizeWheel;
    int m_syncErrorCode = 0;
    int64_t m_backgroundDay = 0; // 0: none recorded.
    size_t m_activeLobby = 0;
    std::vector<lobbydata> m_lobbies;
};
