#include "platform/PlatformLink.h"

#include "base/MapValue.h"
#include "engine/Log.h"
#include "platform/TableCalls.h"

namespace {
constexpr const char* kTag = "PlatformLink";

// One text of a row found by a text. "" when the row or the attribute is missing.
std::optional<std::string> readText(
    const std::string& table, const Attribute& key, const std::string& attribute, const FailureReport& failure)
{
    const auto row = readTableRow(table, key, failure, attribute);
    return row ? std::optional(valueAt(*row, attribute).text) : std::nullopt;
}
}

bool PlatformLink::linkFBIDToUUID(const std::string& fbid, const std::string& uuid)
{
    if (!writeTableRow("FacebookUsers", {{"FacebookID", cloudText(fbid)}, {"UUID", cloudText(uuid)}},
            failedTableCall("linkFBIDToUUID", 3335, "Unable to set up new facebook link.", "FacebookUsers")))
        return false;
    log(LogLevel::Debug, kTag, "Linked: FBID %s to UUID %s", fbid.c_str(), uuid.c_str());
    return true;
}

bool PlatformLink::addNewPlayerData(const std::string& uuid)
{
    log(LogLevel::Debug, kTag, "addNewPlayerData for %s", uuid.c_str());
    if (!writeTableRow("UCounters",
            {{"UUID", cloudText(uuid)}, {"Credits", cloudNumber(2'500'000)}, {"ZodevUvira", cloudNumber(0)},
                {"VIP", cloudNumber(0)}, {"Gems", cloudNumber(0)}, {"XP", cloudNumber(0)}, {"Level", cloudNumber(1)},
                {"economyV", cloudNumber(1)}, {"Bells", cloudNumber(0)}},
            failedTableCall("addNewPlayerData", 3407, "Unable to save new player data.", "UCounters")))
        return false;
    log(LogLevel::Debug, kTag, "Saved New Player data for: %s", uuid.c_str());
    return true;
}

bool PlatformLink::addProfileGuest(const std::string& uuid)
{
    if (!writeTableRow("UProfile",
            {{"UUID", cloudText(uuid)}, {"Name", cloudText("Guest")}, {"createDate", cloudText(getDateStampString())}},
            failedTableCall("addProfileGuest", 3450, "Unable to save new player profile.", "UProfile")))
        return false;
    log(LogLevel::Debug, kTag, "Saved New Player profile for: %s", uuid.c_str());
    return true;
}

std::optional<std::string> PlatformLink::getUUIDFromFBID(const std::string& fbid)
{
    return readText("FacebookUsers", {"FacebookID", cloudText(fbid)}, "UUID",
        failedTableCall("getUUIDFromFBID", 3524, "Unable to retrieve FB Login."));
}

std::optional<std::string> PlatformLink::getFBIDFromUUID(const std::string& uuid)
{
    return readText("UProfile", {"UUID", cloudText(uuid)}, "FacebookID",
        failedTableCall("getFBIDFromUUID", 3575, "Unable to load Profile Data."));
}

bool PlatformLink::saveFBIDForUUID(const std::string& fbid, const std::string& uuid)
{
    auto request = rowUpdate("UProfile", {"UUID", cloudText(uuid)}, "SET #fbid = :FBIDVal");
    request.AddExpressionAttributeNames("#fbid", "FacebookID");
    request.AddExpressionAttributeValues(":FBIDVal", cloudText(fbid));
    return updateTableRow(
        request, failedTableCall("saveFBIDForUUID", 3335, "Unable to set up new facebook link.", "UProfile"));
}
