#include "platform/PlatformLink.h"

#include <algorithm>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/PlayerWrites.h"
#include "platform/TableCalls.h"
#include "platform/UnconfirmedFile.h"
#include "player/DataManager.h"

namespace {
constexpr const char* kTag = "PlatformLink";

constexpr const char* kAchievements = "UAchievements/"; // Then the row's key: the slot with the achievement's digit.
constexpr const char* kTrophies = "UTrophies/";

std::string achievementName(const std::string& slot, int index) { return slot + std::to_string(index); }

UnconfirmedFile::Row readAchievements(const std::vector<CloudRow>& rows)
{
    UnconfirmedFile::Row values;
    for (const CloudRow& row : rows) {
        const std::string name = valueAt(row, "SlotPIndex").text;
        if (name.empty())
            continue;
        log(LogLevel::Debug, kTag, "    Achievement: %s, %c", name.substr(0, name.size() - 1).c_str(), name.back());
        values[name] = wholeNumber(valueAt(row, "betMultiple").number);
    }
    return values;
}

AchievementResults resultsOf(const UnconfirmedFile::Row& values)
{
    AchievementResults results;
    for (const auto& [name, bet] : values)
        if (wholeNumber(bet) != 0) // Else it has been reset.
            results[{name.substr(0, name.size() - 1), name.back() - '0'}] = static_cast<int>(wholeNumber(bet));
    return results;
}

bool sendAchievement(const std::string& uuid, const std::string& name, int64_t betMultiple)
{
    return writeTableRow("UAchievements",
        {{"UUID", cloudText(uuid)}, {"SlotPIndex", cloudText(name)}, {"betMultiple", cloudNumber(betMultiple)}},
        {.headline = "saveAchievement call NOT successful (UProfile)", .errorName = "saveAchievement error"});
}

// The cloud can only forget all of a slot's achievements at once: those that have been earned since come after.
bool sendAchievements(
    const std::string& uuid, const std::string& slot, const PlayerWrites::Values& values, bool isRetry)
{
    const auto isChanged = [](const ValueHistory::Write& write) { return write.increase != 0 || write.isWhole; };
    const bool isReset = std::ranges::any_of(
        values, [&](const auto& value) { return wholeNumber(value.second.value) == 0 && isChanged(value.second); });
    if (isReset
        && !changeByFunction("resetAchievements",
            jsonObject({{"playerID", uuid}, {"tablePrefix", PlatformLink::getTablePrefix()}, {"slotID", slot}}),
            toldOnce({.line = 20008, .displayMessage = "Unable to reset achievements."}, isRetry)))
        return false;
    return std::ranges::all_of(values, [&](const auto& value) {
        const auto& [name, write] = value;
        const int64_t betMultiple = wholeNumber(write.value);
        return betMultiple == 0 || (!isReset && !isChanged(write))
            || sendAchievement(uuid, name.substr(name.find('/') + 1), betMultiple);
    });
}

void saveAchievements(const std::string& uuid, const std::string& slot)
{
    std::vector<std::string> names;
    for (int index = 0; index < kAchievementsPerSlot; ++index)
        names.push_back(kAchievements + achievementName(slot, index));
    PlayerWrites::get().save(uuid, names, [=](const PlayerWrites::Values& values, bool isRetry) {
        return sendAchievements(uuid, slot, values, isRetry);
    });
}

void saveTrophies(const std::string& uuid, const std::string& slot)
{
    const std::string count = kTrophies + slot + "Count";
    const std::string collected = kTrophies + slot + "Collected";
    PlayerWrites::get().save(uuid, {count, collected}, [=](const PlayerWrites::Values& values, bool isRetry) {
        const auto text = [&](const std::string& name) { return std::to_string(wholeNumber(values.at(name).value)); };
        return changeByFunction("updateTrophyData",
            jsonObject({{"playerID", uuid}, {"tablePrefix", PlatformLink::getTablePrefix()}, {"slotName", slot},
                {"count", text(count)}, {"collected", text(collected)}}),
            toldOnce({.line = 20009, .displayMessage = "Unable to save Trophy data."}, isRetry));
    });
}

// What belongs to the signed-in player may be newer on the device. Answers what he has.
UnconfirmedFile::Row compareOwn(const std::string& uuid, const std::string& prefix, const UnconfirmedFile::Row& row,
    Merge (*mergeOf)(const std::string&), void (*save)(const std::string& uuid, const std::string& slot))
{
    if (!DataManager::getInstance()->isCurrentPlayer(uuid))
        return row;
    UnconfirmedFile& file = UnconfirmedFile::get();
    const UnconfirmedFile::Row values = file.compare(uuid, prefix, row, mergeOf);
    for (const std::string& name : file.unconfirmed(uuid, prefix))
        save(uuid, name);
    return values;
}
}

void PlatformLink::getUserAchievements(const std::string& uuid)
{
    const JsonValue payload = jsonObject({{"UUID", uuid}, {"tablePrefix", getTablePrefix()}});
    startThread("queryAchievements", [=] {
        const auto pause = PlayerWrites::pause(uuid);
        const auto reply = askFunction("queryAchievements", payload,
            {.where = "getUserAchievements", .line = 20006, .displayMessage = "Unable to load Guest achievement data."},
            20007, "Unable to parse Guest account data.");
        if (!reply)
            return;
        const auto rows = readRows(reply->View()).value_or(std::vector<CloudRow>());
        if (rows.empty())
            log(LogLevel::Debug, kTag, "No achievements found for %s", uuid.c_str());
        post([uuid, row = readAchievements(rows), pause] {
            const auto values = compareOwn(
                uuid, kAchievements, row, [](const std::string&) { return Merge::Higher; },
                [](const std::string& owner, const std::string& name) {
                    saveAchievements(owner, name.substr(0, name.size() - 1));
                });
            DataManager::getInstance()->addAchievementsForUUID(uuid, resultsOf(values));
        });
    });
}

void PlatformLink::saveAchievement(const std::string& uuid, const std::string& slot, int index, int32_t betMultiple)
{
    UnconfirmedFile::get().setValue(uuid, kAchievements + achievementName(slot, index), int64_t {betMultiple});
    saveAchievements(uuid, slot);
}

void PlatformLink::resetAchievements(const std::string& uuid, const std::string& slot)
{
    for (int index = 0; index < kAchievementsPerSlot; ++index)
        UnconfirmedFile::get().setValue(uuid, kAchievements + achievementName(slot, index), int64_t {0});
    saveAchievements(uuid, slot);
}

void PlatformLink::updateTrophyData(const std::string& uuid, const std::string& slot, int count, int collected)
{
    UnconfirmedFile::get().setValue(uuid, kTrophies + slot + "Count", int64_t {count});
    UnconfirmedFile::get().setValue(uuid, kTrophies + slot + "Collected", int64_t {collected});
    saveTrophies(uuid, slot);
}

void PlatformLink::queryTrophyData(const std::string& uuid)
{
    const JsonValue payload = jsonObject({{"playerID", uuid}, {"tablePrefix", getTablePrefix()}});
    startThread("queryTrophyData", [=] {
        const auto pause = PlayerWrites::pause(uuid);
        const auto reply = askFunction("queryTrophyData", payload,
            {.line = 20010, .displayMessage = "Unable to load Trophy data."}, 20011, "Unable to parse Trophy data.");
        if (!reply)
            return;
        UnconfirmedFile::Row row;
        for (const auto& [name, value] : readItem(reply->View()))
            row[name] = wholeNumber(value.number);
        post([uuid, row, pause] {
            const auto values = compareOwn(
                uuid, kTrophies, row, [](const std::string&) { return Merge::Add; },
                [](const std::string& owner, const std::string& name) {
                    saveTrophies(owner, name.substr(0, name.rfind('C'))); // "...Count" or "...Collected"
                });
            std::map<std::string, int> counters;
            for (const auto& [name, value] : values)
                counters[name] = static_cast<int>(wholeNumber(value));
            DataManager::getInstance()->saveTrophyData(uuid, counters);
        });
    });
}
