#pragma once

#include "bonus/SlotBonusFreespin.h"

// Free spins on stamped strips. Before the first one, the reels that showed a trigger spin once more and are stamped in
// view of the player.
class SlotBonusStamp : public SlotBonusFreespin {
public:
    using SlotBonusFreespin::SlotBonusFreespin;

    bool loadSpecData() override;
    int64_t evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol, int triggerCount,
        const std::vector<int>& countsByReel) override;
    void configureResultStop(int spin, SlotResultSet& result) override;
    void reset(const bonusevent* event, int triggerStop, int startStop) override;
    bool slotbonus_setup(bool entered) override;
    void swapReels(const ReelStripSet& strips) override;
    void playDelayedSound() override;

    virtual std::shared_ptr<ReelStripSet> stampReels(const ReelStripSet& strips, const std::vector<int>& reels) const;
    virtual bool stampEngine() { return m_stamper.update(); } // One step a frame; false when done.
    virtual void playRandomMoo();

private:
    // A flag for each reel: those that a pick has named, else those that showed a trigger.
    std::vector<int> reelsToStamp(const std::vector<std::string>& named, std::vector<int> countsByReel) const;
    std::vector<int> findNudgeStops(const std::vector<int>& rows) const; // Where the triggers stand in the middle.
    void startStamping();
    void onStampStep(StampStep step);
    bool usesSecondStamp() const { return m_wild2x == 1; }

    double m_stampChance = 0; // For each place on a strip; so is the other.
    double m_secondStampChance = 0;
    SymbolName m_stampSymbol;
    SymbolName m_secondStamp;
    int m_wild2x = 0;
    float m_finalStampDelay = 0;
    int m_stampReelSpeed = 0;
    std::vector<std::string> m_stampSounds;
    std::vector<std::string> m_mooSounds;
    std::vector<int> m_restStops; // Where swapped reels stand.
};
