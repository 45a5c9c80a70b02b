#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "bonus/SlotBonus.h"
#include "player/Glimmerosa.h"
#include "rules/Override_Data.h"
#include "rules/ReelStripSet.h"
#include "rules/SeededRNG.h"
#include "rules/SlotConfigData.h"
#include "rules/SlotResultSet.h"
#include "shell/LayeredScene.h"

class Button;
class ReelGroupNode;
class ReelZoomView;

// The scene of every slot title: a title is only its specification, art and sounds. The rules come first: one call
// decides a whole play, and everything after it presents and pays what was decided.
class SlotBaseScene : public LayeredScene {
public:
    // Null when the scene cannot be set up.
    static std::shared_ptr<SlotBaseScene> creates(
        const std::string& slot, const std::string& folder, const std::string& specFile, const std::string& configFile);

    // Set-up and leaving.
    bool setupForGame(
        const std::string& slot, const std::string& folder, const std::string& specFile, const std::string& configFile);
    bool setupScene();
    bool loadSpecData(const std::string& prefix);
    bool loadScene();
    bool loadReels(const std::shared_ptr<Node>& root);
    void loadDashboard(const std::shared_ptr<Node>& root);
    bool loadHUD();
    void initZoomScale(bool isWide);
    void setSearchPath();
    void frameStep(float seconds);
    void pauseSlot();
    void resumeSlot();
    void addBackgroundCover(const std::shared_ptr<Node>& cover);
    void clearBackgroundCover();

    // What bonuses and popups ask.
    const std::string& getSlotName() const { return m_slotName; }
    const SlotConfigData& getSCD() const { return m_config; }
    std::shared_ptr<ReelGroupNode> getReelGroup() const;
    virtual int getBetMultiple() const;
    int64_t getWager() const { return int64_t {getBetMultiple()} * m_baseBet; }
    int64_t getCredits() const;
    int64_t getMysteryTriviaPay() const;
    int getMysteryTriviaChance() const;

    // One play. `preparePlay` comes before every paid one; then the same seed gives the same play.
    void preparePlay();
    virtual std::unique_ptr<SlotResultSet> evaluatePlay(uint32_t seed, const SlotConfigData& spec);
    virtual void evaluateEarlyOverride() { m_activeOverride.reset(); } // No title has a play overridden yet.
    void evaluateSpin(SlotResultSet& result, int stop, const SlotConfigData& spec);
    void evaluateBaseMB(const SlotConfigData& spec);
    void evaluatePreStop(SlotResultSet& result, int stop, const SlotConfigData& spec);
    void evaluatePostStop(SlotResultSet& result, int stop, const SlotConfigData& spec);
    void determineStops(SlotResultSet& result, const SlotConfigData& spec, int stop);
    SymbolNames getStopSymbols(const SlotResultSet& result, const std::vector<int>& stops, int stop,
        const SlotConfigData& spec, int rows) const;

    // Windows: row -1 is above the visible ones, row `rows` below. Outside of that, empty and without effect.
    static SymbolName getStopSymbol(const SymbolNames& window, int row, int reel, int rows, int reels);
    static void setStopSymbol(SymbolName symbol, SymbolNames& window, int row, int reel, int rows, int reels);
    static SymbolNames getSymbolsForPayline(
        const SymbolNames& window, const std::vector<int>& payline, int rows, int reels);

    // Pays. The bonuses of a stop come before its lines, and leave `stop` at the last stop that they added.
    int64_t evaluatePaytable(SlotResultSet& result, int stop, const SlotConfigData& spec, int lineMultiplier);
    void evaluateBonuses(SlotResultSet& result, int& stop, const SlotConfigData& spec);
    void checkBlackout(const SymbolNames& window, int stop);
    std::vector<int> getTriggerPositions(const SlotResultSet& result, int stop, const SlotConfigData& spec) const;
    std::vector<Vec2> getTriggerVectors() const;
    void endTriggerAnimation();

    // Nudges.
    void preprocessEvalSymbol(SlotResultSet& result, int stop, int rows, int reels);
    void evalNudges(const SymbolNames& symbols, SlotResultSet& result, int stop, int rows, int reels);
    static int getNudgeStop(const ReelStrip& strip, SymbolName symbol, int stop, int rows);
    void revertNudges();

    // Mystery symbols and mystery reels: one draw decides between them.
    void evaluateMysteries(const SlotConfigData& spec);
    void evaluateMysterySymbols(SlotResultSet& result, int stop, const SlotConfigData& spec);
    bool checkMysterySymbols(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void showMysterySymbols(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void showMysterySymbols_Minimal(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void hideMysterySymbols(const SlotConfigData& spec);
    void reloadMysterySymbols(const SlotConfigData& spec);
    void clearMysterySymbols(const SlotConfigData& spec);
    void evaluateMysteryReels(SlotResultSet& result, int stop, const SlotConfigData& spec);
    bool checkMysteryReels(const SlotResultSet& result, int stop, const SlotConfigData& spec) const;
    void showMysteryReelsEffect(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    bool swapMysteryReels(const SlotResultSet& result, int stop, const SlotConfigData& spec);

    // Bursting symbols.
    bool evaluateBursting(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void evaluateBurstingSymbols(SlotResultSet& result, int stop, const SlotConfigData& spec);
    bool checkBurstingSymbols(const SlotResultSet& result, int stop, const SlotConfigData& spec) const;
    void swapToBursting(const SlotResultSet& result, int stop);
    void showBurstingWilds(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void animateBurstingSymbols(const SlotConfigData& spec);
    void endBurstingAnimation(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void updateBurstingSymbols() { m_burstingActive = !m_burstingActive; }
    void reloadBurstingSymbols(const SlotConfigData& spec);

    // Wild replicator.
    bool evaluateReplicator(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void evaluateWildReplicator(SlotResultSet& result, int stop, const SlotConfigData& spec);
    void animateReplicator(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void endReplicatorAnimation(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void showReplicatedWilds(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void showReplicatedWilds_Sprite(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void showReplicatedWilds_Reel(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void showReplicatedWilds_Minimal(const SlotResultSet& result, int stop, const SlotConfigData& spec);
    void showReplicatorParticle(const SlotConfigData& spec, Vec2 position);
    void clearReplicatorSymbols(const SlotConfigData& spec);
    void reloadReplicatedSymbols(const SlotConfigData& spec);
    void updateWildReplicator() { m_replicatorTriggered = !m_replicatorTriggered; }
    float getReplicatorDelay() const;
    void setReplicatorDelay(float seconds);

    // Sticky wilds.
    bool evaluateSticky(const SlotResultSet& result, int stop, const SlotConfigData& spec) const;
    void evaluateStickyWilds(SlotResultSet& result, int stop, const SlotConfigData& spec);
    const std::vector<int>& getStickyEvals() const { return m_stickyEvals; }
    const std::vector<int>& getStuckEvals() const { return m_stuckEvals; }
    void showStickyWilds(SlotResultSet& result, int stop, const SlotConfigData& spec);
    void playStickyWilds(const SlotConfigData& spec);
    void pauseStickyWilds(const SlotConfigData& spec);
    void clearStickyWilds(const SlotConfigData& spec);

    // Stamps: a reel that shows one gets wilds on its strip for the next spin. Flags are one for each reel.
    std::vector<int> evaluateStampSymbols(const SlotResultSet& result, int stop, const SlotConfigData& spec) const;
    void setStampReels(SlotResultSet& result, const std::vector<int>& flags);
    std::shared_ptr<ReelStripSet> stampReels(const ReelStripSet& strips, const std::vector<int>& flags) const;
    const std::shared_ptr<ReelStripSet>& getStampReels() const { return m_stampReelSet; }
    bool evalStampTriggers(const SlotResultSet& result, int stop, const SlotConfigData& spec) const;
    bool evaluateStamp(const SlotResultSet& result, int stop, const SlotConfigData& spec) const;

    // Bonuses, by their template's name.
    bool loadBonusTemplates();
    bool loadBonus(const std::string& templateName);
    SlotBonus* getBonusTemplate(const std::string& templateName) const; // Null when there is none.
    virtual void bonusTransition() { } // A bonus's transition covers the screen.
    virtual void bonusSpinStart() { } // A free spin starts.
    void rollupBonusWin(int64_t amount, int loopSound, int duckedSound, bool isQuiet);
    void setBonusWin(int64_t amount, bool isInstant);

    // The states of a spin. Each is asked once a frame; false goes on to the next.
    void stateEngine();
    bool state_init(bool entered);
    bool state_idle(bool entered);
    bool state_tsmtrivia(bool entered);
    bool state_prep_game(bool entered);
    bool state_spin_start(bool entered);
    bool state_request_play(bool entered);
    bool state_evaluate_stops(bool entered);
    bool state_spin_events(bool entered);
    bool state_spin_stop(bool entered);
    bool state_spin_sticky(bool entered);
    bool state_spin_burst(bool entered);
    bool state_spin_replicator(bool entered);
    bool state_spin_nudge(bool entered);
    bool state_bonus(bool entered);
    bool state_final_rollup(bool entered);
    bool state_zid_hit(bool entered);
    bool state_zid_wait(bool entered);
    void idleBackground(bool entered);

    // Reels, autoplay and taps.
    void playReelSpin();
    void signalAutoplayEnabled();
    void clearHoldToPlay();
    bool playButtonHeld() const;
    void updateAutoButton(bool isAutoplayOn);
    void setStopTimers(int stop, const SlotConfigData& spec);
    void tapOutReels(int stop, const SlotConfigData& spec);
    bool hasTappedOut() const;
    void restoreReels();
    bool reelsAreZoomed() const;
    float getReelZoom() const;
    void setReelZoom(float scale);
    int getEvalOffset() const;

    // Celebrations and sounds.
    void playCreditUp();
    bool showGigaWin();
    bool showMegaWin();
    bool showBigWin();
    bool hideBigWin();
    bool removeBigWin();
    void startSceneAnimation();
    void stopSceneAnimation();
    bool preLoadAnimation(const std::string& name, const SlotConfigData& spec);
    void playRandomExclam(const SlotConfigData& spec, const std::string& path);
    void playRandomAww(const SlotConfigData& spec, const std::string& path);
    void playRandomSound(const SlotConfigData& spec, const std::vector<std::string>& names, const std::string& path);
    void coinBurst(float intensity);

    // Headers, backgrounds, masks and badges.
    void startHeaders();
    void stopHeaders();
    void showNextHeader();
    void hideCurrentHeader();
    void checkHeaders();
    void hideHeaders(const std::shared_ptr<Node>& root);
    void startBackgroundCycle();
    void stopBackgroundCycle();
    void showNextBackground();
    void hideCurrentBackground();
    void checkBackgrounds();
    void SABonusSwapBackground();
    void SABonusRestoreBackground();
    void addMask(int opacity);
    void removeMask();
    void hideWinLabel();
    void revealWinLabel();
    void showEligibility(int betMultiple, bool showHUD);
    void showTSMBadge(bool isEligible);
    void showZIDBadge(bool isEligible);
    void showPJBBadge(bool isEligible);
    void showHelp();

    // The bank's card.
    void showVBSymbols();
    void updateVBDisplay(bool isForced);
    void zidAnimate(bool isOn);
    void showZID();
    void hideZID();
    void zidHitPanelDone();

    // Trivia, stand-alone picks and offers.
    bool checkTSMTrivia();
    void prepTSMTrivia();
    bool playTSMTrivia();
    void cleanupTSMTrivia();
    void showPick(const std::string& keyPrefix);
    void waitForSAB();
    void checkWagerRV();
    bool checkAppRate(bool isForced);

    // Idle attract and easter eggs.
    void startIdleMode();
    void endIdleMode();
    void configureEasterEgg();
    void loadSingleButtonEasterEgg();
    void loadColorButtonEasterEgg();
    void runEasterEgg();
    void generateBubble(int minScale, int maxScale, float pulse);
    void generateBalloon(int minScale, int maxScale, float pulse);
    void generateFallingEgg(int minScale, int maxScale, float pulse);
    void generateTumbleweed(int minScale, int maxScale, int heightRange);
    void resetBubble();
    void resetCoinBurst();

protected:
    SlotBaseScene() = default;
    // All that playing needs, with nothing on stage yet. False when the specification was not read.
    bool loadRules(const std::string& slot, std::shared_ptr<ConfigManager> spec);

    std::string m_slotName;
    std::shared_ptr<ConfigManager> m_spec;
    SlotConfigData m_config; // The base game's.
    Glimmerosa m_bank;
    int m_baseBet = 0; // The wager for each bet multiple.
    std::map<std::string, std::unique_ptr<SlotBonus>> m_bonuses; // By template.

    SeededRNG m_masterRNG {0}; // Gives two seeds for each paid spin: the presentation's, then the play's.
    SeededRNG m_playRNG {0};
    std::unique_ptr<SlotResultSet> m_result;
    int m_stopIndex = 0; // The stop being shown.
    bool m_progressiveWon = false; // Until the final roll-up shows it.
    int64_t m_progressiveWinAmount = 0;
    int m_bankHitIndex = -1; // The bank symbol that the play found.
    std::optional<Override_Data> m_activeOverride; // Of the play being evaluated.

private:
    const ReelStrip* stripOf(const SlotResultSet& result, int stop, const SlotConfigData& spec, int reel) const;
    bool drawForcedStops(const SlotConfigData& spec);
    void payJackpot();
    SlotBonus* findBonus(const std::string& templateName) const; // Logs an unknown one.
    int drawBetween(int least, int most); // Both included.
    void coverCells(SlotResultSet& result, int stop, const SlotConfigData& spec, SymbolName symbol, int count);
    SymbolName drawMysteryReelSymbol(const SlotConfigData& spec, uint32_t weights);
    std::vector<int> drawReels(const SlotConfigData& spec, int count, const std::vector<int>& selection);

    // The play being evaluated.
    bool m_featureStepsOn = false;
    bool m_firstBonusChosen = false;
    bool m_secondBonusChosen = false;
    bool m_thirdBonusChosen = false;
    bool m_mysteryReelsChosen = false;
    bool m_mysterySymbolsChosen = false;
    bool m_forcedJackpotHit = false;

    // Features, over all stops of a play.
    int m_mysterySequenceIndex = 0;
    int m_mysteryReelsSequenceIndex = 0;
    std::vector<int> m_stickyEvals; // Window indexes where a wild has been.
    std::vector<int> m_stuckEvals; // Those that show a tile.
    bool m_burstingActive = false;
    bool m_bonusTriggered = false;
    bool m_replicatorTriggered = false;
    SymbolNames m_nudgeList;
    std::shared_ptr<ReelStripSet> m_stampReelSet;
};
