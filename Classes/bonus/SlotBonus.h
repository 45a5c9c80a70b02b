#pragma once

#include <cstdint>
#include <vector>

#include "rules/SlotConfigData.h"

class SeededRNG;
class SlotResultSet;

// A bonus round within a slot. Its whole outcome is decided while the play is evaluated, before any reel stops.
class SlotBonus {
public:
    virtual ~SlotBonus() = default;

    // Appends the bonus's stops to the result and answers its pay. `stop` is the last stop of the result: on entry, and
    // again on return. Only what the bonus adds to the result's total win is paid to the player.
    virtual int64_t evaluate(SlotResultSet& /*result*/, SeededRNG& /*random*/, int& /*stop*/,
        SymbolName /*triggerSymbol*/, int /*triggerCount*/, const std::vector<int>& /*countsByReel*/)
    {
        return 0;
    }

    const SlotConfigData& config() const { return m_config; }

protected:
    SlotConfigData m_config; // The slot's specification under the template's name.
};
