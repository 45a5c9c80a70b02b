#include "slot/ReelSymbol.h"

#include <cmath>
#include <numbers>

#include "slot/ReelGroupNode.h"
#include "widgets/ManagedAnimation.h"

namespace {
constexpr int kPulseLift = 10; // Above the reel's own z.
}

ReelSymbol::ReelSymbol(int stop, SymbolName symbol, const SpriteFrame& frame, bool isAnimated)
    : Sprite(frame)
    , m_stop(stop)
    , m_symbol(symbol)
    , m_isAnimated(isAnimated)
{
}

ReelSymbol::~ReelSymbol() { endPulse(); }

std::shared_ptr<ReelSymbol> ReelSymbol::createReelSymbol(
    int stop, SymbolName symbol, const SpriteFrame& frame, bool isAnimated)
{
    return frame.texture ? initialised(new ReelSymbol(stop, symbol, frame, isAnimated)) : nullptr;
}

std::shared_ptr<ReelSymbol> ReelSymbol::createBlank(int stop, SymbolName symbol)
{
    return initialised(new ReelSymbol(stop, symbol, {}, false));
}

void ReelSymbol::leaveReel()
{
    clearAnimation();
    endPulse();
    removeFromParent();
}

bool ReelSymbol::isAnimating() const { return m_animation && m_animation->isAnimating(); }

bool ReelSymbol::clearAnimation()
{
    if (!m_isAnimated)
        return false;
    if (m_animation)
        m_animation->removeFromParent();
    m_animation = nullptr;
    setOpacity(255);
    return true;
}

void ReelSymbol::Pulse(float count, float seconds, float amplitude)
{
    endPulse();
    const auto reel = getReelNode();
    const auto group = reel ? reel->getReelGroup() : nullptr;
    m_pulseCopy = group && parent() && frame().texture ? Sprite::create(frame()) : nullptr;
    if (!m_pulseCopy)
        return;
    m_pulseCount = count;
    m_pulseSeconds = seconds;
    m_pulseAmplitude = amplitude;
    m_pulseElapsed = 0;
    m_pulseCopy->setPosition(group->toLocal(parent()->toWorld(position())));
    group->addChild(m_pulseCopy, reel->z() + kPulseLift);
    setVisible(false);
    scheduleUpdate();
}

void ReelSymbol::endPulse()
{
    if (!m_pulseCopy)
        return;
    m_pulseCopy->removeFromParent();
    m_pulseCopy = nullptr;
    setVisible(true);
    unscheduleUpdate();
}

void ReelSymbol::update(float seconds) { updatePulse(seconds); }

void ReelSymbol::updatePulse(float seconds)
{
    if (!m_pulseCopy)
        return;
    m_pulseElapsed += seconds;
    if (m_pulseElapsed >= m_pulseSeconds)
        return endPulse();
    const float period = m_pulseSeconds / m_pulseCount;
    const float phase = std::fmod(m_pulseElapsed, period) / period;
    m_pulseCopy->setScale(1 + m_pulseAmplitude * std::sin(std::numbers::pi_v<float> * phase));
}
