#pragma once

#include "bonus/SlotBonus.h"
#include "minigames/PickPrizes.h"

class SAB_Pick;

// A pick over the machine, its boxes where the triggers are. What the picks find is decided with the play; it may hand
// over to another bonus.
class SlotBonusPick : public SlotBonus {
public:
    using SlotBonus::SlotBonus;

    bool loadSpecData() override;
    int64_t evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol, int triggerCount,
        const std::vector<int>& countsByReel) override;

    bool slotbonus_trigger(bool entered) override;
    bool slotbonus_present(bool entered) override;
    bool slotbonus_setup(bool entered) override;
    bool slotbonus_play(bool entered) override;
    bool slotbonus_postbonus(bool entered) override;
    bool slotbonus_depart(bool) override { return false; }

private:
    struct Outcome {
        int64_t pay = 0;
        int picks = 0;
        bool hasAll = false;
        bool isOver = false;
        std::vector<std::string> parameters {}; // For the bonus that follows.
    };
    void takePrize(const PickPrize& prize, int& stop, Outcome& outcome);
    void addWin(WinKind kind, int64_t amount);
    void handOver(const std::string& name, int& stop, Outcome& outcome);
    void launch();

    PickPrizes m_prizes;
    bool m_hasPrizes = false;
    int m_messageSeconds = 0; // Whole ones.
    bool m_hidesWinLabel = false;
    bool m_skipsCelebration = false;
    bool m_hasMask = false;
    bool m_keepsOwnScale = false;
    bool m_hasOwnBackground = false;
    std::string m_bonusAfterPick;

    int m_pickStop = 0; // While it is evaluated.
    std::shared_ptr<SAB_Pick> m_pickGame; // Null while none is shown.
};
