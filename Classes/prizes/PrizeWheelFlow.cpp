#include "prizes/PrizeWheelFlow.h"

#include "base/ConfigManager.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "hud/ScreenCover.h"
#include "minigames/SAB_Wheel.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "popups/GP_GenericPopup.h"
#include "prizes/GP_PW_Earned.h"
#include "prizes/GP_PW_Shipping.h"
#include "prizes/GP_PW_Won.h"
#include "prizes/PrizeOrder.h"
#include "shell/GameApplication.h"
#include "vip/VIPPopups.h"

namespace {
constexpr Vec2 kMiddle {960, 540};
constexpr int kWheelZ = 100;
constexpr float kPauseSeconds = 0.3f;
constexpr float kDrawSeconds = 10; // After that somebody is told.

// What a player still has of the wheel, each with one of these words.
constexpr const char* kPrizes = "prizes";
constexpr const char* kSpin = "spin"; // Until its stop is drawn.
constexpr const char* kDraw = "draw"; // A prize, but the cloud hasn't told which.
constexpr const char* kOrder = "order"; // And the prize's code, until the order leaves.

std::vector<UnconfirmedFile::Entry> waitingPrizes()
{
    return UnconfirmedFile::get().entries(DataManager::getInstance()->getPlayerUUID(), kPrizes);
}

void logEvent(const std::string& detail) { PlatformLink::logPlayerEvent("BigPrizeWheel", detail); }

// Where nothing of the prize's own lies over the scene, so that the player may open something himself.
bool leavesSceneFree(PrizeWheelState state)
{
    return state == PrizeWheelState::Init || state == PrizeWheelState::Pause || state == PrizeWheelState::GetPrize
        || state == PrizeWheelState::Email;
}
}

PrizeWheelFlow& PrizeWheelFlow::get()
{
    static PrizeWheelFlow flow;
    return flow;
}

void PrizeWheelFlow::keepSpin()
{
    UnconfirmedFile::get().addEntry(DataManager::getInstance()->getPlayerUUID(), kPrizes, {kSpin});
}

bool PrizeWheelFlow::isWaiting() { return !waitingPrizes().empty(); }

void PrizeWheelFlow::start(const std::shared_ptr<Node>& parent)
{
    m_isResumed = false;
    start(parent, {kSpin});
}

void PrizeWheelFlow::resume(const std::shared_ptr<Node>& parent)
{
    const bool isUnfinished = m_state != PrizeWheelState::Done || !m_prize.empty(); // Under way, or refused.
    const auto config = GameApplication::getPrizeWheelConfig();
    if (m_isAsking || (isUnfinished && m_parent.lock() == parent) || !config || !config->hasTarget("prizeData"))
        return;
    const auto prizes = waitingPrizes();
    if (prizes.empty() || prizes.front().empty())
        return;
    m_isResumed = true;
    start(parent, prizes.front());
    changePrize(m_prize); // Behind the others: one that is refused holds up none.
}

void PrizeWheelFlow::start(const std::shared_ptr<Node>& parent, const UnconfirmedFile::Entry& prize)
{
    m_parent = parent;
    if (m_isAsking)
        return enter(PrizeWheelState::Done); // It waits for a lobby while another is asked for.
    m_player = DataManager::getInstance()->getPlayerUUID();
    m_prize = prize;
    m_isRetry = prize.front() == kDraw;
    m_isContinuing = true;
    enter(PrizeWheelState::Init);
}

bool PrizeWheelFlow::update()
{
    if (!isShown())
        return true; // The player is leaving. What he has comes again.
    if (m_state == PrizeWheelState::Done)
        return false;
    if (leavesSceneFree(m_state) && ScreenCover::isAnyOpen())
        return true; // What comes next would lie over it, or under it.
    if (m_next)
        enter(*m_next);
    else
        step();
    return true;
}

void PrizeWheelFlow::enter(PrizeWheelState state)
{
    log(LogLevel::Debug, "", "prize wheel: state %d", static_cast<int>(state));
    m_state = state;
    m_next = std::nullopt;
    m_timer.mark();
    switch (state) {
    case PrizeWheelState::Init:
    case PrizeWheelState::Pause:
    case PrizeWheelState::Spin:
    case PrizeWheelState::Done: return;
    case PrizeWheelState::EarnedPopup: showPopup(GP_PW_Earned::create("HUD", kMiddle)); return;
    case PrizeWheelState::ShowWheel: m_wheel = showWheel(m_parent.lock()); return;
    case PrizeWheelState::GetPrize:
        log("\n\nPrize Wheel hit prize\n\n");
        m_hasReportedTimeout = false;
        return askForPrize();
    case PrizeWheelState::Won: return showPrize();
    case PrizeWheelState::Shipping:
        if (!showPopup(GP_PW_Shipping::create("HUD", kMiddle)))
            m_next = PrizeWheelState::Done; // Without an address it would get lost.
        return;
    case PrizeWheelState::Email: return orderPrize();
    case PrizeWheelState::ThankYou: return thank();
    }
}

void PrizeWheelFlow::step()
{
    const auto goOnWhen = [this](bool isReady, PrizeWheelState next) {
        if (isReady)
            m_next = next;
    };
    switch (m_state) {
    case PrizeWheelState::Init:
        m_next = m_isRetry              ? PrizeWheelState::GetPrize
            : m_prize.front() == kOrder ? PrizeWheelState::Won
                                        : PrizeWheelState::EarnedPopup;
        return;
    case PrizeWheelState::EarnedPopup: return goOnWhen(!isPopupOpen(), PrizeWheelState::Pause);
    case PrizeWheelState::Pause: return goOnWhen(m_timer.waitFor(kPauseSeconds), PrizeWheelState::ShowWheel);
    case PrizeWheelState::ShowWheel: m_next = PrizeWheelState::Spin; return;
    case PrizeWheelState::Spin: return waitForWheel();
    case PrizeWheelState::GetPrize: return waitForPrize();
    case PrizeWheelState::Won: return waitForConsent("Forfeit on Rules", PrizeWheelState::Shipping);
    case PrizeWheelState::Shipping: return waitForConsent("Forfeit on Shipping", PrizeWheelState::Email);
    case PrizeWheelState::Email: return goOnWhen(!m_isAsking, PrizeWheelState::ThankYou);
    case PrizeWheelState::ThankYou: return goOnWhen(!isPopupOpen(), PrizeWheelState::Done);
    case PrizeWheelState::Done: return;
    }
}

std::shared_ptr<SAB_Wheel> PrizeWheelFlow::showWheel(const std::shared_ptr<Node>& parent) const
{
    GameApplication::purgeTextures();
    const auto config = GameApplication::getPrizeWheelConfig();
    auto wheel = config && parent ? SAB_Wheel::create({.config = config,
                     .dataSection = "prizeWheelData",
                     .wheelName = "MainWheel",
                     .analyticsCategory = "Wheel",
                     .analyticsItem = "PrizeWheel",
                     .onDrawn = [](WheelSegmentType stop) { get().keepStop(stop); }})
                                  : nullptr;
    if (wheel)
        wheel->RunBonus(parent, {960, 525}, kWheelZ);
    else if (m_isResumed) // The error scene would end every visit to the lobby.
        log(LogLevel::Error, "", "a prize wheel that the player has can't be loaded");
    else
        GameApplication::showFatalError("showPrizeWheel", 20001, "Configuration error, unable to load Prize Wheel", "");
    return wheel;
}

void PrizeWheelFlow::keepStop(WheelSegmentType stop) // Coins and bells are his already.
{
    logEvent("Spin");
    changePrize(stop == WheelSegmentType::Prize ? UnconfirmedFile::Entry {kDraw} : UnconfirmedFile::Entry {});
}

void PrizeWheelFlow::waitForWheel()
{
    const auto wheel = m_wheel.lock();
    if (wheel && !wheel->IsBonusDone())
        return;
    const bool isPrize = wheel && wheel->getWinType() == WheelSegmentType::Prize;
    m_next = isPrize ? PrizeWheelState::GetPrize : PrizeWheelState::Done;
    if (wheel)
        wheel->EndBonus();
}

void PrizeWheelFlow::askForPrize()
{
    m_isAsking = true;
    PlatformLink::getRandomPrize("PrizeWheel", "Prizes", m_isRetry);
}

void PrizeWheelFlow::waitForPrize()
{
    if (m_prize.front() == kOrder)
        m_next = PrizeWheelState::Won;
    else if (!m_isAsking && (m_isRetry || m_hasReportedTimeout))
        m_next = m_isRetry ? PrizeWheelState::Done : PrizeWheelState::ThankYou;
    if (m_next || m_hasReportedTimeout || !m_timer.waitFor(kDrawSeconds))
        return;
    m_hasReportedTimeout = true;
    log(LogLevel::Warning, "", "Prize Wheel Timeout, trying again.");
    PlatformLink::alertTheMothership("Big Prize Wheel timeout", "prizeWheelEngine", 20002);
    if (!m_isAsking) // A second request beside the first would take a second prize out of the stock.
        askForPrize();
}

void PrizeWheelFlow::setPrize(const std::string& code)
{
    m_isAsking = false;
    if (code.empty())
        return;
    changePrize({kOrder, code});
    if (DataManager::getInstance()->isCurrentPlayer(m_player)) // Whom the event names.
        logEvent("Won: " + code); // Once, however often it is shown until it is ordered.
}

void PrizeWheelFlow::showPrize()
{
    const std::string& code = m_prize.back();
    log("\n\n----------\n  Processing Big Prize Wheel for: %s\n----------\n\n", code.c_str());
    if (!showPopup(GP_PW_Won::create("HUD", kMiddle, code))) // Won all the same.
        PlatformLink::alertTheMothership("Big Prize Wheel popup missing", "prizeWheelEngine", 20003);
}

void PrizeWheelFlow::waitForConsent(const char* forfeitEvent, PrizeWheelState next)
{
    if (isPopupOpen())
        return;
    m_next = m_isContinuing ? next : PrizeWheelState::Done;
    if (m_isContinuing)
        return;
    logEvent(forfeitEvent);
    changePrize({});
}

void PrizeWheelFlow::orderPrize()
{
    const auto config = GameApplication::getPrizeWheelConfig();
    const std::string& code = m_prize.back();
    // Before it is sent: if the app ends before the answer, it counts as ordered.
    UnconfirmedFile::get().removeEntry(m_player, kPrizes, m_prize);
    m_isAsking = true;
    PlatformLink::prizeWheelEmail(
        config->getString("prizeData." + code + ".name"), code, config->getString("shipHandlerEmail"));
}

void PrizeWheelFlow::setOrdered(bool isOrdered)
{
    m_isAsking = false;
    if (!isOrdered) // As far as anybody knows: a lost answer looks like a dead line, and the prize must not get lost.
        return UnconfirmedFile::get().addEntry(m_player, kPrizes, m_prize);
    m_prize.clear();
    if (!isShown() && DataManager::getInstance()->isCurrentPlayer(m_player))
        PrizeOrder::showResult(true); // He has gone on playing.
}

void PrizeWheelFlow::thank()
{
    if (!m_prize.empty()) {
        showPopup(GP_GenericPopup::create("CoinStore", kMiddle, "panel_prize_later.csb"));
        return;
    }
    showThankYou();
    logEvent("Done");
}

void PrizeWheelFlow::showThankYou()
{
    showPopup(GP_GenericPopup::create("CoinStore", kMiddle, "panel_prize_thankyou.csb"));
}

void PrizeWheelFlow::changePrize(const UnconfirmedFile::Entry& prize)
{
    UnconfirmedFile& file = UnconfirmedFile::get();
    file.removeEntry(m_player, kPrizes, m_prize);
    if (!prize.empty())
        file.addEntry(m_player, kPrizes, prize);
    m_prize = prize;
}

bool PrizeWheelFlow::isShown() const
{
    const auto parent = m_parent.lock();
    return parent && parent->parent() == Director::get().shownScene();
}

bool PrizeWheelFlow::isPopupOpen() const
{
    const auto popup = m_popup.lock();
    return popup && popup->isOpen();
}

bool PrizeWheelFlow::showPopup(const std::shared_ptr<GenericPanel>& popup)
{
    m_popup = popup;
    return presentOn(m_parent.lock(), popup);
}
