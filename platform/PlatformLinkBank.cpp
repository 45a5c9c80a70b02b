#include "platform/PlatformLink.h"

#include <cstdlib>

#include "bank/ZIDManager.h"
#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/PlayerWrites.h"
#include "platform/TableCalls.h"
#include "platform/UnconfirmedFile.h"
#include "player/DataManager.h"

namespace {
constexpr const char* kTable = "ZID";
constexpr const char* kSymbols = "symbolsFound";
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

// A bank's row as its found symbols: nobody minds a few spins, but each symbol counts.
std::string prefixOf(const std::string& slot) { return "ZID/" + slot + "/"; }

int64_t bitsOf(const std::map<int, bool>& symbols)
{
    int64_t bits = 0;
    for (const auto& [symbol, isFound] : symbols)
        bits |= int64_t {isFound} << symbol;
    return bits;
}

void setSymbols(const std::string& uuid, const std::string& slot, int64_t bits)
{
    UnconfirmedFile::get().setValue(uuid, prefixOf(slot) + kSymbols, bits);
}

std::map<int, bool> symbolsIn(int64_t bits, int symbolCount)
{
    std::map<int, bool> symbols;
    for (int symbol = 0; symbol < symbolCount; ++symbol)
        symbols[symbol] = (bits >> symbol & 1) != 0;
    return symbols;
}

bool saveBank(const std::string& uuid, const std::string& slot, const Glimmerosa_Live& state,
    const std::map<int, bool>& symbolsFound, bool isRetry)
{
    std::vector<AttributeValue> symbols;
    for (const auto& [symbol, isFound] : symbolsFound)
        symbols.push_back(cloudFlag(isFound));
    const bool isSaved = writeTableRow(kTable,
        {rowKey(uuid, slot), {"currentMeter", cloudNumber(state.currentMeter)},
            {"totalWager", cloudNumber(state.totalWager)},
            {"lastPlayTime", cloudText(PlatformLink::getISO8601DateStampString())}, {"spins", cloudNumber(state.spins)},
            {"Z", cloudNumber(state.Z)}, {"floor", cloudNumber(state.floor)},
            {"currentZone", cloudNumber(state.currentZone)}, {"meterValues", cloudList(zoneValues(state.meterValues))},
            {"spinCounts", cloudList(zoneValues(state.spinCounts))}, {kSymbols, cloudList(symbols)}},
        toldOnce(failedTableCall("operator()", 10128, "Unable to save ZID data."), isRetry));
    if (isSaved)
        log(LogLevel::Debug, "PlatformLink", "Saved ZID Live data for: %s", slot.c_str());
    return isSaved;
}

bool saveWin(const std::string& uuid, const std::string& slot, const Glimmerosa_Live& state, bool isRetry)
{
    const bool isSaved = writeTableRow(kTable,
        {rowKey(uuid, slot), {"spins", cloudNumber(state.spins)}, {"totalWager", cloudNumber(state.totalWager)},
            {"winAmount", cloudNumber(state.currentMeter)},
            {"winTime", cloudText(PlatformLink::getISO8601DateStampString())}},
        toldOnce(failedTableCall("operator()", 10383, "Unable to save ZID Live data."), isRetry));
    if (isSaved)
        log(LogLevel::Debug, "PlatformLink", "Saved ZID Live data for: %s", slot.c_str());
    return isSaved;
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
    const auto found = valueAt(row, kSymbols).list;
    for (int symbol = 0; symbol < symbolCount; ++symbol) {
        const auto place = static_cast<size_t>(symbol);
        state.symbolsFound[symbol] = place < found.size() && found[place].flag;
    }
    return state;
}

// Until the next bank is saved, a won one's row holds only the win.
Glimmerosa_Live readWonBank(const CloudRow& row, int symbolCount)
{
    return {.currentMeter = realNumber(valueAt(row, "winAmount").number),
        .spins = smallNumber(valueAt(row, "spins").number),
        .totalWager = wholeNumber(valueAt(row, "totalWager").number),
        .symbolsFound = symbolsIn(-1, symbolCount)};
}

int symbolCountOf(const std::string& slot)
{
    return static_cast<int>(DataManager::getInstance()->getZIDData(slot).symbols.size());
}

// The bank in the row, if there is one, with what this device knows better.
std::optional<Glimmerosa_Live> compareBank(const std::string& uuid, const std::string& slot, const CloudRow& row)
{
    const int symbolCount = symbolCountOf(slot);
    Glimmerosa_Live bank = ZIDManager::newBank(slot);
    const bool isWon = row.contains("winAmount");
    const bool isStarted = isWon || isWhole(row);
    if (isStarted)
        bank = isWon ? readWonBank(row, symbolCount) : readBank(row, symbolCount);
    const int64_t inRow = bitsOf(bank.symbolsFound);
    const int64_t found = wholeNumber(
        UnconfirmedFile::get()
            .compare(uuid, prefixOf(slot), {{kSymbols, inRow}}, [](const std::string&) { return Merge::Both; })
            .at(kSymbols));
    if (found == inRow)
        return isStarted ? std::optional(bank) : std::nullopt;
    if ((found & inRow) != inRow) // It has been paid since.
        bank = ZIDManager::newBank(slot);
    bank.symbolsFound = symbolsIn(found, symbolCount);
    bank.needsSave = true;
    return bank;
}
}

// Added to those known: the bank itself may still be on its way.
void PlatformLink::keepZIDSymbols(const std::string& slot, const Glimmerosa_Live& state)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    const int64_t known = wholeNumber(UnconfirmedFile::get().value(uuid, prefixOf(slot) + kSymbols));
    setSymbols(uuid, slot, known | bitsOf(state.symbolsFound));
}

void PlatformLink::saveZIDData(const std::string& slot, const Glimmerosa_Live& state)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    setSymbols(uuid, slot, bitsOf(state.symbolsFound));
    PlayerWrites::get().save(uuid, {prefixOf(slot) + kSymbols},
        [=, symbolCount = symbolCountOf(slot)](const PlayerWrites::Values& values, bool isRetry) {
            const int64_t found = wholeNumber(values.begin()->second.value);
            return saveBank(uuid, slot, state, symbolsIn(found, symbolCount), isRetry);
        });
}

void PlatformLink::saveZIDWin(const std::string& slot, const Glimmerosa_Live& state)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    setSymbols(uuid, slot, bitsOf(state.symbolsFound));
    PlayerWrites::get().save(uuid, {prefixOf(slot) + kSymbols},
        [=](const PlayerWrites::Values&, bool isRetry) { return saveWin(uuid, slot, state, isRetry); });
}

void PlatformLink::loadZIDData(const std::string& slot)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    startThread("loadZIDData", [=] {
        const auto pause = PlayerWrites::pause(uuid);
        const auto row = readTableRow(
            kTable, rowKey(uuid, slot), failedTableCall("operator()", 10297, "Unable to load ZID Live data."));
        if (!row)
            return;
        post([uuid, slot, row = *row, pause] {
            if (!DataManager::getInstance()->isCurrentPlayer(uuid))
                return;
            const auto bank = compareBank(uuid, slot, row);
            if (!bank)
                return ZIDManager::getInstance()->keepStartedBank(slot);
            ZIDManager::getInstance()->receivedZIDLiveData(*bank, slot);
            log(LogLevel::Debug, "PlatformLink", "Loaded ZID data for %s", slot.c_str());
        });
    });
}
