#include "platform/PlatformLink.h"

#include "engine/Log.h"
#include "platform/RowQuery.h"
#include "platform/SignIn.h"
#include "player/DataManager.h"

namespace {
constexpr const char* kTag = "PlatformLink";
constexpr const char* kPendingKey = "GuestPending"; // The guest until his rows are known to exist.

const RowQuery kQueryGuest = {.function = "queryProfile",
    .failedCall = FailureReport {.line = 3094,
        .displayMessage = "Unable to load Guest account data.\nPlease check your Internet connection and try again."},
    .unreadableLine = 3052,
    .unreadableMessage = "Unable to parse Guest account data."};

void markReady()
{
    PlatformLink::setProfileReady(true);
    PlatformLink::setPlayerReady(true);
    PlatformLink::setFBLoginSuccess();
}

void onGuestConfirmed(const std::string& uuid)
{
    if (PlatformLink::getLocalStringForKey(kPendingKey) == uuid)
        PlatformLink::saveLocalStringForKey("", kPendingKey);
    log(LogLevel::Debug, kTag, "Guest logged in: %s", uuid.c_str());
    markReady();
}

// An earlier start that was cut short leaves a guest without rows: only that one is replaced, never an older guest,
// whose id is the player's only way back to the account.
void onGuestMissing(const std::string& uuid, bool isNew)
{
    if (!isNew && PlatformLink::getLocalStringForKey(kPendingKey) == uuid)
        return PlatformLink::createNewGuest();
    PlatformLink::fatalError("operator()", 3083, "Unable to retrieve Guest account data.", "");
}

void loadGuest(const std::string& uuid, bool isNew)
{
    const auto profile = queryRow(kQueryGuest, uuid);
    if (!profile)
        return;
    if (profile->empty())
        return SignIn::post([=] { onGuestMissing(uuid, isNew); });
    postProfile(uuid, *profile);
    if (PlatformLink::queryCounters(uuid))
        SignIn::post([uuid] { onGuestConfirmed(uuid); });
}

void confirmGuest(const std::string& uuid, bool isNew)
{
    log(LogLevel::Debug, kTag, "confirmLocalGuest: %s", uuid.c_str());
    SignIn::post([uuid] { PlatformLink::initPlayer(uuid); }); // First: counters count only for the current player.
    SignIn::startThread("confirmLocalGuest", [=] { loadGuest(uuid, isNew); });
}

void loadFBUser(const std::string& uuid)
{
    PlatformLink::initPlayer(uuid);
    SignIn::startThread("confirmFBUser", [uuid] {
        if (!PlatformLink::queryProfile(uuid) || !PlatformLink::queryCounters(uuid))
            return;
        SignIn::post([uuid] {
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
    SignIn::startThread("linkPlayer", [=] {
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

void PlatformLink::confirmLocalGuest(const std::string& uuid) { confirmGuest(uuid, false); }

void PlatformLink::createNewGuest()
{
    const std::string uuid = createUUID();
    saveLocalStringForKey(uuid, kPendingKey);
    saveLocalStringForKey(uuid, kGuestKey);
    log(LogLevel::Debug, kTag, "*********************************** New Guest UUID: %s", uuid.c_str());
    SignIn::startThread("createNewGuest", [uuid] {
        addRows(uuid);
        confirmGuest(uuid, true);
    });
}

void PlatformLink::confirmFBUser(const std::string& fbid)
{
    log(LogLevel::Debug, kTag, "confirmFBUser: %s", fbid.c_str());
    SignIn::startThread("confirmFBUser", [fbid] {
        const auto uuid = getUUIDFromFBID(fbid);
        if (!uuid)
            return;
        log(LogLevel::Debug, kTag, "confirmFBUser: %s, loading user: %s", uuid->empty() ? "NOT confirmed" : "confirmed",
            uuid->c_str());
        SignIn::post([=] { uuid->empty() ? onFBUserNotFound(fbid) : loadFBUser(*uuid); });
    });
}

// The given player may belong to another user of the social network already: then this one gets a new player.
void PlatformLink::createNewFBUser(const std::string& uuid, const std::string& fbid)
{
    if (uuid.empty())
        return linkNewPlayer(fbid);
    SignIn::startThread("createNewFBUser", [=] {
        const auto owner = getFBIDFromUUID(uuid);
        if (!owner)
            return;
        const bool isFree = owner->empty() || *owner == fbid;
        log(LogLevel::Debug, kTag, "*********************************** %s FB UUID: %s",
            isFree ? "Convert Guest to" : "Create New", uuid.c_str());
        SignIn::post([=] { isFree ? linkPlayer(uuid, fbid, false) : linkNewPlayer(fbid); });
    });
}
