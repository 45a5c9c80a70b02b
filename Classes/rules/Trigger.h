#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/SoundData.h"
#include "rules/SymbolName.h"

// What starts a bonus: enough trigger symbols in the window.
struct trigger_t {
    SymbolName symbol {};
    SymbolNames keySymbols {}; // Count too, and each may start the template at its place in `keyTemplates` instead.
    std::vector<std::string> keyTemplates {};
    std::string bonusTemplate {}; // "null" starts none.
    int symbolCount = 0; // Needed to fire.
    int triggerOnly = 0; // Not 0: pays from `paytable` by count, without a bonus game.
    std::vector<int> paytable {};
    int winType = 0; // The WinKind of a trigger-only win.

    // Reels that spin on while the trigger may still come.
    std::vector<int> hyperSpinReels {}; // One entry for each reel.
    std::string hyperSpinEffect {};
    int hyperSpinVelocity = 0;
    float hyperSpinTime = 0; // Seconds.
    std::map<std::string, SoundData_t> sounds {};
    int landedCount = 0; // In the current spin, kept by the reels.
};
