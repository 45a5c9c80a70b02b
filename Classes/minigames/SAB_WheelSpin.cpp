// How the wheel turns: back a little, up to full speed, down to a creep, and a swing back onto its segment.
#include "minigames/SAB_Wheel.h"

#include <algorithm>
#include <cmath>

#include "base/StateTable.h"
#include "engine/Log.h"
#include "engine/Particles.h"
#include "engine/Sprite.h"
#include "platform/PlatformLink.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr double kFullSpeed = 300;
constexpr double kStartSpeed = -100;
constexpr double kCreepSpeed = 10;
constexpr double kBraking = -50;
constexpr float kMostSparks = 500;
constexpr float kFlipSeconds = 0.2f;
constexpr float kNextFlipSeconds = 0.15f;
}

void SAB_Wheel::startSpin()
{
    m_minSpeed = 0;
    m_acceleration = 400;
    m_speed = kStartSpeed;
    m_isSpinning = true;
    playWheelSound("S_Wheel_Spin.caf");
}

void SAB_Wheel::stopSpin()
{
    m_isSpinning = false;
    m_isPressed = false;
}

void SAB_Wheel::spinWheel()
{
    m_speed = std::clamp(m_speed + m_frameSeconds * m_acceleration, -kFullSpeed, kFullSpeed);
    if (m_minSpeed != 0)
        m_speed = std::max(m_speed, m_minSpeed);
    m_angle += m_frameSeconds * m_speed;
    m_segmentNode->setRotation(static_cast<float>(m_angle));
    if (m_particleNode)
        m_particleNode->setRotation(static_cast<float>(m_angle));
    updatePointer();
}

// The way from full speed down to the creep.
double SAB_Wheel::computeStopDistance() const
{
    const double seconds = std::abs((kFullSpeed - kCreepSpeed) / kBraking);
    return std::abs(seconds * kFullSpeed + kBraking / 2 * seconds * seconds);
}

void SAB_Wheel::rampParticles(float change)
{
    if (!m_particleNode || !m_particles[0])
        return;
    m_emissionRate = std::max(m_emissionRate + change, 0.0f);
    for (const auto& particles : m_particles)
        if (particles)
            particles->setEmissionRate(m_emissionRate);
}

bool SAB_Wheel::Wheel_State_Activate(bool)
{
    m_areParticlesStopping = false;
    for (size_t i = 0; i < m_particles.size(); ++i) {
        m_particles[i] = m_particleNode
            ? deepGetChildByName<Particles>(m_particleNode, "Particle_" + std::to_string(i + 1))
            : nullptr;
        if (!m_particles[i])
            continue;
        m_particles[i]->setEmissionRate(m_emissionRate);
        m_particles[i]->setPositionType(Particles::PositionType::Relative);
    }
    return false;
}

bool SAB_Wheel::Wheel_State_Transition(bool entered)
{
    if (entered) {
        m_wheel->runAction(Action::ease(Ease::BackInOut, Action::scaleTo(1.75f, 1)));
        m_wheel->runAction(Action::ease(Ease::BackInOut, Action::moveTo(1.75f, {0, -300})));
    }
    return waitHere(entered, 2.75f);
}

bool SAB_Wheel::Wheel_State_Spinning(bool entered) { return waitHere(entered, 0.1f); }

bool SAB_Wheel::Wheel_State_Lead_Stop(bool entered)
{
    if (!entered)
        return m_angle < m_leadAngle;
    m_targetAngle = static_cast<float>(m_stopIndex) * segmentAngle();
    while (m_targetAngle < m_angle)
        m_targetAngle += 360;
    m_leadAngle = m_targetAngle - computeStopDistance();
    while (m_leadAngle < m_angle) {
        m_leadAngle += 360;
        m_targetAngle += 360;
    }
    return true;
}

bool SAB_Wheel::Wheel_State_Stopping(bool entered)
{
    if (entered) {
        m_acceleration = kBraking;
        m_minSpeed = kCreepSpeed;
        m_areParticlesStopping = true;
    }
    if (m_emissionRate > 0)
        rampParticles(-30);
    if (entered || m_angle <= m_targetAngle)
        return true;
    m_speed = m_minSpeed; // Creeps past its segment and swings back.
    m_minSpeed = 0;
    m_acceleration = -40;
    return false;
}

bool SAB_Wheel::Wheel_State_Bouncing(bool entered)
{
    if (entered || m_angle >= m_targetAngle)
        return true;
    m_speed = 0;
    m_acceleration = 0;
    m_angle = m_targetAngle;
    return false;
}

bool SAB_Wheel::Wheel_State_Stopped(bool entered)
{
    if (entered) {
        stopSpin();
        if (m_redPointer) {
            m_redPointer->setVisible(true);
            playWheelSound("S_Wheel_Pointer_Red.caf");
        }
    }
    return waitHere(entered, 1);
}

// The new segments flip in one after the other, from the stop backwards round the wheel.
void SAB_Wheel::swapWheel(int wheel)
{
    const auto old = std::exchange(m_segmentSprites, {});
    loadSegments(wheel);
    for (int step = 0; step < m_segmentCount; ++step) {
        const int index = ((m_stopIndex - step) % m_segmentCount + m_segmentCount) % m_segmentCount;
        const float delay = static_cast<float>(step) * kNextFlipSeconds;
        old.at(index)->runAction(
            Action::sequence({Action::delay(delay), Action::scaleTo(kFlipSeconds, 0, 1), Action::removeSelf()}));
        const auto& fresh = m_segmentSprites.at(index);
        fresh->setScale(0, 1);
        fresh->runAction(Action::sequence({Action::delay(delay + kFlipSeconds), Action::scaleTo(kFlipSeconds, 1, 1)}));
    }
    playWheelSound("S_Wheel_Flipsegments2.caf");
}

void SAB_Wheel::pulseSegment(const std::shared_ptr<Node>& segment) { genericPulseLoop2(segment, 1.4f, 1.5f, 1); }

void SAB_Wheel::coinBurst(float amount)
{
    const auto coins = Particles::create("particles_coinburst.plist");
    if (!coins)
        return log(LogLevel::Warning, "", "coinBurst: failed to create emitter");
    const float factor = std::min(amount > 1 ? amount / 10 + 1 : amount, 5.0f);
    coins->setPosition({0, -540}); // The lower edge of the screen.
    addChild(coins, 200);
    coins->setTotalCount(static_cast<int>(factor * 200));
    coins->restart();
}

void SAB_Wheel::hideWheel()
{
    log("hideWheel");
    runAction(Action::ease(Ease::BackIn, Action::moveTo(0.5f, m_revealPosition - Vec2 {0, 1600})));
    if (const auto mask = std::exchange(m_mask, nullptr))
        mask->removeFromParent();
    playWheelSound("S_Wheelout.caf");
}

void SAB_Wheel::playWheelSound(const char* file) const
{
    PlatformLink::playSoundFile("Wheel", "", "", file, "", 1, false);
}

bool SAB_Wheel::StateEngine()
{
    static constexpr StateRow<SAB_Wheel, uint32_t> kStates[] = {
        {0, &SAB_Wheel::Wheel_State_Activate, 1},
        {1, &SAB_Wheel::Wheel_State_Init, 2},
        {2, &SAB_Wheel::Wheel_State_Ready, 3},
        {3, &SAB_Wheel::Wheel_State_Begin, 4},
        {4, &SAB_Wheel::Wheel_State_Reveal, 5},
        {5, &SAB_Wheel::Wheel_State_Wait_Button, 6},
        {6, &SAB_Wheel::Wheel_State_Spin_Begin, 7},
        {7, &SAB_Wheel::Wheel_State_Transition, 8},
        {8, &SAB_Wheel::Wheel_State_Spinning, 9},
        {9, &SAB_Wheel::Wheel_State_Lead_Stop, 10},
        {10, &SAB_Wheel::Wheel_State_Stopping, 11},
        {11, &SAB_Wheel::Wheel_State_Bouncing, 12},
        {12, &SAB_Wheel::Wheel_State_Stopped, 13},
        {13, &SAB_Wheel::Wheel_State_Celebrate, 26},
        {14, &SAB_Wheel::Wheel_State_Launch_Bonus, 15},
        {15, &SAB_Wheel::Wheel_State_Wait_Bonus, 16},
        {16, &SAB_Wheel::Wheel_State_Bonus_Done, 25},
        {17, &SAB_Wheel::Wheel_State_Award_Final, 18},
        {18, &SAB_Wheel::Wheel_State_Rollup, 25},
        {19, &SAB_Wheel::Wheel_State_Superwheel_Celebrate, 20},
        {20, &SAB_Wheel::Wheel_State_Superwheel_Restore_Segment, 21},
        {21, &SAB_Wheel::Wheel_State_Superwheel_Restore_Wheel, 22},
        {22, &SAB_Wheel::Wheel_State_Superwheel_Swap, 23},
        {23, &SAB_Wheel::Wheel_State_Superwheel_Continue, 5},
        {24, &SAB_Wheel::Wheel_State_Prize_Celebrate, 25},
        {25, &SAB_Wheel::Wheel_State_Unreveal, 26},
        {26, &SAB_Wheel::Wheel_State_Done, 27},
    };
    const bool entered = nextState();
    if (m_isSpinning) {
        if (m_emissionRate < kMostSparks && !m_areParticlesStopping)
            rampParticles(50);
        spinWheel();
    }
    const auto* const state = findState(kStates, m_state.current());
    if (state && !(this->*state->handler)(entered))
        m_state.setNext(state->next);
    return true;
}
