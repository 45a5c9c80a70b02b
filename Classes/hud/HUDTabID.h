#pragma once

// The numbers shared by HUD buttons, tabs, meters and queued popups.
enum HUDTabID : int {
    HUDTabLevelUp = 13001,
    HUDMeterCredits = 13016,
    HUDMeterBells = 13017,
    HUDMeterZodevUvira = 13018,
    HUDMeterGems = 13019,
    HUDMeterLevel = 13021,
    HUDTabMask = 13022,
    HUDTabTrophy = 13030,
    HUDTabVideoReward = 13038,
    HUDTabPayChoice = 13054,
    HUDTabWelcomeToTier = 13056,
};
