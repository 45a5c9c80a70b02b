#include "shell/GameApplication.h"

#include "platform/PlatformLink.h"
#include "shell/ConfigManager.h"

#include "engine/Log.h"

GameApplication::GameApplication()
    : m_config(std::make_shared<ConfigManager>())
{
}
GameApplication::~GameApplication() = default;

GameApplication& GameApplication::self() { return static_cast<GameApplication&>(*Application::instance()); }

std::shared_ptr<ConfigManager> GameApplication::getConfigManager() { return self().m_config; }
std::shared_ptr<ConfigManager> GameApplication::getPrizeWheelConfig() { return self().m_prizeWheel; }

void GameApplication::criticalError(const std::string& message) { log("Critical Error: %s", message.c_str()); }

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
