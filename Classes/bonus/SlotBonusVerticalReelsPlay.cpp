// How the reels grow from spin to spin.
#include "bonus/SlotBonusVerticalReels.h"

#include <algorithm>

#include "base/MapValue.h"
#include "engine/Particles.h"
#include "engine/Random.h"
#include "engine/Sprite.h"
#include "platform/PlatformLink.h"
#include "rules/PaylineSet.h"
#include "rules/ReelStripSet.h"
#include "rules/SlotResultSet.h"
#include "slot/ReelGroupNode.h"
#include "slot/SlotBaseScene.h"
#include "widgets/TapOutNode.h"

namespace {
constexpr int kLastGrowingSpin = 7; // It opens the ninth row.
constexpr float kSlideSpeed = 100; // Units a second.
constexpr float kPaylineSeconds = 0.03f;
constexpr uint8_t kDimmed = 192;
}

bool SlotBonusVerticalReels::playFreespin_init(bool entered)
{
    SlotBonusFreespin::playFreespin_init(entered);
    setMeterString(kPaylineMeter, "");
    m_reelGroup->setPaylines(m_result->getPaylineSet(m_startStopIndex));
    m_reelGroup->setSymbols(m_config.getSymbolSet());
    m_reelGroup->setReelstrips(*m_config.getStripSet());
    m_reelGroup->setReelsZOrder(m_config.reelZValues);
    m_reelGroup->resetReels();
    m_reelGroup->setReelStopSound(valueAt(m_config.sounds, "sound_reelstop"));
    return false;
}

bool SlotBonusVerticalReels::playFreespin_prestart(bool entered)
{
    if (!entered)
        return expandReelsEngine();
    m_stopIndex = m_nextStopIndex++;
    m_currentRows = std::min(m_spinsPlayed + kFirstRows, kMostRows);
    ++m_spinsPlayed;
    if (freeSpinDone()) {
        setPlayNext(FreespinState::Done);
        return true;
    }
    startSpin();
    return expandReelsEngine();
}

// The window hides the new row until the casing has slid up.
void SlotBonusVerticalReels::startSpin()
{
    updateSpinsMeter();
    m_reelGroup->setGroupRows(m_currentRows);
    m_reelGroup->setClippingHeight(
        static_cast<float>((isGrowing() ? m_currentRows - 1 : m_currentRows) * m_config.symbolHeight));
    m_expandState.resetToState(static_cast<uint32_t>(ExpandReelsState::Init));
    m_reelGroup->startSpin(m_stopIndex, m_config);
    m_reelGroup->clearResults();
    m_reelGroup->setResults(m_result);
    m_reelGroup->setHyperspins(*m_result, m_stopIndex);
    m_reelGroup->setPaylines(m_result->getPaylineSet(m_stopIndex));
    m_reelGroup->setReelstrips(*m_result->getReelStripSet(m_stopIndex));
}

bool SlotBonusVerticalReels::playFreespin_start(bool entered)
{
    if (entered)
        scene().getReelsTapOut()->clear();
    return entered;
}

bool SlotBonusVerticalReels::expandReelsEngine()
{
    static constexpr bool (SlotBonusVerticalReels::*kHandlers[])(bool)
        = {&SlotBonusVerticalReels::expandReels_init, &SlotBonusVerticalReels::expandReels_slide,
            &SlotBonusVerticalReels::expandReels_done, &SlotBonusVerticalReels::expandReels_idle};
    const uint32_t state = m_expandState.next();
    if ((this->*kHandlers[state])(m_expandState.stateChanged()))
        return true;
    m_expandState.setNext(std::min(state + 1, static_cast<uint32_t>(ExpandReelsState::Idle)));
    return state != static_cast<uint32_t>(ExpandReelsState::Idle);
}

bool SlotBonusVerticalReels::isGrowing() const
{
    return m_currentRows > kFirstRows && m_spinsPlayed <= kLastGrowingSpin;
}

// The casing of the new row waits behind the last one's, and rises with the top.
bool SlotBonusVerticalReels::expandReels_init(bool)
{
    setMeterString(kPaylineMeter, "");
    const auto middle = std::dynamic_pointer_cast<Sprite>(m_casingMiddle);
    if (!isGrowing() || !middle)
        return false;
    const int rowsBelow = m_currentRows - kFirstRows - 1;
    m_newCasing = Sprite::create(middle->frame());
    m_newCasing->setPosition(middle->position() + Vec2 {0, static_cast<float>(rowsBelow * m_config.symbolHeight)});
    middle->parent()->addChild(m_newCasing, 1);
    return false;
}

void SlotBonusVerticalReels::startSlide()
{
    m_clipGrowth = 0;
    if (m_paylineHeader) {
        Vec2 origin = m_bonusLayer->toLocal(m_paylineHeader->parent()->toWorld(m_paylineHeader->position()));
        origin = {0, origin.y + 200};
        fireworkShow(30, 50, 500, m_bonusLayer, origin, {1450, 1955 - origin.y});
    }
    m_growSound = playBonusSound("sound_reel_grow", false);
}

bool SlotBonusVerticalReels::raise(const std::shared_ptr<Node>& node, float target, float step) const
{
    if (node)
        node->setY(std::min(node->position().y + step, target));
    return !node || node->position().y >= target;
}

bool SlotBonusVerticalReels::expandReels_slide(bool entered)
{
    if (!isGrowing())
        return false;
    if (entered)
        startSlide();
    const float step = kSlideSpeed * m_frameSeconds;
    const auto row = static_cast<float>(m_config.symbolHeight);
    m_clipGrowth = std::min(m_clipGrowth + step, row);
    m_reelGroup->setClippingHeight(m_clipGrowth + static_cast<float>(m_currentRows - 1) * row);
    const float risen = static_cast<float>(m_currentRows - kFirstRows) * row;
    if (m_newCasing)
        raise(m_newCasing, m_casingMiddle->position().y + risen, step);
    const bool hasTop = raise(m_casingTop, m_casingTopHome.y + risen, step);
    const bool hasBorder = raise(m_casingBorderTop, m_casingBorderTopHome.y + risen, step);
    const bool hasHeader = raise(m_paylineHeader, m_paylineHeaderHome.y + risen, step);
    return !hasTop || !hasBorder || !hasHeader;
}

bool SlotBonusVerticalReels::expandReels_done(bool entered)
{
    if (!entered) {
        if (m_isShowingPaylines)
            return true;
        m_reelGroup->unDimReels();
        return false;
    }
    m_shownPayline = -1;
    m_isShowingPaylines = true;
    m_reelGroup->dimReels(kDimmed);
    m_reelGroup->callAfter(1, [this] { showNextPayline(); });
    PlatformLink::stopSoundWithIndex(std::exchange(m_growSound, 0));
    if (m_spinsPlayed <= kLastGrowingSpin)
        playBonusSound("sound_stop_expansion", false);
    if (m_spinsPlayed == kLastGrowingSpin)
        if (const uint32_t music = playBonusSound("sound_vertical_transition", true)) {
            endReelSpinSound();
            m_reelSpinSound = music;
        }
    return true;
}

void SlotBonusVerticalReels::showNextPayline()
{
    if (!m_reelGroup)
        return;
    ++m_shownPayline;
    m_reelGroup->hidePayline();
    m_isShowingPaylines = m_isShowingPaylines && m_shownPayline < m_reelGroup->paylineCount();
    if (!m_isShowingPaylines)
        return;
    setMeterString(kPaylineMeter, std::to_string(m_shownPayline + 1));
    m_reelGroup->showPayline(m_shownPayline, {});
    m_reelGroup->callAfter(kPaylineSeconds, [this] { showNextPayline(); });
}

void SlotBonusVerticalReels::placeRandomFirework(const std::shared_ptr<Node>& parent, Vec2 origin, Size size)
{
    if (size.width < 1 || size.height < 1)
        return;
    scene().playRandomSound(m_config, m_fireworkSounds, m_scenePath);
    const auto firework = Particles::create("particles_fireworks_2.plist");
    if (!firework)
        return;
    const auto x = static_cast<float>(randomBits() % static_cast<uint32_t>(size.width));
    const auto y = static_cast<float>(randomBits() % static_cast<uint32_t>(size.height));
    firework->setPosition(origin + Vec2 {x, y});
    parent->addChild(firework, 200);
    firework->runAction(Action::sequence({Action::delay(3), Action::removeSelf()}));
}

void SlotBonusVerticalReels::fireworkShow(
    int count, int baseDelay, int delayRange, const std::shared_ptr<Node>& parent, Vec2 origin, Size size)
{
    placeRandomFirework(parent, origin, size);
    float seconds = 0;
    for (int i = 1; i < count; ++i) {
        const int delay = baseDelay + static_cast<int>(randomBits() % static_cast<uint32_t>(delayRange));
        seconds += static_cast<float>(delay) / 1000;
        parent->callAfter(seconds, [this, weak = std::weak_ptr(parent), origin, size] {
            if (const auto layer = weak.lock())
                placeRandomFirework(layer, origin, size);
        });
    }
}
