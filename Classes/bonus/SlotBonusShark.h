#pragma once

#include "bonus/SlotBonusFreespin.h"

// Free spins that go on until the shark comes out of the middle reel.
class SlotBonusShark : public SlotBonusFreespin {
public:
    using SlotBonusFreespin::SlotBonusFreespin;

    int64_t evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol, int triggerCount,
        const std::vector<int>& countsByReel) override;
    void setStopTimers(int stop, const SlotConfigData& spec) override { stopReelsForShark(stop, spec); }
    void updateSpinsMeter() override;
    bool freeSpinDone() const override { return m_sharkFound || m_spinsPlayed > kMostSpins; }
    bool playFreespin_trigger(bool entered) override;
    bool slotbonus_depart(bool entered) override;

private:
    int64_t evaluateSharkSpin(int spin, SlotResultSet& result, int& stop);
};
