#pragma once

#include <string>

// One friend from the social network.
struct FBFriend {
    std::string FriendFBID {};
    std::string FriendName {};
    std::string BonusAwarded {}; // "No" until the new-friend bonus is paid; anything else means paid.
};
