#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "bonus/SlotBonus.h"
#include "player/Glimmerosa.h"
#include "rules/Override_Data.h"
#include "rules/ReelStripSet.h"
#include "rules/SeededRNG.h"
#include "rules/SlotConfigData.h"
#include "rules/SlotResultSet.h"
#include "shell/LayeredScene.h"
#include "slot/ReelTiles.h"

class Panel;
class Particles;
class ReelGroupNode;
class ReelZoomView;
class SAB_Pick;
class TapOutNode;
class Text;
class Timeline;

// The numbers of the scene's widgets, and of its meters.
enum SlotWidgetTag : int {
    SlotLobbyButton = 10000,
    SlotSpinButton,
    SlotBetUp,
    SlotBetDown,
    SlotHelp,
    SlotBankDetails = 10007,
    SlotVIPDetails,
    SlotWinMeter,
    SlotBetMeter = 10012,
};

enum class SlotSpinState : uint32_t {
    Init,
    Idle,
    TsmTrivia,
    PrepGame,
    SpinStart,
    RequestPlay,
    EvaluateStops,
    SpinEvents,
    SpinStop,
    SpinSticky,
    SpinBurst,
    SpinReplicator,
    SpinNudge,
    Bonus = 14,
    FinalRollup,
    ZidHit,
    ZidWait,
    Jackpot,
};

// The scene of every slot title: a title is only its specification, art and sounds. The rules come first: one call
// decides a whole play, and everything after it presents and pays what was decided.
class SlotBaseScene : public LayeredScene {
public:
    // Null when the scene cannot be set up.
    static std::shared_ptr<SlotBaseScene> creates(
        const std::string& slot, const std::string& folder, const std::string& specFile, const std::string& configFile);
    ~SlotBaseScene() override;

    // Set-up and leaving.
    virtual bool setupForGame(
        const std::string& slot, const std::string& folder, const std::string& specFile, const std::string& configFile);
    virtual bool setupScene();
    virtual bool loadSpecData(const std::string& prefix);
    virtual bool loadScene();
    virtual bool loadReels(const std::shared_ptr<Node>& root);
    virtual void loadDashboard(const std::shared_ptr<Node>& root);
    bool loadLabels(const std::shared_ptr<Node>& root) override;
    virtual bool loadHUD();
    virtual void initZoomScale(bool isWide);
    virtual void setSearchPath();
    void update(float seconds) override { frameStep(seconds); }
    void frameStep(float seconds);
    void pauseSlot() { m_isRunning = false; }
    void resumeSlot() { m_isRunning = true; }
    void fixNextPlay(uint32_t seed) { m_fixedSeed = seed; } // To look at what the rules benchmark found.
    void returnToLobby() override;
    virtual void addBackgroundCover(const std::shared_ptr<Node>& cover);
    virtual void clearBackgroundCover();

    // Buttons and bets.
    bool loadButtons(const std::shared_ptr<Node>& root) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void setButtonsEnabled(bool isEnabled) override;
    void updateVIP() override;

    // What bonuses and popups ask.
    const std::string& getSlotName() const { return m_slotName; }
    const std::shared_ptr<Node>& getBackgroundNode() const { return m_backgroundNode; } // Null without one.
    const std::shared_ptr<ConfigManager>& getSpec() const { return m_spec; }
    const SlotConfigData& getSCD() const { return m_config; }
    virtual std::shared_ptr<ReelGroupNode> getReelGroup() const { return m_reelGroup; }
    virtual int getBetMultiple() const;
    virtual int64_t getWager() const { return int64_t {getBetMultiple()} * m_baseBet; }
    int64_t getCredits() const;
    virtual int64_t getMysteryTriviaPay() const { return m_mysteryTriviaPay; }
    virtual int getMysteryTriviaChance() const { return m_mysteryTriviaChance; }

    // One paid play, whole. The same seed gives the same play: it begins with `preparePlay`.
    virtual std::shared_ptr<SlotResultSet> evaluatePlay(uint32_t seed, const SlotConfigData& spec);
    void preparePlay(); // Forgets what features kept from the last one.
    void rewardPlay(SlotResultSet& result); // With all that it brings beside its coins.
    void rewardBonuses(const BonusFeats& feats);
    void rewardFreespins(const FreespinRound& round); // With achievements; each counts once.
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
    void checkBlackout(SlotResultSet& result, int stop); // A window full of wilds wins the jackpot.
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
    void revealBurstCells(const SlotResultSet& result, int stop, const SlotConfigData& spec); // As ".burstingTo".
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
    virtual bool loadBonusTemplates();
    virtual bool loadBonus(const std::string& templateName);
    virtual SlotBonus* getBonusTemplate(const std::string& templateName) const; // Null when there is none.
    // The event, or the next of the stop whose bonus was drawn: others only pay, or have no bonus. Null for none.
    const bonusevent* skipToPlayable(SlotResultSet& result, int stop, const bonusevent* event) const;
    // The question comes later, into the result.
    virtual void requestTrivia(SlotResultSet& result, int stop, const std::string& database, bool isOfTheDay);
    virtual void bonusTransition() { } // A bonus's transition covers the screen.
    virtual void bonusSpinStart() { } // A free spin starts.
    virtual void rollupBonusWin(int64_t amount, int loopSound, int duckedSound, bool isQuiet);
    virtual void setBonusWin(int64_t amount, bool isInstant);

    // The states of a spin. Each is asked once a frame; false goes on to the next.
    void stateEngine();
    virtual bool state_init(bool entered);
    virtual bool state_idle(bool entered);
    virtual bool state_tsmtrivia(bool entered);
    virtual bool state_prep_game(bool entered);
    virtual bool state_spin_start(bool entered);
    virtual bool state_request_play(bool entered);
    virtual bool state_evaluate_stops(bool entered);
    virtual bool state_spin_events(bool entered);
    virtual bool state_spin_stop(bool entered);
    virtual bool state_spin_sticky(bool entered);
    virtual bool state_spin_burst(bool entered);
    virtual bool state_spin_replicator(bool entered);
    virtual bool state_spin_nudge(bool entered);
    virtual bool state_bonus(bool entered);
    virtual bool state_final_rollup(bool entered);
    virtual bool state_jackpot(bool entered);
    virtual bool state_zid_hit(bool entered);
    virtual bool state_zid_wait(bool entered);
    virtual void idleBackground(bool entered);

    // Reels, autoplay and taps.
    virtual void playReelSpin();
    virtual void signalAutoplayEnabled();
    virtual void clearHoldToPlay();
    virtual bool playButtonHeld() const;
    virtual void updateAutoButton(bool isAutoplayOn);
    virtual void setStopTimers(int stop, const SlotConfigData& spec);
    virtual void tapOutReels(int stop, const SlotConfigData& spec);
    virtual bool hasTappedOut() const;
    const std::shared_ptr<TapOutNode>& getReelsTapOut() const { return m_reelsTapOut; }
    virtual void restoreReels();
    bool reelsAreZoomed() const;
    float getReelZoom() const;
    void setReelZoom(float scale);
    int getEvalOffset() const;

    // Celebrations and sounds.
    void playCreditUp();
    virtual bool showGigaWin();
    virtual bool showMegaWin();
    virtual bool showBigWin();
    virtual bool hideBigWin();
    virtual bool removeBigWin();
    virtual void startSceneAnimation();
    virtual void stopSceneAnimation();
    virtual bool preLoadAnimation(const std::string& name, const SlotConfigData& spec);
    void playRandomExclam(const SlotConfigData& spec, const std::string& path);
    void playRandomAww(const SlotConfigData& spec, const std::string& path);
    void playRandomSound(const SlotConfigData& spec, const std::vector<std::string>& names, const std::string& path);
    void coinBurst(float intensity);

    // Headers, backgrounds, masks and badges.
    virtual void startHeaders();
    virtual void stopHeaders();
    virtual void showNextHeader();
    virtual void hideCurrentHeader();
    virtual void checkHeaders();
    virtual void hideHeaders(const std::shared_ptr<Node>& root);
    virtual void startBackgroundCycle();
    virtual void stopBackgroundCycle();
    virtual void showNextBackground();
    virtual void hideCurrentBackground();
    virtual void checkBackgrounds();
    virtual void SABonusSwapBackground();
    virtual void SABonusRestoreBackground();
    virtual void addMask(int opacity);
    virtual void removeMask();
    virtual void hideWinLabel();
    virtual void revealWinLabel();
    void showEligibility(int betMultiple, bool showHUD);
    virtual void showTSMBadge(bool isEligible);
    virtual void showZIDBadge(bool isEligible);
    virtual void showPJBBadge(bool isEligible);
    virtual void showHelp();

    // The bank's card.
    void showVBSymbols();
    void updateVBDisplay(bool isForced);
    void zidAnimate(bool isOn);
    void showZID();
    void hideZID();
    void zidHitPanelDone();

    // Trivia, stand-alone picks and offers.
    virtual bool checkTSMTrivia();
    virtual void prepTSMTrivia();
    virtual bool playTSMTrivia();
    virtual void cleanupTSMTrivia();
    virtual void showPick(const std::string& keyPrefix);
    virtual void waitForSAB();
    void checkWagerRV();
    bool checkAppRate(bool isForced);

    // Idle attract and easter eggs.
    virtual void startIdleMode();
    virtual void endIdleMode();
    void configureEasterEgg();
    void loadSingleButtonEasterEgg();
    void loadColorButtonEasterEgg();
    virtual void runEasterEgg();
    virtual void generateBubble(int minScale, int maxScale, float pulse);
    virtual void generateBalloon(int minScale, int maxScale, float pulse);
    virtual void generateFallingEgg(int minScale, int maxScale, float pulse);
    virtual void generateTumbleweed(int minScale, int maxScale, int heightRange);
    virtual void resetBubble();
    virtual void resetCoinBurst();

protected:
    SlotBaseScene() = default;
    template <class Variant>
    static std::shared_ptr<Variant> createVariant(
        const std::string& slot, const std::string& folder, const std::string& specFile, const std::string& configFile)
    {
        const auto scene = std::make_shared<Variant>();
        return scene->setupForGame(slot, folder, specFile, configFile) ? scene : nullptr;
    }
    // All that playing needs, with nothing on stage yet. False when the specification was not read.
    bool loadRules(const std::string& slot, std::shared_ptr<ConfigManager> spec);

    void setNext(SlotSpinState state) { m_spinState.setNext(static_cast<uint32_t>(state)); }
    enum class CelebrationLevel { None, Big, Mega, Giga };
    CelebrationLevel celebrationLevel(int64_t win) const;

    std::string m_slotName;
    std::shared_ptr<ConfigManager> m_spec;
    SlotConfigData m_config; // The base game's.
    Glimmerosa m_bank;
    int m_baseBet = 0; // The wager for each bet multiple.
    std::map<std::string, std::shared_ptr<SlotBonus>> m_bonuses; // By template.

    std::string m_scenePath; // Of the title's files on the device.
    std::string m_specFile;
    std::string m_configFile; // Of the Tessmoor trivia, or empty.
    std::shared_ptr<ConfigManager> m_tsmConfig; // Null without that file.
    std::shared_ptr<Node> m_sceneRoot;
    std::shared_ptr<Node> m_backgroundNode;
    std::shared_ptr<Node> m_dashboard;
    std::shared_ptr<Node> m_vipNode;
    std::shared_ptr<ReelGroupNode> m_reelGroup;
    std::shared_ptr<ReelZoomView> m_zoomView; // Null for a title without zoom.
    std::shared_ptr<TapOutNode> m_reelsTapOut;
    std::shared_ptr<TapOutNode> m_autoplayTapOut;
    StateVariable m_spinState;
    StateVariable m_attractState; // While idle: 0 waits, 1 shows.
    StateTimer m_eventTimer;
    StateTimer m_idleTimer;
    SlotBonus* m_currentBonus = nullptr; // In `m_bonuses`.
    bool m_isLeaving = false;
    bool m_isRunning = false;

    SeededRNG m_masterRNG {0}; // Gives two seeds for each paid spin: the presentation's, then the play's.
    std::optional<uint32_t> m_fixedSeed; // Of the next play, in place of the drawn one.
    SeededRNG m_playRNG {0};
    std::shared_ptr<SlotResultSet> m_result;
    int m_stopIndex = 0; // The stop being shown.
    int64_t m_progressiveWinAmount = 0; // Until its popup shows it.
    int64_t m_reportedWin = 0; // Of this play.
    int m_bankHitIndex = -1; // The bank symbol that the play found.
    SeededRNG m_presentationRNG {0}; // Of effects; never of the outcome.
    std::optional<Override_Data> m_activeOverride; // Of the play being evaluated.

private:
    enum class BaseFeature { None, MysterySymbols, BurstingSymbols, MysteryReels };
    static const char* celebrationSound(CelebrationLevel level);
    bool showCelebration(const char* animation);
    void preloadSounds(const std::vector<std::string>& names) const; // Of the base game's.
    void decorateScene(const std::shared_ptr<Node>& root);
    void takeBackgrounds(const std::shared_ptr<Node>& root);
    void takeHeaders(const std::shared_ptr<Node>& root);
    void playButtonSound() const;
    void prepareAutoplay();
    void startSpinFromButton();
    void changeBet(int multiple, const char* sound);
    void hideBetBadges() const;
    void stopReelSpinSound();
    void restReelSpinSound();
    void startBonus(const bonusevent* event, int startStop);
    void endBonuses();
    bool isBigWin() const;
    void resumeIdle();
    void stopHeadersWhenZoomed();
    void reportPlay(int64_t furtherWin); // To the analytics, after a spin.
    void reportWin(int64_t win); // To the boards, unless they have it from this play.
    void addBankSymbols(float height);
    float backgroundFadeSeconds() const;

    void playFeatureSound(const std::string& file) const;
    void copyWilds(const SlotResultSet& result, int stop, const SlotConfigData& spec,
        const std::function<void(int position, float delay)>& show);
    const ReelTiles::Tile& addCopiedTile(int position, const SlotConfigData& spec);
    void takeEasterEgg();
    void prepareEggFlight();
    void flyEggCurve(Vec2 from, Vec2 to, float scale, float pulse, int seconds);
    void startEggFlight(Vec2 from, float scale, int seconds, ActionPtr flight);

    const ReelStrip* stripOf(const SlotResultSet& result, int stop, const SlotConfigData& spec, int reel) const;
    bool drawForcedStops(const SlotConfigData& spec);
    void evaluateBaseFeature(SlotResultSet& result, int stop, const SlotConfigData& spec);
    SymbolName symbolThatFills(const SymbolNames& window) const; // Empty when there are several.
    SlotBonus* findBonus(const std::string& templateName) const; // Logs an unknown one.
    int drawBetween(int least, int most); // Both included.
    void coverCells(SlotResultSet& result, int stop, const SlotConfigData& spec, SymbolName symbol, int count);
    SymbolName drawMysteryReelSymbol(const SlotConfigData& spec, uint32_t weights);
    std::vector<int> drawReels(const SlotConfigData& spec, int count, const std::vector<int>& selection);

    // The play being evaluated.
    bool m_featureStepsOn = false;
    BaseFeature m_baseFeature = BaseFeature::None; // The one drawn by ".baseMB".
    bool m_mysteryReelsChosen = false;
    bool m_mysterySymbolsChosen = false;
    bool m_forcedJackpotHit = false; // In this play.
    bool m_areStopsForced = false; // Of the newest stop.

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
    ReelTiles m_mysteryTiles;
    ReelTiles m_replicatorTiles;
    ReelTiles m_stickyTiles;

    // The machine.
    int m_bigWinMultiple = 0;
    int m_megaWinMultiple = 0;
    int m_gigaWinMultiple = 0;
    int m_mysteryTriviaChance = 0;
    int64_t m_mysteryTriviaPay = 0;
    std::string m_coinParticle;
    std::shared_ptr<Timeline> m_sceneTimeline;
    std::shared_ptr<Node> m_playText;
    std::shared_ptr<Node> m_autoText;
    std::shared_ptr<Node> m_autoButton;
    uint32_t m_reelSpinSound = 0;
    bool m_isReelSpinSoundAtRest = false; // Since the machine last came to idle.
    size_t m_nextReelSpinSound = 0;
    float m_frameSeconds = 0;
    float m_eventSeconds = 0;
    float m_mysteryReelSeconds = 1;
    float m_mysterySymbolSeconds = 3;
    float m_replicatorDelay = 0;
    bool m_areWildsBeingCopied = false;
    bool m_isMysteryReelsEffectShown = false;
    bool m_hasPlayedSinceIdle = false;
    bool m_isAutoplayOn = false;

    // Idle music, and the easter egg: all null in a title without one.
    uint32_t m_idleMusic = 0;
    bool m_isIdleMode = false;
    bool m_areEasterEggsOn = true;
    int m_easterEggWin = 0;
    std::shared_ptr<Button> m_eggButton;
    std::shared_ptr<Particles> m_eggEmitter;
    std::shared_ptr<Text> m_eggText;

    // Headers, backgrounds, mask.
    std::shared_ptr<Node> m_currentHeader;
    std::shared_ptr<Node> m_jackpotSign; // Null without a jackpot.
    StateTimer m_headerTimer;
    size_t m_nextHeader = 0;
    bool m_areHeadersRunning = false;
    bool m_showsHeader = true;
    std::shared_ptr<Node> m_currentBackground;
    StateTimer m_backgroundTimer;
    size_t m_nextBackground = 0;
    bool m_isCyclingBackgrounds = false;
    std::shared_ptr<Panel> m_mask;

    // The bank's card; null without one.
    std::shared_ptr<Node> m_bankContainer;
    std::shared_ptr<Node> m_bankCard;
    std::shared_ptr<Node> m_bankAnimation;
    std::vector<std::shared_ptr<Node>> m_bankSymbols; // Hold the check marks, in the symbols' order.

    std::shared_ptr<SAB_Pick> m_pick; // Null while none runs over the reels.
};
