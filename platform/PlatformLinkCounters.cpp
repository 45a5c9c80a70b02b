#include "platform/PlatformLink.h"

#include <algorithm>
#include <iterator>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/PlayerWrites.h"
#include "platform/RowQuery.h"
#include "platform/SignIn.h"
#include "platform/TableCalls.h"
#include "platform/UnconfirmedFile.h"
#include "player/CounterName.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"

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

int64_t inMillionths(float value) { return static_cast<int64_t>(value * 1'000'000.0F); }

// What is saved together, in the order of the function's members.
const std::vector<std::string> kBalance = {CounterName::uCoins, CounterName::sCoins, CounterName::Credits,
    CounterName::eUBells, CounterName::eSBells, CounterName::eBellsU, CounterName::eBellsP,
    CounterName::bellAccumulator, CounterName::spinsU, CounterName::spinsP};

Merge mergeOf(const std::string& name)
{
    constexpr const char* kAmounts[] = {CounterName::Bells, CounterName::ZodevUvira, CounterName::Gems, CounterName::XP,
        CounterName::Level, CounterName::PurchaseCount, CounterName::TriviaFirstCount, CounterName::VIPPoints};
    constexpr const char* kHighest[] = {CounterName::VIPLevel, CounterName::HPC, CounterName::HPW};
    if (std::ranges::find(kBalance, name) != kBalance.end() || std::ranges::find(kAmounts, name) != std::end(kAmounts))
        return Merge::Add;
    return std::ranges::find(kHighest, name) != std::end(kHighest) ? Merge::Higher : Merge::Row;
}

std::optional<CloudRow> readCounters(const std::string& uuid, const FailureReport& failure)
{
    return readTableRow("UCounters", {"UUID", cloudText(uuid)}, failure);
}

// An amount tells of another device when this one neither knows nor has sent it.
bool hasChangedElsewhere(const std::string& uuid, const std::string& name, const CloudValue& value)
{
    return !value.number.empty() && mergeOf(name) == Merge::Add
        && !UnconfirmedFile::get().isKnown(uuid, name, wholeNumber(value.number));
}

// An increase must not arrive twice. The whole value may, so it is sent after a failure, but not over another device's.
bool sendCounter(const std::string& uuid, const std::string& name, const ValueHistory::Write& write, bool isRetry)
{
    const FailureReport failure
        = toldOnce(write.isWhole ? FailureReport {.line = 5785, .displayMessage = "Unable to set counter data."}
                                 : FailureReport {.line = 5684, .displayMessage = "Unable to increment counter data."},
            isRetry);
    if (!write.isWhole) {
        if (changeByFunction("incCounters",
                updatePayload(uuid, "ADD #keyName :val1", name, typedNumber(write.increase)), {}, Delivery::AtMostOnce))
            return true;
        const auto row = readCounters(uuid, failure);
        if (!row || hasChangedElsewhere(uuid, name, valueAt(*row, name)))
            return false;
    }
    return changeByFunction("incCounters",
        updatePayload(uuid, "SET #keyName = :val1", name, typedNumber(wholeNumber(write.value))), failure);
}

void saveCounter(const std::string& uuid, const std::string& name)
{
    PlayerWrites::get().save(uuid, {name}, [uuid, name](const PlayerWrites::Values& values, bool isRetry) {
        return sendCounter(uuid, name, values.at(name), isRetry);
    });
}

void saveBalance(const std::string& uuid)
{
    PlayerWrites::get().save(uuid, kBalance, [uuid](const PlayerWrites::Values& values, bool) {
        JsonValue payload = jsonObject({{"playerUUID", uuid}, {"tablePrefix", PlatformLink::getTablePrefix()}});
        for (const std::string& name : kBalance)
            payload.WithString(forCloud(name), forCloud(std::to_string(wholeNumber(values.at(name).value))));
        // Another attempt would come without a look at what he has won elsewhere, at worst hours later.
        return changeByFunction("saveBellData", payload,
            {.headline = "saveBellData call NOT successful", .errorName = "saveBellData error"}, Delivery::AtMostOnce);
    });
}

void applyCounters(const std::string& uuid, const CloudRow& row)
{
    UnconfirmedFile& file = UnconfirmedFile::get();
    UnconfirmedFile::Row counters;
    for (const auto& [name, value] : row)
        if (!value.number.empty())
            counters[name] = wholeNumber(value.number);
    for (const auto& [name, value] : file.compare(uuid, "", counters, mergeOf)) {
        log(LogLevel::Debug, kTag, "Extracting value for: %s", name.c_str());
        const int64_t counter = wholeNumber(value);
        log(LogLevel::Debug, kTag, "Setting Counter: %s = %lld (%d)", name.c_str(), static_cast<long long>(counter),
            static_cast<int>(sizeof counter));
        DataManager::getInstance()->setCounter(uuid, name, counter);
    }
    for (const std::string& name : file.unconfirmed(uuid, ""))
        std::ranges::find(kBalance, name) != kBalance.end() ? saveBalance(uuid) : saveCounter(uuid, name);
}

// The balance is saved as a whole: the next wager would overwrite what he has won or bought there.
bool mergeOtherDevices(const std::string& uuid)
{
    const auto row = readCounters(
        uuid, {.headline = "checkOtherDevices call NOT successful", .errorName = "checkOtherDevices error"});
    const auto isOthers = [&](const auto& counter) { return hasChangedElsewhere(uuid, counter.first, counter.second); };
    if (row && std::ranges::any_of(*row, isOthers))
        post([uuid, row = *row, pause = PlayerWrites::pauseAfterLook(uuid)] {
            const DataManager& player = *DataManager::getInstance();
            const bool isPlaying = player.playerReady() && player.isCurrentPlayer(uuid);
            PlayerWrites::get().forgetValues(uuid); // The next sign-in compares each with its row.
            applyCounters(uuid, row); // Whoever plays by now. A scene that ends may still pay something on top.
            if (!isPlaying)
                return;
            log(LogLevel::Debug, kTag, "played on another device: signing in again");
            GameApplication::showWelcome();
        });
    return row.has_value();
}
}

void PlatformLink::incrementCounter(const std::string& uuid, const std::string& counterName, int64_t amount)
{
    UnconfirmedFile::get().addToValue(uuid, counterName, amount);
    saveCounter(uuid, counterName);
}

void PlatformLink::setCounter(const std::string& uuid, const std::string& counterName, int64_t value)
{
    UnconfirmedFile::get().setValue(uuid, counterName, value);
    saveCounter(uuid, counterName);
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
    const int64_t values[] = {uCoins, sCoins, credits, inMillionths(eUBells), inMillionths(eSBells),
        inMillionths(eBellsU), inMillionths(eBellsP), inMillionths(bellAccumulator), spinsU, spinsP};
    for (size_t i = 0; i < kBalance.size(); ++i)
        UnconfirmedFile::get().setValue(uuid, kBalance[i], values[i]);
    saveBalance(uuid);
}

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
    const auto pause = PlayerWrites::pause(uuid);
    const auto row = queryRow(kQueryCounters, uuid);
    if (!row)
        return false;
    SignIn::post([uuid, row = *row, pause] {
        applyCounters(uuid, row);
        PlayerWrites::get().setLook(uuid, [uuid] { return mergeOtherDevices(uuid); });
    });
    return true;
}

void PlatformLink::checkOtherDevices()
{
    if (DataManager::getInstance()->playerReady())
        PlayerWrites::get().lookFirst(DataManager::getInstance()->getPlayerUUID());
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
        const auto pause = PlayerWrites::pause(uuid); // Else an older address would come back.
        if (const auto row = queryRow(kQueryProfileData, uuid))
            SignIn::post([uuid, row = *row, pause] { keepProfileData(uuid, row); });
    });
}
