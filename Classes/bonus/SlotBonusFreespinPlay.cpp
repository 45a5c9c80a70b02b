// One free spin after another, each as its stop in the result tells it.
#include "bonus/SlotBonusFreespin.h"

#include <algorithm>

#include "base/StateTable.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"
#include "rules/SlotResultSet.h"
#include "slot/ReelGroupNode.h"
#include "slot/SlotBaseScene.h"
#include "widgets/TapOutNode.h"

namespace {
constexpr int kWinMeter = 11005;
constexpr float kReplicatorSeconds = 0.85f;
constexpr float kSharkSeconds = 5;
constexpr int kMiddleReel = 2;
}

bool SlotBonusFreespin::playFreespin()
{
    using State = FreespinState;
    static constexpr StateRow<SlotBonusFreespin, State> kStates[] = {
        {State::Init, &SlotBonusFreespin::playFreespin_init, State::Prep},
        {State::Prep, &SlotBonusFreespin::playFreespin_prep, State::Prestart},
        {State::Prestart, &SlotBonusFreespin::playFreespin_prestart, State::Start},
        {State::Start, &SlotBonusFreespin::playFreespin_start, State::SpinEvents},
        {State::SpinEvents, &SlotBonusFreespin::playFreespin_spin_events, State::Stop},
        {State::Stop, &SlotBonusFreespin::playFreespin_stop, State::Burst},
        {State::Sticky, &SlotBonusFreespin::playFreespin_sticky, State::Nudge},
        {State::Burst, &SlotBonusFreespin::playFreespin_burst, State::Replicator},
        {State::Replicator, &SlotBonusFreespin::playFreespin_replicator, State::Sticky},
        {State::Nudge, &SlotBonusFreespin::playFreespin_nudge, State::Trigger},
        {State::Trigger, &SlotBonusFreespin::playFreespin_trigger, State::Multiplier},
        {State::Multiplier, &SlotBonusFreespin::playFreespin_multiplier, State::Bonus},
        {State::Bonus, &SlotBonusFreespin::playFreespin_bonus, State::Wins},
        {State::Wins, &SlotBonusFreespin::playFreespin_wins, State::Stamp},
        {State::Stamp, &SlotBonusFreespin::playFreespin_stamp, State::Pick},
        {State::Pick, &SlotBonusFreespin::playFreespin_pick, State::Update},
        {State::Update, &SlotBonusFreespin::playFreespin_update, State::Prestart},
        {State::Done, &SlotBonusFreespin::playFreespin_done, State::Done},
    };
    const auto* const state = findState(kStates, m_playState.next());
    if ((this->*state->handler)(m_playState.stateChanged()))
        return true;
    setPlayNext(state->next);
    return state->state != State::Done;
}

bool SlotBonusFreespin::playFreespin_init(bool)
{
    getReelGroup()->setConfigData(m_config);
    m_stopIndex = m_triggerStopIndex;
    m_nextStopIndex = m_startStopIndex;
    m_restampPending = false;
    m_sharkFound = false;
    return false;
}

bool SlotBonusFreespin::playFreespin_prep(bool)
{
    scene().clearMysterySymbols(m_config);
    scene().clearReplicatorSymbols(m_config);
    return false;
}

bool SlotBonusFreespin::playFreespin_prestart(bool)
{
    ++m_spinsPlayed;
    m_stopIndex = m_nextStopIndex++;
    return false;
}

bool SlotBonusFreespin::freeSpinDone() const
{
    return m_spinsPlayed > kMostSpins || (m_usesShark ? m_sharkFound : m_spinsPlayed > m_totalSpins);
}

bool SlotBonusFreespin::playFreespin_start(bool entered)
{
    if (!entered)
        return !m_timer.waitFor(0.5f);
    SlotBaseScene& slot = scene();
    if (m_config.pauseStickyAnim)
        slot.pauseStickyWilds(m_config);
    if (freeSpinDone()) {
        setPlayNext(FreespinState::Done);
        return true;
    }
    slot.clearMysterySymbols(m_config);
    slot.clearReplicatorSymbols(m_config);
    updateSpinsMeter();
    const auto group = getReelGroup();
    group->startSpin(m_stopIndex, m_config);
    group->clearResults();
    group->setResults(m_result);
    group->setHyperspins(*m_result, m_stopIndex);
    group->setReelstrips(*m_result->getReelStripSet(m_stopIndex));
    group->setPaytables(m_result->getPaytableSet(m_stopIndex));
    slot.getReelsTapOut()->enable();
    slot.bonusSpinStart();
    m_stamper.turnStampedReels(*group);
    m_timer.mark();
    return true;
}

bool SlotBonusFreespin::playFreespin_spin_events(bool entered)
{
    SlotBaseScene& slot = scene();
    const auto group = getReelGroup();
    const bool isBursting = slot.checkBurstingSymbols(*m_result, m_stopIndex, m_config);
    if (!entered) {
        if (!m_timer.waitFor(m_eventSeconds))
            return true;
        if (isBursting)
            group->stopShakeReels();
        else
            slot.swapMysteryReels(*m_result, m_stopIndex, m_config);
        return false;
    }
    m_timer.mark();
    m_eventSeconds = 1;
    if (isBursting) {
        group->startShakeReels();
        playBonusSound("sound_jiggle_reels", false);
        return true;
    }
    if (slot.checkMysterySymbols(*m_result, m_stopIndex, m_config))
        return true;
    if (!slot.checkMysteryReels(*m_result, m_stopIndex, m_config))
        return false;
    m_eventSeconds = 3;
    slot.showMysteryReelsEffect(*m_result, m_stopIndex, m_config);
    return true;
}

bool SlotBonusFreespin::playFreespin_stop(bool entered)
{
    if (entered)
        setStopTimers(m_stopIndex, m_config);
    else if (getReelGroup()->reelsAreStopped())
        return false;
    const auto& tapOut = scene().getReelsTapOut();
    if (tapOut->hasTappedOut()) {
        if (getReelGroup() == scene().getReelGroup())
            scene().tapOutReels(m_stopIndex, m_config);
        tapOut->clear();
    }
    return true;
}

bool SlotBonusFreespin::playFreespin_burst(bool entered)
{
    SlotBaseScene& slot = scene();
    if (!m_config.burstingSymbols || !slot.checkBurstingSymbols(*m_result, m_stopIndex, m_config))
        return false;
    if (entered) {
        if (m_result->getAllStopSymbols(m_stopIndex) != m_result->getEvalSymbols(m_stopIndex))
            slot.showBurstingWilds(*m_result, m_stopIndex, m_config);
        m_timer.mark();
        return true;
    }
    if (!m_timer.waitFor(m_config.burstRevealDelay))
        return true;
    slot.revealBurstCells(*m_result, m_stopIndex, m_config);
    return false;
}

bool SlotBonusFreespin::playFreespin_replicator(bool entered)
{
    SlotBaseScene& slot = scene();
    if (!m_isReplicatorArmed) {
        m_isReplicatorArmed = m_timer.waitFor(slot.getReplicatorDelay());
        return !m_isReplicatorArmed;
    }
    if (entered) {
        slot.setReplicatorDelay(0);
        if (!m_config.wildReplicator)
            return false;
        const SymbolNames window = m_result->getStopSymbols(m_stopIndex, kMiddleReel);
        const auto last = window.empty() ? window.end() : window.end() - 1;
        const auto found = window.size() < 3 ? last : std::find(window.begin() + 1, last, m_config.replicateSymbol);
        if (found == last)
            return false;
        const std::vector<int>& stuck = slot.getStuckEvals();
        const int index = slot.getEvalOffset() + static_cast<int>(found - window.begin());
        if (std::find(stuck.begin(), stuck.end(), index) != stuck.end())
            return false; // It has stood there since an earlier spin.
        slot.animateReplicator(*m_result, m_stopIndex, m_config);
        m_timer.mark();
        return true;
    }
    const auto length = static_cast<float>(m_config.replicatorAnimLength);
    if (!m_timer.waitFor(length == 0 ? kReplicatorSeconds : length))
        return true;
    slot.showReplicatedWilds(*m_result, m_stopIndex, m_config);
    slot.endReplicatorAnimation(*m_result, m_stopIndex, m_config);
    m_timer.mark();
    m_isReplicatorArmed = false;
    return true;
}

bool SlotBonusFreespin::playFreespin_sticky(bool)
{
    if (m_config.basicSticky)
        scene().showStickyWilds(*m_result, m_stopIndex, m_config);
    return false;
}

bool SlotBonusFreespin::playFreespin_nudge(bool entered)
{
    if (m_stampTriggers)
        return false; // The re-stamp moves the reels.
    if (entered)
        m_nudger.start(m_result->getStops(m_stopIndex), m_result->getEvalStops(m_stopIndex));
    return m_nudger.update(*getReelGroup());
}

bool SlotBonusFreespin::playFreespin_trigger(bool entered)
{
    if (!entered)
        return m_awardedSpins > 0 && !m_timer.waitFor(static_cast<float>(m_awardedSpins) * m_incrementDelay);
    m_awardedSpins = 0;
    for (const windata& win : m_result->getWins(m_stopIndex)) {
        if (win.kind == WinKind::ExtraSpins) {
            m_awardedSpins = static_cast<int>(win.amount);
            addTotalFreespins(m_awardedSpins, true);
            updateSpinsMeter();
            m_restampPending |= m_stampTriggers;
            log("Awarding additional free spins: %d", m_awardedSpins);
            continue;
        }
        const bonusevent* const event
            = win.kind == WinKind::Bonus ? m_result->getBonusEvent(m_stopIndex, win.bonusEvent) : nullptr;
        if (event && event->templateName == "endspin" && m_usesShark) {
            endWithShark(0.1f);
            endReelSpinSound();
        } else if (event && event->templateName == "addMultiple") {
            ++m_startingMultiplier;
            ++m_shownMultiplier;
            m_multiplierPending = true;
            m_multiplierSymbol = event->symbol;
        }
    }
    m_timer.mark();
    return true;
}

void SlotBonusFreespin::endWithShark(float seconds)
{
    m_totalSpins = m_spinsPlayed;
    m_sharkFound = true;
    m_nestedBonus = nullptr;
    getActionLayer()->callAfter(seconds, [this] { showShark(); });
}

bool SlotBonusFreespin::playFreespin_multiplier(bool entered)
{
    if (!m_multiplierPending)
        return false;
    if (entered) {
        animateMultiplierTrigger(m_multiplierSymbol);
        m_timer.mark();
        return true;
    }
    m_multiplierPending = !m_timer.waitFor(1.5f);
    return m_multiplierPending;
}

bool SlotBonusFreespin::playFreespin_wins(bool entered)
{
    SlotBaseScene& slot = scene();
    const auto group = getReelGroup();
    const int64_t win = m_result->getStopWin(m_stopIndex);
    const bool hasShark = m_usesShark && m_sharkFound;
    if (!entered) {
        const bool hasTapped = slot.hasTappedOut();
        const bool isOver = hasShark
            ? m_timer.waitFor(kSharkSeconds)
            : hasTapped || ((win == 0 || !group->isFirstCycle()) && m_timer.waitFor(win == 0 ? 0.3f : 1));
        if (!isOver)
            return true;
        group->stopWinCycle();
        slot.setBonusWin(m_bonusWin, hasTapped);
        slot.getReelsTapOut()->disable();
        return false;
    }
    refreshHeader();
    m_bonusWin += win;
    if (win > 0) {
        group->showAllWins(m_stopIndex);
        slot.coinBurst(static_cast<float>(win) / static_cast<float>(slot.getWager()));
        if (m_config.exclamMultiple > 0 && win >= slot.getWager() * m_config.exclamMultiple)
            slot.playRandomExclam(m_config, m_scenePath);
        PlatformLink::duckSound(m_reelSpinSound, 0.6);
        const int credit = static_cast<int>(playBonusSound("sound_credit", true));
        slot.rollupBonusWin(m_bonusWin, credit, static_cast<int>(m_reelSpinSound), true);
        rollupMeterValue(kWinMeter, m_bonusWin, 0, 0, true);
    } else {
        m_wonEverySpin = false;
    }
    if (hasShark)
        endReelSpinSound();
    slot.getReelsTapOut()->enable();
    m_timer.mark();
    return true;
}

bool SlotBonusFreespin::playFreespin_stamp(bool entered)
{
    if (!m_restampPending)
        return false;
    if (entered) {
        playBonusSound("sound_restamp", false);
        startRestamp();
        return true;
    }
    m_restampPending = FSstampEngine();
    return m_restampPending;
}

bool SlotBonusFreespin::playFreespin_done(bool entered)
{
    if (entered)
        m_timer.mark();
    return entered || !m_timer.waitFor(1);
}
