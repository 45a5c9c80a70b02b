#pragma once

#include "bonus/SlotBonusFreespin.h"
#include "slot/SuperSequence.h"

// Free spins whose strips end, each time anew, in long runs of one drawn symbol, which a burst announces.
class SlotBonusSuperSequence : public SlotBonusFreespin {
public:
    using SlotBonusFreespin::SlotBonusFreespin;

    bool loadSpecData() override;
    void configureResultStop(int spin, SlotResultSet& result) override;
    bool playFreespin_start(bool entered) override;
    bool playFreespin_done(bool) override { return false; }

    virtual std::shared_ptr<ReelStripSet> getSuperSequencedStrips(SlotResultSet& result, int stop);
    virtual std::string burstSymbol() const; // Of the shown spin.
    virtual void showSymbolBurst(const std::string& symbol);
    virtual void hideSymbolBurst();

protected:
    virtual SuperSequence::Chances chances() const { return SuperSequence::Chances::Weighted; }
    virtual std::vector<std::string> columnSymbols() const { return m_config.columnSymbols; }

private:
    SuperSequence m_superSequence;
};

// The same on rocking reels. Its runs are plain, and wilds burst whatever was drawn.
class SlotBonusSuperTwister : public SlotBonusSuperSequence {
public:
    using SlotBonusSuperSequence::SlotBonusSuperSequence;

    bool playFreespin_init(bool entered) override;
    bool playFreespin_done(bool entered) override;
    std::string burstSymbol() const override { return "W"; }

protected:
    SuperSequence::Chances chances() const override { return SuperSequence::Chances::Equal; }
    std::vector<std::string> columnSymbols() const override { return {}; }
};
