// The course of a pick game, from its first frame to its pay.
#include "minigames/SAB_Pick.h"

#include <algorithm>
#include <utility>

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "minigames/PickAward.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "widgets/NodeHelpers.h"
#include "widgets/PulseNode.h"

namespace {
constexpr float kPaySeconds = 4.2f;
enum State : uint32_t { Wait = 4, Reveal = 7, Done = 9 };

bool isHit(const PickPrize& prize)
{
    return prize.spinAward > 0 || !prize.bonusAward.empty() || prize.coinAward > 0 || prize.pickAward > 0
        || !prize.bonusParameters.empty();
}
}

bool SAB_Pick::StateEngine()
{
    static constexpr bool (SAB_Pick::*kHandlers[])(bool) = {&SAB_Pick::pick_activate, &SAB_Pick::pick_init,
        &SAB_Pick::pick_present, &SAB_Pick::pick_prep, &SAB_Pick::pick_wait, &SAB_Pick::pick_picked,
        &SAB_Pick::pick_next, &SAB_Pick::pick_reveal, &SAB_Pick::pick_award};
    const bool entered = nextState();
    const uint32_t state = m_state.current();
    if (state >= std::size(kHandlers) || (this->*kHandlers[state])(entered))
        return true;
    m_state.setNext(state + 1);
    m_isDone = state + 1 == Done;
    return true;
}

bool SAB_Pick::pick_activate(bool)
{
    runAction(Action::fadeIn(0.5f));
    return false;
}

bool SAB_Pick::pick_init(bool entered)
{
    if (entered) {
        m_pickIndex = -1;
        m_timer.mark();
        if (m_header && m_config->getInt(key(".pulseHeader")) > 0)
            genericPulseLoop(m_header, 1.1f, 0.8f);
        if (!m_isSequenceReady)
            buildPickSequence();
    }
    if (entered || !m_timer.waitFor(0.5f))
        return true;
    addTotalPicks(getStartingPicks());
    updatePicksMeter();
    return false;
}

bool SAB_Pick::pick_present(bool entered)
{
    if (entered) {
        playSound("box_present");
        m_timer.mark();
        m_presentSeconds = placeBoxes();
        return true;
    }
    if (!m_timer.waitFor(m_presentSeconds))
        return true;
    loadBoxButtons();
    return false;
}

bool SAB_Pick::pick_prep(bool)
{
    updatePicksMeter();
    return false;
}

bool SAB_Pick::pick_wait(bool entered)
{
    if (entered) {
        if (!m_isLastPickedBySelf) {
            m_isBoxChosen = false;
            m_isAccepting = true;
            m_timer.mark();
        }
        return true;
    }
    if (m_isBoxChosen && !m_isLastPickedBySelf) {
        playSound("box_select");
        return false;
    }
    if (m_isBoxChosen) {
        if (!m_timer.waitFor(1))
            return true;
        log("Skip to go");
        m_isLastPickedBySelf = false;
        return false;
    }
    if (m_timer.waitFor(0.1f)) {
        if (randomBits() % 100 <= 9)
            pulseRandomBox();
        m_timer.mark();
    }
    return true;
}

bool SAB_Pick::pick_picked(bool entered)
{
    if (entered) {
        celebratePick();
        m_timer.mark();
        return true;
    }
    if (!m_timer.waitFor(secondsOf(".pickBoxTime")))
        return true;
    awardPick();
    return false;
}

void SAB_Pick::celebratePick()
{
    hideTotalWin();
    setMeterValue(WinMeter, m_totalWin);
    placePrizeInBox(m_pickIndex, m_selectedBox);
    playBox(m_selectedBox);

    const float configured = static_cast<float>(m_config->getDouble(key(".awardCelebrateDelay")));
    const float delay = configured == 0 ? 0.75f : configured;
    log("awardcelebratedelay: %f", delay);
    const PickPrize& prize = currentPrize();
    std::vector<std::string> sounds;
    if (!isHit(prize))
        sounds = m_config->getStringArray(key(".EndPickSounds"));
    else if (!prize.hitMusic.empty())
        sounds = m_config->getStringArray(key(".") + prize.hitMusic);
    if (!sounds.empty())
        m_scene->callAfter(delay, whileAlive([this, sounds] { playRandomSound(sounds); }));
    ++m_picksMade;
    updatePicksMeter();
    boxPicked(m_selectedBox);
}

void SAB_Pick::awardPick()
{
    const PickPrize& prize = currentPrize();
    if (prize.coinAward > 0 && !m_config->getString(key(".winFont")).empty()) {
        m_totalWin += prize.coins();
        if (getMeter(WinMeter))
            rollupTotal();
    }
    if (prize.pickAward > 0)
        addTotalPicks(prize.pickAward);
}

// A larger win counts longer.
void SAB_Pick::rollupTotal()
{
    m_creditSound = playSound("sound_credit", true);
    const int64_t bets = m_totalWin / std::max(DataManager::getInstance()->getBetMultiple(), 1);
    double seconds = m_config->getDouble(key(".rollupTime"));
    if (seconds == 0)
        seconds = 1;
    for (const int threshold : {75, 150, 250, 350})
        if (bets > threshold)
            seconds += 0.3;
    log("extra time for rollup: %f", seconds);
    rollupMeterValue(WinMeter, seconds, m_totalWin, static_cast<int>(m_creditSound), 0, true);
}

bool SAB_Pick::pick_next(bool)
{
    const std::vector<int> closed = closedBoxes();
    if (currentPrize().endsGame()) {
        m_state.setNext(Reveal);
    } else if (closed.size() == 1) { // The game opens it itself, with or without a pick left.
        log("Checking Final Box for Go");
        m_isAccepting = false;
        m_isBoxChosen = m_isLastPickedBySelf = true;
        ++m_pickIndex;
        m_selectedBox = closed.front();
        m_timer.mark();
        m_state.setNext(Wait);
    } else {
        m_state.setNext(m_picksMade < m_totalPicks && !closed.empty() ? Wait : Reveal);
    }
    return true;
}

bool SAB_Pick::pick_reveal(bool entered)
{
    if (entered) {
        m_revealIndex = 0;
        m_revealPick = m_pickIndex + 1;
        if (m_header && m_config->getInt(key(".removeHeader")) != 0)
            m_header->runAction(Action::sequence({Action::scaleTo(0.3f, 0.005f), Action::removeSelf()}));
        if (!m_config->getSound(key(".sounds.sound_depart")).main.empty())
            endBonusMusic();
        playSound("sound_depart");
        m_timer.mark();
        return true;
    }
    if (!m_timer.waitFor(secondsOf(".pickRevealDelay")))
        return true;
    if (m_revealIndex >= getBoxCount())
        return false;
    if (!m_boxes[m_revealIndex].picked)
        revealBox(m_revealIndex, m_revealPick++);
    ++m_revealIndex;
    return true;
}

void SAB_Pick::revealBox(int box, int pick)
{
    const auto award = m_holders[box] ? makeAward(pick) : nullptr;
    if (!award)
        return;
    // In a slot the "all" prize pays what the other boxes hold.
    const bool isPaid = m_isSequenceGiven && currentPrize().allAward >= 1;
    if (isPaid)
        m_totalWin += m_prizes.at(m_sequence[pick]).coins();
    award->setDisabled(!isPaid);
    m_holders[box]->setZ(0);
    m_holders[box]->removeAllChildren();
    if (const auto picture = Sprite::create(m_boxes[box].boxReveal))
        m_holders[box]->addChild(picture, 0);
    award->setScale(0.75f);
    m_holders[box]->addChild(award, 1);
}

bool SAB_Pick::pick_award(bool entered)
{
    if (entered)
        m_timer.mark();
    if (entered || !m_timer.waitFor(m_config->getInt(key(".displayWin")) > 0 ? 3.5f : 2.0f))
        return true;
    setMeterValue(WinMeter, m_totalWin);
    if (m_config->getInt(key(".lobbyPick")) != 0)
        DataManager::getInstance()->addCreditsTimed(0, 0, m_totalWin, 0, kPaySeconds, "LobbyPick", 0, 0);
    PlatformLink::stopSoundWithIndex(std::exchange(m_creditSound, 0));
    hideTotalWin();
    return false;
}

void SAB_Pick::updatePicksMeter()
{
    setMeterString(PicksMeter, std::to_string(m_picksMade));
    setMeterString(TotalPicksMeter, std::to_string(m_shownTotalPicks));
}

void SAB_Pick::addTotalPicks(int count)
{
    if (count == 0)
        return;
    m_totalPicks += count;
    incrementTotalPicks();
    const float step = static_cast<float>(m_config->getDouble(key(".pickIncrementDelay")));
    for (int i = 1; i < count; ++i)
        m_scene->callAfter(static_cast<float>(i) * step, whileAlive([this] { incrementTotalPicks(); }));
}

void SAB_Pick::incrementTotalPicks()
{
    ++m_shownTotalPicks;
    setMeterString(TotalPicksMeter, std::to_string(m_shownTotalPicks));
    const SlotMeter* const meter = getMeter(TotalPicksMeter);
    const float seconds = static_cast<float>(m_config->getDouble(key(".pickIncrementDelay"))) - 1.0f / 30;
    if (meter && meter->getLabel() && seconds > 0)
        if (const auto pulse = PulseNode::create(meter->getLabel(), 1, seconds, 0.4f))
            pulse->activate();
    if (m_shownTotalPicks >= 1)
        playSound("sound_ding");
}
