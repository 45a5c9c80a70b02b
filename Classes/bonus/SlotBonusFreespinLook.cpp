// What a round of free spins shows beside its wins: meters, header, reels, and the animations of its events.
#include "bonus/SlotBonusFreespin.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Particles.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "rules/ReelStripSet.h"
#include "rules/SlotResultSet.h"
#include "rules/SymbolSet.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelSymbol.h"
#include "slot/SlotBaseScene.h"
#include "widgets/ManagedAnimation.h"
#include "widgets/NodeHelpers.h"
#include "widgets/PulseNode.h"

namespace {
constexpr int kSpinsMeter = 11002;
constexpr int kTotalSpinsMeter = 11003;
constexpr int kMultiplierMeter = 11007;
constexpr int kSharkReel = 2;
constexpr float kFrameSeconds = 1.0f / 30;
constexpr float kHeaderSeconds = 0.6f;
constexpr float kFlightSeconds = 0.8f;
constexpr const char* kShark = "sharkAnimation";
constexpr const char* kBubbles = "button_particle";

void swell(SlotMeter* meter, float seconds)
{
    if (meter && meter->getLabel() && seconds > 0)
        PulseNode::create(meter->getLabel(), 1, seconds, 0.4f)->activate();
}
}

// Meters.

void SlotBonusFreespin::updateSpinsMeter()
{
    setMeterString(kSpinsMeter, std::to_string(m_spinsPlayed));
    setMeterString(kTotalSpinsMeter, std::to_string(m_shownTotalSpins));
}

void SlotBonusFreespin::runOnBonusScene(float seconds, std::function<void()> step)
{
    if (m_bonusSceneNode)
        m_bonusSceneNode->callAfter(seconds, std::move(step));
    else
        step();
}

void SlotBonusFreespin::addTotalFreespins(int count, bool pulseSymbols)
{
    if (count <= 0)
        return;
    m_totalSpins += count;
    incrementTotalFreespins(pulseSymbols);
    for (int step = 1; step < count; ++step)
        runOnBonusScene(static_cast<float>(step) * m_incrementDelay,
            [this, pulseSymbols] { incrementTotalFreespins(pulseSymbols); });
    m_incrementTotal = static_cast<float>(count - 1) * m_incrementDelay;
}

void SlotBonusFreespin::incrementTotalFreespins(bool pulseSymbols)
{
    ++m_shownTotalSpins;
    setMeterString(kTotalSpinsMeter, std::to_string(m_shownTotalSpins));
    const float seconds = m_incrementDelay - kFrameSeconds;
    swell(getMeter(kTotalSpinsMeter), seconds);
    if (pulseSymbols && seconds > 0)
        for (const auto& symbol : getReelGroup()->getVisibleSymbols(SymbolNames {Symbols::kTrigger}))
            symbol->Pulse(1, seconds, 0.3f);
    playBonusSound("sound_increment_freespin", false);
}

void SlotBonusFreespin::updateMultiplierMeter(bool pulse)
{
    setMeterString(kMultiplierMeter, std::to_string(m_shownMultiplier) + "x");
    SlotMeter* const meter = getMeter(kMultiplierMeter);
    if (pulse && meter && meter->getLabel())
        genericPulse(meter->getLabel(), 1.1f, 0.25f, 1);
    if (m_shownMultiplier != 0)
        playRandomSound(m_multiplierSounds);
}

void SlotBonusFreespin::addTotalMultiplier(int count)
{
    for (int step = 1; step <= count; ++step)
        runOnBonusScene(
            m_incrementTotal + static_cast<float>(step) * m_incrementDelay, [this] { incrementTotalMultiplier(); });
}

void SlotBonusFreespin::incrementTotalMultiplier()
{
    ++m_shownMultiplier;
    setMeterString(kMultiplierMeter, std::to_string(m_shownMultiplier) + "x");
    swell(getMeter(kMultiplierMeter), m_incrementDelay - kFrameSeconds);
}

// The header gives way to enlarged reels.

void SlotBonusFreespin::updateHeader(float zoom)
{
    if (zoom > 1 && m_isHeaderVisible)
        hideHeader();
    else if (zoom <= 1 && !m_isHeaderVisible)
        revealHeader();
}

void SlotBonusFreespin::hideHeader()
{
    m_isHeaderVisible = false;
    if (m_freespinLabel)
        m_freespinLabel->runAction(Action::fadeOut(kHeaderSeconds));
}

void SlotBonusFreespin::revealHeader()
{
    m_isHeaderVisible = true;
    if (m_freespinLabel)
        m_freespinLabel->runAction(Action::sequence({Action::delay(kHeaderSeconds), Action::fadeIn(kHeaderSeconds)}));
}

void SlotBonusFreespin::playRandomSound(const std::vector<std::string>& names)
{
    if (!names.empty())
        playBonusSound(names[randomBits() % names.size()], false);
}

// Reels and frames.

void SlotBonusFreespin::swapReels(const ReelStripSet& strips)
{
    const auto group = getReelGroup();
    group->setConfigData(m_config);
    group->setPaylines(m_config.getPaylineSet());
    group->setSymbols(m_config.getSymbolSet());
    group->setReelstrips(strips);
    group->setPaytables(m_config.getPaytableSet());
    group->setReelsToStop(std::vector<int>(group->getReels().size(), 0));
    group->setReelsZOrder(m_config.reelZValues);
    group->resetReels();
    group->setReelStopSound(valueAt(m_config.sounds, "sound_reelstop"));
}

void SlotBonusFreespin::restoreReels()
{
    log("Restoring reels.");
    scene().clearMysterySymbols(m_config);
    scene().clearReplicatorSymbols(m_config);
    scene().restoreReels();
}

void SlotBonusFreespin::setStopTimers(int stop, const SlotConfigData& spec)
{
    const auto group = getReelGroup();
    if (m_usesShark)
        return stopReelsForShark(stop, spec);
    group->stopReelsAfter(
        stop, group->stopTimes(spec, static_cast<float>(spec.reelSpinTime), static_cast<float>(spec.reelStopInterval)));
}

// The outer reels stop first: the middle one decides.
void SlotBonusFreespin::stopReelsForShark(int stop, const SlotConfigData& spec)
{
    const float outer = static_cast<float>(spec.reelSpinTime);
    const float inner = outer + static_cast<float>(spec.reelStopInterval);
    const float middle = inner + static_cast<float>(spec.reelHyperSpinTime);
    getReelGroup()->stopReelsAfter(stop, {outer, inner, middle, inner, outer});
}

void SlotBonusFreespin::swapFrame()
{
    const auto group = getReelGroup();
    group->callAfter(0.5f, [reels = group.get(), frame = m_alternateFrame] {
        if (frame == 1)
            reels->setToAlternateFrame();
        else if (frame == 2)
            reels->setToAlternateFrame2();
        else if (frame == 3)
            reels->setToAlternateFrame3();
    });
}

void SlotBonusFreespin::restoreFrame()
{
    const auto group = getReelGroup();
    group->callAfter(2, [reels = group.get(), frame = m_alternateFrame] {
        if (frame == 1)
            reels->restoreToBaseFrame();
        else if (frame == 2)
            reels->restoreToBaseFrame2();
        else if (frame == 3)
            reels->restoreToBaseFrame3();
    });
}

// The shark comes out of the middle reel.

std::shared_ptr<ReelSymbol> SlotBonusFreespin::findEndSymbol() const
{
    const auto group = getReelGroup();
    if (group->getReels().size() <= kSharkReel)
        return nullptr;
    const ReelNode& reel = *group->getReels()[kSharkReel];
    for (int row = 0; row < reel.getRowCount(); ++row) {
        const auto symbol = reel.getActiveSymbolAtRow(row);
        if (symbol && symbol->getSymbol() == "TE")
            return symbol;
    }
    return nullptr;
}

bool SlotBonusFreespin::animateShark(Vec2 worldPosition)
{
    const auto shark = ManagedAnimation::create(*m_spec, "", m_config.keyPrefix, "shark");
    if (!shark)
        return false;
    shark->setPosition(getActionLayer()->toLocal(worldPosition));
    shark->setName(kShark);
    getActionLayer()->addChild(shark, 110);
    shark->animate2("intro", "loop", false, false);
    return true;
}

void SlotBonusFreespin::showShark()
{
    const auto symbol = getActionLayer()->getChildByName(kShark) ? nullptr : findEndSymbol();
    if (!symbol || !animateShark(symbol->parent()->toWorld(symbol->position())))
        return;
    symbol->setOpacity(0);
    playBonusSound("sound_trigger", false);
}

void SlotBonusFreespin::removeShark()
{
    if (const auto symbol = findEndSymbol())
        symbol->runAction(Action::sequence({Action::delay(0.25f), Action::fadeIn(0.5f)}));
    if (const auto shark = getActionLayer()->getChildByName(kShark))
        shark->runAction(Action::sequence({Action::delay(0.25f), Action::fadeOut(0.5f), Action::removeSelf()}));
}

void SlotBonusFreespin::showBubbles()
{
    if (m_isEffectShown || m_config.buttonParticle.empty() || !scene().getBackgroundNode())
        return;
    const auto bubbles = Particles::create(m_config.buttonParticle);
    if (!bubbles)
        return;
    m_isEffectShown = true;
    const auto group = getReelGroup();
    if (const auto old = group->getChildByName(kBubbles))
        old->removeFromParent();
    bubbles->setName(kBubbles);
    group->addChild(bubbles, 100);
    playBonusSound(m_config.buttonParticleSound, false);
}

bool SlotBonusFreespin::animateMultiplierTrigger(SymbolName symbol)
{
    SlotMeter* const meter = getMeter(kMultiplierMeter);
    if (!meter || !meter->getLabel()) {
        log(LogLevel::Warning, "", "animateMultiplierTrigger: Error: No multiplier meter found");
        return false;
    }
    playBonusSound("sound_multiplier", false);
    const auto& label = meter->getLabel();
    const auto& layer = scene().getModalLayer();
    const Vec2 target = layer->toLocal(label->parent()->toWorld(label->position()));
    for (const auto& shown : getReelGroup()->getVisibleSymbols(SymbolNames {symbol})) {
        const auto flying = m_config.getSymbolSet()->getSymbolSprite(symbol.text());
        if (!flying)
            continue;
        flying->setPosition(layer->toLocal(shown->parent()->toWorld(shown->position())));
        layer->addChild(flying);
        flying->runAction(Action::sequence(
            {Action::ease(Ease::BackIn, Action::scaleTo(kFlightSeconds, 0.05f)), Action::removeSelf()}));
        flying->runAction(Action::ease(Ease::SineInOut, Action::moveTo(kFlightSeconds, target)));
        label->callAfter(kFlightSeconds, [this] { updateMultiplierMeter(true); });
    }
    return true;
}

// Re-stamps.

std::vector<int> SlotBonusFreespin::getTriggerRows(const std::vector<int>& reels, int stop, SymbolName trigger) const
{
    std::vector<int> rows;
    for (size_t reel = 0; reel < reels.size(); ++reel) {
        const SymbolNames window = m_result->getStopSymbols(stop, static_cast<int>(reel));
        const auto last = window.size() > 2 ? window.end() - 1 : window.begin();
        const bool isShown = last != window.begin() && std::find(window.begin() + 1, last, trigger) != last;
        rows.push_back(reels[reel] > 0 && (isShown || m_config.initiateFromPick) ? m_config.reelRows / 2 : -1);
    }
    return rows;
}

void SlotBonusFreespin::startRestamp()
{
    preprocessNudgeEval(*m_result, m_stopIndex, m_reelRows, m_config.reelColumns);
    StampPlan plan {.rows = getTriggerRows(m_result->getStampTriggers(m_stopIndex), m_stopIndex, Symbols::kTrigger),
        .stops = m_result->getStops(m_stopIndex),
        .targets = m_result->getEvalStops(m_stopIndex),
        .stamped = m_result->getReelStripSet(m_nextStopIndex),
        .stamps = {getSpecString(".stampSymbol")},
        .trigger = Symbols::kTrigger,
        .lastStamp = getSpecString(".stampSymbol"),
        .reelSpeed = getSpecInt(".stampReelSpeed"),
        .lastStampSeconds = static_cast<float>(getSpecDouble(".finalStampDelay")),
        .onStep = [this](StampStep step) { onRestampStep(step); }};
    const auto count = std::count_if(plan.rows.begin(), plan.rows.end(), [](int row) { return row >= 0; });
    plan.waitSeconds = static_cast<float>(static_cast<int>(static_cast<float>(count) * 0.333f)); // Whole seconds.
    m_stamper.start(getReelGroup(), std::move(plan));
}

void SlotBonusFreespin::onRestampStep(StampStep step)
{
    switch (step) {
    case StampStep::Waits:
    case StampStep::LastStamped: return;
    case StampStep::Spins: m_stampingSound = playBonusSound("S_Stamping", true); return;
    case StampStep::Stamped: return playDelayedSound();
    case StampStep::Landed: PlatformLink::stopSoundWithIndex(std::exchange(m_stampingSound, 0)); return;
    case StampStep::Closed: playBonusSound("S_LastMoo", false); return;
    case StampStep::Done:
        if (const auto& strips = m_result->getReelStripSet(m_nextStopIndex)) // None after a round that was cut.
            swapToReStampedReels(*strips);
        return;
    }
}

void SlotBonusFreespin::playRandomStamp() { playRandomSound(m_spec->getStringArray(m_templateName + ".stampSounds")); }

void SlotBonusFreespin::playDelayedSound()
{
    scene().callAfter(randomReal() / 2, [this] { playRandomStamp(); });
}

// The other reels keep the strips of the spin.
void SlotBonusFreespin::swapToReStampedReels(const ReelStripSet& strips)
{
    const auto group = getReelGroup();
    group->setReelstrip(strips, *m_result->getReelStripSet(m_stopIndex), m_stamper.spunReels());
    group->setReelsToStop(m_result->getEvalStops(m_stopIndex));
    for (const int reel : m_stamper.spunReels())
        group->resetReel(reel);
}
