#include "prizes/PRNManager.h"

#include <cstdio>
#include <utility>

#include "engine/Log.h"
#include "engine/Scheduler.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "popups/GP_Working.h"
#include "prizes/GP_RedeemForm.h"
#include "prizes/PrizeOrder.h"
#include "vip/VIPPopups.h"

namespace {
constexpr const char* kPlayerFlag = "addPrizePlayer"; // Both: 0 while the cloud is asked, 1 done, 2 failed.
constexpr const char* kPrizeFlag = "saveRedeemablePrize";
constexpr int kSucceeded = 1;
constexpr int kFailed = 2;
constexpr float kPopupSeconds = 0.4f;
constexpr float kShortSeconds = 0.1f;

// The one that is under way. Never destroyed: the process may end in the middle.
std::shared_ptr<PRNManager>& current()
{
    static auto* const order = new std::shared_ptr<PRNManager>;
    return *order;
}

void updateCurrent(float)
{
    if (const auto order = current())
        order->update();
}

std::string birthDate(const PrizePlayer& player)
{
    char text[48];
    std::snprintf(
        text, sizeof text, "%4d-%02d-%02d", numberIn(player.year), numberIn(player.month), numberIn(player.day));
    return text;
}
}

PRNManager::PRNManager(Prize prize, PrizePlayer player)
    : m_prize(std::move(prize))
    , m_player(std::move(player))
    , m_uuid(DataManager::getInstance()->getPlayerUUID())
{
    log("PRNManager::PRNManager()");
}

PRNManager::~PRNManager() { log("PRNManager::~PRNManager()"); }

std::shared_ptr<PRNManager> PRNManager::create(const Prize& prize, const PrizePlayer& player)
{
    return std::shared_ptr<PRNManager>(new PRNManager(prize, player));
}

void PRNManager::startOrder()
{
    m_order = PrizeOrder::begin();
    if (!m_order) // Another one is under way.
        return PrizeOrder::showResult(false);
    static bool isScheduled = false;
    if (!std::exchange(isScheduled, true))
        Scheduler::get().add(updateCurrent, 0);
    m_next = PRNState::Init;
    current() = shared_from_this();
    log("PRNManager::startOrder()");
}

void PRNManager::update()
{
    if (!m_next)
        return wait(m_state);
    m_state = *std::exchange(m_next, std::nullopt);
    if (m_state != PRNState::SpendBells && m_state != PRNState::Done
        && !DataManager::getInstance()->isCurrentPlayer(m_uuid))
        m_state = PRNState::Cleanup; // Another player has signed in. What is recorded is still paid.
    m_timer.mark();
    enter(m_state);
}

void PRNManager::enter(PRNState state)
{
    switch (state) {
    case PRNState::Init:
        log("PRNManager: init");
        return dataGood() ? static_cast<void>(m_next = PRNState::Start) : fail();
    case PRNState::Start:
        log("PRNManager: start");
        return HUDManager::getInstance()->lockScreen(); // The next popup would lie over what a quick tap opens.
    case PRNState::Working:
        log("PRNManager: working");
        m_next = PRNState::Profile;
        return showWorking();
    case PRNState::Profile: log("PRNManager: profile"); return saveProfile();
    case PRNState::SpendBells: log("PRNManager: spend bells"); return PrizeOrder::changeBells(m_uuid, -m_prize.cost);
    case PRNState::AddPlayer: log("PRNManager: add player"); return addPlayer();
    case PRNState::SavePrize: log("PRNManager: save prize"); return savePrize();
    case PRNState::ShowThankYou:
        log("PRNManager: show thank you");
        dismissWorking();
        return HUDManager::getInstance()->lockScreen();
    case PRNState::Cleanup:
        log("PRNManager: cleanup");
        m_next = PRNState::Done;
        return dismissWorking();
    case PRNState::Done:
        log("PRNManager: Done");
        current() = nullptr;
        return;
    }
}

void PRNManager::wait(PRNState state)
{
    const auto goOnAfter = [this](float seconds, PRNState next) {
        if (m_timer.waitFor(seconds))
            m_next = next;
        return m_next.has_value();
    };
    switch (state) {
    case PRNState::Start: goOnAfter(kPopupSeconds, PRNState::Working); return;
    case PRNState::Profile: goOnAfter(kShortSeconds, PRNState::AddPlayer); return;
    case PRNState::SpendBells: goOnAfter(kShortSeconds, PRNState::ShowThankYou); return;
    case PRNState::AddPlayer: return waitForFlag(kPlayerFlag, "PRNManager: Fail: addPrizePlayer", PRNState::SavePrize);
    case PRNState::SavePrize:
        return waitForFlag(kPrizeFlag, "PRNManager: Fail: saveRedeemablePrize", PRNState::SpendBells);
    case PRNState::ShowThankYou:
        if (!goOnAfter(kPopupSeconds, PRNState::Cleanup))
            return;
        HUDManager::getInstance()->unlockScreen();
        return PrizeOrder::showResult(true);
    case PRNState::Init:
    case PRNState::Working:
    case PRNState::Cleanup:
    case PRNState::Done: return;
    }
}

void PRNManager::waitForFlag(const char* flag, const char* failure, PRNState next)
{
    const int64_t result = DataManager::getInstance()->getFlag(flag);
    if (result == kSucceeded)
        m_next = next;
    if (result != kFailed)
        return;
    log(LogLevel::Error, "", "%s", failure);
    fail();
}

void PRNManager::fail()
{
    if (DataManager::getInstance()->isCurrentPlayer(m_uuid))
        PrizeOrder::showResult(false);
    m_next = PRNState::Cleanup;
}

bool PRNManager::dataGood() const
{
    const struct {
        const char* name;
        const std::string& text;
    } texts[] = {{"_prizeName", m_prize.name}, {"_prizeID", m_prize.id}, {"_playerFirstName", m_player.firstName},
        {"_playerLastName", m_player.lastName}, {"_playerMonth", m_player.month}, {"_playerDay", m_player.day},
        {"_playerYear", m_player.year}};
    bool isGood = m_prize.cost > 0;
    if (!isGood)
        log(LogLevel::Error, "", "PRNManager::dataGood::Error: Invalid _prizeCost: %d", m_prize.cost);
    for (const auto& [name, text] : texts) {
        if (!text.empty())
            continue;
        log(LogLevel::Error, "", "PRNManager::dataGood::Error: Invalid %s: (%s)", name, text.c_str());
        isGood = false;
    }
    return isGood;
}

void PRNManager::saveProfile() const
{
    DataManager& data = *DataManager::getInstance();
    data.setProfileData("playerFirstName", m_player.firstName, true);
    data.setProfileData("playerLastName", m_player.lastName, true);
    data.setProfileData("playerClub", m_player.clubID, true);
    data.setProfileData("playerMonth", m_player.month, true);
    data.setProfileData("playerDay", m_player.day, true);
    data.setProfileData("playerYear", m_player.year, true);
}

void PRNManager::addPlayer()
{
    DataManager& data = *DataManager::getInstance();
    if (data.getBells() < m_prize.cost) // Fewer than when the form was opened.
        return fail();
    data.setFlag(kPlayerFlag, 0);
    PlatformLink::addPrizePlayer(m_player.firstName, m_player.lastName, m_player.clubID, birthDate(m_player));
}

void PRNManager::savePrize() const
{
    DataManager::getInstance()->setFlag(kPrizeFlag, 0);
    PlatformLink::saveRedeemablePrize(m_prize.id, m_prize.name, m_prize.cost);
    PlatformLink::logPlayerEvent("Prize", "Redeemed " + std::to_string(m_prize.cost) + " bells for " + m_prize.name);
}

void PRNManager::showWorking()
{
    HUDManager::getInstance()->unlockScreen();
    const auto working = GP_Working::create("CoinStore", {960, 540});
    if (presentOn(HUDManager::getInstance()->getModalLayer(), working))
        m_working = working;
}

void PRNManager::dismissWorking()
{
    if (const auto working = std::exchange(m_working, {}).lock())
        working->dismissPanel();
}
