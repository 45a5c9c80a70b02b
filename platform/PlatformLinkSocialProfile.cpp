#include "platform/PlatformLink.h"

#include "engine/Http.h"
#include "engine/Log.h"
#include "platform/PlayerWrites.h"
#include "platform/TableCalls.h"
#include "player/DataManager.h"
#include "player/SocialNetwork.h"

namespace {
constexpr const char* kTag = "PlatformLink";
}

void PlatformLink::updateFBProfile(const std::string& uuid, const std::string& fbid)
{
    Http::get(socialNetworkAddress(fbid, "", {{"fields", "first_name,name,last_name,email"}}), "profile",
        [uuid](const std::shared_ptr<const HttpResponse>& response) { receiveFBProfile(uuid, response); });
}

void PlatformLink::getFBProfile(const std::string&, const std::string& graphId)
{
    updateFBProfile(DataManager::getInstance()->getPlayerUUID(), graphId);
}

void PlatformLink::receiveFBProfile(const std::string& uuid, const std::shared_ptr<const HttpResponse>& response)
{
    if (!DataManager::getInstance()->isCurrentPlayer(uuid))
        return; // Another player has signed in since.
    if (!hasAnswered(response, response ? "onHttpRequestCompleted" : "receiveFBProfile")) {
        const int line = !response ? 2147 : response->statusCode != 200 ? 2168 : 2178;
        return fatalError("receiveFBProfile", line,
            "Error, unable to load Facebook profile.\nPlease check your Internet connection and try again.", "");
    }
    const JsonValue body(forCloud(response->text()));
    if (!body.WasParseSuccessful())
        return log(LogLevel::Error, kTag, "receiveFBProfile: unable to parse response");
    log(LogLevel::Debug, kTag, "Updating received Facebook profile data");
    PlayerWrites::get().add(uuid,
        [uuid, fbid = getFBID(), name = textMember(body.View(), "name"),
            firstName = textMember(body.View(), "first_name"),
            email = textMember(body.View(), "email")] { updateFBProfileData(name, firstName, email, fbid, uuid); });
}

void PlatformLink::updateFBProfileData(const std::string& name, const std::string& firstName, const std::string& email,
    const std::string& fbid, const std::string& uuid)
{
    struct Change {
        std::string nameHolder;
        std::string attribute;
        std::string valueHolder;
        std::string text;
    };
    std::vector<Change> changes
        = {{"#name", "Name", ":nameVal", name}, {"#firstname", "FirstName", ":firstNameVal", firstName},
            {"#email", "Email", ":emailVal", email}, {"#fbid", "FacebookID", ":FBIDVal", fbid}};
    std::erase_if(changes, [](const Change& change) { return change.text.empty() && change.attribute != "Name"; });

    std::string expression;
    for (const Change& change : changes)
        expression += (expression.empty() ? "SET " : ", ") + change.nameHolder + " = " + change.valueHolder;
    log(LogLevel::Debug, kTag, "updateExpression: %s", expression.c_str());
    auto request = rowUpdate("UProfile", {"UUID", cloudText(uuid)}, expression);
    for (const Change& change : changes) {
        request.AddExpressionAttributeNames(forCloud(change.nameHolder), forCloud(change.attribute));
        request.AddExpressionAttributeValues(forCloud(change.valueHolder), cloudText(change.text));
    }
    if (updateTableRow(
            request, failedTableCall("updateFBProfileData", 2313, "Unable to update profile data.", "UProfile")))
        log(LogLevel::Debug, kTag, "Updated Profile data for: %s", uuid.c_str());
}
