#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "shell/LayeredScene.h"
#include "start/ContentDownload.h"

class ConfigManager;
class ProgressMeterNode;
class Text;

// The steps of the start-up sequence. The content sets run in the order of the story, not of the numbers.
enum class LoadingStep {
    Start = 0,
    DeviceSync = 1,
    MasterConfiguration = 2,
    WaitForSync = 3,
    KnownGuest = 4,
    SocialUser = 5,
    NewGuest = 6,
    Economy = 7,
    Files = 8,
    Achievements = 9,
    Trivia = 10,
    CoinStore = 11,
    HUD = 12,
    Lobbies = 13,
    TrophyRoom = 14,
    CardGames = 15,
    Done = 16,
    Stopped = 17,
    Error = 18,
};

// The second scene of every start: brings configuration, player and content up to date behind a progress bar, one step
// a frame, and enters the first lobby. Everything is polled, nothing waited for.
class LoadingScene : public LayeredScene {
public:
    static std::shared_ptr<LoadingScene> create();
    bool init() override;
    void update(float seconds) override;

    int stateEngine(); // 0, or 1 for a step that does not exist.
    void startStateEngine() { m_isRunning = true; }
    void stopStateEngine() { m_isRunning = false; }
    void setLoadingProgress(float progress, bool show); // 0 to 1. A shown bar stays shown.
    void setActionMessage(const std::string& text);
    static void showLobby();

    // Starts the downloads of a content set whose recorded versions differ from the configured ones.
    void downloadZipSet(const std::string& specificationKey, const std::string& artKey, const std::string& soundKey,
        const std::string& specificationStem, const std::string& folder, const std::string& zipStem, bool force);
    void monitorZipSet(const std::string& label, float base, float divisor); // Once a frame.

private:
    LoadingScene() = default;

    void run(LoadingStep step, bool isEntered);
    void setNext(LoadingStep step);
    void fail(const char* where, int line, const std::string& message, const std::string& displayMessage);
    void failDownload(int line, const std::string& message, const std::string& label);
    void showOffline();

    void stepMasterConfiguration(bool isEntered);
    void readMasterConfiguration();
    void stepPlayer(LoadingStep step, bool isEntered);
    void confirmPlayer(LoadingStep step);
    void stepDeviceSync(bool isEntered);
    void stepWaitForSync(bool isEntered);
    void stepEconomy(bool isEntered);
    void stepFiles(bool isEntered);
    void stepAchievements(bool isEntered);
    void stepContentSet(LoadingStep step, bool isEntered);
    void stepLobbies(bool isEntered);
    void startNextLobby();
    void stepDone(bool isEntered);

    void startSet(LoadingStep step);
    bool isSetComplete(LoadingStep step) const;
    void finishSet(LoadingStep step);
    void finishTrivia();
    // A file fetched alone, by a version key of its own.
    void downloadSingleFile(ContentDownload& download, const std::string& versionKey, const std::string& stem,
        const std::string& folder, const std::string& title, const std::string& analyticsName);
    void monitorZip(ContentDownload& zip, const std::string& label, int line);
    void monitorFile(ContentDownload& file, const std::string& label);

    std::shared_ptr<Text> m_actionLabel;
    std::shared_ptr<Node> m_barNode;
    StateVariable m_step;
    StateTimer m_stepTimer;
    std::shared_ptr<ConfigManager> m_configuration;
    std::shared_ptr<ProgressMeterNode> m_progressMeter;
    bool m_isRunning = false;
    uint32_t m_configurationDownload = 0;
    ContentDownload m_art, m_sounds, m_specification, m_questionOfTheDay, m_tsm; // Of the set under way.
    int m_lobbyIndex = -1;
    bool m_isLobbyReady = false;
    std::vector<std::string> m_lobbyKeys;
    float m_progressBase = 0;
    float m_progressDivisor = 0;
    int m_syncAttempts = 0;
};
