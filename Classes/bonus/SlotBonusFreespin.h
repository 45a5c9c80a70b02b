#pragma once

#include <optional>

#include "bonus/ReelStamper.h"
#include "bonus/SlotBonus.h"
#include "minigames/PickPrizes.h"

class ReelStrip;
class ReelStripSet;
class ReelSymbol;
class SAB_Pick;

enum class FreespinState : uint32_t {
    Init,
    Prep,
    Prestart,
    Start,
    SpinEvents,
    Stop,
    Sticky,
    Burst,
    Replicator,
    Nudge,
    Trigger,
    Multiplier,
    Bonus,
    Wins,
    Stamp,
    Pick,
    Update,
    Done,
};

// Further spins on the slot's own reels, with strips, pay table and symbols of their own. Wins, retriggers, multipliers
// and nested bonuses are all drawn beforehand: one stop of the result for each spin. Its variants replace single steps.
class SlotBonusFreespin : public SlotBonus {
public:
    using SlotBonus::SlotBonus;
    static constexpr int kMostSpins = 1000; // A round that would never end is cut here.

    bool loadSpecData() override;
    void reset(const bonusevent* event, int triggerStop, int startStop) override;

    // The outcome.
    int64_t evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol, int triggerCount,
        const std::vector<int>& countsByReel) override;
    virtual int getStartingSpins() const;
    virtual int getStartingMultiplier() const { return m_startingMultiplier; }
    virtual void setPickSpins(int spins) { m_pickSpins = spins; }
    virtual void configureResultStop(int spin, SlotResultSet& result); // Gives the newest stop what it plays with.
    virtual std::shared_ptr<ReelStripSet> getBonusReelStrips();
    virtual int getNudgeStop(const ReelStrip& strip, SymbolName symbol, int stop, int rows) const;
    virtual void evalNudges(
        const SymbolNames& symbols, SlotResultSet& result, int stop, int rows, int columns, int offset);
    virtual void preprocessEvalSymbols(SlotResultSet& result, int stop, int rows, int columns);
    virtual void preprocessNudgeEval(SlotResultSet& result, int stop, int rows, int columns);
    virtual int getWild2XMultiplier(
        const SlotResultSet& result, const SlotConfigData& spec, int stop, int rows, int columns) const;

    // The states of the bonus that a round replaces.
    bool slotbonus_trigger(bool entered) override;
    bool slotbonus_present(bool entered) override;
    bool slotbonus_setup(bool entered) override;
    bool slotbonus_ready(bool entered) override;
    bool slotbonus_play(bool entered) override;
    bool slotbonus_depart(bool entered) override;
    void handleButton(Widget& sender, WidgetEvent event) override;
    bool loadLabels(const std::shared_ptr<Node>& root) override;
    bool showMessageOut() override;
    void removeMessageOut() override;
    virtual void showStartButton();
    virtual void removeStartButton();

    // The round: false ends it. Each state is asked once a frame; false goes on to the next.
    virtual bool playFreespin();
    virtual bool playFreespin_init(bool entered);
    virtual bool playFreespin_prep(bool entered);
    virtual bool playFreespin_prestart(bool entered);
    virtual bool playFreespin_start(bool entered);
    virtual bool playFreespin_spin_events(bool entered);
    virtual bool playFreespin_stop(bool entered);
    virtual bool playFreespin_sticky(bool entered);
    virtual bool playFreespin_burst(bool entered);
    virtual bool playFreespin_replicator(bool entered);
    virtual bool playFreespin_nudge(bool entered);
    virtual bool playFreespin_trigger(bool entered);
    virtual bool playFreespin_multiplier(bool entered);
    virtual bool playFreespin_bonus(bool entered);
    virtual bool playFreespin_wins(bool entered);
    virtual bool playFreespin_stamp(bool entered);
    virtual bool playFreespin_pick(bool entered);
    virtual bool playFreespin_update(bool entered);
    virtual bool playFreespin_done(bool entered);
    virtual bool freeSpinDone() const;
    virtual void checkFSAchievements();

    // Meters and header.
    virtual void updateSpinsMeter();
    virtual void incrementTotalFreespins(bool pulseSymbols);
    virtual void addTotalFreespins(int count, bool pulseSymbols);
    virtual void updateMultiplierMeter(bool pulse);
    virtual void addTotalMultiplier(int count);
    virtual void incrementTotalMultiplier();
    virtual void updateHeader(float zoom);
    virtual void hideHeader();
    virtual void revealHeader();
    virtual void playRandomSound(const std::vector<std::string>& names);

    // Reels and frames.
    virtual void swapReels(const ReelStripSet& strips);
    virtual void restoreReels();
    virtual void setStopTimers(int stop, const SlotConfigData& spec);
    virtual void swapFrame();
    virtual void restoreFrame();

    // Shark, bubbles and flying multipliers.
    virtual bool animateShark(Vec2 worldPosition);
    virtual void showShark();
    virtual void removeShark();
    virtual void showBubbles();
    virtual bool animateMultiplierTrigger(SymbolName symbol);

    // A re-stamp: a retrigger writes wilds on the reels that showed it, for the spins to come.
    virtual bool FSstampEngine() { return m_stamper.update(); } // One step a frame; false when done.
    virtual void swapToReStampedReels(const ReelStripSet& strips);
    virtual void playDelayedSound();
    virtual void playRandomStamp();

protected:
    struct RoundOutcome {
        int64_t pay = 0;
        int totalSpins = 0;
        bool isEverySpinWon = true;
        bool isRestampPending = false;
        std::vector<int> stampReels {}; // A flag for each reel.
        int retriggerStop = -1;
    };
    void beginOutcome(const SlotResultSet& result);
    void configureStopTables(int spin, SlotResultSet& result); // All but its strips.
    void takePickSpins(const std::vector<std::string>& parameters);
    void evaluateSpin(int spin, SlotResultSet& result, int& stop, RoundOutcome& outcome);
    void takeWins(SlotResultSet& result, int stop, RoundOutcome& outcome);
    bool isNudgeRound() const { return !m_parameters.empty() && m_parameters.back() == "nudge"; }

    void setPlayNext(FreespinState state) { m_playState.setNext(static_cast<uint32_t>(state)); }
    void refreshHeader();
    void takeOverReels(); // Behind a message, not before all eyes.
    void endWithShark(float seconds);
    void stopReelsForShark(int stop, const SlotConfigData& spec);
    void startReelSpinSound();
    void endReelSpinSound();
    void restoreAfterNested();
    void startNestedBonus(const bonusevent* event); // The first that can be played, from there on.
    void runOnBonusScene(float seconds, std::function<void()> step); // At once without a scene.
    std::shared_ptr<ReelSymbol> findEndSymbol() const; // On the middle reel, or null.
    void startRestamp();
    void onRestampStep(StampStep step);
    // The row that stamps, by reel: the middle one, -1 for none.
    std::vector<int> getTriggerRows(const std::vector<int>& reels, int stop, SymbolName trigger) const;

    bool m_isWaitingForStart = false;
    bool m_usesShark = false; // The round ends on an event, not after a number of spins.
    bool m_sharkFound = false;
    bool m_hasAlternateFrame = false;
    int m_alternateFrame = 0;
    bool m_stampTriggers = false;
    std::vector<int> m_startingSpinsByCount;
    std::vector<std::string> m_multiplierSounds;
    float m_incrementDelay = 0;
    int m_reelRows = 0;
    int m_reelColumns = 0;

    // The outcome being evaluated.
    std::vector<std::string> m_parameters; // Of the event that started the round.
    SymbolNames m_nudgeSymbols;
    SymbolNames m_loadedWilds;
    int m_pickSpins = 0;
    int m_startingMultiplier = 1; // Reached so far, also by the shown spins.
    int m_previousStop = -1; // The round's own last stop.
    std::optional<PickPrizes> m_endingPick; // None without one.

    // The round being shown.
    int m_totalSpins = 0;
    int m_shownTotalSpins = 0;
    int m_spinsPlayed = 0;
    int m_shownMultiplier = 0;
    float m_incrementTotal = 0; // Seconds that the spins' meter takes to count up.
    float m_messageInSeconds = 3;
    float m_eventSeconds = 0;
    int m_awardedSpins = 0;
    bool m_multiplierPending = false;
    SymbolName m_multiplierSymbol;
    bool m_isReplicatorArmed = true;
    ReelNudger m_nudger;
    bool m_wonEverySpin = true;
    int64_t m_nestedLiveWin = 0;
    uint32_t m_reelSpinSound = 0;
    uint32_t m_waitSound = 0;
    uint32_t m_extraWaitSound = 0;
    std::shared_ptr<Node> m_freespinLabel; // The header; null without one.
    bool m_isHeaderVisible = true;
    std::shared_ptr<SAB_Pick> m_endingPickGame; // Null while none is shown.

    // Re-stamps.
    bool m_restampPending = false;
    ReelStamper m_stamper;
    uint32_t m_stampingSound = 0;
};
