#include "platform/PlatformLink.h"

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/PlayerWrites.h"
#include "platform/RowQuery.h"
#include "platform/SignIn.h"
#include "player/DataManager.h"

namespace {
constexpr const char* kTag = "PlatformLink";

const RowQuery kQueryCounters = {.function = "queryCounters",
    .failedCall = {.where = "queryCounters", .line = 7387, .displayMessage = "Unable to load Guest counter data."},
    .unreadableLine = 7338,
    .unreadableMessage = "Unable to parse queryCounters data.",
    .emptyLine = 7376,
    .emptyMessage = "Unable to retrieve Guest counter data."};
const RowQuery kQueryProfileData = {.function = "queryProfileData",
    .failedCall = {.headline = "queryProfileData call NOT successful",
        .errorName = "queryProfileData error",
        .where = "queryProfileData",
        .line = 7524,
        .displayMessage = "Unable to load Guest Profile data."},
    .unreadableLine = 7476,
    .unreadableMessage = "Unable to parse queryProfileData data.",
    .emptyLine = 7513,
    .emptyMessage = "Unable to retrieve data."};
const RowQuery kQueryProfile = {.function = "queryProfile",
    .failedCall = {.where = "queryProfile", .line = 7579, .displayMessage = "Unable to query profile data."},
    .unreadableLine = 7552,
    .unreadableMessage = "Unable to parse queryProfile data."};

// An update of one attribute of the player's row. Names may be left out when the expression spells the name.
JsonValue updatePayload(
    const std::string& uuid, const std::string& expression, const std::string& name, const JsonValue& value)
{
    JsonValue payload = jsonObject(
        {{"UUID", uuid}, {"tablePrefix", PlatformLink::getTablePrefix()}, {"UpdateExpression", expression}});
    if (!name.empty())
        payload.WithObject("ExpressionAttributeNames", jsonObject({{"#keyName", name}}));
    JsonValue values;
    values.WithObject(":val1", value);
    payload.WithObject("ExpressionAttributeValues", values);
    return payload;
}

void keepProfileData(const std::string& uuid, const CloudRow& row)
{
    DataManager& player = *DataManager::getInstance();
    if (!player.isCurrentPlayer(uuid))
        return;
    for (const auto& [name, value] : row) {
        if (!value.number.empty())
            continue;
        log(LogLevel::Debug, kTag, "Extracting value for: %s", name.c_str());
        log(LogLevel::Debug, kTag, "Setting Profile Data: %s", name.c_str());
        player.setProfileData(name, value.text, false);
    }
    player.setProfileReady(true);
}

std::string inMillionths(float value) { return std::to_string(static_cast<int64_t>(value * 1'000'000.0F)); }

using Balance = std::vector<std::pair<const char*, std::string>>; // Counters as the player's row has them.

// Those that the cloud refused to save: newer than its rows. By player; for the engine thread.
std::map<std::string, Balance> s_unsavedBalances;

void sendBalance(const std::string& uuid, const Balance& balance)
{
    const FailureReport failure {.headline = "saveBellData call NOT successful", .errorName = "saveBellData error"};
    JsonValue payload = jsonObject({{"playerUUID", uuid}, {"tablePrefix", PlatformLink::getTablePrefix()}});
    for (const auto& [name, number] : balance)
        payload.WithString(name, forCloud(number));
    const auto reply = callFunction("saveBellData", payload, failure);
    const bool isSaved = reply && reply->functionError.empty();
    if (reply && !isSaved)
        report(failure, reply->functionError);
    post([=] {
        if (isSaved)
            s_unsavedBalances.erase(uuid);
        else
            s_unsavedBalances[uuid] = balance;
    });
}

void applyCounters(const std::string& uuid, CloudRow row)
{
    for (const auto& [name, number] : valueAt(s_unsavedBalances, uuid))
        row[name].number = number;
    for (const auto& [name, value] : row) {
        if (value.number.empty())
            continue;
        log(LogLevel::Debug, kTag, "Extracting value for: %s", name.c_str());
        const int64_t counter = wholeNumber(value.number);
        log(LogLevel::Debug, kTag, "Setting Counter: %s = %lld (%d)", name.c_str(), static_cast<long long>(counter),
            static_cast<int>(sizeof counter));
        DataManager::getInstance()->setCounter(uuid, name, counter);
    }
}
}

void PlatformLink::incrementCounter(const std::string& uuid, const std::string& counterName, int64_t amount)
{
    sendInOrder(uuid, "incCounters", updatePayload(uuid, "ADD #keyName :val1", counterName, typedNumber(amount)),
        {.line = 5684, .displayMessage = "Unable to increment counter data."});
}

void PlatformLink::setCounter(const std::string& uuid, const std::string& counterName, int64_t value)
{
    sendInOrder(uuid, "incCounters", updatePayload(uuid, "SET " + counterName + " = :val1", "", typedNumber(value)),
        {.line = 5785, .displayMessage = "Unable to set counter data."});
}

void PlatformLink::setLoginTimeStamp(int)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    sendInOrder(uuid, "incCounters", updatePayload(uuid, "SET LastLogin = :val1", "", typedText(getDateStampString())),
        {.line = 5874, .displayMessage = "Unable to set login timestamp."});
}

void PlatformLink::saveBellData(int64_t uCoins, int64_t sCoins, int64_t credits, float eUBells, float eSBells,
    int32_t spinsU, int32_t spinsP, float eBellsU, float eBellsP, float bellAccumulator)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    const Balance balance
        = {{"uCoins", std::to_string(uCoins)}, {"sCoins", std::to_string(sCoins)}, {"Credits", std::to_string(credits)},
            {"eUBells", inMillionths(eUBells)}, {"eSBells", inMillionths(eSBells)}, {"eBellsU", inMillionths(eBellsU)},
            {"eBellsP", inMillionths(eBellsP)}, {"bellAccumulator", inMillionths(bellAccumulator)},
            {"spinsU", std::to_string(spinsU)}, {"spinsP", std::to_string(spinsP)}};
    PlayerWrites::get().addLatest(uuid, "saveBellData", [=] { sendBalance(uuid, balance); });
}

bool PlatformLink::isBalanceUnsaved(const std::string& uuid) { return s_unsavedBalances.contains(uuid); }

void PlatformLink::saveProfileData(const std::string& key, const std::string& value)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    sendInOrder(uuid, "saveProfileData", updatePayload(uuid, "SET #keyName = :val1", key, typedText(value)),
        {.headline = "saveProfileData call NOT successful",
            .errorName = "saveProfileData error",
            .line = 7446,
            .displayMessage = "Unable to save Profile data."});
}

bool PlatformLink::queryCounters(const std::string& uuid)
{
    PlayerWrites::get().waitUntilWritten(uuid); // Else an older balance would come back.
    const auto row = queryRow(kQueryCounters, uuid);
    if (!row)
        return false;
    SignIn::post([uuid, row = *row] { applyCounters(uuid, row); });
    return true;
}

bool PlatformLink::queryProfile(const std::string& uuid)
{
    const auto row = queryRow(kQueryProfile, uuid);
    if (!row)
        return false;
    postProfile(uuid, *row);
    return true;
}

void PlatformLink::queryProfileData()
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    SignIn::startThread("queryProfileData", [uuid] {
        PlayerWrites::get().waitUntilWritten(uuid); // Else an older address would come back.
        if (const auto row = queryRow(kQueryProfileData, uuid))
            SignIn::post([uuid, row = *row] { keepProfileData(uuid, row); });
    });
}
