#include "slot/ReelNode.h"

#include <algorithm>
#include <utility>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"
#include "rules/SlotConfigData.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelStripNode.h"
#include "slot/ReelSymbol.h"

void ReelNode::update(float seconds)
{
    m_frameSeconds = seconds;
    m_state.next();
    const bool entered = m_state.stateChanged();
    switch (state()) {
    case ReelState::Stopped: state_stopped(entered); break;
    case ReelState::Scheduled: break;
    case ReelState::Windup: state_windup(entered); break;
    case ReelState::Spinning: state_spinning(); break;
    case ReelState::Hyperspinning: state_hyperspinning(entered); break;
    case ReelState::JumpToStopping: state_jumptostopping(); break;
    case ReelState::Stopping: state_stopping(entered); break;
    case ReelState::Bouncing: state_bouncing(entered); break;
    }
    m_stripNode->setOffset(m_offset);
}

void ReelNode::moveReel()
{
    m_velocity = std::min(m_velocity + m_acceleration * m_frameSeconds, m_targetSpeed);
    m_offset += m_velocity * m_frameSeconds * m_direction;
}

int ReelNode::currentStop() const { return -static_cast<int>(m_offset / getSymbolHeight()); }
double ReelNode::getStopOffset() const { return m_offset + currentStop() * getSymbolHeight(); }
bool ReelNode::passedStop(int stop) const { return (m_offset + stop * getSymbolHeight()) * m_direction > 0; }

void ReelNode::verifyStop()
{
    const int wanted = m_targetStop;
    while (m_direction * (m_targetStop - currentStop()) >= 0)
        m_targetStop -= m_stripNode->size() * m_direction;
    if (m_targetStop != wanted)
        log("verifyStop: %d -> %d", wanted, m_targetStop);
}

void ReelNode::state_stopped(bool entered)
{
    if (!entered)
        return;
    loadSettings();
    if (const auto next = m_linkedReel.lock())
        next->checkHyperspin();
    stopMysteryReelsEffect();
    m_hyperspin = false;
    m_stopRequested = false;
    pulseTriggers();
}

void ReelNode::state_windup(bool entered)
{
    if (entered) {
        m_velocity = getReelGroup()->getReelData().reelWindupVelocity;
        if (m_acceleration <= 0)
            m_velocity = m_targetSpeed; // It would never get there.
        removeHyperSpinEffect();
        removeColumnAnimation();
        for (const auto& symbol : m_stripNode->activeSymbols())
            symbol->endPulse(); // Its copy would stay where it is.
    }
    moveReel();
    if (m_velocity != m_targetSpeed)
        return;
    m_acceleration = 0;
    setNext(ReelState::Spinning);
}

void ReelNode::state_spinning()
{
    moveReel();
    if (m_velocity != m_targetSpeed)
        return;
    m_acceleration = 0;
    if (m_stopRequested)
        setNext(ReelState::Stopping);
}

void ReelNode::state_hyperspinning(bool entered)
{
    if (entered) {
        const int speed = valueAt(getReelGroup()->getSlotConfigData().hyperSpinVelocityByReel, m_index);
        if (speed < 1)
            log(LogLevel::Warning, "", "Warning: hyperspin speed for reel %d is zero", m_index);
        else
            m_targetSpeed = speed;
        addHyperSpinEffect();
        playHyperSpinSound();
    }
    moveReel();
    if (m_stopRequested)
        setNext(ReelState::Stopping);
}

// Each reel that hyperspins in a spin may have a sound of its own: "sound_hyperspin", "sound_hyperspin1" ...
void ReelNode::playHyperSpinSound()
{
    const auto group = getReelGroup();
    const SlotConfigData& config = group->getSlotConfigData();
    const int sounds = static_cast<int>(config.hyperSpinSounds.size());
    const int count = group->getHyperSpinCount();
    std::string key = "sound_hyperspin";
    if (count >= 1 && count < sounds) {
        key += std::to_string(count);
        log("playing: %s", key.c_str());
    }
    group->incrementHyperSpinCount();
    const SoundData_t sound = valueAt(config.sounds, key);
    if (!sound.main.empty())
        m_hyperspinSound = PlatformLink::playSoundFile("Reels", config.gameFolder, sound, true);
}

// Puts the reel a few symbols before its target, with the picture unchanged: what is shown now has left the window
// when it lands.
void ReelNode::state_jumptostopping()
{
    const double rest = getStopOffset();
    const int before = m_targetStop + (m_rows + 2) * m_direction;
    m_stripNode->offsetActiveSymbols(before - currentStop());
    m_offset = -before * getSymbolHeight() + rest;
    moveReel();
    setNext(ReelState::Stopping);
}

void ReelNode::state_stopping(bool entered)
{
    if (entered) {
        m_velocity = m_targetSpeed;
        m_acceleration = 0;
        verifyStop();
    }
    moveReel();
    if (passedStop(m_targetStop))
        setNext(ReelState::Bouncing);
}

void ReelNode::state_bouncing(bool entered)
{
    if (entered)
        m_acceleration = -m_velocity * m_velocity / getSymbolHeight(); // Turns after half a symbol.
    const bool wasGoingOn = m_velocity >= 0;
    moveReel();
    if (wasGoingOn && m_velocity < 0)
        turnBack();
    if (passedStop(m_targetStop))
        return;
    setStop(m_targetStop);
    setNext(ReelState::Stopped);
}

void ReelNode::turnBack()
{
    const auto group = getReelGroup();
    const ReelData& settings = group->getReelData();
    const double divisor = settings.reelReturnDivisor;
    m_acceleration = 0;
    m_velocity = -settings.reelTargetVelocity / (divisor > 0 ? divisor : 1);
    playTriggerSounds();
    PlatformLink::stopSoundWithIndex(std::exchange(m_hyperspinSound, 0));
    stopHyperSpinEffect();
    if (!group->getTappedOut() || group->getReels().back().get() == this)
        playSound(group->getReelStopSound());
}
