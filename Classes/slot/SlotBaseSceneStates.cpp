// One spin, from the idle machine to the paid win. The whole outcome is decided in one state, before any reel stops.
#include "slot/SlotBaseScene.h"

#include <algorithm>

#include "bank/ZIDManager.h"
#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "base/StateTable.h"
#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "player/ProgressiveManager.h"
#include "shell/GameApplication.h"
#include "slot/ReelGroupNode.h"
#include "widgets/TapOutNode.h"

namespace {
constexpr float kSpinSoundIdleSeconds = 3;
constexpr float kReplicatorSeconds = 0.85f;
}

void SlotBaseScene::stateEngine()
{
    using State = SlotSpinState;
    static constexpr StateRow<SlotBaseScene, State> kStates[] = {
        {State::Init, &SlotBaseScene::state_init, State::Idle},
        {State::Idle, &SlotBaseScene::state_idle, State::Idle}, // Left only by what it chooses itself.
        {State::TsmTrivia, &SlotBaseScene::state_tsmtrivia, State::Idle},
        {State::PrepGame, &SlotBaseScene::state_prep_game, State::SpinStart},
        {State::SpinStart, &SlotBaseScene::state_spin_start, State::RequestPlay},
        {State::RequestPlay, &SlotBaseScene::state_request_play, State::EvaluateStops},
        {State::EvaluateStops, &SlotBaseScene::state_evaluate_stops, State::SpinEvents},
        {State::SpinEvents, &SlotBaseScene::state_spin_events, State::SpinStop},
        {State::SpinStop, &SlotBaseScene::state_spin_stop, State::SpinSticky},
        {State::SpinSticky, &SlotBaseScene::state_spin_sticky, State::SpinBurst},
        {State::SpinBurst, &SlotBaseScene::state_spin_burst, State::SpinReplicator},
        {State::SpinReplicator, &SlotBaseScene::state_spin_replicator, State::SpinNudge},
        {State::SpinNudge, &SlotBaseScene::state_spin_nudge, State::Bonus},
        {State::Bonus, &SlotBaseScene::state_bonus, State::FinalRollup},
        {State::FinalRollup, &SlotBaseScene::state_final_rollup, State::Jackpot},
        {State::Jackpot, &SlotBaseScene::state_jackpot, State::ZidHit},
        {State::ZidHit, &SlotBaseScene::state_zid_hit, State::Idle},
        {State::ZidWait, &SlotBaseScene::state_zid_wait, State::Idle},
    };
    checkHeaders();
    checkBackgrounds();
    const auto* const state = findState(kStates, m_spinState.next());
    if (!state) {
        log(LogLevel::Error, "", "Slot stateEngine: Unknown state: %u", m_spinState.current());
        pauseSlot();
        return GameApplication::showFatalError("stateEngine", 5158, "Slot unknown state", "");
    }
    if (state->state == State::PrepGame)
        m_reelGroup->stopWinCycle();
    if ((this->*state->handler)(m_spinState.stateChanged()))
        return;
    setNext(state->next);
    if (state->state == State::Jackpot)
        stateEngine(); // Nothing is open: a frame later something may be, and the bank's symbol would lie over it.
}

void SlotBaseScene::stopHeadersWhenZoomed()
{
    if (reelsAreZoomed())
        stopHeaders();
}

bool SlotBaseScene::state_init(bool)
{
    setMeterValue(SlotWinMeter, 0, false);
    setMeterValue(SlotBetMeter, getWager(), false);
    if (m_bank.playZodevUviraBonus)
        showVBSymbols();
    m_hasPlayedSinceIdle = false;
    return false;
}

bool SlotBaseScene::isBigWin() const { return m_result && m_result->getTotalWin() >= getWager() * m_bigWinMultiple; }

bool SlotBaseScene::state_idle(bool entered)
{
    if (entered) {
        stopHeadersWhenZoomed();
        m_idleTimer.mark();
        m_isReelSpinSoundAtRest = false;
        if (m_bank.playZodevUviraBonus)
            updateVBDisplay(false);
        HUDManager& hud = *HUDManager::getInstance();
        hud.sceneBusy(false); // Also between two plays of autoplay: nothing would ever get through there.
        if (hud.checkMessages(isBigWin()) || (m_hasPlayedSinceIdle && isBigWin() && checkAppRate(false)))
            clearHoldToPlay();
        if (m_hasPlayedSinceIdle && hud.mayAsk() && checkTSMTrivia()) {
            hud.sceneBusy(true);
            clearHoldToPlay();
            setNext(SlotSpinState::TsmTrivia);
            m_hasPlayedSinceIdle = false;
            return true;
        }
        reportPlay(0);
        resumeIdle();
    } else {
        if (!m_isReelSpinSoundAtRest && m_idleTimer.waitFor(kSpinSoundIdleSeconds))
            restReelSpinSound();
        if (m_bank.playZodevUviraBonus && ZIDManager::getInstance()->getZIDLiveData(m_slotName).needsDisplay)
            updateVBDisplay(false);
    }
    idleBackground(entered);
    return true;
}

// The next spin of a machine that plays on by itself, else the player's turn.
void SlotBaseScene::resumeIdle()
{
    if (m_isAutoplayOn && (!HUDManager::getInstance()->mayWager() || m_autoplayTapOut->hasTappedOut()))
        clearHoldToPlay();
    const bool canPlay = getCredits() >= getWager();
    if (m_isAutoplayOn && canPlay) {
        setNext(SlotSpinState::PrepGame);
        return playReelSpin();
    }
    clearHoldToPlay();
    setButtonsEnabled(true);
    m_reelsTapOut->disable();
    if (!canPlay)
        checkWagerRV();
}

void SlotBaseScene::reportPlay(int64_t furtherWin)
{
    if (!m_result || !m_hasPlayedSinceIdle)
        return;
    const int64_t win = m_result->getTotalWin() + furtherWin;
    PlatformLink::analyticsPlayGame(m_slotName, getWager(), win, getBetMultiple(), getCredits() + getWager() - win);
}

void SlotBaseScene::reportWin(int64_t win)
{
    if (win <= m_reportedWin)
        return;
    m_reportedWin = win;
    const DataManager& data = *DataManager::getInstance();
    const std::string player = data.getPlayerUUID();
    const std::string name = data.getName();
    PlatformLink::checkWinLB(player, m_slotName, win, name, data.getFBUserID());
    PlatformLink::checkWinXLB(player, m_slotName, win * 100 / getWager(), name, data.getFBUserID());
}

void SlotBaseScene::idleBackground(bool entered)
{
    if (m_isLeaving)
        return;
    stopHeadersWhenZoomed();
    if (entered) {
        m_eventTimer.mark();
        return m_attractState.resetToState(0);
    }
    const uint32_t state = m_attractState.next();
    if (state == 0 && m_eventTimer.waitFor(static_cast<float>(m_config.idleDelay)))
        m_attractState.setNext(1);
    else if (state == 1 && m_attractState.stateChanged())
        startIdleMode();
}

bool SlotBaseScene::state_tsmtrivia(bool entered)
{
    if (entered) {
        prepTSMTrivia();
        m_eventTimer.mark();
        return true;
    }
    if (!m_eventTimer.waitFor(0.25f) || playTSMTrivia())
        return true;
    m_hasPlayedSinceIdle = true;
    reportPlay(m_currentBonus ? m_currentBonus->getBonusWin() : 0);
    m_hasPlayedSinceIdle = false;
    cleanupTSMTrivia();
    return false;
}

bool SlotBaseScene::state_prep_game(bool)
{
    stopHeadersWhenZoomed();
    setButtonsEnabled(false);
    setMeterValue(SlotWinMeter, 0, false);
    m_hasPlayedSinceIdle = true;
    const int64_t wager = getWager();
    DataManager::getInstance()->addXP(wager);
    DataManager::getInstance()->playerWagered(m_slotName, "Slot", wager);
    ProgressiveManager::getInstance()->contributeProgressive(m_slotName, wager);
    m_reelGroup->stopWinCycle();
    m_reelGroup->clearResults();
    removeBigWin();
    clearMysterySymbols(m_config);
    clearReplicatorSymbols(m_config);
    hideBetBadges();
    if (m_bank.playZodevUviraBonus)
        ZIDManager::getInstance()->spinEvent(m_slotName, wager);
    return false;
}

bool SlotBaseScene::state_spin_start(bool)
{
    stopHeadersWhenZoomed();
    m_reelsTapOut->enable();
    m_reelGroup->startSpin(0, m_config);
    m_presentationRNG.seed(m_masterRNG.rand_u32());
    const int odds = m_spec->getInt("easterEggX");
    const uint32_t drawn = odds >= 1 ? m_presentationRNG.randMod(static_cast<uint32_t>(odds)) : 0;
    if (drawn == 1 && m_areEasterEggsOn) {
        log("oucome 1, it's easter");
        const float seconds = static_cast<float>(m_spec->getDouble("easterEggTimer"));
        callAfter(seconds, [this] { runEasterEgg(); });
    }
    return false;
}

bool SlotBaseScene::state_request_play(bool)
{
    HUDManager::getInstance()->HUDXPAnimation();
    stopHeadersWhenZoomed();
    return false;
}

bool SlotBaseScene::state_evaluate_stops(bool)
{
    stopHeadersWhenZoomed();
    m_stopIndex = 0;
    const uint32_t seed = m_masterRNG.rand_u32();
    m_result = evaluatePlay(std::exchange(m_fixedSeed, std::nullopt).value_or(seed), m_config);
    rewardPlay(*m_result);
    preloadSounds({celebrationSound(celebrationLevel(m_result->getTotalWin()))});
    const int64_t win = m_result->getTotalWin() + m_result->getCertainPrizes();
    DataManager::getInstance()->settleWager(win, m_progressiveWinAmount);
    m_reportedWin = 0;
    reportWin(win);
    m_reelGroup->setResults(m_result.get());
    m_reelGroup->setHyperspins(*m_result, 0);
    m_reelGroup->setReelstrips(*m_result->getReelStripSet(m_stopIndex));
    return false;
}

bool SlotBaseScene::state_spin_events(bool entered)
{
    if (entered) {
        stopHeadersWhenZoomed();
        m_eventSeconds = 0;
        if (m_burstingActive) {
            m_reelGroup->startShakeReels();
            PlatformLink::playSoundFile(m_slotName, m_scenePath, valueAt(m_config.sounds, "sound_jiggle_reels"), false);
            m_eventSeconds = 1;
        }
        if (m_config.mysteryMB > 0 && !m_result->getMysterySymbol(0).isEmpty()) {
            if (m_config.mysterySymbolDelay > 0)
                m_mysterySymbolSeconds = static_cast<float>(m_config.mysterySymbolDelay);
            m_eventSeconds = m_mysterySymbolSeconds;
            log("_eventTime (Symbols) = %f", m_eventSeconds);
        }
        m_eventTimer.mark();
        return true;
    }
    if (!m_eventTimer.waitFor(m_eventSeconds))
        return true;
    if (m_burstingActive)
        m_reelGroup->stopShakeReels();
    if (checkMysterySymbols(*m_result, 0, m_config)) {
        m_eventSeconds = 0;
        return false;
    }
    if (!checkMysteryReels(*m_result, 0, m_config))
        return false;
    if (std::exchange(m_isMysteryReelsEffectShown, !m_isMysteryReelsEffectShown)) {
        swapMysteryReels(*m_result, 0, m_config);
        return false;
    }
    if (m_config.mysteryReelDelay > 0)
        m_mysteryReelSeconds = static_cast<float>(m_config.mysteryReelDelay);
    m_eventSeconds = m_mysteryReelSeconds;
    log("_eventTime (Reels)= %f", m_eventSeconds);
    showMysteryReelsEffect(*m_result, 0, m_config);
    m_eventTimer.mark();
    return true;
}

bool SlotBaseScene::state_spin_stop(bool entered)
{
    if (entered) {
        stopHeadersWhenZoomed();
        setStopTimers(0, m_config);
    }
    if (m_reelGroup->reelsAreStopped()) {
        if (m_mysteryTiles.areMoving())
            return true;
        if (m_config.spinAudioStyle == 1 && m_isAutoplayOn)
            stopReelSpinSound();
        else if (m_config.spinAudioStyle == 1)
            PlatformLink::fadeOutSoundWithIndex(std::exchange(m_reelSpinSound, 0), 0.2f, false);
        return false;
    }
    if (m_reelsTapOut->hasTappedOut()) {
        clearHoldToPlay();
        tapOutReels(0, m_config);
        m_reelsTapOut->clear();
    } else if (m_isAutoplayOn && m_autoplayTapOut->hasTappedOut()) {
        clearHoldToPlay();
    }
    return true;
}

bool SlotBaseScene::state_spin_sticky(bool) { return false; }

bool SlotBaseScene::state_spin_burst(bool entered)
{
    const bool isBursting = m_config.burstingSymbols && m_burstingActive;
    if (isBursting && entered) {
        if (m_result->getAllStopSymbols(m_stopIndex) != m_result->getEvalSymbols(m_stopIndex)) {
            swapToBursting(*m_result, m_stopIndex);
            showBurstingWilds(*m_result, m_stopIndex, m_config);
        }
        m_eventTimer.mark();
        return true;
    }
    if (isBursting && !m_eventTimer.waitFor(m_config.burstRevealDelay))
        return true;
    reloadBurstingSymbols(m_config); // They pay as wilds also in a play whose bonus leaves out their show.
    m_burstingActive = false;
    return false;
}

bool SlotBaseScene::state_spin_replicator(bool entered)
{
    if (m_areWildsBeingCopied) {
        if (!m_eventTimer.waitFor(m_replicatorDelay))
            return true;
        m_areWildsBeingCopied = false;
        return false;
    }
    if (entered) {
        constexpr int kMiddleReel = 2;
        m_replicatorDelay = 0;
        const SymbolNames reel = m_result->getStopSymbols(m_stopIndex, kMiddleReel);
        const bool isVisible = reel.size() > 2
            && std::find(reel.begin() + 1, reel.end() - 1, m_config.replicateSymbol) != reel.end() - 1;
        if (!m_config.wildReplicator || !isVisible)
            return false;
        animateReplicator(*m_result, m_stopIndex, m_config);
        m_eventTimer.mark();
        return true;
    }
    const double length = m_config.replicatorAnimLength;
    if (!m_eventTimer.waitFor(length == 0 ? kReplicatorSeconds : static_cast<float>(length)))
        return true;
    showReplicatedWilds(*m_result, m_stopIndex, m_config);
    endReplicatorAnimation(*m_result, m_stopIndex, m_config);
    m_eventTimer.mark();
    m_areWildsBeingCopied = true;
    return true;
}

bool SlotBaseScene::state_spin_nudge(bool)
{
    m_nudgeList.clear();
    return false;
}

bool SlotBaseScene::state_final_rollup(bool entered)
{
    const int64_t win = m_result->getTotalWin();
    const int64_t multiple = win / getWager();
    if (entered) {
        stopHeadersWhenZoomed();
        if (win > 0)
            playCreditUp();
        DataManager::getInstance()->payWin();
        reportWin(win); // Right answers may have added to it.
        if (win > 0) {
            m_reelGroup->showAllWins(0);
            const float ratio = static_cast<float>(win) / static_cast<float>(getWager());
            if (static_cast<float>(m_bigWinMultiple) > ratio)
                coinBurst(ratio);
        }
        m_reelsTapOut->enable();
        return true;
    }
    const bool hasTapped = m_reelsTapOut->hasTappedOut();
    if (!hasTapped && meterIsRollingUp())
        return true;
    setMeterValue(SlotWinMeter, win, hasTapped);
    HUDManager::getInstance()->tapout();
    if (hasTapped)
        m_reelsTapOut->disable();
    hideBigWin();
    constexpr int kEpicMultiple = 50;
    if (multiple >= kEpicMultiple)
        HUDManager::getInstance()->queuePopup(HUDTabEpicWin, "", "");
    return false;
}

bool SlotBaseScene::state_zid_wait(bool entered)
{
    if (entered)
        m_eventTimer.mark();
    else if (m_eventTimer.waitFor(1))
        setNext(SlotSpinState::Idle);
    return true;
}
