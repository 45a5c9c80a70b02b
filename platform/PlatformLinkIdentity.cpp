#include "platform/PlatformLink.h"

#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/RowQuery.h"
#include "player/DataManager.h"

namespace {
constexpr const char* kTag = "PlatformLink";
constexpr const char* kPendingKey = "GuestPending"; // The guest until his rows are known to exist.

const RowQuery kQueryGuest = {.function = "queryProfile",
    .failedCall = FailureReport {.line = 3094, .displayMessage = "Unable to load Guest account data."},
    .unreadableLine = 3052,
    .unreadableMessage = "Unable to parse Guest account data."};

void markReady()
{
    PlatformLink::setProfileReady(true);
    PlatformLink::setPlayerReady(true);
    PlatformLink::setFBLoginSuccess();
}

// A start that was cut short leaves a guest without rows: only that one is given up, never an older guest, whose id
// is the player's only way back to the account.
void forgetPendingGuest(const std::string& uuid)
{
    if (PlatformLink::getLocalStringForKey(kPendingKey) != uuid)
        return;
    PlatformLink::saveLocalStringForKey("", PlatformLink::kGuestKey);
    PlatformLink::saveLocalStringForKey("", kPendingKey);
}

void onGuestConfirmed(const std::string& uuid)
{
    if (PlatformLink::getLocalStringForKey(kPendingKey) == uuid)
        PlatformLink::saveLocalStringForKey("", kPendingKey);
    log(LogLevel::Debug, kTag, "Guest logged in: %s", uuid.c_str());
    markReady();
}

void loadGuest(const std::string& uuid)
{
    const auto profile = queryRow(kQueryGuest, uuid);
    if (!profile)
        return;
    if (profile->empty()) {
        PlatformLink::fatalError("operator()", 3083, "Unable to retrieve Guest account data.", "");
        post([uuid] { forgetPendingGuest(uuid); });
    } else if (PlatformLink::queryCounters(uuid)) {
        post([uuid] { onGuestConfirmed(uuid); });
    }
}

void loadFBUser(const std::string& uuid)
{
    PlatformLink::initPlayer(uuid);
    startThread("confirmFBUser", [uuid] {
        if (!PlatformLink::queryProfile(uuid) || !PlatformLink::queryCounters(uuid))
            return;
        post([uuid] {
            log(LogLevel::Debug, kTag, "FB User logged in: %s", uuid.c_str());
            markReady();
        });
    });
}

// The profile comes last: where there is one, there are counters.
bool addRows(const std::string& uuid)
{
    return PlatformLink::addNewPlayerData(uuid) && PlatformLink::addProfileGuest(uuid);
}

// The link comes last: it must never point at a player without rows.
void linkPlayer(const std::string& uuid, const std::string& fbid, bool isNew)
{
    PlatformLink::initPlayer(uuid);
    startThread("linkPlayer", [=] {
        if (isNew && !addRows(uuid))
            return;
        if (!PlatformLink::saveFBIDForUUID(fbid, uuid) || !PlatformLink::linkFBIDToUUID(fbid, uuid))
            return;
        PlatformLink::updateFBProfile(uuid, fbid);
        PlatformLink::confirmFBUser(fbid);
    });
}

void linkNewPlayer(const std::string& fbid)
{
    const std::string uuid = PlatformLink::createUUID();
    log(LogLevel::Debug, kTag, "*********************************** New FB UUID: %s", uuid.c_str());
    linkPlayer(uuid, fbid, true);
}

void onFBUserNotFound(const std::string& fbid)
{
    const std::string guest = PlatformLink::getLocalStringForKey(PlatformLink::kGuestKey);
    const bool isGuestKnown = !guest.empty() && PlatformLink::getLocalStringForKey(kPendingKey) != guest;
    log(LogLevel::Debug, kTag, isGuestKnown ? "Upgrade Guest to FB." : "New FB User");
    PlatformLink::createNewFBUser(isGuestKnown ? guest : "", fbid);
}
}

void PlatformLink::initPlayer(const std::string& uuid) { DataManager::getInstance()->initPlayer(uuid); }
void PlatformLink::setProfileReady(bool ready) { DataManager::getInstance()->setProfileReady(ready); }
void PlatformLink::setPlayerReady(bool ready) { DataManager::getInstance()->setPlayerReady(ready); }

void PlatformLink::confirmLocalGuest(const std::string& uuid)
{
    log(LogLevel::Debug, kTag, "confirmLocalGuest: %s", uuid.c_str());
    post([uuid] { initPlayer(uuid); }); // First: counters count only for the current player.
    startThread("confirmLocalGuest", [uuid] { loadGuest(uuid); });
}

void PlatformLink::createNewGuest()
{
    const std::string uuid = createUUID();
    saveLocalStringForKey(uuid, kPendingKey);
    saveLocalStringForKey(uuid, kGuestKey);
    log(LogLevel::Debug, kTag, "*********************************** New Guest UUID: %s", uuid.c_str());
    startThread("createNewGuest", [uuid] {
        addRows(uuid);
        confirmLocalGuest(uuid); // Gives the guest up when the rows are missing.
    });
}

void PlatformLink::confirmFBUser(const std::string& fbid)
{
    log(LogLevel::Debug, kTag, "confirmFBUser: %s", fbid.c_str());
    startThread("confirmFBUser", [fbid] {
        const auto uuid = getUUIDFromFBID(fbid);
        if (!uuid)
            return;
        log(LogLevel::Debug, kTag, "confirmFBUser: %s, loading user: %s", uuid->empty() ? "NOT confirmed" : "confirmed",
            uuid->c_str());
        post([=] { uuid->empty() ? onFBUserNotFound(fbid) : loadFBUser(*uuid); });
    });
}

// The given player may belong to another user of the social network already: then this one gets a new player.
void PlatformLink::createNewFBUser(const std::string& uuid, const std::string& fbid)
{
    if (uuid.empty())
        return linkNewPlayer(fbid);
    startThread("createNewFBUser", [=] {
        const auto owner = getFBIDFromUUID(uuid);
        if (!owner)
            return;
        const bool isFree = owner->empty() || *owner == fbid;
        log(LogLevel::Debug, kTag, "*********************************** %s FB UUID: %s",
            isFree ? "Convert Guest to" : "Create New", uuid.c_str());
        post([=] { isFree ? linkPlayer(uuid, fbid, false) : linkNewPlayer(fbid); });
    });
}
