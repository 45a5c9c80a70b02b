#include "platform/PlatformLink.h"

#include <cstdlib>
#include <utility>

#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/PlayerWrites.h"
#include "platform/TableCalls.h"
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

// Refused writes of players who have signed out, until they are back. For the engine thread.
std::map<std::string, std::vector<std::function<void()>>> s_leftBehind;

void keepCloudValues(const CloudRow& row)
{
    SyncManager& cache = *SyncManager::getInstance();
    for (const auto& [key, value] : row) {
        if (value.number.empty())
            cache.keepStringValueForKey(value.text, key, false);
        else if (value.number.find('.') != std::string::npos)
            cache.keepDoubleValueForKey(std::strtod(value.number.c_str(), nullptr), key, false);
        else
            cache.keepLongValueForKey(wholeNumber(value.number), key, false);
    }
    cache.setInitialized();
}

void sendSyncValue(const std::string& uuid, const Aws::DynamoDB::Model::UpdateItemRequest& request,
    const std::string& key, const syncValue& value)
{
    const bool isSaved = updateTableRow(request, kFailedWrite);
    if (isSaved)
        log(LogLevel::Debug, "PlatformLink", "writeSyncValue success");
    post([=] {
        SyncManager& cache = *SyncManager::getInstance();
        if (!DataManager::getInstance()->isCurrentPlayer(uuid)) {
            if (!isSaved)
                s_leftBehind[uuid].push_back([=] { sendSyncValue(uuid, request, key, value); });
        } else if (isSaved) {
            cache.writeSucceeded(key, value);
        } else {
            cache.writeFailed(key, value);
        }
    });
}

void writeSyncValue(const syncValue& value, const AttributeValue& cloudValue, const std::string& key)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    auto request = rowUpdate("USync", {"PlayerUUID", cloudText(uuid)}, "Set #keyName = :val");
    request.AddExpressionAttributeNames("#keyName", forCloud(key));
    request.AddExpressionAttributeValues(":val", cloudValue);
    PlayerWrites::get().add(uuid, [=] { sendSyncValue(uuid, request, key, value); });
}
}

void PlatformLink::initSyncData(const std::string&)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    for (const auto& write : std::exchange(s_leftBehind[uuid], {}))
        PlayerWrites::get().add(uuid, write);
    SyncManager& cache = *SyncManager::getInstance();
    if (cache.initialized())
        cache.syncNow(); // A restart in the same run: or the row would undo what is not saved yet.
    // Among the writes: older values would come back if one of them landed while the row is on its way.
    PlayerWrites::get().add(uuid, [uuid] {
        const auto row = readTableRow("USync", {"PlayerUUID", cloudText(uuid)}, kFailedRead);
        if (!row)
            return;
        post([uuid, row = *row] {
            if (!DataManager::getInstance()->isCurrentPlayer(uuid))
                return; // The next player's own row is on its way.
            keepCloudValues(row);
            log(LogLevel::Debug, "PlatformLink", "initSyncData: done");
            setDataSynced(true);
        });
    });
}

void PlatformLink::syncDataNow(const std::string&, bool) { SyncManager::getInstance()->syncNow(); }

void PlatformLink::saveSyncIntForKey(int32_t value, const std::string& key, const std::string&)
{
    SyncManager::getInstance()->keepLongValueForKey(value, key, true);
}

void PlatformLink::saveSyncDoubleForKey(double value, const std::string& key, const std::string&)
{
    SyncManager::getInstance()->keepDoubleValueForKey(value, key, true);
}

void PlatformLink::saveSyncStringForKey(const std::string& value, const std::string& key, const std::string&)
{
    SyncManager::getInstance()->keepStringValueForKey(value, key, true);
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

void PlatformLink::writeSyncLongForKey(int64_t value, const std::string& key)
{
    writeSyncValue(syncValue::of(value), cloudNumber(value), key);
}

void PlatformLink::writeSyncDoubleForKey(double value, const std::string& key)
{
    writeSyncValue(syncValue::of(value), cloudNumber(value), key); // The point marks it as a double.
}

void PlatformLink::writeSyncStringForKey(const std::string& value, const std::string& key)
{
    writeSyncValue(syncValue::of(value), cloudText(value), key);
}

bool PlatformLink::isDataSynced() { return GameApplication::isDataSynced(); }
void PlatformLink::setDataSynced(bool synced) { GameApplication::setDataSynced(synced); }
bool PlatformLink::isSyncError() { return GameApplication::syncError(); }
void PlatformLink::setSyncError(bool isError, int code) { GameApplication::setSyncError(isError, code); }
