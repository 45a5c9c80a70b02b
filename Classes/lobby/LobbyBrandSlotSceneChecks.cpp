// What is due when a player arrives in the lobby.
#include "lobby/LobbyBrandSlotScene.h"

#include <algorithm>

#include "base/TimeHelpers.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "prizes/GP_PW_Announce.h"
#include "prizes/GP_PW_Join.h"
#include "social/AppRateNode.h"
#include "vip/GP_VIP_Joined.h"
#include "vip/VIPPopups.h"

namespace {
constexpr Vec2 kMiddle {960, 540};
constexpr float kRetrySeconds = 10;
constexpr int kAskPercent = 30;
constexpr int kFriday = 5;
constexpr int kMonday = 1;

bool isDrawn(int percent) { return randomBits() % 100 < static_cast<uint32_t>(percent); }
bool isSocial() { return DataManager::getInstance()->getLoginState() == loginStateFacebook; }
bool mayAsk() { return HUDManager::getInstance()->mayAsk(); }
bool isOffer(const QueueData& popup)
{
    return (popup.id >= HUDTabMoonWheel && popup.id < HUDTabInvalidCoupon) || popup.id == HUDTabIceBreaker;
}
bool isDueToday(const char* key) { return PlatformLink::getSyncIntForKey(key) < getEpochDay(); }

// Which offer a player sees, by a draw of 0 to 99: one at a price paid before, or at the next.
struct Offer {
    int below;
    bool isWheel;
    bool isNextPrice;
};
constexpr Offer kNeverBought[] = {{50, false, true}, {100, true, true}};
constexpr Offer kBoughtCoins[] = {{33, false, false}, {66, false, true}, {100, true, true}};
constexpr Offer kBoughtWheels[] = {{33, true, false}, {66, true, true}, {100, false, true}};
constexpr Offer kBoughtBoth[] = {{25, false, false}, {50, false, true}, {75, true, false}, {100, true, true}};

std::span<const Offer> offersFor(const DataManager& data)
{
    if (data.getHPC() != 0)
        return data.getHPW() != 0 ? std::span<const Offer>(kBoughtBoth) : kBoughtCoins;
    return data.getHPW() != 0 ? std::span<const Offer>(kBoughtWheels) : kNeverBought;
}

std::string adFor(const Offer& offer, const DataManager& data)
{
    if (offer.isWheel)
        return data.getWheelAdName(offer.isNextPrice ? data.getTPW() : data.getHPW());
    return data.getCoinAdName(offer.isNextPrice ? data.getTPC() : data.getHPC());
}
}

void LobbyBrandSlotScene::checkPopups()
{
    for (const Check check : arrivalChecks())
        if ((this->*check)())
            break;
    checkIcebreaker();
    HUDManager::getInstance()->checkMessages(false);
}

bool LobbyBrandSlotScene::queue(int popup)
{
    HUDManager::getInstance()->queueOnce(popup, "", "");
    return true;
}

// The mail that confirms a membership may take a while: asks again until the player leaves.
bool LobbyBrandSlotScene::checkJoinVIP()
{
    log("checkJoinVIP");
    const DataManager& data = *DataManager::getInstance();
    m_isJoiningVIP = data.getVIPJoinFlag() != 0;
    if (!m_isJoiningVIP)
        return false;
    if (data.getVIPLevel() <= 0 || !mayAsk()) {
        callAfter(kRetrySeconds, [this] { repeatCheckJoinVIP(); });
        return false;
    }
    presentOn(getModalLayer(), GP_VIP_Joined::create("HUD", kMiddle));
    return true;
}

void LobbyBrandSlotScene::repeatCheckJoinVIP()
{
    if (!checkJoinVIP())
        PlatformLink::reloadVIPLevel();
}

bool LobbyBrandSlotScene::checkPrizeWheel()
{
    DataManager& data = *DataManager::getInstance();
    if (!data.prizeWheelActive() || !data.qodReady() || !mayAsk())
        return false;
    const auto layer = HUDManager::getInstance()->getModalLayer();
    if (data.getVIPLevel() != 0)
        presentOn(layer, GP_PW_Announce::create("HUD", kMiddle));
    else
        presentOn(layer, GP_PW_Join::create("HUD", kMiddle));
    return false;
}

bool LobbyBrandSlotScene::checkShowVIP()
{
    DataManager& data = *DataManager::getInstance();
    if (data.hasShownVIP() || !mayAsk() || (data.getVIPLevel() <= 0 && data.getVIPJoinFlag() == 1))
        return false;
    if (showVIPPopup(getModalLayer(), lobbyData().lobbyPath))
        data.setHasShownVIP();
    return true;
}

bool LobbyBrandSlotScene::checkThanksFB()
{
    return isSocial() && !DataManager::getInstance()->wasPaidFB() && queue(HUDTabSocialReward);
}

// Only a player who comes back richer is in the mood.
bool LobbyBrandSlotScene::checkAppRate()
{
    const int start = PlatformLink::getLocalIntForKey("startCredits");
    const int end = PlatformLink::getLocalIntForKey("endCredits");
    log("Check credits: %d, %d", start, end);
    return end > start && AppRateNode::offer(m_sceneFolder, getModalLayer());
}

bool LobbyBrandSlotScene::checkFBFriday()
{
    return getDayOfWeek() == kFriday && isDueToday("FBFriday") && queue(HUDTabFriday);
}

bool LobbyBrandSlotScene::checkRareze()
{
    log("checkRareze");
    if (!DataManager::getInstance()->isRarezeEnabled() || getDayOfWeek() != kMonday)
        return false;
    log("checkRareze: %lld < %lld", static_cast<long long>(PlatformLink::getSyncIntForKey("Rareze")),
        static_cast<long long>(getEpochDay()));
    return isDueToday("Rareze") && queue(HUDTabWeeklyGift);
}

bool LobbyBrandSlotScene::checkShowStore()
{
    const DataManager& data = *DataManager::getInstance();
    if (data.hasShownStore() || !mayAsk() || (!data.getAlwaysShowStore() && !isDrawn(m_showStorePercent)))
        return false;
    HUDManager::getInstance()->showTab(HUDTabCredits);
    return true;
}

bool LobbyBrandSlotScene::checkLoginFB()
{
    return !DataManager::getInstance()->hasShownLoginFB() && !isSocial() && isDrawn(kAskPercent) && queue(HUDTabLogin);
}

bool LobbyBrandSlotScene::checkFBInvite()
{
    const DataManager& data = *DataManager::getInstance();
    return PlatformLink::canInviteFriends() && !data.hasShownLoginFB() && data.isLoggedIntoFacebook()
        && isDrawn(kAskPercent) && queue(HUDTabInvite);
}

bool LobbyBrandSlotScene::checkFBFriends()
{
    return DataManager::getInstance()->facebookFriendsLoaded() && HUDManager::getInstance()->payFBFriends();
}

bool LobbyBrandSlotScene::checkBells()
{
    if (DataManager::getInstance()->getVIPLevel() != 0 || !mayAsk())
        return false;
    HUDManager::getInstance()->showTab(HUDTabBellsInfo);
    return true;
}

bool LobbyBrandSlotScene::checkPinch()
{
    return !DataManager::getInstance()->hasShownPinch() && isDrawn(kAskPercent) && queue(HUDTabPinch);
}

bool LobbyBrandSlotScene::checkCoupon()
{
    if (!PlatformLink::haveCouponCode())
        return false;
    log("+++++++++++++++++++++++ Found Coupon: %s ", PlatformLink::getCouponCode().c_str());
    PlatformLink::clearCouponCode();
    return true;
}

void LobbyBrandSlotScene::checkIcebreaker()
{
    if (std::ranges::any_of(HUDManager::getInstance()->popupQueue(), isOffer))
        return; // Of an earlier visit.
    if (PlatformLink::iceBreakerActive())
        return HUDManager::getInstance()->queuePopup(HUDTabIceBreaker, "", "");
    const DataManager& data = *DataManager::getInstance();
    const int drawn = static_cast<int>(100 * randomReal());
    for (const Offer& offer : offersFor(data))
        if (drawn < offer.below)
            return PlatformLink::showPopupAd(adFor(offer, data));
}
