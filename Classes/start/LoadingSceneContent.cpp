#include "start/LoadingScene.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "trivia/TriviaManager.h"

namespace {
constexpr float kSetCount = 6;
constexpr float kLobbyBase = 0.33f;

const std::string kUnableToDownload = "Unable to download necessary files";
const std::string kCheckConnection = ".\nPlease check your Internet connection and try again.";

// A specification, an art zip and mostly a sound zip that come together.
struct ContentSet {
    LoadingStep step;
    const char* message;
    float progress; // Shown on entry.
    const char* specificationKey;
    const char* artKey;
    const char* soundKey;
    const char* specificationStem;
    const char* folder;
    const char* zipStem;
    const char* label;
    float base;
};

constexpr ContentSet kSets[] = {
    {LoadingStep::CoinStore, "Feeding the Hamster", 0, "coinStoreConfigVersion", "coinStoreZipVersion", "",
        "ConfigCoinStore", "CoinStore", "CoinStore", "Coin Store", 0},
    {LoadingStep::TrophyRoom, "Polishing the Trophies", 0.2f, "trophyRoomVersion", "trophyZipVersion",
        "trophySoundsVersion", "ConfigTrophyRoom", "Achievements/TrophyRoom", "TrophyRoom", "Trophy Room", 0.16f},
    {LoadingStep::CardGames, "Shuffling Card Decks", 0.5f, "cardSpecVersion", "cardVersion", "cardSoundsVersion",
        "ConfigCards", "CardCommon", "CardCommon", "CardCommon", 0.5f},
    {LoadingStep::HUD, "Picking Random Numbers", 0.67f, "hudSpecVersion", "hudVersion", "hudSoundsVersion", "ConfigHUD",
        "HUD", "HUD", "HUD", 0.67f},
    {LoadingStep::Trivia, "Oiling the Reels", 0.83f, "triviaSpecVersion", "triviaVersion", "triviaSoundsVersion",
        "SpecsTrivia", "Trivia", "Trivia", "Trivia", 0.83f},
};

const ContentSet& contentSet(LoadingStep step) { return *std::ranges::find(kSets, step, &ContentSet::step); }
}

void LoadingScene::downloadZipSet(const std::string& specificationKey, const std::string& artKey,
    const std::string& soundKey, const std::string& specificationStem, const std::string& folder,
    const std::string& zipStem, bool force)
{
    const auto start = [&](ContentDownload& download, const std::string& key, const std::string& stem,
                           const std::string& extension, const std::string& from) {
        const std::string version = m_configuration->getString(key);
        download.start({.versionKey = key,
                           .version = version,
                           .folder = from,
                           .name = stem + "_" + version + extension,
                           .title = key},
            force);
    };
    start(m_specification, specificationKey, specificationStem, ".json", "Config");
    start(m_art, artKey, zipStem, ".zip", folder);
    start(m_sounds, soundKey, zipStem + "_A", ".zip", folder + "_A");
}

void LoadingScene::downloadSingleFile(ContentDownload& download, const std::string& versionKey, const std::string& stem,
    const std::string& folder, const std::string& title, const std::string& analyticsName)
{
    const std::string version = m_configuration->getString(versionKey);
    download.start({.versionKey = versionKey,
        .version = version,
        .folder = folder,
        .name = stem + version + ".json",
        .title = title,
        .analyticsName = analyticsName});
}

void LoadingScene::monitorZipSet(const std::string& label, float base, float divisor)
{
    monitorZip(m_art, label, 1050);
    monitorZip(m_sounds, label, 1064);
    monitorFile(m_specification, label);
    const float fraction = (m_art.fraction() + m_sounds.fraction()) / 2;
    setLoadingProgress(fraction / divisor + base, m_art.isRunning() || m_sounds.isRunning());
}

void LoadingScene::monitorZip(ContentDownload& zip, const std::string& label, int line)
{
    if (!zip.takeArrival() && zip.hasFailed())
        failDownload(line, "Fail: Download: " + label, label);
}

void LoadingScene::monitorFile(ContentDownload& file, const std::string& label)
{
    if (file.takeArrival())
        log("Checking spec file index");
    else if (file.hasFailed())
        failDownload(1079, "Fail: Download: " + label + " Config", label);
}

void LoadingScene::failDownload(int line, const std::string& message, const std::string& label)
{
    fail("monitorZipSet", line, message, kUnableToDownload + " (" + label + ")" + kCheckConnection);
}

void LoadingScene::stepAchievements(bool isEntered)
{
    if (isEntered) {
        setActionMessage("Loading Configuration");
        downloadSingleFile(
            m_specification, "achievementsVersion", "achievements_", "Config", "Achievements", "Achievements");
        GameApplication::loadPrizeWheel("");
        return;
    }
    if (m_specification.takeArrival())
        m_specification.recordVersion();
    if (m_specification.hasFailed())
        fail("stateEngine", 607, kUnableToDownload + " (achievements).", kUnableToDownload + kCheckConnection);
    if (m_specification.isRunning())
        return;
    auto* data = DataManager::getInstance();
    data->loadAchievements(m_specification.file().name);
    PlatformLink::getUserAchievements(data->getPlayerUUID());
    setNext(LoadingStep::CoinStore);
}

void LoadingScene::stepContentSet(LoadingStep step, bool isEntered)
{
    if (isEntered)
        return startSet(step);
    const ContentSet& set = contentSet(step);
    monitorZipSet(set.label, set.base, kSetCount);
    if (step == LoadingStep::Trivia) {
        monitorFile(m_questionOfTheDay, "Trivia QoD");
        monitorFile(m_tsm, "Trivia Tsm");
    }
    if (isSetComplete(step))
        finishSet(step);
}

void LoadingScene::startSet(LoadingStep step)
{
    const ContentSet& set = contentSet(step);
    setLoadingProgress(set.progress, false);
    setActionMessage(set.message);
    if (step == LoadingStep::CoinStore)
        log("Downloading Store");
    downloadZipSet(
        set.specificationKey, set.artKey, set.soundKey, set.specificationStem, set.folder, set.zipStem, false);
    if (step == LoadingStep::TrophyRoom)
        PlatformLink::queryTrophyData(DataManager::getInstance()->getPlayerUUID());
    if (step == LoadingStep::Trivia) {
        downloadSingleFile(
            m_questionOfTheDay, "triviaQoDSpecVersion", "SpecsTriviaQoD_", "Specs", "Trivia QoD Spec", "TriviaQoDSpec");
        downloadSingleFile(m_tsm, "triviaTsmVersion", "ConfigTriviaTsm_", "Config", "Trivia Tsm Spec", "TriviaTsmSpec");
    }
}

bool LoadingScene::isSetComplete(LoadingStep step) const
{
    if (m_art.isRunning() || m_sounds.isRunning() || m_specification.isRunning())
        return false;
    if (step == LoadingStep::CoinStore) {
        auto* data = DataManager::getInstance();
        return data->haveAchievementsForUUID(data->getPlayerUUID());
    }
    return step != LoadingStep::Trivia || (!m_questionOfTheDay.isRunning() && !m_tsm.isRunning());
}

void LoadingScene::finishSet(LoadingStep step)
{
    m_art.recordVersion();
    m_sounds.recordVersion();
    m_specification.recordVersion();
    auto* data = DataManager::getInstance();
    if (step == LoadingStep::CoinStore) {
        data->loadStoreData(m_specification.file().name);
        setNext(LoadingStep::TrophyRoom);
    } else if (step == LoadingStep::TrophyRoom) {
        data->loadTrophyData(m_specification.file().name);
        setNext(LoadingStep::Lobbies);
    } else if (step == LoadingStep::CardGames) {
        GameApplication::loadCardCommon(m_specification.file().version);
        setNext(LoadingStep::HUD);
    } else if (step == LoadingStep::HUD) {
        setNext(data->isTriviaEnabled() ? LoadingStep::Trivia : LoadingStep::Done);
    } else {
        finishTrivia();
    }
}

void LoadingScene::finishTrivia()
{
    m_questionOfTheDay.recordVersion();
    m_tsm.recordVersion();
    if (!TriviaManager::getInstance()->loadTrivia()) {
        for (const ContentDownload* file : {&m_art, &m_sounds, &m_specification, &m_questionOfTheDay, &m_tsm})
            file->forgetVersion();
        fail("stateEngine", 851, "Unable to load Trivia data.",
            "Unable to load Trivia.\nIf this problem persists, please contact support.");
        return;
    }
    log("TriviaManager loaded.");
    setNext(LoadingStep::Done);
}

void LoadingScene::stepLobbies(bool isEntered)
{
    if (isEntered) {
        setLoadingProgress(kLobbyBase, false);
        setActionMessage("Loosening the Slots");
        m_lobbyIndex = -1;
        m_isLobbyReady = true;
        m_lobbyKeys = m_configuration->getKeys("lobbies");
        return;
    }
    if (m_isLobbyReady)
        return startNextLobby();
    monitorZipSet("Lobby", m_progressBase, m_progressDivisor);
    if (!isSetComplete(LoadingStep::Lobbies))
        return;
    m_specification.recordVersion();
    m_sounds.recordVersion();
    m_art.recordVersion();
    m_isLobbyReady = true;
}

void LoadingScene::startNextLobby()
{
    const int count = static_cast<int>(m_lobbyKeys.size());
    if (++m_lobbyIndex >= count) {
        GameApplication::configLoaded();
        return setNext(LoadingStep::CardGames);
    }
    const std::string lobby = "lobbies." + m_lobbyKeys[static_cast<size_t>(m_lobbyIndex)];
    const std::string path = m_configuration->getString(lobby + ".lobbyPath");
    downloadZipSet(lobby + ".lobbySpecVersion", lobby + ".lobbyVersion", lobby + ".lobbySoundsVersion",
        m_configuration->getString(lobby + ".lobbyConfigFile"), path, path, false);
    m_progressDivisor = static_cast<float>(count) * kSetCount;
    m_progressBase = static_cast<float>(m_lobbyIndex) / m_progressDivisor + kLobbyBase;
    m_isLobbyReady = false;
}
