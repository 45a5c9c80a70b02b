#pragma once

// The numbers shared by HUD buttons, tabs, meters and queued popups.
enum HUDTabID : int {
    HUDTabLevelUp = 13001,
    HUDTabCredits = 13002, // The store on its coin tab.
    HUDTabBells = 13003, // The store on its bells tab.
    HUDTabXP = 13005,
    HUDTabFriends = 13006, // The player button of a social player.
    HUDTabNoFriends = 13007, // The player button of a guest.
    HUDTabAchievements = 13008,
    HUDTabTourney = 13009,
    HUDTabLeaderboard = 13010,
    HUDTabSettings = 13011,
    HUDTabBuy = 13012,
    HUDTabBank = 13013,
    HUDTabBankComingSoon = 13014,
    HUDTabHome = 13015,
    HUDMeterCredits = 13016,
    HUDMeterBells = 13017,
    HUDMeterZodevUvira = 13018,
    HUDMeterGems = 13019,
    HUDMeterLevel = 13021,
    HUDTabMask = 13022, // The layers that block touches, and the generic panels' mask.
    HUDTabLike = 13024,
    HUDTabPinch = 13025,
    HUDTabInvite = 13026,
    HUDTabAchievement = 13027,
    HUDTabBankWin = 13028,
    HUDTabTrophy = 13030,
    HUDTabEpicWin = 13031,
    HUDTabSocialReward = 13032,
    HUDTabFriday = 13033,
    HUDTabWeeklyGift = 13034,
    HUDTabFriendBonus = 13035,
    HUDTabLogin = 13036,
    HUDTabVideoOffer = 13037,
    HUDTabVideoReward = 13038,
    HUDTabMoonWheel = 13039, // To 13045: the wheel offers.
    HUDTabMoonWheel10,
    HUDTabWheel25,
    HUDTabWheel100,
    HUDTabWheel250,
    HUDTabWheel500,
    HUDTabWheel1000,
    HUDTabCoinOffer = 13046, // To 13051: the coin packs, by their place.
    HUDTabInvalidCoupon = 13052,
    HUDTabPromotion = 13053,
    HUDTabPayChoice = 13054,
    HUDTabIceBreaker = 13055,
    HUDTabWelcomeToTier = 13056,
    HUDTabBellsInfo = 13057,
    HUDTabEarnBells = 13058,
    HUDTabProgressiveWin = 13059,
    HUDTabTriviaInfoClose = 13060,
    HUDTabClose = 13061, // The close button inside a panel.
    HUDTabMain = 13062, // The main button or label inside a panel; its further ones follow, up to 13099.
};
