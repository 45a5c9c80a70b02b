#include "platform/PlatformLink.h"

#include "engine/Log.h"

namespace {
// What another platform does here, this one only tells.
void logHook(const char* name) { log(LogLevel::Debug, "PlatformLink", "*#*#*#*#*# %s", name); }
}

void PlatformLink::syncClockWithInternet() { logHook("syncClockWithInternet"); }
void PlatformLink::alertMessage(int, const std::string&, const std::string&, const std::string&)
{
    logHook("alertMessage");
}

bool PlatformLink::confirmAppFiles()
{
    logHook("confirmAppFiles");
    return true;
}

void PlatformLink::analyticsLogin(const std::string&) { logHook("analyticsLogin"); }
void PlatformLink::analyticsAskLogin(bool) { logHook("analyticsAskLogin"); }
void PlatformLink::analyticsDownload(const std::string&) { logHook("analyticsDownload"); }
void PlatformLink::analyticsPlayTrivia(const std::string&, const std::string&, const std::string&, int32_t, int64_t)
{
    logHook("analyticsPlayTrivia");
}
void PlatformLink::analyticsCollectTrophy(const std::string&, int64_t, int64_t, int64_t)
{
    logHook("analyticsCollectTrophy");
}
void PlatformLink::analyticsRewardVideo(const std::string&, int64_t) { logHook("analyticsRewardVideo"); }
void PlatformLink::analyticsRewardVideoChoice(bool) { logHook("analyticsRewardVideoChoice"); }
void PlatformLink::analyticsSubmitEvents() { logHook("analyticsSubmitEvents"); }
void PlatformLink::analyticsEconomy(const std::string&, int64_t) { }
void PlatformLink::DDNAEngageImageLobby() { logHook("DDNAEngageImageLobby"); }

void PlatformLink::addTimerNotification(const std::string&, int64_t) { logHook("addTimerNotification"); }
void PlatformLink::addOneTimeNotification(const std::string&, const std::string&, int64_t)
{
    logHook("addOneTimeNotification");
}
void PlatformLink::addGenericNotification(const std::string&, int64_t) { logHook("addGenericNotification"); }
void PlatformLink::addDailyNotification(const std::string&, const std::string&, int64_t)
{
    logHook("addDailyNotification");
}
void PlatformLink::scheduleTriviaNotifications() { logHook("scheduleTriviaNotifications"); }
void PlatformLink::registerForRemoteNotifications() { }

bool PlatformLink::verifyProviderToken() { return false; }
void PlatformLink::cancelRefresh() { }

void PlatformLink::playerUsedCoupon(const std::string&, const std::string&, const std::string&, int) { }
void PlatformLink::getFBPhoto(const std::string&) { }
bool PlatformLink::canInviteFriends() { return false; }
void PlatformLink::inviteFriends(const std::string&) { }
void PlatformLink::getFriends() { }
void PlatformLink::loadPlayer(const std::string&, const std::string&, int) { }
void PlatformLink::discardPlayer(const std::string&) { }
void PlatformLink::clearKeychain() { }
