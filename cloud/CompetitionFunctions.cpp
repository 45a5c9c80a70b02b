/*
 * Serves a player's friends, achievements and trophy counters from the tables under the call's
 * prefix. A friend's row starts with BonusAwarded at "No" and turns to "Yes" when paid, and
 * refreshing the friend list leaves that state alone. Resetting a slot's achievements first enters
 * complete trophies on their board, because they are computed from the rows about to go. The
 * functions that write answer an empty object.
 */
#include "cloud/CloudFunctions.h"
#include "cloud/TrophyEntries.h"

namespace {
std::vector<Item> rowsOfPlayer(const FunctionCall& call, const char* base)
{
    // UUID goes through a placeholder because it is a reserved word of DynamoDB, which an
    // expression may not spell out.
    return call.tables().query(call.table(base), "#u = :u", {{"#u", "UUID"}}, {{":u", textValue(call.player())}});
}

Item friendKey(const FunctionCall& call, const std::string& socialID)
{
    return {{"UUID", textValue(call.player())}, {"FriendFBID", textValue(socialID)}};
}

// New friends start unpaid; known ones only get their present name.
rapidjson::Document updateFriends(const FunctionCall& call)
{
    // A missing list, or one that is no array, changes nothing and is no error.
    const auto friends = call.payload().FindMember("FBFriends");
    if (friends == call.payload().MemberEnd() || !friends->value.IsArray())
        return emptyReply();
    for (const auto& entry : friends->value.GetArray()) {
        const auto text = [&entry](const char* name) -> std::string {
            // IsObject has to be tested first, as HasMember may be asked of objects only.
            return entry.IsObject() && entry.HasMember(name) && entry[name].IsString() ? entry[name].GetString() : "";
        };
        const Item key = friendKey(call, text("FriendFBID"));
        // Read before writing so that the row put back below carries its BonusAwarded along; a
        // friend already paid is not paid again.
        Item row = call.tables().get(call.table("FBFriends"), key);
        if (row.empty()) {
            row = key;
            row["BonusAwarded"] = textValue("No");
        }
        row["FriendName"] = textValue(text("Name"));
        call.tables().put(call.table("FBFriends"), row);
    }
    return emptyReply();
}

rapidjson::Document payFriend(const FunctionCall& call)
{
    call.tables().update(call.table("FBFriends"), friendKey(call, call.text("FriendFBID")), "SET BonusAwarded = :yes",
        {}, {{":yes", textValue("Yes")}});
    return emptyReply();
}

rapidjson::Document resetAchievements(const FunctionCall& call)
{
    // Has to run before the loop: with even one row removed the slot has eight achievements and no
    // longer makes a trophy.
    enterTrophies(call); // A trophy stays on its board.
    const std::string player = call.player("playerID");
    // The digits match the nine achievements that enterTrophies() asks for. Slot "Gems" loses
    // "Gems0" to "Gems8"; the digit is a char, so + appends it as a character.
    for (char digit = '0'; digit <= '8'; ++digit)
        call.tables().remove(call.table("UAchievements"),
            {{"UUID", textValue(player)}, {"SlotPIndex", textValue(call.text("slotID") + digit)}});
    return emptyReply();
}

rapidjson::Document updateTrophies(const FunctionCall& call)
{
    const std::string slot = call.text("slotName");
    // One row a player holds the counters of all slots, told apart by name: slot "Gems" sets
    // GemsCount and GemsCollected. As the names are made up at run time, they go in through
    // placeholders.
    call.tables().update(call.table("UTrophies"), {{"UUID", textValue(call.player("playerID"))}},
        "SET #count = :count, #collected = :collected",
        {{"#count", (slot + "Count").c_str()}, {"#collected", (slot + "Collected").c_str()}},
        {{":count", numberValue(call.number("count"))}, {":collected", numberValue(call.number("collected"))}});
    return emptyReply();
}

rapidjson::Document queryTrophies(const FunctionCall& call)
{
    Item counters = call.tables().get(call.table("UTrophies"), {{"UUID", textValue(call.player("playerID"))}});
    // Leaves just the counters. If none remain, itemReply() answers without "Item".
    counters.erase("UUID");
    return itemReply(counters);
}
}

void addCompetitionFunctions(std::map<std::string, CloudFunction>& functions)
{
    functions["updateFBFriends"] = updateFriends;
    functions["queryFBFriends"] = [](const FunctionCall& call) { return itemsReply(rowsOfPlayer(call, "FBFriends")); };
    functions["paidNewFBFriend"] = payFriend;
    functions["queryAchievements"]
        = [](const FunctionCall& call) { return itemsReply(rowsOfPlayer(call, "UAchievements")); };
    functions["resetAchievements"] = resetAchievements;
    functions["updateTrophyData"] = updateTrophies;
    functions["queryTrophyData"] = queryTrophies;
}
