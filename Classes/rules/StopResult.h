#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "rules/Win.h"
#include "trivia/TriviaQuestion.h"

class PaylineSet;
class PaytableSet;
class ReelStrip;
class ReelStripSet;
class SymbolSet;

using MysteryReels = std::map<int, std::shared_ptr<ReelStrip>>; // By reel.

// One spin of a play, as the result set keeps it.
struct StopResult {
    std::shared_ptr<PaylineSet> paylines {};
    std::shared_ptr<PaytableSet> paytable {};
    std::shared_ptr<SymbolSet> symbols {};
    std::shared_ptr<ReelStripSet> strips {};

    std::vector<int> stops {};
    std::vector<int> evalStops {};
    int rows = 0;
    int columns = 0;
    SymbolNames stopSymbols {};
    SymbolNames evalSymbols {};
    std::vector<int> hyperspins {}; // By reel.
    std::vector<windata> wins {};
    int64_t win = 0;
    std::vector<bonusevent> events {};
    int eventCursor = -1;

    SymbolName mysterySymbol {};
    std::vector<int> mysteryValues {};
    std::vector<int> replicatorValues {};
    std::vector<int> burstingValues {};
    std::vector<int> stampTriggers {};
    std::vector<int> stickyValues {};
    std::vector<int> stuckValues {};
    SymbolNames wild2xValues {};
    std::vector<int> pickSequence {};
    std::string superSymbol {};
    MysteryReels mysteryReels {};
    std::optional<TriviaQuestion_t> trivia {}; // None until it has arrived.
};
