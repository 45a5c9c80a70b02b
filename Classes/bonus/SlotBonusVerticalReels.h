#pragma once

#include "bonus/SlotBonusFreespin.h"

class PaylineSet;

enum class ExpandReelsState : uint32_t { Init, Slide, Done, Idle };

// Free spins on reels that grow: the bonus turns on its side, and every spin opens one row more, up to nine. Pay lines
// are patterns, laid at every height where they fit; one symbol turns its surroundings into wilds.
class SlotBonusVerticalReels : public SlotBonusFreespin {
public:
    explicit SlotBonusVerticalReels(SlotBaseScene& scene);

    bool loadSpecData() override;
    virtual void loadPaylinePatterns();
    virtual std::shared_ptr<PaylineSet> buildPaylineSet(int rows) const;
    void configureResultStop(int spin, SlotResultSet& result) override;
    void preprocessEvalSymbols(SlotResultSet& result, int stop, int rows, int columns) override;

    void reset(const bonusevent* event, int triggerStop, int startStop) override;
    bool update(float seconds) override;
    std::shared_ptr<Node> getBonusLayer() const override { return m_bonusLayer; }
    std::shared_ptr<Node> getMessageLayer() const override { return m_bonusLayer; }
    std::shared_ptr<Node> getActionLayer() const override { return m_bonusLayer; }
    std::shared_ptr<ReelGroupNode> getReelGroup() const override { return m_reelGroup; }
    void addBonusNode(const std::shared_ptr<Node>& node) override; // Out of black.
    bool loadLabels(const std::shared_ptr<Node>& root) override;
    void configureBonusScene() override;
    virtual bool loadReels(const std::shared_ptr<Node>& root);

    bool slotbonus_present(bool entered) override;
    bool slotbonus_play(bool entered) override;
    bool slotbonus_depart(bool entered) override;
    bool playFreespin_init(bool entered) override;
    bool playFreespin_prep(bool) override { return false; }
    bool playFreespin_prestart(bool entered) override;
    bool playFreespin_start(bool entered) override;

    // Before each spin: the casing slides up, then all pay lines are shown. False ends it.
    virtual bool expandReelsEngine();
    virtual bool expandReels_init(bool entered);
    virtual bool expandReels_slide(bool entered);
    virtual bool expandReels_done(bool entered);
    virtual bool expandReels_idle(bool) { return false; }
    virtual void showNextPayline();

    virtual void placeRandomFirework(const std::shared_ptr<Node>& parent, Vec2 origin, Size size);
    virtual void fireworkShow(
        int count, int baseDelay, int delayRange, const std::shared_ptr<Node>& parent, Vec2 origin, Size size);

private:
    static constexpr int kPaylineMeter = 11008;
    static constexpr int kFirstRows = 3;
    static constexpr int kMostRows = 9;
    void rotateBonus(float degrees, const char* sound);
    void startSpin();
    bool isGrowing() const; // By a row, in this spin.
    void startSlide();
    bool raise(const std::shared_ptr<Node>& node, float target, float step) const; // Whether it has arrived.

    std::shared_ptr<Node> m_bonusLayer; // The scene's; it turns.
    std::shared_ptr<ReelGroupNode> m_reelGroup; // Null between the rounds.
    std::shared_ptr<Node> m_casingTop; // Null in a scene without it, as the next three.
    std::shared_ptr<Node> m_casingBorderTop;
    std::shared_ptr<Node> m_casingMiddle;
    std::shared_ptr<Node> m_paylineHeader;
    std::shared_ptr<Node> m_newCasing; // Copied from the middle for the newest row.
    Vec2 m_casingTopHome;
    Vec2 m_casingBorderTopHome;
    Vec2 m_paylineHeaderHome;

    std::vector<std::vector<int>> m_paylinePatterns; // Rows from the pattern's top, by reel.
    std::vector<std::string> m_fireworkSounds;
    int m_currentRows = 0;
    StateVariable m_expandState;
    float m_clipGrowth = 0;
    uint32_t m_growSound = 0;
    int m_shownPayline = -1;
    bool m_isShowingPaylines = false;
};
