#pragma once

#include "bonus/SlotBonusFreespin.h"

class ManagedAnimation;

enum class PickemState : uint32_t { Init, Delay, Wait, Win, Reveal, Ready, Done };

// Free spins with a modifier that the player picks first: a symbol that is nudged into view or doubles the wins. It is
// drawn with the play: whatever box is touched turns out to hold it.
class SlotBonusPickSpin : public SlotBonusFreespin {
public:
    using SlotBonusFreespin::SlotBonusFreespin;

    bool loadSpecData() override;
    int64_t evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol, int triggerCount,
        const std::vector<int>& countsByReel) override;
    void preprocessEvalSymbols(SlotResultSet& result, int stop, int rows, int columns) override;
    virtual void evaluate2XSymbol(SlotResultSet& result, int stop, const SlotConfigData& spec);

    void handleButton(Widget& sender, WidgetEvent event) override;
    bool slotbonus_present(bool entered) override;
    bool slotbonus_ready(bool) override { return false; } // The pick has a start button of its own.
    bool slotbonus_depart(bool entered) override;
    void configureBonusScene() override;
    bool playFreespin_init(bool entered) override;

    virtual bool configurePickem(const std::shared_ptr<Node>& root); // False without boxes.
    virtual void placeBoxes();
    virtual void shellGame(int place, int box); // Brings the box to the place, unseen.
    virtual void enablePickButtons() { setPickButtons(true); }
    virtual void disablePickButtons() { setPickButtons(false); }

    // The pick: false ends it. Each state is asked once a frame; false goes on to the next.
    virtual bool playPickem();
    virtual bool playPickem_init(bool entered);
    virtual bool playPickem_delay(bool entered);
    virtual bool playPickem_wait(bool entered);
    virtual bool playPickem_win(bool entered);
    virtual bool playPickem_reveal(bool entered);
    virtual bool playPickem_ready(bool entered);
    virtual bool playPickem_done(bool) { return false; }

private:
    void setPickButtons(bool isEnabled);
    void readDrawnBox();
    void takeModifier();
    std::shared_ptr<ManagedAnimation> pickedBox() const { return m_boxes[m_boxOrder[m_pickedPlace]]; }
    std::shared_ptr<Node> addText(const std::shared_ptr<Node>& root, const std::string& name) const;

    int m_boxCount = 0;
    bool m_usesWild2x = false;
    std::vector<std::string> m_boxPrizes; // By box, as the next two.
    std::vector<std::string> m_boxPrizeNames;
    std::vector<std::string> m_pickBackgrounds;
    std::string m_pickTextName;
    std::string m_revealTextName;
    SymbolNames m_nudgeAll;

    int m_drawnBox = 0;
    SymbolNames m_awards; // What the spins nudge.
    std::string m_wild2xPrefix;

    // The pick being shown; lists by place, the boxes by their own number.
    bool m_hasPickem = false;
    bool m_areReelsSwapped = false;
    bool m_isPickEnabled = false;
    int m_pickedPlace = -1;
    uint32_t m_pickWaitSound = 0;
    std::shared_ptr<Node> m_title;
    std::shared_ptr<Node> m_startButton;
    std::vector<int> m_boxOrder; // The box at each place.
    std::vector<Vec2> m_boxPositions;
    std::vector<std::shared_ptr<ManagedAnimation>> m_boxes;
    std::vector<std::shared_ptr<Widget>> m_pickButtons;
    std::vector<std::shared_ptr<Node>> m_pickTexts;
    std::vector<std::shared_ptr<Node>> m_revealTexts;
};
