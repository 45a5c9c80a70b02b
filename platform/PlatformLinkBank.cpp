#include "platform/PlatformLink.h"

#include <cstdlib>

#include "bank/ZIDManager.h"
#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/PlayerWrites.h"
#include "platform/TableCalls.h"
#include "player/DataManager.h"

namespace {
constexpr const char* kTable = "ZID";
constexpr int kZones = 5;

Attribute rowKey(const std::string& uuid, const std::string& slot)
{
    return {"playerKey", cloudText(uuid + "-" + slot)};
}

template <class Type> std::vector<AttributeValue> zoneValues(const std::map<int, Type>& values)
{
    std::vector<AttributeValue> list;
    for (int zone = 0; zone < kZones; ++zone)
        list.push_back(cloudNumber(valueAt(values, zone)));
    return list;
}

void saveBank(const std::string& uuid, const std::string& slot, const Glimmerosa_Live& state, int symbolCount)
{
    std::vector<AttributeValue> symbols;
    for (int symbol = 0; symbol < symbolCount; ++symbol)
        symbols.push_back(cloudFlag(valueAt(state.symbolsFound, symbol)));
    if (writeTableRow(kTable,
            {rowKey(uuid, slot), {"currentMeter", cloudNumber(state.currentMeter)},
                {"totalWager", cloudNumber(state.totalWager)},
                {"lastPlayTime", cloudText(PlatformLink::getISO8601DateStampString())},
                {"spins", cloudNumber(state.spins)}, {"Z", cloudNumber(state.Z)}, {"floor", cloudNumber(state.floor)},
                {"currentZone", cloudNumber(state.currentZone)},
                {"meterValues", cloudList(zoneValues(state.meterValues))},
                {"spinCounts", cloudList(zoneValues(state.spinCounts))}, {"symbolsFound", cloudList(symbols)}},
            failedTableCall("operator()", 10128, "Unable to save ZID data.")))
        log(LogLevel::Debug, "PlatformLink", "Saved ZID Live data for: %s", slot.c_str());
}

void saveWin(const std::string& uuid, const std::string& slot, const Glimmerosa_Live& state)
{
    if (writeTableRow(kTable,
            {rowKey(uuid, slot), {"spins", cloudNumber(state.spins)}, {"totalWager", cloudNumber(state.totalWager)},
                {"winAmount", cloudNumber(state.currentMeter)},
                {"winTime", cloudText(PlatformLink::getISO8601DateStampString())}},
            failedTableCall("operator()", 10383, "Unable to save ZID Live data.")))
        log(LogLevel::Debug, "PlatformLink", "Saved ZID Live data for: %s", slot.c_str());
}

double realNumber(const std::string& number) { return std::strtod(number.c_str(), nullptr); }
int smallNumber(const std::string& number) { return static_cast<int>(wholeNumber(number)); }

bool isWhole(const CloudRow& row)
{
    const auto hasZones = [&](const char* list) { return valueAt(row, list).list.size() >= size_t {kZones}; };
    return row.contains("currentMeter") && hasZones("meterValues") && hasZones("spinCounts");
}

Glimmerosa_Live readBank(const CloudRow& row, int symbolCount)
{
    const auto number = [&row](const char* name) {
        const std::string text = valueAt(row, name).number;
        log(LogLevel::Debug, "PlatformLink", "ZID Data: %s: [%s]", name, text.c_str());
        return text;
    };
    const auto numberInList = [&row](const char* name, int index) {
        const std::string text = valueAt(row, name).list[static_cast<size_t>(index)].number;
        log(LogLevel::Debug, "PlatformLink", "ZID Data: %s[%d]: [%s]", name, index, text.c_str());
        return text;
    };
    Glimmerosa_Live state;
    state.Z = realNumber(number("Z"));
    state.currentMeter = realNumber(number("currentMeter"));
    state.currentZone = smallNumber(number("currentZone"));
    state.floor = realNumber(number("floor"));
    state.spins = smallNumber(number("spins"));
    state.totalWager = wholeNumber(number("totalWager"));
    for (int zone = 0; zone < kZones; ++zone) {
        state.meterValues[zone] = realNumber(numberInList("meterValues", zone));
        state.spinCounts[zone] = smallNumber(numberInList("spinCounts", zone));
    }
    const auto found = valueAt(row, "symbolsFound").list;
    for (int symbol = 0; symbol < symbolCount; ++symbol) {
        const auto place = static_cast<size_t>(symbol);
        state.symbolsFound[symbol] = place < found.size() && found[place].flag;
    }
    return state;
}

// Until the next bank is saved, a won one's row holds only the win.
Glimmerosa_Live readWonBank(const CloudRow& row, int symbolCount)
{
    Glimmerosa_Live state {.currentMeter = realNumber(valueAt(row, "winAmount").number),
        .spins = smallNumber(valueAt(row, "spins").number),
        .totalWager = wholeNumber(valueAt(row, "totalWager").number)};
    for (int symbol = 0; symbol < symbolCount; ++symbol)
        state.symbolsFound[symbol] = true;
    return state;
}

int symbolCountOf(const std::string& slot)
{
    return static_cast<int>(DataManager::getInstance()->getZIDData(slot).symbols.size());
}
}

void PlatformLink::saveZIDData(const std::string& slot, const Glimmerosa_Live& state)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    PlayerWrites::get().add(uuid, [=, count = symbolCountOf(slot)] { saveBank(uuid, slot, state, count); });
}

void PlatformLink::saveZIDWin(const std::string& slot, const Glimmerosa_Live& state)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    PlayerWrites::get().add(uuid, [=] { saveWin(uuid, slot, state); });
}

void PlatformLink::loadZIDData(const std::string& slot)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    startThread("loadZIDData", [=, symbolCount = symbolCountOf(slot)] {
        PlayerWrites::get().waitUntilWritten(uuid);
        const auto row = readTableRow(
            kTable, rowKey(uuid, slot), failedTableCall("operator()", 10297, "Unable to load ZID Live data."));
        if (!row)
            return;
        const bool isWon = row->contains("winAmount");
        if (!isWon && !isWhole(*row)) // The bank goes on as it was started.
            return post([=] {
                if (DataManager::getInstance()->isCurrentPlayer(uuid))
                    ZIDManager::getInstance()->keepStartedBank(slot);
            });
        post([=, state = isWon ? readWonBank(*row, symbolCount) : readBank(*row, symbolCount)] {
            if (!DataManager::getInstance()->isCurrentPlayer(uuid))
                return;
            ZIDManager::getInstance()->receivedZIDLiveData(state, slot);
            log(LogLevel::Debug, "PlatformLink", "Loaded ZID data for %s", slot.c_str());
        });
    });
}
