#include "lobby/WheelTimer.h"

#include <algorithm>
#include <iterator>

#include "base/ConfigManager.h"
#include "base/TimeHelpers.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "hud/ScreenCover.h"
#include "minigames/SAB_LobbyWheel.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"

namespace {
constexpr const char* kLastWheel = "lastLobbyWheel";
constexpr int kCoins = 250;
constexpr int kRollupRow = 4;

struct Offer {
    int popup;
    const char* product;
};
constexpr Offer kOffers[] = {{HUDTabMoonWheel, "wheelspinmoon"}, {HUDTabMoonWheel10, "wheelspinmoon10"},
    {HUDTabWheel100, "wheelspin100"}, {HUDTabWheel100, "wheelspin100"}, {HUDTabWheel250, "wheelspin250"},
    {HUDTabWheel500, "wheelspin500"}, {HUDTabWheel1000, "wheelspin1000"}};

void storeToday(const char* key) { PlatformLink::saveSyncIntForKey(static_cast<int32_t>(getEpochDay()), key); }
}

WheelTimer::WheelTimer(const std::shared_ptr<Node>& wheelParent, std::shared_ptr<const ConfigManager> wheelConfig)
    : m_wheelParent(wheelParent)
    , m_wheelConfig(std::move(wheelConfig))
{
}

std::shared_ptr<WheelTimer> WheelTimer::createName(
    const std::string& name, const std::shared_ptr<Node>& wheelParent, std::shared_ptr<const ConfigManager> wheelConfig)
{
    const auto timer = initialised(new WheelTimer(wheelParent, std::move(wheelConfig)));
    timer->setConfiguredDuration(name);
    timer->setupTimer(name);
    timer->wheelReady(); // His first day begins here, whether he collects something or not.
    return timer;
}

bool WheelTimer::isTimerActive() const { return EventTimer::isTimerActive() || qodReady(); }
bool WheelTimer::qodReady() const { return DataManager::getInstance()->qodReady(); }

void WheelTimer::qodDone()
{
    storeToday("lastQoD");
    restartCountdown();
    PlatformLink::scheduleTriviaNotifications();
}

void WheelTimer::launchQOD()
{
    PlatformLink::stopAllSounds();
    GameApplication::transitionToSceneNamed("QoD");
}

bool WheelTimer::wheelReady() const
{
    const int32_t last = PlatformLink::getSyncIntForKey(kLastWheel);
    if (last == 0)
        storeToday(kLastWheel); // The first one comes tomorrow.
    return last != 0 && last != getEpochDay();
}

void WheelTimer::wheelDone()
{
    addCount(1);
    storeToday(kLastWheel);
    restartCountdown();
}

void WheelTimer::markTime()
{
    if (!isWheelNext())
        EventTimer::markTime();
}

// Another finger may have opened something since the tap, which the wheel would cover.
bool WheelTimer::mayDoTask() const { return !ScreenCover::isAnyOpen(); }

void WheelTimer::doTask()
{
    if (m_wheel)
        return log(LogLevel::Error, "", "WheelTimer::doTask: Error: Activating wheel when already active.");
    if (isWheelNext())
        return spinWheel();
    EventTimer::doTask();
    if (!qodReady())
        return payCoins();
    qodDone();
    launchQOD();
}

void WheelTimer::spinWheel()
{
    const int64_t multiplier = std::clamp<int64_t>(DataManager::getInstance()->getBonusQPayout() / 500, 1, 5);
    GameApplication::purgeTextures();
    m_wheel = SAB_LobbyWheel::create({.multiplier = static_cast<int>(multiplier),
        .config = m_wheelConfig,
        .dataSection = "wheelData",
        .wheelName = "LobbyWheel",
        .analyticsCategory = "Wheel",
        .analyticsItem = "LobbyWheel",
        .onDrawn = whileAlive([this](WheelSegmentType) { wheelDone(); })});
    const auto parent = m_wheelParent.lock();
    if (!m_wheel || !parent)
        return GameApplication::showFatalError("doTask", 132, "Configuration error, unable to load Lobby Wheel", "");
    m_wheel->setIsLobbyWheel(true);
    m_wheel->RunBonus(parent, {960, 530}, 100);
}

void WheelTimer::payCoins()
{
    const int configured = GameApplication::getConfigManager()->getInt("LobbyCoinBonus");
    const int coins = configured == 0 ? kCoins : configured;
    countUp(coins, kRollupRow);
    DataManager::getInstance()->addCredits(coins, 0, 0, 0, "LobbyBonus", true);
    HUDManager::getInstance()->rollupCreditsIndexed(kRollupRow, true);
}

bool WheelTimer::isTaskDone() const { return m_wheel ? m_wheel->IsBonusDone() : EventTimer::isTaskDone(); }

void WheelTimer::clearTask()
{
    if (!m_wheel)
        return;
    std::exchange(m_wheel, nullptr)->EndBonus();
    const Offer& offer = kOffers[randomBits() % std::size(kOffers)];
    HUDManager::getInstance()->queuePopup(offer.popup, offer.product, "");
}
