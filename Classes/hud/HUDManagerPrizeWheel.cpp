// The big prize wheel: an earned spin, the wheel, and a real prize on its way to the player.
#include "hud/HUDManager.h"

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "hud/ScreenCover.h"
#include "minigames/SAB_Wheel.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "popups/GP_GenericPopup.h"
#include "prizes/GP_PW_Earned.h"
#include "prizes/GP_PW_Shipping.h"
#include "prizes/GP_PW_Won.h"
#include "shell/GameApplication.h"

namespace {
constexpr Vec2 kMiddle {960, 540};
constexpr int kWheelZ = 100;
constexpr const char* kOrderFlag = "prizeWheelEmail"; // 0 while the order is on its way, 1 when it has arrived.
constexpr float kDrawSeconds = 10; // After that somebody is told.

enum PrizeWheelState : uint32_t {
    Init,
    EarnedPopup,
    Pause,
    ShowWheel,
    Spin,
    GetPrize,
    Won,
    Shipping,
    Email,
    ThankYou,
    Done
};

// Where nothing of the prize's own lies over the scene, so that the player may open something himself.
bool leavesSceneFree(uint32_t state) { return state == Init || state == Pause || state == GetPrize || state == Email; }

void logEvent(const std::string& detail) { PlatformLink::logPlayerEvent("BigPrizeWheel", detail); }
}

void HUDManager::initPrizeWheelEngine(const std::shared_ptr<Node>& parent)
{
    m_prizeWheelParent = parent;
    m_isPrizePopupOpen = false;
    m_prizeWheelState.resetToState(Init);
}

bool HUDManager::prizeWheelEngine()
{
    if (leavesSceneFree(m_prizeWheelState.current()) && ScreenCover::isAnyOpen())
        return true; // What comes next would lie over it, or under it.
    m_prizeWheelState.next();
    const bool entered = m_prizeWheelState.stateChanged();
    switch (m_prizeWheelState.current()) {
    case Init:
        m_prizeWheel = nullptr;
        m_specialContinue = true;
        m_prizeWheelState.setNext(EarnedPopup);
        return true;
    case EarnedPopup:
        if (entered)
            showPrizePopup(GP_PW_Earned::create("HUD", kMiddle));
        else if (!m_isPrizePopupOpen)
            m_prizeWheelState.setNext(Pause);
        return true;
    case Pause:
        if (entered)
            m_prizeWheelTimer.mark();
        else if (m_prizeWheelTimer.waitFor(0.3f))
            m_prizeWheelState.setNext(ShowWheel);
        return true;
    case ShowWheel:
        if (entered)
            m_prizeWheel = showPrizeWheel(m_prizeWheelParent.lock(), -1);
        else
            m_prizeWheelState.setNext(Spin);
        return true;
    case Spin: spinPrizeWheel(entered); return true;
    case GetPrize: drawPrize(entered); return true;
    case Won: showWonPrize(entered); return true;
    case Shipping: askForAddress(entered); return true;
    case Email: orderPrize(entered); return true;
    case ThankYou:
        if (entered)
            thankForPrize();
        else if (!m_isPrizePopupOpen)
            m_prizeWheelState.setNext(Done);
        return true;
    case Done:
    default: return entered;
    }
}

std::shared_ptr<SAB_Wheel> HUDManager::showPrizeWheel(const std::shared_ptr<Node>& parent, int)
{
    GameApplication::purgeTextures();
    const auto config = GameApplication::getPrizeWheelConfig();
    auto wheel = config && parent ? SAB_Wheel::create({.config = config,
                     .dataSection = "prizeWheelData",
                     .wheelName = "MainWheel",
                     .analyticsCategory = "Wheel",
                     .analyticsItem = "PrizeWheel"})
                                  : nullptr;
    if (wheel)
        wheel->RunBonus(parent, {960, 525}, kWheelZ);
    else
        GameApplication::showFatalError("showPrizeWheel", 20001, "Configuration error, unable to load Prize Wheel", "");
    return wheel;
}

bool HUDManager::showPrizePopup(const std::shared_ptr<GenericPanel>& popup)
{
    const auto parent = m_prizeWheelParent.lock();
    if (!popup || !parent)
        return false;
    m_isPrizePopupOpen = true;
    parent->addChild(popup);
    popup->presentPanel();
    return true;
}

void HUDManager::spinPrizeWheel(bool entered)
{
    if (entered)
        return logEvent("Spin");
    if (!m_prizeWheel)
        return m_prizeWheelState.setNext(Done);
    if (!m_prizeWheel->IsBonusDone())
        return;
    const bool isPrize = m_prizeWheel->getWinType() == WheelSegmentType::Prize;
    std::exchange(m_prizeWheel, nullptr)->EndBonus();
    m_prizeWheelState.setNext(isPrize ? GetPrize : Done);
}

// One request for one win: a second one would take a second prize out of the stock.
void HUDManager::drawPrize(bool entered)
{
    if (entered) {
        log("\n\nPrize Wheel hit prize\n\n");
        m_hasSpecialPrize = false;
        m_hasReportedTimeout = false;
        PlatformLink::getRandomPrize("PrizeWheel", "Prizes");
        return m_prizeWheelTimer.mark();
    }
    if (m_hasSpecialPrize) {
        m_prizeCode = m_specialPrize; // Empty as the stock was.
        return m_prizeWheelState.setNext(m_prizeCode.empty() ? ThankYou : Won);
    }
    if (m_hasReportedTimeout || !m_prizeWheelTimer.waitFor(kDrawSeconds))
        return;
    m_hasReportedTimeout = true;
    log(LogLevel::Warning, "", "Prize Wheel Timeout, trying again.");
    PlatformLink::alertTheMothership("Big Prize Wheel timeout", "prizeWheelEngine", 20002);
}

void HUDManager::showWonPrize(bool entered)
{
    if (entered) {
        log("\n\n----------\n  Processing Big Prize Wheel for: %s\n----------\n\n", m_prizeCode.c_str());
        logEvent("Won: " + m_prizeCode);
        if (!showPrizePopup(GP_PW_Won::create("HUD", kMiddle, m_prizeCode))) // Won all the same.
            PlatformLink::alertTheMothership("Big Prize Wheel popup missing", "prizeWheelEngine", 20003);
    } else if (!m_isPrizePopupOpen) {
        if (!m_specialContinue)
            logEvent("Forfeit on Rules");
        m_prizeWheelState.setNext(m_specialContinue ? Shipping : Done);
    }
}

void HUDManager::askForAddress(bool entered)
{
    if (entered) {
        showPrizePopup(GP_PW_Shipping::create("HUD", kMiddle));
    } else if (!m_isPrizePopupOpen) {
        if (!m_specialContinue)
            logEvent("Forfeit on Shipping");
        m_prizeWheelState.setNext(m_specialContinue ? Email : Done);
    }
}

void HUDManager::orderPrize(bool entered)
{
    if (entered) {
        const auto config = GameApplication::getPrizeWheelConfig();
        return PlatformLink::prizeWheelEmail(config->getString("prizeData." + m_prizeCode + ".name"), m_prizeCode,
            config->getString("shipHandlerEmail"));
    }
    if (DataManager::getInstance()->getFlag(kOrderFlag) != 0)
        m_prizeWheelState.setNext(ThankYou);
}

void HUDManager::thankForPrize()
{
    if (m_prizeCode.empty() || DataManager::getInstance()->getFlag(kOrderFlag) != 1)
        return showPlaque("panel_prize_error.csb");
    showThankYou();
    logEvent("Done");
}

void HUDManager::showThankYou() { showPlaque("panel_prize_thankyou.csb"); }

void HUDManager::showPlaque(const std::string& file)
{
    showPrizePopup(GP_GenericPopup::create("CoinStore", kMiddle, file));
}
