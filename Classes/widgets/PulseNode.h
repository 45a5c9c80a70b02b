#pragma once

#include "engine/Node.h"

// Makes a node swell and shrink a number of times, then removes itself from it.
class PulseNode : public Node {
public:
    static std::shared_ptr<PulseNode> create(
        const std::shared_ptr<Node>& target, float pulses, float seconds, float amplitude);

    void activate();
    void updatePulse(float seconds);
    void update(float seconds) override;

private:
    PulseNode(const std::shared_ptr<Node>& target, float pulses, float seconds, float amplitude);

    bool m_isActive = false;
    float m_seconds;
    float m_elapsed = 0;
    float m_pulses;
    float m_amplitude;
    std::weak_ptr<Node> m_target;
};
