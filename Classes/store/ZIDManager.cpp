#include "store/ZIDManager.h"

#include <algorithm>

#include "base/MapValue.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "rules/Window.h"
#include "shell/ConfigManager.h"
#include "shell/GameApplication.h"

namespace {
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
    m_banks.clear();
    for (const std::string& slot : GameApplication::getConfigManager()->getKeys("ZID"))
        PlatformLink::loadZIDData(slot);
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
    if (bank.currentZone == 0) { // From here on the meter sinks.
        bank.currentZone = 1;
        bank.spinCounts[0] = bank.spins;
        bank.meterValues[0] = bank.currentMeter;
    }
    bank.needsSave = true;
    bank.needsDisplay = true;
}

Glimmerosa_Live& ZIDManager::getZIDLiveData(const std::string& slot)
{
    const auto [bank, isNew] = m_banks.try_emplace(slot);
    if (isNew)
        bank->second.currentMeter = DataManager::getInstance()->getZIDData(slot).startAward;
    return bank->second;
}

void ZIDManager::reset(const std::string& slot)
{
    Glimmerosa_Live& bank = getZIDLiveData(slot);
    bank = {.needsDisplay = true, .currentMeter = DataManager::getInstance()->getZIDData(slot).startAward};
    PlatformLink::saveZIDData(slot, bank);
}

int ZIDManager::countSymbolsFound(const std::string& slot)
{
    return static_cast<int>(
        std::ranges::count_if(getZIDLiveData(slot).symbolsFound, [](const auto& symbol) { return symbol.second; }));
}
