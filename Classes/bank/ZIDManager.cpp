#include "bank/ZIDManager.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "base/StateTable.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "rules/Window.h"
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
    saveChanges(); // A new start of the same player: the loads wait for them.
    m_player = data.getPlayerUUID();
    m_banks.clear();
    m_awaited.clear();
    for (const std::string& slot : GameApplication::getConfigManager()->getKeys("ZID"))
        loadData(slot);
    m_state.resetToState(static_cast<uint32_t>(ZIDState::Start));
    if (!std::exchange(m_isScheduled, true))
        Scheduler::get().add([](float seconds) { getInstance()->update(seconds); }, kPriority);
}

void ZIDManager::loadData(const std::string& slot)
{
    getZIDLiveData(slot);
    m_awaited[slot] = false;
    log("ZIDManager loading data for: %s", slot.c_str());
    PlatformLink::loadZIDData(slot);
}

void ZIDManager::update(float) { stateEngine(); }

void ZIDManager::stateEngine()
{
    using State = ZIDState;
    static constexpr StateRow<ZIDManager, State> kStates[] = {
        {State::Start, &ZIDManager::state_zid_start, State::Init},
        {State::Init, &ZIDManager::state_zid_init, State::RequestLoad},
        {State::RequestLoad, &ZIDManager::state_zid_request_load, State::WaitLoad},
        {State::WaitLoad, &ZIDManager::state_zid_wait_load, State::Idle},
        {State::Idle, &ZIDManager::state_zid_idle, State::Idle},
        {State::CheckQueue, &ZIDManager::state_zid_check_queue, State::PushQueue},
        {State::PushQueue, &ZIDManager::state_zid_push_queue, State::ConfirmQueue},
        {State::ConfirmQueue, &ZIDManager::state_zid_confirm_queue, State::Idle},
        {State::Test, &ZIDManager::state_zid_test, State::Idle},
    };
    const auto* const state = findState(kStates, m_state.next());
    if (m_state.stateChanged())
        log("ZID state changed: %lu", static_cast<unsigned long>(m_state.current()));
    if (state && !(this->*state->handler)(m_state.stateChanged()))
        m_state.setNext(static_cast<uint32_t>(state->next));
}

bool ZIDManager::state_zid_idle(bool entered)
{
    if (!entered && !m_saveTimer.waitFor(kSaveSeconds))
        return true;
    m_saveTimer.mark();
    if (!entered)
        saveChanges();
    return true;
}

void ZIDManager::saveChanges()
{
    if (!DataManager::getInstance()->isCurrentPlayer(m_player)) // The next player's are on their way.
        return;
    for (const auto& [slot, bank] : m_banks)
        if (needsSave(slot))
            saveData(slot);
}

bool ZIDManager::needsSave(const std::string& slot)
{
    const auto awaited = m_awaited.find(slot);
    const bool isCloudNewer = awaited != m_awaited.end() && !awaited->second;
    return getZIDLiveData(slot).needsSave && !isCloudNewer && !isWon(slot); // It keeps a win until that is paid.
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
    PlatformLink::keepZIDSymbols(slot, bank);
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
    const auto bank = m_banks.find(slot);
    return bank != m_banks.end() ? bank->second : m_banks.emplace(slot, newBank(slot)).first->second;
}

Glimmerosa_Live ZIDManager::newBank(const std::string& slot)
{
    return {.needsDisplay = true, .currentMeter = DataManager::getInstance()->getZIDData(slot).startAward};
}

void ZIDManager::receivedZIDLiveData(const Glimmerosa_Live& state, const std::string& slot)
{
    log("receivedZIDLiveData for slot: %s", slot.c_str());
    const auto awaited = m_awaited.extract(slot);
    if (awaited && awaited.mapped())
        return;
    Glimmerosa_Live& bank = getZIDLiveData(slot);
    const Glimmerosa_Live played = awaited ? bank : Glimmerosa_Live {};
    bank = state;
    bank.needsDisplay = true;
    if (isWon(slot)) // Won, but the game ended before it was paid.
        return awardWinner(slot);
    addPlayed(slot, played);
}

// The player may have spun, and found symbols, before the bank came.
void ZIDManager::addPlayed(const std::string& slot, const Glimmerosa_Live& played)
{
    Glimmerosa_Live& bank = getZIDLiveData(slot);
    bank.spins += played.spins;
    bank.totalWager += played.totalWager;
    bank.needsSave |= played.needsSave;
    for (const auto& [symbol, isFound] : played.symbolsFound)
        if (isFound && !valueAt(bank.symbolsFound, symbol))
            addWin(slot, symbol);
}

void ZIDManager::reset(const std::string& slot)
{
    if (const auto awaited = m_awaited.find(slot); awaited != m_awaited.end())
        awaited->second = true;
    getZIDLiveData(slot) = newBank(slot);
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
