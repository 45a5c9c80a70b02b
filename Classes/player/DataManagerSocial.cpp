#include "player/DataManager.h"

#include <algorithm>

#include "base/NumberFormat.h"
#include "base/TimeHelpers.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"
#include "player/SocialNetwork.h"

void DataManager::reviewApp() { PlatformLink::saveSyncIntForKey(1, "reviewedApp"); }
bool DataManager::hasReviewedApp() const { return PlatformLink::getSyncIntForKey("reviewedApp") != 0; }
void DataManager::fbLike() { PlatformLink::saveSyncIntForKey(1, "fbLike"); }
bool DataManager::hasLikedFB() const { return PlatformLink::getSyncIntForKey("fbLike") != 0; }

void DataManager::paidFB()
{
    PlatformLink::saveSyncIntForKey(1, "paidFB");
    PlatformLink::syncDataNow(PlatformLink::kMainDataSet, false);
}

bool DataManager::wasPaidFB() const { return PlatformLink::getSyncIntForKey("paidFB") != 0; }

void DataManager::loadPlays()
{
    if (m_player.arePlaysLoaded)
        return;
    const std::string stored = PlatformLink::getSyncStringForKey("daysPlayed");
    if (!stored.empty())
        extractLongArray(stored, m_player.daysPlayed.data(), static_cast<int>(m_player.daysPlayed.size()));
    m_player.arePlaysLoaded = true;
}

void DataManager::playedToday()
{
    loadPlays();
    auto& days = m_player.daysPlayed;
    const int today = static_cast<int>(getEpochDay());
    if (days.front() == today)
        return;
    std::shift_right(days.begin(), days.end(), 1);
    days.front() = today;
    PlatformLink::saveSyncStringForKey(packLongArray(days.data(), static_cast<int>(days.size())), "daysPlayed");
}

bool DataManager::didPlay(int count, int days)
{
    loadPlays();
    const int64_t first = getEpochDay() - days + 1;
    const auto& played = m_player.daysPlayed;
    const auto older = std::find_if(played.begin(), played.end(), [first](int day) { return day < first; });
    return older - played.begin() >= count;
}

void DataManager::updateFBFriends()
{
    if (!m_isLoggedIntoFacebook)
        return log("updateFBFriends: not logged in to Facebook.");
    if (getFBUserID().empty())
        return log(LogLevel::Warning, "", "updateFBFriends: Mising Facebook ID");
    log("updateFBFriends");
    Http::get(socialNetworkAddress("me", "friends", {{"fields", "id,name"}}), "friends",
        [uuid = m_uuid](const std::shared_ptr<const HttpResponse>& response) {
            if (getInstance()->isCurrentPlayer(uuid)) // Else they are the friends of whoever played before.
                getInstance()->resultFBFriends(response);
        });
}

void DataManager::resultFBFriends(const std::shared_ptr<const HttpResponse>& response)
{
    const auto friends = readFriends(response, "resultFBFriends");
    if (!friends)
        return;
    log("resultFBFriends: %zu friends", friends->size());
    PlatformLink::updateFriendsList(*friends);
}

void DataManager::setFBFriends(std::vector<FBFriend> friends)
{
    m_player.friends = std::move(friends);
    m_player.areFriendsLoaded = true;
}

bool DataManager::hasPaidFriend(const std::string& friendID) const { return PlatformLink::isFBFriendPayed(friendID); }

void DataManager::paidNewFBFriend(const std::string& friendID)
{
    PlatformLink::setFBFriendPayed(friendID);
    for (FBFriend& entry : m_player.friends)
        if (entry.FriendFBID == friendID)
            entry.BonusAwarded = "Yes"; // Or the HUD would offer the same bonus again.
}
