#include "start/LoadingScene.h"

#include "bank/ZIDManager.h"
#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "base/TimeHelpers.h"
#include "engine/Director.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "widgets/ProgressMeterNode.h"

namespace {
constexpr const char* kMasterConfiguration = "android_config_lumevale_1_1_3.json";
constexpr int kMostSyncAttempts = 3;
constexpr float kSyncMessageSeconds = 0.9f;
constexpr float kSyncTimeoutSeconds = 30;
constexpr float kGoodbyeSeconds = 0.5f;
}

std::shared_ptr<LoadingScene> LoadingScene::create() { return initialised(new LoadingScene); }

bool LoadingScene::init()
{
    if (!setupLayers())
        return false;
    setName("LoadingScene");
    m_isRunning = false;
    PlatformLink::stopAllSounds();
    const auto root = loadLayout("LoadingNode.csb");
    if (!root) {
        GameApplication::criticalError("Unable to find Loading scene.");
        return false;
    }
    m_actionLabel = root->getChildByName<Text>("label_action");
    root->setPosition({960, 540});
    getActionLayer()->addChild(root);
    m_barNode = root->getChildByName("progressMeter");
    if (m_barNode) {
        m_progressMeter = ProgressMeterNode::CreateMeter(m_barNode, 1);
        m_barNode->setVisible(false);
    }
    scheduleUpdate();
    HUDManager::deleteInstance(); // Its next use builds it from the configuration that is loaded now.
    startStateEngine();
    return true;
}

void LoadingScene::update(float)
{
    if (!m_isRunning || Director::get().shownScene().get() != this)
        return; // A scene that is being left must not touch the downloads of the next, nor leave once more.
    const int error = stateEngine();
    if (error <= 0)
        return;
    stopStateEngine();
    log(LogLevel::Error, "", "Error: LoadingScene shut down (%d)", error);
}

int LoadingScene::stateEngine()
{
    m_step.next();
    if (m_step.current() > static_cast<uint32_t>(LoadingStep::Error))
        return 1;
    run(static_cast<LoadingStep>(m_step.current()), m_step.stateChanged());
    return 0;
}

void LoadingScene::run(LoadingStep step, bool isEntered)
{
    switch (step) {
    case LoadingStep::Start: m_syncAttempts = 0; return setNext(LoadingStep::MasterConfiguration);
    case LoadingStep::MasterConfiguration: return stepMasterConfiguration(isEntered);
    case LoadingStep::KnownGuest:
    case LoadingStep::SocialUser:
    case LoadingStep::NewGuest: return stepPlayer(step, isEntered);
    case LoadingStep::DeviceSync: return stepDeviceSync(isEntered);
    case LoadingStep::WaitForSync: return stepWaitForSync(isEntered);
    case LoadingStep::Economy: return stepEconomy(isEntered);
    case LoadingStep::Files: return stepFiles(isEntered);
    case LoadingStep::Achievements: return stepAchievements(isEntered);
    case LoadingStep::Lobbies: return stepLobbies(isEntered);
    case LoadingStep::CoinStore:
    case LoadingStep::TrophyRoom:
    case LoadingStep::CardGames:
    case LoadingStep::HUD:
    case LoadingStep::Trivia: return stepContentSet(step, isEntered);
    case LoadingStep::Done: return stepDone(isEntered);
    case LoadingStep::Stopped: return stopStateEngine();
    case LoadingStep::Error:
        stopStateEngine();
        GameApplication::showFatalError(
            "stateEngine", 932, "Loading Scene: Unknown State.", "We shouldn't be here.\nAlerting the mothership...");
        return;
    }
}

void LoadingScene::setNext(LoadingStep step) { m_step.setNext(static_cast<uint32_t>(step)); }

void LoadingScene::fail(const char* where, int line, const std::string& message, const std::string& displayMessage)
{
    setNext(LoadingStep::Stopped);
    GameApplication::showFatalError(where, line, message, displayMessage);
}

void LoadingScene::setLoadingProgress(float progress, bool show)
{
    if (show && m_barNode)
        m_barNode->setVisible(true);
    if (m_progressMeter)
        m_progressMeter->setProgress(progress);
}

void LoadingScene::setActionMessage(const std::string& text)
{
    if (m_actionLabel)
        m_actionLabel->setText(text);
}

void LoadingScene::showLobby()
{
    log("showLobby()");
    GameApplication::transitionToLobbyIndex(0);
}

void LoadingScene::stepMasterConfiguration(bool isEntered)
{
    if (isEntered) {
        setActionMessage("Connecting to the Internet");
        PlatformLink::resetDownloads();
        m_configurationDownload = PlatformLink::downloadFile(kBrand, "", kMasterConfiguration);
        return;
    }
    if (PlatformLink::downloadIsComplete(m_configurationDownload))
        return readMasterConfiguration();
    if (PlatformLink::downloadFailed(m_configurationDownload))
        showOffline();
}

void LoadingScene::showOffline()
{
    setNext(LoadingStep::Stopped);
    GameApplication::showOffline();
}

void LoadingScene::readMasterConfiguration()
{
    m_configuration = GameApplication::getConfigManager();
    m_configuration->clearConfiguration();
    m_configuration->loadConfigFile(kBrand, "", kMasterConfiguration);
    if (m_configuration->getStatus() != ConfigStatus::Ready)
        return showOffline(); // An unreadable file is as good as none.
    auto* data = DataManager::getInstance();
    data->loadMasterConfig(*m_configuration);
    if (data->isLockedOut()) {
        setNext(LoadingStep::Stopped);
        GameApplication::showLockout();
        return;
    }
    for (const std::string& source : m_configuration->getStringArray("VideoSources"))
        PlatformLink::useAdSource(source);
    if (!PlatformLink::getFBID().empty())
        setNext(LoadingStep::SocialUser);
    else if (!PlatformLink::getLocalStringForKey(PlatformLink::kGuestKey).empty())
        setNext(LoadingStep::KnownGuest);
    else
        setNext(LoadingStep::NewGuest);
}

void LoadingScene::confirmPlayer(LoadingStep step)
{
    auto* data = DataManager::getInstance();
    if (step == LoadingStep::KnownGuest) {
        setActionMessage("Checking Guest User Data");
        data->confirmLocalGuest(PlatformLink::getLocalStringForKey(PlatformLink::kGuestKey));
    } else if (step == LoadingStep::SocialUser) {
        setActionMessage("Checking Facebook User Data");
        data->confirmFBUser(PlatformLink::getFBID());
    } else {
        setActionMessage("New Guest");
        data->createNewGuest();
    }
}

void LoadingScene::stepPlayer(LoadingStep step, bool isEntered)
{
    if (isEntered)
        return confirmPlayer(step);
    auto* data = DataManager::getInstance();
    if (!data->playerReady())
        return;
    PlatformLink::setLoginTimeStamp(0);
    data->loginFacebook(step == LoadingStep::SocialUser);
    if (step == LoadingStep::NewGuest)
        PlatformLink::saveLocalStringForKey(data->getPlayerUUID(), PlatformLink::kGuestKey);
    PlatformLink::saveLocalStringForKey(data->getPlayerUUID(), "UUID");
    if (step == LoadingStep::SocialUser)
        data->updateFBFriends();
    setNext(LoadingStep::DeviceSync);
}

void LoadingScene::stepDeviceSync(bool isEntered)
{
    if (isEntered) {
        GameApplication::setSyncError(false, 0);
        GameApplication::initSyncData();
        if (++m_syncAttempts > kMostSyncAttempts)
            fail("stateEngine", 470, "Sync Error: too many retries.",
                "Unable to sync devices.\nPlease check your Internet connection and try again.");
        m_stepTimer.mark();
        return;
    }
    if (!m_stepTimer.waitFor(kSyncMessageSeconds))
        return;
    setLoadingProgress(0, false);
    PlatformLink::syncClockWithInternet();
    setNext(LoadingStep::WaitForSync);
    setActionMessage("Synchronizing Devices");
}

void LoadingScene::stepWaitForSync(bool isEntered)
{
    if (isEntered)
        m_stepTimer.mark();
    if (GameApplication::isDataSynced()) {
        setNext(LoadingStep::Economy);
    } else if (GameApplication::syncError()) {
        log(LogLevel::Warning, "", "Sync Error: %d retry", GameApplication::syncErrorCode());
        setNext(LoadingStep::DeviceSync);
    } else if (m_stepTimer.waitFor(kSyncTimeoutSeconds)) {
        fail("stateEngine", 517, "Sync Error: timeout",
            "Unable to sync devices (timeout).\nPlease check your Internet connection and try again.");
    }
}

void LoadingScene::stepEconomy(bool isEntered)
{
    auto* data = DataManager::getInstance();
    if (isEntered) {
        setActionMessage("Loading Casino Data");
        data->setEconomyNotReady();
        data->loadProgressives();
        data->loadZID();
        data->loadVIP();
        data->setProfileReady(false);
        PlatformLink::queryProfileData();
        PlatformLink::loadGameLevelData(data->getLevel());
        return;
    }
    if (!data->economyReady() || !data->profileReady())
        return;
    data->configureForLevel(data->getLevel());
    PlatformLink::loadGameLevelData(data->getLevel() + 1); // Nobody waits for the next level's row.
    setNext(LoadingStep::Files);
}

void LoadingScene::stepFiles(bool isEntered)
{
    if (!isEntered)
        return setNext(LoadingStep::Achievements);
    ZIDManager::getInstance()->initPlayer();
    setActionMessage("Confirming Existing Files");
    if (PlatformLink::confirmAppFiles()) {
        log("Confirmed App Files");
        return;
    }
    log("\n\n--- --- --- Failed to confirm App Files (first run or restore from backup or new device?)");
    PlatformLink::resetVersionData(); // Every content file is fetched again.
}

void LoadingScene::stepDone(bool isEntered)
{
    auto* data = DataManager::getInstance();
    if (isEntered) {
        if (data->isTriviaEnabled() && getEpochDay() != PlatformLink::getSyncIntForKey("lastQoD"))
            PlatformLink::scheduleTriviaNotifications();
        setLoadingProgress(1, false);
        setActionMessage("Enjoy the Games!");
        m_stepTimer.mark();
        return;
    }
    if (!m_stepTimer.waitFor(kGoodbyeSeconds))
        return;
    data->playedToday();
    showLobby();
    setNext(LoadingStep::Stopped);
}
