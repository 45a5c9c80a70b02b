#include "platform/PlatformLink.h"

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/PlayerWrites.h"
#include "platform/TableCalls.h"
#include "player/DataManager.h"

namespace {
constexpr const char* kTag = "PlatformLink";

// A row's key is the slot's name with the achievement's digit at its end.
AchievementResults readResults(const std::vector<CloudRow>& rows)
{
    AchievementResults results;
    for (const CloudRow& row : rows) {
        std::string slot = valueAt(row, "SlotPIndex").text;
        if (slot.empty())
            continue;
        const int index = static_cast<int>(wholeNumber(slot.substr(slot.size() - 1)));
        slot.pop_back();
        log(LogLevel::Debug, kTag, "    Achievement: %s, %d", slot.c_str(), index);
        results[{slot, index}] = static_cast<int>(wholeNumber(valueAt(row, "betMultiple").number));
    }
    return results;
}
}

void PlatformLink::getUserAchievements(const std::string& uuid)
{
    const JsonValue payload = jsonObject({{"UUID", uuid}, {"tablePrefix", getTablePrefix()}});
    startThread("queryAchievements", [=] {
        PlayerWrites::get().waitUntilWritten(uuid); // Else one just earned would be missing.
        const auto reply = askFunction("queryAchievements", payload,
            {.where = "getUserAchievements", .line = 20006, .displayMessage = "Unable to load Guest achievement data."},
            20007, "Unable to parse Guest account data.");
        if (!reply)
            return;
        const auto rows = readRows(reply->View()).value_or(std::vector<CloudRow>());
        if (rows.empty())
            log(LogLevel::Debug, kTag, "No achievements found for %s", uuid.c_str());
        post(
            [uuid, results = readResults(rows)] { DataManager::getInstance()->addAchievementsForUUID(uuid, results); });
    });
}

void PlatformLink::saveAchievement(const std::string& uuid, const std::string& slot, int index, int32_t betMultiple)
{
    PlayerWrites::get().add(uuid, [=] {
        writeTableRow("UAchievements",
            {{"UUID", cloudText(uuid)}, {"SlotPIndex", cloudText(slot + std::to_string(index))},
                {"betMultiple", cloudNumber(betMultiple)}},
            {.headline = "saveAchievement call NOT successful (UProfile)", .errorName = "saveAchievement error"});
    });
}

void PlatformLink::resetAchievements(const std::string& uuid, const std::string& slot)
{
    const JsonValue payload = jsonObject({{"playerID", uuid}, {"tablePrefix", getTablePrefix()}, {"slotID", slot}});
    sendInOrder(uuid, "resetAchievements", payload, {.line = 20008, .displayMessage = "Unable to reset achievements."});
}

void PlatformLink::updateTrophyData(const std::string& uuid, const std::string& slot, int count, int collected)
{
    const JsonValue payload = jsonObject({{"playerID", uuid}, {"tablePrefix", getTablePrefix()}, {"slotName", slot},
        {"count", std::to_string(count)}, {"collected", std::to_string(collected)}});
    sendInOrder(uuid, "updateTrophyData", payload, {.line = 20009, .displayMessage = "Unable to save Trophy data."});
}

void PlatformLink::queryTrophyData(const std::string& uuid)
{
    const JsonValue payload = jsonObject({{"playerID", uuid}, {"tablePrefix", getTablePrefix()}});
    startThread("queryTrophyData", [=] {
        PlayerWrites::get().waitUntilWritten(uuid);
        const auto reply = askFunction("queryTrophyData", payload,
            {.line = 20010, .displayMessage = "Unable to load Trophy data."}, 20011, "Unable to parse Trophy data.");
        if (!reply || !reply->View().IsObject() || !reply->View().ValueExists("Item"))
            return;
        std::map<std::string, int> counters;
        for (const auto& [name, value] : readItem(reply->View()))
            counters[name] = static_cast<int>(wholeNumber(value.number));
        post([=] { DataManager::getInstance()->saveTrophyData(uuid, counters); });
    });
}
