#include "store/ZIDManager.h"

#include <algorithm>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "rules/Window.h"
#include "shell/ConfigManager.h"
#include "shell/GameApplication.h"

namespace {
constexpr int kPriority = -1;
constexpr float kSaveSeconds = 10;

int countVisible(SymbolName base, const SymbolNames& window, int rows, int reels)
{
    int count = 0;
    for (int position = 0; position < rows * reels; ++position)
        count += window[windowIndex(position, rows)].base() == base;
    return count;
}
}

ZIDManager* ZIDManager::getInstance()
{
    static ZIDManager manager;
    return &manager;
}

void ZIDManager::initPlayer()
{
    DataManager& data = *DataManager::getInstance();
    if (data.isCurrentPlayer(m_player)) // A new start of the same player: the loads wait for these saves.
        for (const auto& [slot, bank] : m_banks)
            if (bank.needsSave && !isWon(slot))
                PlatformLink::saveZIDData(slot, bank);
    m_player = data.getPlayerUUID();
    m_banks.clear();
    for (const std::string& slot : GameApplication::getConfigManager()->getKeys("ZID"))
        loadData(slot);
    m_state.resetToState(static_cast<uint32_t>(ZIDState::Start));
    if (!std::exchange(m_isScheduled, true))
        Scheduler::get().add([](float seconds) { getInstance()->update(seconds); }, kPriority);
}

void ZIDManager::loadData(const std::string& slot)
{
    getZIDLiveData(slot);
    log("ZIDManager loading data for: %s", slot.c_str());
    PlatformLink::loadZIDData(slot);
}

void ZIDManager::update(float) { stateEngine(); }

void ZIDManager::stateEngine()
{
    struct Step {
        bool (ZIDManager::*handler)(bool);
        ZIDState next;
    };
    using State = ZIDState;
    static constexpr Step kSteps[] = {
        {nullptr, State::Init},
        {&ZIDManager::state_zid_init, State::RequestLoad},
        {&ZIDManager::state_zid_request_load, State::WaitLoad},
        {&ZIDManager::state_zid_wait_load, State::Idle},
        {&ZIDManager::state_zid_idle, State::Idle},
        {&ZIDManager::state_zid_check_queue, State::PushQueue},
        {&ZIDManager::state_zid_push_queue, State::ConfirmQueue},
        {&ZIDManager::state_zid_confirm_queue, State::Idle},
        {&ZIDManager::state_zid_test, State::Idle},
    };
    const uint32_t state = m_state.next();
    if (m_state.stateChanged())
        log("ZID state changed: %lu", static_cast<unsigned long>(state));
    if (state < std::size(kSteps)
        && (!kSteps[state].handler || !(this->*kSteps[state].handler)(m_state.stateChanged())))
        m_state.setNext(static_cast<uint32_t>(kSteps[state].next));
}

bool ZIDManager::state_zid_idle(bool entered)
{
    if (!entered && !m_saveTimer.waitFor(kSaveSeconds))
        return true;
    m_saveTimer.mark();
    if (entered || !DataManager::getInstance()->isCurrentPlayer(m_player)) // The next player's are on their way.
        return true;
    for (const auto& [slot, bank] : m_banks)
        if (bank.needsSave && !isWon(slot)) // The cloud keeps the win until it is paid.
            saveData(slot);
    return true;
}

void ZIDManager::saveData(const std::string& slot)
{
    Glimmerosa_Live& bank = getZIDLiveData(slot);
    bank.needsSave = false;
    PlatformLink::saveZIDData(slot, bank);
}

int ZIDManager::checkForWinner(const std::string& slot, int64_t wager, const SymbolNames& window, int rows, int reels)
{
    const Glimmerosa settings = DataManager::getInstance()->getZIDData(slot);
    if (wager < settings.thresholdWager)
        return -1;
    const auto& found = getZIDLiveData(slot).symbolsFound;
    for (int symbol = 0; symbol < static_cast<int>(settings.symbols.size()); ++symbol) {
        if (!valueAt(found, symbol)
            && countVisible(settings.symbols[symbol], window, rows, reels) >= settings.hitCountRequired) {
            addWin(slot, symbol);
            return symbol;
        }
    }
    return -1;
}

void ZIDManager::addWin(const std::string& slot, int symbol)
{
    Glimmerosa_Live& bank = getZIDLiveData(slot);
    bank.symbolsFound[symbol] = true;
    if (bank.currentZone == 0) { // From the next spin on the meter sinks.
        bank.currentZone = 1;
        bank.spinCounts[0] = bank.spins;
        bank.meterValues[0] = bank.currentMeter;
    }
    bank.needsSave = true;
    bank.needsDisplay = true;
    if (!isWon(slot))
        return;
    PlatformLink::saveZIDWin(slot, bank);
    awardWinner(slot);
}

void ZIDManager::awardWinner(const std::string& slot)
{
    HUDManager::getInstance()->queuePopup(HUDTabBankWin, slot, "");
}

Glimmerosa_Live& ZIDManager::getZIDLiveData(const std::string& slot)
{
    const auto [bank, isNew] = m_banks.try_emplace(slot);
    if (isNew)
        bank->second.currentMeter = DataManager::getInstance()->getZIDData(slot).startAward;
    return bank->second;
}

void ZIDManager::receivedZIDLiveData(const Glimmerosa_Live& state, const std::string& slot)
{
    log("receivedZIDLiveData for slot: %s", slot.c_str());
    Glimmerosa_Live& bank = getZIDLiveData(slot);
    bank = state;
    bank.needsDisplay = true;
    if (isWon(slot)) // Won, but the game ended before it was paid.
        awardWinner(slot);
}

void ZIDManager::reset(const std::string& slot)
{
    getZIDLiveData(slot)
        = {.needsDisplay = true, .currentMeter = DataManager::getInstance()->getZIDData(slot).startAward};
    saveData(slot);
}

int ZIDManager::countSymbolsFound(const std::string& slot)
{
    return static_cast<int>(
        std::ranges::count_if(getZIDLiveData(slot).symbolsFound, [](const auto& symbol) { return symbol.second; }));
}

bool ZIDManager::isWon(const std::string& slot)
{
    const size_t wanted = DataManager::getInstance()->getZIDData(slot).symbols.size();
    return wanted > 0 && static_cast<size_t>(countSymbolsFound(slot)) >= wanted;
}
