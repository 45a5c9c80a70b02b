#include "rules/BetData.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "player/DataManager.h"
#include "rules/SpecKeys.h"

namespace {
constexpr int kSmallestLimitUpwards = 5; // Going up, every player may reach this multiple.

int limitUpwards() { return std::max(DataManager::getInstance()->getBetMultipleMax(), kSmallestLimitUpwards); }
}

bool BetData::validBetMultiple(int multiple) const
{
    return std::ranges::find(betMultiples, multiple) != betMultiples.end();
}

bool BetData::mayBet(int multiple) const { return validBetMultiple(multiple) && multiple <= limitUpwards(); }

int BetData::getFirstBetMultiple() const { return betMultiples.empty() ? 1 : betMultiples.front(); }

int BetData::getBetMultipleMax() const { return betMultiples.empty() ? 1 : betMultiples.back(); }

int BetData::getNextBetMultiple(int multiple) const
{
    const int limit = limitUpwards();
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

int BetData::getPrevBetMultiple(int multiple) const
{
    const int limit = DataManager::getInstance()->getBetMultipleMax();
    const auto previous = std::find_if(betMultiples.rbegin(), betMultiples.rend(),
        [&](int candidate) { return candidate < multiple && candidate <= limit; });
    if (previous != betMultiples.rend())
        return *previous;
    return betMultiples.empty() ? multiple : betMultiples.front();
}

void BetData::loadBets(const ConfigManager& spec, const SpecKeys& keys, const std::string& slotName)
{
    betMultiples = spec.getIntArray("betMultiples");
    tsmDatabase = keys.text(".tsmDatabase");
    eligibleTsm = keys.integer(".eligibleTsm");
    eligibleZID = DataManager::getInstance()->getZIDData(slotName).thresholdWager;
    if (const auto wagers = keys.integers(".FJSWagers"); !wagers.empty())
        eligiblePJB = wagers.front();
}
