#pragma once

#include <memory>
#include <string>
#include <vector>

#include "rules/SymbolName.h"

class ReelStripSet;
class SpecKeys;

// What may be hidden on a title's reels until they stop. Each field bears its key's name; "MB" values are odds of one
// in so many.
struct MysteryData {
    // Mystery symbols: one symbol covers a number of cells.
    SymbolNames mysterySymbols {};
    std::string mysteryBackground {};
    int mysterySymbolCount = 0; // Without a range.
    bool mysterySequence = false; // The symbols come in order, not drawn.
    int mysteryMB = 0;
    std::vector<int> mysterySymbolsRangeMax {};
    std::vector<int> mysterySymbolsRangeMin {};
    float mysterySymbolDelay = 0; // Seconds; so is the next.
    float mysteryReelDelay = 0;

    // Mystery reels: some reels get strips that stand for one symbol.
    int mysteryReelsMB = 0;
    std::shared_ptr<ReelStripSet> mysteryStrips {};
    std::vector<int> mysteryReelsWeights {}; // Of 1, 2, 3 ... reels.
    std::string mysteryReelsEffect {};
    SymbolNames mysteryReelsSymbols {};
    std::vector<int> mysteryReelsSymbolWeights {};
    bool mysteryReelsSymbolsSequence = false;

protected:
    void loadMysterySymbols(const SpecKeys& keys);
    void loadMysteryReels(const SpecKeys& keys);
};
