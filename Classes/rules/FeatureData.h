#pragma once

#include <string>
#include <vector>

#include "rules/SymbolName.h"

class SpecKeys;

// The features that a title's spins may have, beside the mystery ones. Each field bears its key's name; "MB" values are
// odds of one in so many.
struct FeatureData {
    // One base game feature in `baseMB` spins, chosen by weight; without these odds each feature has its own.
    int baseMB = 0;
    int pMB1 = 0; // Mystery symbols.
    int pMB2 = 0; // Bursting symbols.
    int pMB3 = 0; // Mystery reels.

    // Forced jackpot stops, with odds by wager.
    bool FJS = false;
    std::vector<int> FJSStops {};
    std::vector<int> FJSWagers {};
    std::vector<double> FJSMB {};

    // Every marker on a strip becomes a stack of drawn length, less than one of the bounds.
    bool useExpandingStacks = false;
    SymbolName expandingStackEndCap {};
    SymbolNames expandingStackSelection {};
    std::vector<int> expandingStackMax {};

    // Bursting symbols turn into wilds.
    int burstingMB = 0;
    bool burstingSymbols = false;
    SymbolNames burstingSymbolSet {};
    SymbolName burstingTo {}; // What their cells show at the end.
    std::string burstTriggerSound {};
    std::string burstSymbolSound {};
    float burstRevealDelay = 0; // Seconds.

    // Wild replicator: one symbol on the third reel copies itself over the window.
    bool wildReplicator = false;
    int replicateMin = 0;
    int replicateMax = 0;
    SymbolName replicateSymbol {};
    std::string replicateParticle {};
    double replicatorAnimLength = 0; // Seconds.
    std::string replicatorTriggerSound {};
    std::string replicatorSymbolSound {};

    // Sticky wilds stay for the following spins of a play.
    bool basicSticky = false;
    bool pauseStickyAnim = false;
    int prescribedSticky = 0;
    int randomSticky = 0;
    std::string stickyWildAnimation {};

    SymbolNames nudgeSymbols {};
    SymbolNames nudgeAll {};

protected:
    void loadBaseFeatures(const SpecKeys& keys);
    void loadWildReplicator(const SpecKeys& keys);
    void loadBurstingSymbols(const SpecKeys& keys);
};
