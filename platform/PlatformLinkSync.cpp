#include "platform/PlatformLink.h"

#include <cstdlib>

#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/PlayerWrites.h"
#include "platform/TableCalls.h"
#include "platform/UnconfirmedFile.h"
#include "player/DataManager.h"
#include "player/SyncManager.h"
#include "shell/GameApplication.h"

namespace {
const FailureReport kFailedRead = {.headline = "initSyncData call NOT successful",
    .errorName = "DynamoDB error",
    .line = 721,
    .message = "Error, unable to Sync player data.\nPlease check your Internet connection and try again."};
const FailureReport kFailedWrite
    = {.headline = "writeSyncValue call NOT successful (USync)", .errorName = "DynamoDB error"};

constexpr const char* kPrefix = "USync/";

RowValue rowValueOf(const CloudValue& value)
{
    if (value.number.empty())
        return value.text;
    if (value.number.find('.') != std::string::npos)
        return std::strtod(value.number.c_str(), nullptr);
    return wholeNumber(value.number);
}

void keepInCache(const std::string& key, const RowValue& value)
{
    SyncManager& cache = *SyncManager::getInstance();
    if (const auto* number = std::get_if<int64_t>(&value))
        cache.keepLongValueForKey(*number, key, false);
    else if (const auto* real = std::get_if<double>(&value))
        cache.keepDoubleValueForKey(*real, key, false);
    else if (const auto* text = std::get_if<std::string>(&value))
        cache.keepStringValueForKey(*text, key, false);
}

AttributeValue attributeOf(const RowValue& value)
{
    if (const auto* real = std::get_if<double>(&value))
        return cloudNumber(*real); // The point marks it as a double.
    const auto* text = std::get_if<std::string>(&value);
    return text ? cloudText(*text) : cloudNumber(wholeNumber(value));
}

void saveSyncValue(const std::string& uuid, const std::string& key)
{
    PlayerWrites::get().save(uuid, {kPrefix + key}, [=](const PlayerWrites::Values& values, bool) {
        auto request = rowUpdate("USync", {"PlayerUUID", cloudText(uuid)}, "Set #keyName = :val");
        request.AddExpressionAttributeNames("#keyName", forCloud(key));
        request.AddExpressionAttributeValues(":val", attributeOf(values.begin()->second.value));
        const bool isSaved = updateTableRow(request, kFailedWrite);
        if (isSaved)
            log(LogLevel::Debug, "PlatformLink", "writeSyncValue success");
        return isSaved;
    });
}

void writeSyncValue(const RowValue& value, const std::string& key)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    UnconfirmedFile::get().setValue(uuid, kPrefix + key, value);
    saveSyncValue(uuid, key);
}

// What is set before the player's first row is there gives way to it.
void keepUntilSaved(const RowValue& value, const std::string& key)
{
    if (SyncManager::getInstance()->initialized())
        UnconfirmedFile::get().setValue(DataManager::getInstance()->getPlayerUUID(), kPrefix + key, value);
}

void applyRow(const std::string& uuid, const CloudRow& row)
{
    UnconfirmedFile& file = UnconfirmedFile::get();
    UnconfirmedFile::Row values;
    for (const auto& [key, value] : row)
        values[key] = rowValueOf(value);
    for (const auto& [key, value] : file.compare(uuid, kPrefix, values, [](const std::string&) { return Merge::Row; }))
        keepInCache(key, value);
    for (const std::string& key : file.unconfirmed(uuid, kPrefix))
        saveSyncValue(uuid, key);
    SyncManager::getInstance()->setInitialized();
}
}

void PlatformLink::initSyncData(const std::string&)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    startThread("initSyncData", [uuid] {
        const auto pause = PlayerWrites::pause(uuid);
        const auto row = readTableRow("USync", {"PlayerUUID", cloudText(uuid)}, kFailedRead);
        if (!row)
            return;
        post([uuid, row = *row, pause] {
            if (!DataManager::getInstance()->isCurrentPlayer(uuid))
                return; // The next player's own row is on its way.
            applyRow(uuid, row);
            log(LogLevel::Debug, "PlatformLink", "initSyncData: done");
            setDataSynced(true);
        });
    });
}

void PlatformLink::syncDataNow(const std::string&, bool) { SyncManager::getInstance()->syncNow(); }

void PlatformLink::saveSyncIntForKey(int32_t value, const std::string& key, const std::string&)
{
    SyncManager::getInstance()->keepLongValueForKey(value, key, true);
    keepUntilSaved(int64_t {value}, key);
}

void PlatformLink::saveSyncDoubleForKey(double value, const std::string& key, const std::string&)
{
    SyncManager::getInstance()->keepDoubleValueForKey(value, key, true);
    keepUntilSaved(value, key);
}

void PlatformLink::saveSyncStringForKey(const std::string& value, const std::string& key, const std::string&)
{
    SyncManager::getInstance()->keepStringValueForKey(value, key, true);
    keepUntilSaved(value, key);
}

int32_t PlatformLink::getSyncIntForKey(const std::string& key, const std::string&)
{
    SyncManager& cache = *SyncManager::getInstance();
    if (!cache.haveSyncValueForKey(key))
        cache.keepIfMissing(key, syncValue::of(int64_t {getLocalIntForKey(key)}));
    return static_cast<int32_t>(cache.getLongValueForKey(key));
}

double PlatformLink::getSyncDoubleForKey(const std::string& key, const std::string&)
{
    SyncManager& cache = *SyncManager::getInstance();
    if (!cache.haveSyncValueForKey(key))
        cache.keepIfMissing(key, syncValue::of(getLocalDoubleForKey(key)));
    return cache.getDoubleValueForKey(key);
}

std::string PlatformLink::getSyncStringForKey(const std::string& key, const std::string&)
{
    SyncManager& cache = *SyncManager::getInstance();
    if (!cache.haveSyncValueForKey(key))
        cache.keepIfMissing(key, syncValue::of(getLocalStringForKey(key)));
    return cache.getStringValueForKey(key);
}

void PlatformLink::writeSyncLongForKey(int64_t value, const std::string& key) { writeSyncValue(value, key); }
void PlatformLink::writeSyncDoubleForKey(double value, const std::string& key) { writeSyncValue(value, key); }
void PlatformLink::writeSyncStringForKey(const std::string& value, const std::string& key)
{
    writeSyncValue(value, key);
}

bool PlatformLink::isDataSynced() { return GameApplication::isDataSynced(); }
void PlatformLink::setDataSynced(bool synced) { GameApplication::setDataSynced(synced); }
bool PlatformLink::isSyncError() { return GameApplication::syncError(); }
void PlatformLink::setSyncError(bool isError, int code) { GameApplication::setSyncError(isError, code); }
