/*
 * Steps a bet multiple up or down through betMultiples and gives the ends of that list as first
 * and largest multiple; the list must ascend, as both walks stop at the first fit.
 */
#include <algorithm>

#include "player/DataManager.h"
#include "rules/SlotConfigData.h"

namespace {
constexpr int kSmallestLimitUpwards = 5; // Going up, every player may reach this multiple.
}

bool SlotConfigData::validBetMultiple(int multiple) const
{
    return std::ranges::find(betMultiples, multiple) != betMultiples.end();
}

int SlotConfigData::getFirstBetMultiple() const { return betMultiples.empty() ? 1 : betMultiples.front(); }

int SlotConfigData::getBetMultipleMax() const { return betMultiples.empty() ? 1 : betMultiples.back(); }

int SlotConfigData::getNextBetMultiple(int multiple) const
{
    const int limit = std::max(DataManager::getInstance()->getBetMultipleMax(), kSmallestLimitUpwards);
    // Stays 1 when the list is empty or begins above the limit. With multiples 1, 2, 5, 10 and a
    // limit of 5, going up from 2 gives 5; from 5 it gives 5 again, as 10 ends the walk.
    int next = 1;
    for (const int candidate : betMultiples) {
        if (candidate > limit)
            break;
        next = candidate;
        if (next > multiple)
            break;
    }
    return next;
}

int SlotConfigData::getPrevBetMultiple(int multiple) const
{
    const int limit = DataManager::getInstance()->getBetMultipleMax();
    // Searched from the large end, so the first fit is the nearest multiple below.
    const auto previous = std::find_if(betMultiples.rbegin(), betMultiples.rend(),
        [&](int candidate) { return candidate < multiple && candidate <= limit; });
    if (previous != betMultiples.rend())
        return *previous;
    return betMultiples.empty() ? multiple : betMultiples.front();
}
