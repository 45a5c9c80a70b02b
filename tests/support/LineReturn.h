#pragma once

#include <functional>
#include <map>

#include "rules/PaytableSet.h"
#include "rules/ReelStripSet.h"
#include "rules/SlotConfigData.h"

// What the lines pay for each coin on them, over the full cycle of the reels: the wins of all combinations of stops.
// A line sees every stop of a reel once, so it is enough to weigh each line of symbols by how often it comes.
inline double returnOfLines(const SlotConfigData& spec)
{
    SymbolNames line(spec.reelColumns);
    double cycle = 1;
    for (int reel = 0; reel < spec.reelColumns; ++reel)
        cycle *= spec.getStripSet()->stripSize(reel);

    const std::function<double(int, double)> payFrom = [&](int reel, double times) {
        if (reel == spec.reelColumns)
            return times * static_cast<double>(spec.getPaytableSet()->getPaytableWin(line, 1).amount);
        std::map<int, std::pair<SymbolName, int>> symbols; // By id, with their number on the strip.
        for (const SymbolName symbol : *spec.getStripSet()->getStrip(reel)->getSymbolsPtr())
            ++symbols.try_emplace(symbol.id(), symbol, 0).first->second.second;
        double paid = 0;
        for (const auto& entry : symbols) {
            line[reel] = entry.second.first;
            paid += payFrom(reel + 1, times * entry.second.second);
        }
        return paid;
    };
    return payFrom(0, 1) / cycle;
}
