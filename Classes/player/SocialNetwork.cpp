#include "player/SocialNetwork.h"

#include <string_view>

#include <rapidjson/document.h>

#include "BuildSettings.h"
#include "base/ConfigManager.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"

static_assert(
    std::string_view(kSocialNetworkAddress).starts_with("https://"), "the access token must travel encrypted");

std::string socialNetworkAddress(const std::string& node, const std::string& edge,
    const std::vector<std::pair<std::string, std::string>>& parameters)
{
    std::string address = kSocialNetworkAddress + Http::percentEncode(node);
    if (!edge.empty())
        address += "/" + Http::percentEncode(edge);
    address += "?";
    for (const auto& [name, value] : parameters)
        address += name + "=" + Http::percentEncode(value) + "&";
    return address + "access_token=" + Http::percentEncode(PlatformLink::getFBAccessToken());
}

bool hasAnswered(const std::shared_ptr<const HttpResponse>& response, const char* asker)
{
    if (!response) {
        log(LogLevel::Warning, "", "%s - No Response", asker);
        return false;
    }
    if (response->statusCode == 200 && response->hasSucceeded)
        return true;
    if (response->statusCode != 200)
        log(LogLevel::Warning, "", "%s - Response failed with code: %lu", asker,
            static_cast<unsigned long>(response->statusCode));
    else
        log(LogLevel::Warning, "", "%s - Response failed", asker);
    log(LogLevel::Warning, "", "%s - Error buffer: %s", asker, response->error.c_str());
    return false;
}

// What the network sends is not ours: whatever has another shape is left out.
std::optional<std::vector<FBFriend>> readFriends(const std::shared_ptr<const HttpResponse>& response, const char* asker)
{
    ConfigManager reply;
    if (!hasAnswered(response, asker) || !reply.loadConfigString(response->text()))
        return {};
    std::vector<FBFriend> friends;
    const auto& data = reply.getTargetValue("data");
    if (!data.IsArray())
        return friends;
    const auto textOf = [](const auto& element, const char* member) -> const char* {
        const auto found = element.FindMember(member);
        return found != element.MemberEnd() && found->value.IsString() ? found->value.GetString() : nullptr;
    };
    for (const auto& element : data.GetArray()) {
        const char* const id = element.IsObject() ? textOf(element, "id") : nullptr;
        if (!id)
            continue;
        const char* const name = textOf(element, "name"); // Only where it was asked for.
        friends.push_back({.FriendFBID = id, .FriendName = name ? name : "", .BonusAwarded = "No"});
    }
    return friends;
}
