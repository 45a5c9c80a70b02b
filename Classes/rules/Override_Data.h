#pragma once

#include <string>
#include <vector>

#include "rules/SymbolName.h"

// A spin whose stops or mystery reels are forced instead of drawn.
struct Override_Data {
    std::string condition {}; // When it applies; not evaluated yet, as the next two.
    int conditionValue = 0;
    std::string conditionString {};
    std::string onceOnlyKey {}; // A synced value of the player: above 0, the override has had its turn.
    bool reelStopOverride = false;
    std::vector<int> stops {};
    bool mysteryReelOverride = false;
    int mysteryReelCount = 0; // 0: drawn as usual.
    SymbolNames mysteryReelSymbols {}; // Empty: drawn as usual.
    std::vector<int> mysteryReelSelection {}; // By reel: only those with 1 can be chosen. Empty: all.
};
