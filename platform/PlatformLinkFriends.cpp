#include "platform/PlatformLink.h"

#include <cstdlib>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/PlayerWrites.h"
#include "platform/TableCalls.h"
#include "platform/UnconfirmedFile.h"
#include "player/DataManager.h"
#include "social/HUDFriendsPanel.h"

namespace {
constexpr const char* kTag = "PlatformLink";
constexpr const char* kPaidFriends = "FBFriends/"; // Then the friend's id: 1 for one that has been paid for.

JsonValue playerPayload()
{
    return jsonObject(
        {{"UUID", DataManager::getInstance()->getPlayerUUID()}, {"tablePrefix", PlatformLink::getTablePrefix()}});
}

void savePaidFriend(const std::string& uuid, const std::string& friendId)
{
    const JsonValue payload = jsonObject({{"UUID", uuid}, {"tablePrefix", PlatformLink::getTablePrefix()}})
                                  .WithString("FriendFBID", forCloud(friendId));
    PlayerWrites::get().save(uuid, {kPaidFriends + friendId}, [payload](const PlayerWrites::Values&, bool isRetry) {
        return changeByFunction("paidNewFBFriend", payload,
            toldOnce({.line = 20015, .displayMessage = "Unable to mark FB Friend as paid."}, isRetry));
    });
}

// Somebody may be paid for whom the cloud still tells as unpaid.
void markPaidFriends(const std::string& uuid, std::vector<FBFriend>& friends)
{
    UnconfirmedFile& file = UnconfirmedFile::get();
    UnconfirmedFile::Row row;
    for (const FBFriend& one : friends)
        row[one.FriendFBID] = int64_t {one.BonusAwarded == "Yes"};
    row = file.compare(uuid, kPaidFriends, row, [](const std::string&) { return Merge::Higher; });
    for (FBFriend& one : friends)
        if (wholeNumber(row[one.FriendFBID]) != 0)
            one.BonusAwarded = "Yes";
    for (const std::string& friendId : file.unconfirmed(uuid, kPaidFriends))
        savePaidFriend(uuid, friendId);
}

// A player's row as text.
std::optional<std::map<std::string, std::string>> readPlayer(
    const std::string& table, const std::string& uuid, const std::string& operation)
{
    const auto row = readTableRow(table, {"UUID", cloudText(uuid)},
        {.headline = operation + " call NOT successful", .errorName = operation + " error"});
    if (!row)
        return {};
    std::map<std::string, std::string> texts;
    for (const auto& [name, value] : *row)
        texts[name] = value.number.empty() ? value.text : value.number;
    return texts;
}
}

void PlatformLink::updateFriendsList(const std::vector<FBFriend>& friends)
{
    if (friends.empty())
        return log(LogLevel::Debug, kTag, "No friends to update.");
    Aws::Utils::Array<JsonValue> list(friends.size());
    for (size_t i = 0; i < friends.size(); ++i) {
        const FBFriend& one = friends[i];
        list[i] = jsonObject({{"FriendFBID", one.FriendFBID}, {"Name", one.FriendName}});
    }
    const JsonValue payload = playerPayload().WithArray("FBFriends", list);
    startThread("updateFBFriends", [payload] {
        if (callFunction("updateFBFriends", payload,
                {.headline = "updateFBFriends call NOT successful",
                    .errorName = "updateFBFriends error",
                    .line = 20012,
                    .displayMessage = "Unable to update FB Friends."}))
            log(LogLevel::Debug, kTag, "updateFBFriends call successful");
    });
}

void PlatformLink::getFBFriends(int)
{
    startThread("queryFBFriends", [uuid = DataManager::getInstance()->getPlayerUUID(), payload = playerPayload()] {
        const auto pause = PlayerWrites::pause(uuid);
        const auto reply = askFunction("queryFBFriends", payload,
            {.line = 20013, .displayMessage = "Unable to load FB Friend data."}, 20014,
            "Unable to parse FB Friends data.");
        const auto items = reply ? readRows(reply->View()) : std::nullopt;
        if (!items)
            return;
        std::vector<FBFriend> friends;
        for (const CloudRow& item : *items)
            friends.push_back({.FriendFBID = valueAt(item, "FriendFBID").text,
                .FriendName = valueAt(item, "FriendName").text,
                .BonusAwarded = valueAt(item, "BonusAwarded").text});
        post([uuid, friends, pause]() mutable {
            if (!DataManager::getInstance()->isCurrentPlayer(uuid))
                return;
            markPaidFriends(uuid, friends);
            DataManager::getInstance()->setFBFriends(friends);
        });
    });
}

void PlatformLink::setFBFriendPayed(const std::string& friendId)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    UnconfirmedFile::get().setValue(uuid, kPaidFriends + friendId, int64_t {1});
    savePaidFriend(uuid, friendId);
}

bool PlatformLink::isFBFriendPayed(const std::string& friendId)
{
    return wholeNumber(
               UnconfirmedFile::get().value(DataManager::getInstance()->getPlayerUUID(), kPaidFriends + friendId))
        != 0;
}

void PlatformLink::getFriendFromFBID(const std::string& friendId, const std::shared_ptr<HUDFriendsPanel>& panel)
{
    startPooledThread("getFriendFromFBID", [friendId, weak = std::weak_ptr(panel)] {
        const auto uuid = getUUIDFromFBID(friendId);
        const auto profile = uuid && !uuid->empty() ? getProfileForUser_B(*uuid) : std::nullopt;
        auto counters = profile ? getCountersForUser_B(*uuid) : std::nullopt;
        if (!counters)
            return;
        FriendPlayer player {.uuid = *uuid,
            .socialID = friendId,
            .name = valueAt(*profile, "Name"),
            .level = static_cast<int>(std::strtol((*counters)["Level"].c_str(), nullptr, 10)),
            .credits = std::strtoll((*counters)["Credits"].c_str(), nullptr, 10)};
        post([=] {
            log(LogLevel::Debug, kTag, "Adding to friend panel: %s", player.uuid.c_str());
            if (const auto waiting = weak.lock())
                waiting->addFriend(player);
        });
    });
}

std::optional<std::map<std::string, std::string>> PlatformLink::getProfileForUser_B(const std::string& uuid)
{
    return readPlayer("UProfile", uuid, "getProfileForUser_B");
}

std::optional<std::map<std::string, std::string>> PlatformLink::getCountersForUser_B(const std::string& uuid)
{
    return readPlayer("UCounters", uuid, "getCountersForUser_B");
}
