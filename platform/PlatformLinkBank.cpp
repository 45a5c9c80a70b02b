#include "platform/PlatformLink.h"

#include <cstdlib>

#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/PlayerWrites.h"
#include "platform/TableCalls.h"
#include "player/DataManager.h"
#include "shell/MapValue.h"
#include "store/ZIDManager.h"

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

double realNumber(const CloudValue& value) { return std::strtod(value.number.c_str(), nullptr); }
int smallNumber(const CloudValue& value) { return static_cast<int>(wholeNumber(value.number)); }

Glimmerosa_Live readBank(const CloudRow& row)
{
    Glimmerosa_Live state;
    state.currentMeter = realNumber(valueAt(row, "currentMeter"));
    state.spins = smallNumber(valueAt(row, "spins"));
    state.totalWager = wholeNumber(valueAt(row, "totalWager").number);
    state.currentZone = smallNumber(valueAt(row, "currentZone"));
    state.Z = realNumber(valueAt(row, "Z"));
    state.floor = realNumber(valueAt(row, "floor"));
    int index = 0;
    for (const CloudValue& value : valueAt(row, "meterValues").list)
        state.meterValues[index++] = realNumber(value);
    index = 0;
    for (const CloudValue& value : valueAt(row, "spinCounts").list)
        state.spinCounts[index++] = smallNumber(value);
    index = 0;
    for (const CloudValue& value : valueAt(row, "symbolsFound").list)
        state.symbolsFound[index++] = value.flag;
    return state;
}
}

void PlatformLink::saveZIDData(const std::string& slot, const Glimmerosa_Live& state)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    const auto symbolCount = static_cast<int>(DataManager::getInstance()->getZIDData(slot).symbols.size());
    PlayerWrites::get().add(uuid, [=] { saveBank(uuid, slot, state, symbolCount); });
}

void PlatformLink::saveZIDWin(const std::string& slot, const Glimmerosa_Live& state)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    PlayerWrites::get().add(uuid, [=] { saveWin(uuid, slot, state); });
}

void PlatformLink::loadZIDData(const std::string& slot)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    startThread("loadZIDData", [=] {
        PlayerWrites::get().waitUntilWritten(uuid);
        const auto row = readTableRow(
            kTable, rowKey(uuid, slot), failedTableCall("operator()", 10297, "Unable to load ZID Live data."));
        if (!row || row->empty())
            return; // The bank goes on as it was started.
        post([=, state = readBank(*row)] {
            if (!DataManager::getInstance()->isCurrentPlayer(uuid))
                return;
            ZIDManager::getInstance()->getZIDLiveData(slot) = state;
            log(LogLevel::Debug, "PlatformLink", "Loaded ZID data for %s", slot.c_str());
        });
    });
}
