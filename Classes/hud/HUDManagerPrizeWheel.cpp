// The big prize wheel: an earned spin, the wheel, and a real prize on its way to the player.
#include "hud/HUDManager.h"

#include "base/ConfigManager.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "hud/ScreenCover.h"
#include "minigames/SAB_Wheel.h"
#include "platform/PlatformLink.h"
#include "platform/UnconfirmedFile.h"
#include "player/DataManager.h"
#include "popups/GP_GenericPopup.h"
#include "prizes/GP_PW_Earned.h"
#include "prizes/GP_PW_Shipping.h"
#include "prizes/GP_PW_Won.h"
#include "prizes/PrizeOrder.h"
#include "shell/GameApplication.h"

namespace {
constexpr Vec2 kMiddle {960, 540};
constexpr int kWheelZ = 100;
constexpr float kDrawSeconds = 10; // After that somebody is told.

// What a player still has of the wheel, each with one of these words.
constexpr const char* kPrizes = "prizes";
constexpr const char* kSpin = "spin"; // Until its stop is drawn.
constexpr const char* kDraw = "draw"; // A prize, but the cloud hasn't told which.
constexpr const char* kOrder = "order"; // And the prize's code, until the order leaves.

// Where the wheel stands. Scene and HUD may be gone when the cloud answers.
std::string s_player;
UnconfirmedFile::Entry s_prize; // As it is kept, empty when it is over.
bool s_isAsking = false; // The cloud, which must not draw or send one prize twice.

void changePrize(const UnconfirmedFile::Entry& prize)
{
    UnconfirmedFile& file = UnconfirmedFile::get();
    file.removeEntry(s_player, kPrizes, s_prize);
    if (!prize.empty())
        file.addEntry(s_player, kPrizes, prize);
    s_prize = prize;
}

void logEvent(const std::string& detail) { PlatformLink::logPlayerEvent("BigPrizeWheel", detail); }

void keepStop(WheelSegmentType stop) // Coins and bells are his already.
{
    logEvent("Spin");
    changePrize(stop == WheelSegmentType::Prize ? UnconfirmedFile::Entry {kDraw} : UnconfirmedFile::Entry {});
}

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

void giveUpPrize(const char* event)
{
    logEvent(event);
    changePrize({});
}
}

void HUDManager::keepPrizeSpin()
{
    UnconfirmedFile::get().addEntry(DataManager::getInstance()->getPlayerUUID(), kPrizes, {kSpin});
}

bool HUDManager::isPrizeWaiting()
{
    return !UnconfirmedFile::get().entries(DataManager::getInstance()->getPlayerUUID(), kPrizes).empty();
}

void HUDManager::initPrizeWheelEngine(const std::shared_ptr<Node>& parent) { startPrizeWheel(parent, {kSpin}); }

void HUDManager::startPrizeWheel(const std::shared_ptr<Node>& parent, const std::vector<std::string>& prize)
{
    m_prizeWheelParent = parent;
    m_isPrizePopupOpen = false;
    m_prizeWheelState.resetToState(s_isAsking ? Done : Init); // It waits for a lobby while another is asked for.
    if (s_isAsking)
        return;
    s_player = DataManager::getInstance()->getPlayerUUID();
    s_prize = prize;
}

void HUDManager::resumePrizeWheel()
{
    const auto config = GameApplication::getPrizeWheelConfig();
    if (!m_isLobby || !m_isPrizeDue || m_runsPrizeWheel || s_isAsking || !config || !config->hasTarget("prizeData"))
        return;
    const auto prizes = UnconfirmedFile::get().entries(DataManager::getInstance()->getPlayerUUID(), kPrizes);
    if (prizes.empty() || prizes.front().empty())
        return;
    startPrizeWheel(getModalLayer(), prizes.front());
    changePrize(s_prize); // Behind the others: one that is refused holds up none.
    m_runsPrizeWheel = true;
}

bool HUDManager::showsPrizeWheel() const
{
    const auto parent = m_prizeWheelParent.lock();
    return parent && parent->parent() == Director::get().shownScene();
}

bool HUDManager::prizeWheelEngine()
{
    if (!showsPrizeWheel())
        return true; // The player is leaving. What he has comes again.
    if (leavesSceneFree(m_prizeWheelState.current()) && ScreenCover::isAnyOpen())
        return true; // What comes next would lie over it, or under it.
    m_prizeWheelState.next();
    const bool entered = m_prizeWheelState.stateChanged();
    switch (m_prizeWheelState.current()) {
    case Init:
        m_prizeWheel = nullptr;
        m_specialContinue = true;
        m_isPrizeRetry = s_prize.front() == kDraw;
        m_prizeWheelState.setNext(m_isPrizeRetry ? GetPrize : s_prize.front() == kOrder ? Won : EarnedPopup);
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
    case Spin: spinPrizeWheel(); return true;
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
    default:
        m_isPrizeDue = s_prize.empty(); // Else it was refused, and waits for the next lobby.
        return entered;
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
                     .analyticsItem = "PrizeWheel",
                     .onDrawn = keepStop})
                                  : nullptr;
    if (wheel)
        wheel->RunBonus(parent, {960, 525}, kWheelZ);
    else if (m_runsPrizeWheel) // The error scene would end every visit to the lobby.
        log(LogLevel::Error, "", "a prize wheel that the player has can't be loaded");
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

void HUDManager::spinPrizeWheel()
{
    if (!m_prizeWheel)
        return m_prizeWheelState.setNext(Done);
    if (!m_prizeWheel->IsBonusDone())
        return;
    const bool isPrize = m_prizeWheel->getWinType() == WheelSegmentType::Prize;
    std::exchange(m_prizeWheel, nullptr)->EndBonus();
    m_prizeWheelState.setNext(isPrize ? GetPrize : Done);
}

void HUDManager::askForPrize() const
{
    s_isAsking = true;
    PlatformLink::getRandomPrize("PrizeWheel", "Prizes", m_isPrizeRetry);
}

void HUDManager::drawPrize(bool entered)
{
    if (entered) {
        log("\n\nPrize Wheel hit prize\n\n");
        m_hasReportedTimeout = false;
        m_prizeWheelTimer.mark();
        return askForPrize();
    }
    const bool hasPrize = s_prize.front() == kOrder;
    if (!s_isAsking && (hasPrize || m_isPrizeRetry || m_hasReportedTimeout))
        return m_prizeWheelState.setNext(hasPrize ? Won : m_isPrizeRetry ? Done : ThankYou);
    if (m_hasReportedTimeout || !m_prizeWheelTimer.waitFor(kDrawSeconds))
        return;
    m_hasReportedTimeout = true;
    log(LogLevel::Warning, "", "Prize Wheel Timeout, trying again.");
    PlatformLink::alertTheMothership("Big Prize Wheel timeout", "prizeWheelEngine", 20002);
    if (!s_isAsking) // A second request beside the first would take a second prize out of the stock.
        askForPrize();
}

void HUDManager::setSpecialPrize(const std::string& prize)
{
    s_isAsking = false;
    if (prize.empty())
        return;
    changePrize({kOrder, prize});
    if (DataManager::getInstance()->isCurrentPlayer(s_player)) // Whom the event names.
        logEvent("Won: " + prize); // Once, however often it is shown until it is ordered.
}

void HUDManager::showWonPrize(bool entered)
{
    if (entered) {
        const std::string& code = s_prize.back();
        log("\n\n----------\n  Processing Big Prize Wheel for: %s\n----------\n\n", code.c_str());
        if (!showPrizePopup(GP_PW_Won::create("HUD", kMiddle, code))) // Won all the same.
            PlatformLink::alertTheMothership("Big Prize Wheel popup missing", "prizeWheelEngine", 20003);
    } else if (!m_isPrizePopupOpen) {
        if (!m_specialContinue)
            giveUpPrize("Forfeit on Rules");
        m_prizeWheelState.setNext(m_specialContinue ? Shipping : Done);
    }
}

void HUDManager::askForAddress(bool entered)
{
    if (entered) {
        if (!showPrizePopup(GP_PW_Shipping::create("HUD", kMiddle)))
            m_prizeWheelState.setNext(Done); // Without an address it would get lost.
    } else if (!m_isPrizePopupOpen) {
        if (!m_specialContinue)
            giveUpPrize("Forfeit on Shipping");
        m_prizeWheelState.setNext(m_specialContinue ? Email : Done);
    }
}

void HUDManager::orderPrize(bool entered)
{
    if (entered) {
        const auto config = GameApplication::getPrizeWheelConfig();
        const std::string& code = s_prize.back();
        // Before it is sent: if nobody hears the answer, it counts as ordered.
        UnconfirmedFile::get().removeEntry(s_player, kPrizes, s_prize);
        s_isAsking = true;
        return PlatformLink::prizeWheelEmail(
            config->getString("prizeData." + code + ".name"), code, config->getString("shipHandlerEmail"));
    }
    if (!s_isAsking)
        m_prizeWheelState.setNext(ThankYou);
}

void HUDManager::setPrizeOrdered(bool isOrdered)
{
    s_isAsking = false;
    if (!isOrdered)
        return UnconfirmedFile::get().addEntry(s_player, kPrizes, s_prize);
    s_prize.clear();
    if (!showsPrizeWheel() && DataManager::getInstance()->isCurrentPlayer(s_player))
        PrizeOrder::showResult(true); // He has gone on playing.
}

void HUDManager::thankForPrize()
{
    if (!s_prize.empty())
        return showPlaque("panel_prize_later.csb");
    showThankYou();
    logEvent("Done");
}

void HUDManager::showThankYou() { showPlaque("panel_prize_thankyou.csb"); }

void HUDManager::showPlaque(const std::string& file)
{
    showPrizePopup(GP_GenericPopup::create("CoinStore", kMiddle, file));
}
