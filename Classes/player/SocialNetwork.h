#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "player/FBFriend.h"

struct HttpResponse;

// The address of every request to the social network, with the player's access token at its end: never log it.
// ("me", "friends", {{"fields", "id"}}) asks for a list of the node's; an empty edge asks for the node itself.
std::string socialNetworkAddress(const std::string& node, const std::string& edge,
    const std::vector<std::pair<std::string, std::string>>& parameters);

// Whether the network has answered the request. What went wrong is logged in the asker's name.
bool hasAnswered(const std::shared_ptr<const HttpResponse>& response, const char* asker);

// The friends of a list, none of them paid yet. Empty when the network hasn't answered one.
std::optional<std::vector<FBFriend>> readFriends(
    const std::shared_ptr<const HttpResponse>& response, const char* asker);
