#pragma once

#include "bonus/SlotBonus.h"
#include "minigames/WheelSegmentData.h"

class SAB_GameWheel;

// A prize wheel over the machine. It pays coins, leads to a super wheel or hands over to another bonus; where it stops
// is decided with the play.
class SlotBonusWheel : public SlotBonus {
public:
    using SlotBonus::SlotBonus;

    bool loadSpecData() override;
    virtual bool loadWheelData();
    int64_t evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol, int triggerCount,
        const std::vector<int>& countsByReel) override;

    std::shared_ptr<Node> getBonusLayer() const override;
    bool slotbonus_trigger(bool entered) override;
    bool slotbonus_ready(bool entered) override;
    bool slotbonus_play(bool entered) override;
    bool slotbonus_depart(bool entered) override;
    bool showMessageOut() override { return false; }

private:
    std::vector<WheelSegments> m_wheels; // The main one, then the super wheel if there is one.
    std::shared_ptr<SAB_GameWheel> m_gameWheel; // Null while none is shown.
};
