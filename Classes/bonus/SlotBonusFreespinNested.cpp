// What comes up within free spins: further bonuses, and the pick that may add spins at the end.
#include "bonus/SlotBonusFreespin.h"

#include "engine/Log.h"
#include "minigames/SAB_Pick.h"
#include "platform/PlatformLink.h"
#include "rules/SeededRNG.h"
#include "rules/SlotResultSet.h"
#include "slot/ReelGroupNode.h"
#include "slot/SlotBaseScene.h"

namespace {
constexpr float kPickSpinSeconds = 0.43f;
}

void SlotBonusFreespin::startNestedBonus(const bonusevent* event)
{
    m_nestedBonus = nullptr;
    event = scene().skipToPlayable(*m_result, m_stopIndex, event);
    if (!event)
        return;
    m_nestedBonus = scene().getBonusTemplate(event->templateName);
    m_nestedBonus->reset(event, m_stopIndex, m_nextStopIndex);
    m_nestedLiveWin = m_result->getStopWin(m_stopIndex);
}

bool SlotBonusFreespin::playFreespin_bonus(bool entered)
{
    if (entered) {
        m_nextStopIndex = m_stopIndex + 1;
        startNestedBonus(m_result->getFirstBonusEvent(m_stopIndex));
        if (m_nestedBonus)
            PlatformLink::duckSound(m_reelSpinSound, 0.2);
        return true;
    }
    if (!m_nestedBonus) {
        PlatformLink::resetVolume(m_reelSpinSound);
        return false;
    }
    if (m_nestedBonus->update(m_frameSeconds))
        return true;
    const int64_t win = m_result->getStopWin(m_stopIndex);
    log("Bonus in Freespin: eval: %lld, live: %lld", static_cast<long long>(win),
        static_cast<long long>(m_nestedLiveWin));
    if (const int64_t further = win - m_nestedLiveWin; further != 0) {
        if (m_ownWin)
            m_ownWin->amount += further;
        m_result->addBonusPays(m_triggerStopIndex, further);
    }
    m_nextStopIndex = m_nestedBonus->getStopIndex();
    restoreAfterNested();
    startNestedBonus(m_result->getNextBonusEvent(m_stopIndex));
    return true;
}

// The nested bonus has left the reels to the base game.
void SlotBonusFreespin::restoreAfterNested()
{
    swapReels(*m_result->getReelStripSet(m_stopIndex));
    const auto group = getReelGroup();
    group->setResults(m_result);
    group->setPaylines(m_result->getPaylineSet(m_stopIndex));
    group->setPaytables(m_result->getPaytableSet(m_stopIndex));
    group->setReelsToStop(m_result->getEvalStops(m_stopIndex));
    group->resetReels();
    scene().revealBurstCells(*m_result, m_stopIndex, m_config);
}

bool SlotBonusFreespin::playFreespin_pick(bool entered)
{
    if (entered) {
        const std::vector<int>& sequence = m_result->getPickSequence(m_stopIndex);
        if (sequence.empty() || m_spinsPlayed < m_totalSpins)
            return false;
        m_endingPickGame = SAB_Pick::create(m_scenePath, m_spec, "pick", std::make_shared<SeededRNG>(0));
        if (!m_endingPickGame)
            return false;
        m_endingPickGame->usePickSequence(sequence);
        m_endingPickGame->RunBonus(scene().getModalLayer(), {960, 510}, 0, 0);
        if (!m_endingPickGame->hasBonusMusic()) {
            PlatformLink::duckSound(m_reelSpinSound, 0.5);
            return true;
        }
        if (m_config.fadeBonusMusic == 1) {
            log("Fading Sound");
            PlatformLink::fadeOutSoundWithIndex(m_reelSpinSound, 0.5f, true);
        } else {
            log("Ducking sound");
            endReelSpinSound();
        }
        m_endingPickGame->playBonusMusic(1);
        return true;
    }
    if (!m_endingPickGame->IsBonusDone())
        return true;
    m_endingPickGame->endBonusMusic();
    m_endingPickGame->EndBonus();
    if (m_config.fadeBonusMusic == 1) {
        log("Resume sound");
        PlatformLink::resumeSoundWithIndex(m_reelSpinSound);
    } else if (m_reelSpinSound == 0) {
        startReelSpinSound();
    }
    return false;
}

bool SlotBonusFreespin::playFreespin_update(bool entered)
{
    if (!m_endingPickGame)
        return false;
    if (entered) {
        m_awardedSpins = m_endingPickGame->getPrize(m_result->getPickSequence(m_stopIndex).front()).spinAward;
        addTotalFreespins(m_awardedSpins, true);
        if (m_spinsPlayed < m_totalSpins)
            PlatformLink::resetVolume(m_reelSpinSound);
        else
            PlatformLink::fadeOutSoundWithIndex(std::exchange(m_reelSpinSound, 0), 0.25f, false);
        m_timer.mark();
        return true;
    }
    if (!m_timer.waitFor(static_cast<float>(m_awardedSpins) * kPickSpinSeconds))
        return true;
    m_endingPickGame = nullptr;
    return false;
}
