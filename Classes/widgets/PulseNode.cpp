#include "widgets/PulseNode.h"

#include <cmath>
#include <numbers>

PulseNode::PulseNode(const std::shared_ptr<Node>& target, float pulses, float seconds, float amplitude)
    : m_seconds(seconds)
    , m_pulses(pulses)
    , m_amplitude(amplitude)
    , m_target(target)
{
}

std::shared_ptr<PulseNode> PulseNode::create(
    const std::shared_ptr<Node>& target, float pulses, float seconds, float amplitude)
{
    return initialised(new PulseNode(target, pulses, seconds, amplitude));
}

void PulseNode::activate()
{
    m_isActive = true;
    m_elapsed = 0;
    if (const auto target = m_target.lock(); target && !parent())
        target->addChild(std::static_pointer_cast<Node>(shared_from_this()));
    scheduleUpdate();
}

void PulseNode::update(float seconds)
{
    if (m_isActive)
        return updatePulse(seconds);
    unscheduleUpdate();
    removeFromParent();
}

void PulseNode::updatePulse(float seconds)
{
    const auto target = m_target.lock();
    m_elapsed += seconds;
    if (!target || m_elapsed >= m_seconds) {
        m_isActive = false;
        if (target)
            target->setScale(1);
        return;
    }
    const float period = m_seconds / m_pulses;
    const double phase = static_cast<double>(std::fmod(m_elapsed, period) / period) * std::numbers::pi;
    target->setScale(static_cast<float>(1 + static_cast<double>(m_amplitude) * std::sin(phase)));
}
