#include "hud/HUDPanelTable.h"

#include <algorithm>

#include "hud/GP_GenericPopup.h"
#include "hud/GP_ZEPH.h"
#include "hud/HUDManager.h"
#include "hud/HUDPanel.h"
#include "hud/HUDTabID.h"

namespace {
constexpr Vec2 kMiddle {960, 540};
constexpr int kPresentedZ = 210;

std::shared_ptr<HUDPanel> none(int, const std::string&, const std::string&) { return nullptr; }

// Popups with a road of their own: they show and close themselves.
std::shared_ptr<HUDPanel> present(const std::shared_ptr<GenericPanel>& popup)
{
    if (popup) {
        HUDManager::getInstance()->getHUDNode()->addChild(popup, kPresentedZ);
        popup->presentPanel();
    }
    return nullptr;
}

std::shared_ptr<HUDPanel> presentIceBreaker(int, const std::string&, const std::string&)
{
    return present(GP_ZEPH::create("Lobby", kMiddle));
}

std::shared_ptr<HUDPanel> presentBells(int id, const std::string&, const std::string&)
{
    return present(
        GP_GenericPopup::create("HUD", kMiddle, id == HUDTabBellsInfo ? "popup_bells.csb" : "popup_earnbells.csb"));
}

constexpr HUDPanelRow kRows[] = {
    // Buttons of the HUD.
    {HUDTabCredits, "button_credits", "", none},
    {HUDTabBells, "button_bells", "", none},
    {HUDTabXP, "button_xp", "panel_xp.csb", none},
    {HUDTabFriends, "button_user", "panel_friends.csb", none},
    {HUDTabNoFriends, "button_user", "panel_nofriends.csb", none},
    {HUDTabBuy, "button_buy"},
    {HUDTabHome, "button_home"},
    {HUDTabBank, "button_bank"},
    {HUDTabAchievements, "button_achievements", "panel_achievements.csb"},
    {HUDTabTourney, "button_tourney", "panel_tourney.csb"},
    {HUDTabSettings, "button_gear", "panel_settings.csb", none},
    {HUDTabLeaderboard, "button_leaderboard", "panel_leaderboard2.csb", none},

    // Popups.
    {HUDTabBankComingSoon, "", "popup_zid_comingsoon.csb"},
    {HUDTabLevelUp, "", "Panel_levelup.csb", none},
    {HUDTabAchievement, "", "popup_achievement.csb", none},
    {HUDTabBankWin, "", "zid_won.csb", none},
    {HUDTabLike, "", "panel_fblike.csb", none},
    {HUDTabInvite, "", "popup_FBInvite.csb", none},
    {HUDTabPinch, "", "popup_pinch.csb", none},
    {HUDTabTrophy, "", "popup_trophy.csb", none},
    {HUDTabEpicWin, "", "popup_epic.csb", none},
    {HUDTabLogin, "", "popup_login.csb", none},
    {HUDTabSocialReward, "", "popup_fbcollect.csb", none},
    {HUDTabFriday, "", "popup_fbfriday.csb", none},
    {HUDTabWeeklyGift, "", "popup_rarezemonday.csb", none},
    {HUDTabFriendBonus, "", "popup_FBFriendBonus.csb", none},
    {HUDTabVideoOffer, "", "popup_RV_intro.csb", none},
    {HUDTabVideoReward, "", "popup_RV_outro.csb", none},
    {HUDTabMoonWheel, "", "popup_Moon.csb", none},
    {HUDTabMoonWheel10, "", "popup_Moon10.csb", none},
    {HUDTabWheel25, "", "popup_Wheel25.csb", none},
    {HUDTabWheel100, "", "popup_Wheel100.csb", none},
    {HUDTabWheel250, "", "popup_Wheel250.csb", none},
    {HUDTabWheel500, "", "popup_Wheel500.csb", none},
    {HUDTabWheel1000, "", "popup_Wheel1000.csb", none},
    {HUDTabCoinOffer, "", "popup_Coin5.csb", none},
    {HUDTabCoinOffer + 1, "", "popup_Coin10.csb", none},
    {HUDTabCoinOffer + 2, "", "popup_Coin20.csb", none},
    {HUDTabCoinOffer + 3, "", "popup_Coin40.csb", none},
    {HUDTabCoinOffer + 4, "", "popup_Coin60.csb", none},
    {HUDTabCoinOffer + 5, "", "popup_Coin100.csb", none},
    {HUDTabInvalidCoupon, "", "popup_invalid_coupon.csb", none},
    {HUDTabPromotion, "", "popup_promo.csb", none},
    {HUDTabPayChoice, "", "popup_howtopay.csb", none},
    {HUDTabProgressiveWin, "", "popup_progressiveWin.csb", none},

    // Popups that present themselves.
    {HUDTabIceBreaker, "", "", presentIceBreaker},
    {HUDTabWelcomeToTier, "", "", none},
    {HUDTabBellsInfo, "", "", presentBells},
    {HUDTabEarnBells, "", "", presentBells},
};
}

std::span<const HUDPanelRow> hudPanelRows() { return kRows; }

std::shared_ptr<HUDPanel> makeHUDPanel(int id, const std::string& first, const std::string& second)
{
    const auto row = std::find_if(std::begin(kRows), std::end(kRows), [id](const auto& each) { return each.id == id; });
    return row == std::end(kRows) || !row->make ? HUDPanel::create(id) : row->make(id, first, second);
}
