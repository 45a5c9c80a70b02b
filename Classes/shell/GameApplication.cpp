#include "shell/GameApplication.h"

#include "bank/ZIDManager.h"
#include "base/ConfigManager.h"
#include "base/TimeHelpers.h"
#include "engine/Button.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/SpriteFrames.h"
#include "engine/Texture.h"
#include "engine/View.h"
#include "platform/PlatformLink.h"
#include "platform/PlayerWrites.h"
#include "platform/UnconfirmedFile.h"
#include "player/SyncManager.h"
#include "widgets/TapSound.h"

GameApplication::GameApplication()
    : m_config(std::make_shared<ConfigManager>())
{
    Button::setTapListener(expectTapSound);
}

GameApplication::~GameApplication() = default;

GameApplication& GameApplication::self() { return static_cast<GameApplication&>(*Application::instance()); }

std::shared_ptr<ConfigManager> GameApplication::getConfigManager() { return self().m_config; }
std::shared_ptr<ConfigManager> GameApplication::getPrizeWheelConfig() { return self().m_prizeWheel; }

void GameApplication::criticalError(const std::string& message)
{
    log(LogLevel::Error, "", "Critical Error: %s", message.c_str());
}

bool GameApplication::isLoggedIn() { return PlatformLink::isLoggedIn(); }
bool GameApplication::isLoggingIn() { return PlatformLink::isLoggingIn(); }
bool GameApplication::isForcedLogin() { return self().m_isForcedLogin; }
void GameApplication::setForcedLogin(bool isForced) { self().m_isForcedLogin = isForced; }
bool GameApplication::isDataSynced() { return self().m_isDataSynced; }
void GameApplication::setDataSynced(bool isSynced) { self().m_isDataSynced = isSynced; }
bool GameApplication::syncError() { return self().m_hasSyncError; }
int GameApplication::syncErrorCode() { return self().m_syncErrorCode; }

void GameApplication::setSyncError(bool isError, int code)
{
    self().m_hasSyncError = isError;
    self().m_syncErrorCode = code;
}

void GameApplication::initSyncData()
{
    setDataSynced(false);
    PlatformLink::initSyncData();
}

bool GameApplication::onLaunched()
{
    View& view = View::get();
    if (view.name().empty())
        view.setName("lumevale");
    view.setDesignSize({1920, 1080});
    Director::get().setFrameInterval(1.0 / 60);
    log("App Start: %s", getISOTimeString().c_str());
    PlatformLink::deliverPurchases(); // Those that the last run had no time for.
    PlatformLink::deliverRewards();
    requireLogin();
    return true;
}

// The system may end the app from now on, and the player go on at another device.
void GameApplication::onEnteredBackground()
{
    if (SyncManager::getInstance()->initialized())
        SyncManager::getInstance()->syncNow();
    ZIDManager::getInstance()->saveChanges();
    PlayerWrites::get().endFrame();
    UnconfirmedFile::get().write();
    PlatformLink::cancelRefresh();
    Director::get().stopFrames();
    m_backgroundDay = getEpochDay();
    log("vvvvvvvvvvvvvv Application entered background %lld", static_cast<long long>(m_backgroundDay));
}

void GameApplication::onWillEnterForeground()
{
    log("^^^^^^^^^^^^^^ Application will enter foreground: %lld", static_cast<long long>(m_backgroundDay));
    Director::get().startFrames();
    PlatformLink::checkOtherDevices(); // On a new day as well: the scene that ends may still pay something.
    const int64_t today = getEpochDay();
    if (m_backgroundDay == 0 || m_backgroundDay == today) {
        PlatformLink::verifyProviderToken();
        return;
    }
    log("^^^^^^^^^^^^^^ New Day: Application will restart: %lld", static_cast<long long>(today));
    showWelcome();
}

void GameApplication::didReceiveMemoryWarning()
{
    const std::string dashes(55, '-');
    log("%s", dashes.c_str());
    log("Memory warning: purging cached engine data");
    log("%s", dashes.c_str());
    Texture::dropUnused();
}

void GameApplication::purgeEngineCaches()
{
    log("purgeEngineCaches");
    SpriteFrames::dropUnused();
    Texture::dropUnused();
}

void GameApplication::purgeTextures() { Texture::dropUnused(); }

void GameApplication::joinVIP()
{
    log("joinVIP");
    PlatformLink::joinVIP();
}
