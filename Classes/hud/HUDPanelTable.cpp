#include "hud/HUDPanelTable.h"

#include <algorithm>
#include <cstdlib>

#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "popups/GP_GenericPopup.h"
#include "popups/GP_ZEPH.h"
#include "popups/HUDAchCompleted.h"
#include "popups/HUDCoinX.h"
#include "popups/HUDEpicWin.h"
#include "popups/HUDGenericPopup.h"
#include "popups/HUDHowToPay.h"
#include "popups/HUDLevelUpPanel.h"
#include "popups/HUDLogin.h"
#include "popups/HUDNoFriendsPanel.h"
#include "popups/HUDPanel.h"
#include "popups/HUDPinchPanel.h"
#include "popups/HUDProgressiveWinPanel.h"
#include "popups/HUDPromoPopup.h"
#include "popups/HUDRVIntro.h"
#include "popups/HUDRVOutro.h"
#include "popups/HUDRarezeMonday.h"
#include "popups/HUDSettings.h"
#include "popups/HUDTrophyAchieved.h"
#include "popups/HUDVBBWin.h"
#include "popups/HUDWheelX.h"
#include "popups/HUDXPPanel.h"
#include "social/HUDFBFriday.h"
#include "social/HUDFriendsPanel.h"
#include "social/HUDLeaderboard.h"
#include "social/SocialPopup.h"
#include "store/HUDMultistorePanel.h"
#include "vip/GP_VIP_WelcomeTo.h"

namespace {
constexpr Vec2 kMiddle {960, 540};
constexpr int kPresentedZ = 210;

template <class Panel> std::shared_ptr<HUDPanel> make(int id, const std::string&, const std::string&)
{
    return Panel::create(id);
}

template <class Panel> std::shared_ptr<HUDPanel> makeWithText(int id, const std::string& first, const std::string&)
{
    return Panel::create(id, first);
}

std::shared_ptr<HUDPanel> makeFriendBonus(int id, const std::string& name, const std::string& socialID)
{
    return HUDFBFriendBonus::create(id, name, socialID);
}

int64_t amountIn(const std::string& text) { return std::strtoll(text.c_str(), nullptr, 10); } // 0 without a number.

std::shared_ptr<HUDPanel> makePromotion(int id, const std::string& promotion, const std::string& coins)
{
    return HUDPromoPopup::create(id, promotion, amountIn(coins));
}

std::shared_ptr<HUDPanel> makeProgressiveWin(int id, const std::string& amount, const std::string&)
{
    return HUDProgressiveWinPanel::create(id, amountIn(amount));
}

std::shared_ptr<HUDPanel> makeStore(int id, const std::string&, const std::string&)
{
    constexpr int kCoinsPage = 0;
    constexpr int kPrizesPage = 2;
    return HUDMultistorePanel::create(id, id == HUDTabCredits ? kCoinsPage : kPrizesPage);
}

std::shared_ptr<GenericPanel> makeIceBreaker()
{
    return PlatformLink::iceBreakerActive() ? GP_ZEPH::create("Lobby", kMiddle) : nullptr;
}
std::shared_ptr<GenericPanel> makeWelcome() { return GP_VIP_WelcomeTo::create("HUD", kMiddle); }
std::shared_ptr<GenericPanel> makeBellsInfo() { return GP_GenericPopup::create("HUD", kMiddle, "popup_bells.csb"); }
std::shared_ptr<GenericPanel> makeEarnBells() { return GP_GenericPopup::create("HUD", kMiddle, "popup_earnbells.csb"); }

constexpr HUDPanelRow kRows[] = {
    // Buttons of the HUD.
    {HUDTabCredits, "button_credits", "", makeStore},
    {HUDTabBells, "button_bells", "", makeStore},
    {HUDTabXP, "button_xp", "panel_xp.csb", make<HUDXPPanel>},
    {HUDTabFriends, "button_user", "panel_friends.csb", make<HUDFriendsPanel>},
    {HUDTabNoFriends, "button_user", "panel_nofriends.csb", make<HUDNoFriendsPanel>},
    {HUDTabBuy, "button_buy"},
    {HUDTabHome, "button_home"},
    {HUDTabBank, "button_bank"},
    {HUDTabAchievements, "button_achievements", "panel_achievements.csb"},
    {HUDTabTourney, "button_tourney", "panel_tourney.csb"},
    {HUDTabSettings, "button_gear", "panel_settings.csb", make<HUDSettings>},
    {HUDTabLeaderboard, "button_leaderboard", "panel_leaderboard2.csb", make<HUDLeaderboard>},

    // Popups.
    {HUDTabBankComingSoon, "", "popup_zid_comingsoon.csb"},
    {HUDTabLevelUp, "", "Panel_levelup.csb", make<HUDLevelUpPanel>},
    {HUDTabAchievement, "", "popup_achievement.csb", makeWithText<HUDAchCompleted>},
    {HUDTabBankWin, "", "zid_won.csb", makeWithText<HUDVBBWin>},
    {HUDTabLike, "", "panel_fblike.csb", make<HUDFBLikePanel>},
    {HUDTabInvite, "", "popup_FBInvite.csb", make<HUDFBInvite>},
    {HUDTabPinch, "", "popup_pinch.csb", make<HUDPinchPanel>},
    {HUDTabTrophy, "", "popup_trophy.csb", make<HUDTrophyAchieved>},
    {HUDTabEpicWin, "", "popup_epic.csb", make<HUDEpicWin>},
    {HUDTabLogin, "", "popup_login.csb", make<HUDLogin>},
    {HUDTabSocialReward, "", "popup_fbcollect.csb", make<HUDFBCollect>},
    {HUDTabFriday, "", "popup_fbfriday.csb", make<HUDFBFriday>},
    {HUDTabWeeklyGift, "", "popup_rarezemonday.csb", make<HUDRarezeMonday>},
    {HUDTabFriendBonus, "", "popup_FBFriendBonus.csb", makeFriendBonus},
    {HUDTabVideoOffer, "", "popup_RV_intro.csb", makeWithText<HUDRVIntro>},
    {HUDTabVideoReward, "", "popup_RV_outro.csb", makeWithText<HUDRVOutro>},
    {HUDTabMoonWheel, "", "popup_Moon.csb", makeWithText<HUDWheelX>},
    {HUDTabMoonWheel10, "", "popup_Moon10.csb", makeWithText<HUDWheelX>},
    {HUDTabWheel25, "", "popup_Wheel25.csb", makeWithText<HUDWheelX>},
    {HUDTabWheel100, "", "popup_Wheel100.csb", makeWithText<HUDWheelX>},
    {HUDTabWheel250, "", "popup_Wheel250.csb", makeWithText<HUDWheelX>},
    {HUDTabWheel500, "", "popup_Wheel500.csb", makeWithText<HUDWheelX>},
    {HUDTabWheel1000, "", "popup_Wheel1000.csb", makeWithText<HUDWheelX>},
    {HUDTabCoinOffer, "", "popup_Coin5.csb", makeWithText<HUDCoinX>},
    {HUDTabCoinOffer + 1, "", "popup_Coin10.csb", makeWithText<HUDCoinX>},
    {HUDTabCoinOffer + 2, "", "popup_Coin20.csb", makeWithText<HUDCoinX>},
    {HUDTabCoinOffer + 3, "", "popup_Coin40.csb", makeWithText<HUDCoinX>},
    {HUDTabCoinOffer + 4, "", "popup_Coin60.csb", makeWithText<HUDCoinX>},
    {HUDTabCoinOffer + 5, "", "popup_Coin100.csb", makeWithText<HUDCoinX>},
    {HUDTabInvalidCoupon, "", "popup_invalid_coupon.csb", make<HUDGenericPopup>},
    {HUDTabPromotion, "", "popup_promo.csb", makePromotion},
    {HUDTabPayChoice, "", "popup_howtopay.csb", makeWithText<HUDHowToPay>},
    {HUDTabProgressiveWin, "", "popup_progressiveWin.csb", makeProgressiveWin},

    // Popups that present themselves.
    {.id = HUDTabIceBreaker, .makePresented = makeIceBreaker},
    {.id = HUDTabWelcomeToTier, .makePresented = makeWelcome},
    {.id = HUDTabBellsInfo, .makePresented = makeBellsInfo},
    {.id = HUDTabEarnBells, .makePresented = makeEarnBells},
};

const HUDPanelRow* findRow(int id)
{
    const auto* const row = std::ranges::find(kRows, id, &HUDPanelRow::id);
    return row == std::end(kRows) ? nullptr : row;
}
}

std::span<const HUDPanelRow> hudPanelRows() { return kRows; }

std::shared_ptr<HUDPanel> makeHUDPanel(int id, const std::string& first, const std::string& second)
{
    const HUDPanelRow* const row = findRow(id);
    return row && row->make ? row->make(id, first, second) : HUDPanel::create(id);
}

bool presentHUDPopup(int id)
{
    const HUDPanelRow* const row = findRow(id);
    if (!row || !row->makePresented)
        return false;
    if (const auto popup = row->makePresented()) {
        HUDManager::getInstance()->getHUDNode()->addChild(popup, kPresentedZ);
        popup->presentPanel();
    }
    return true;
}
