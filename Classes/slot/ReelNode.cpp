/*
 * Controls one reel: the methods pick a target stop and request a state, and the strip node shows
 * the strip at the resulting offset. m_targetStop and m_stopRequested belong together, telling a
 * turning reel where to land and that it may. A delayed start waits as an action under one tag, so
 * that a stop or another delayed start can drop it. The reel reads its motion settings, sounds and
 * folder from its group, so setReelGroup() has to come before it is used.
 */
#include "slot/ReelNode.h"

#include <cstdlib>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"
#include "rules/ReelStrip.h"
#include "rules/SlotConfigData.h"
#include "rules/SymbolSet.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelStripNode.h"
#include "slot/ReelSymbol.h"

namespace {
constexpr int kStartTag = 1;
}

std::shared_ptr<ReelNode> ReelNode::createReelNode(int index, const std::string& name, Vec2 position, Size size,
    std::shared_ptr<SymbolSet> symbols, std::shared_ptr<ReelStrip> strip)
{
    // The height is also the divisor for the row count below.
    if (!strip || strip->size() == 0 || symbols->getSymbolSize().height < 1)
        return nullptr;
    const auto reel = initialised(new ReelNode);
    reel->m_index = index;
    reel->setName(name);
    reel->setAnchor({0.5F, 0.5F});
    reel->setPosition(position);
    reel->setContentSize(size);
    reel->m_stripNode = ReelStripNode::create(reel);
    reel->m_stripNode->setSymbolDelegate(std::move(symbols));
    reel->m_stripNode->setReelStripDelegate(std::move(strip));
    // Only whole rows count: a placeholder 350 high with symbols of 100 has 3.
    reel->m_rows = static_cast<int>(size.height) / reel->getSymbolHeight();
    reel->addChild(reel->m_stripNode);
    reel->m_stripNode->resetReelStrip();
    return reel;
}

void ReelNode::setReelGroup(const std::shared_ptr<ReelGroupNode>& group)
{
    m_group = group;
    loadSettings();
}

void ReelNode::loadSettings()
{
    const ReelData& settings = getReelGroup()->getReelData();
    m_targetSpeed = settings.reelTargetVelocity;
    m_acceleration = settings.reelAcceleration;
    // Only the sign is used, and 0 counts as forwards.
    m_direction = settings.reelDirection < 0 ? -1 : 1;
}

void ReelNode::setRowCount(int rows)
{
    m_rows = rows;
    setContentSize({contentSize().width, static_cast<float>(rows * getSymbolHeight())});
}

int ReelNode::getSymbolHeight() const { return m_stripNode->getSymbolHeight(); }

Vec2 ReelNode::getCellCenter(int row) const
{
    const auto height = static_cast<float>(getSymbolHeight());
    // Row 0 is at the top while y grows upwards: with 3 rows of 100, row 0 has its middle at 250
    // and row 2 at 50.
    return toParent().apply({contentSize().width / 2, (static_cast<float>(m_rows - row) - 0.5F) * height});
}

void ReelNode::spinAfter(double seconds)
{
    if (!isReelStopped())
        return;
    setNext(ReelState::Scheduled);
    removeMysteryReelsEffect(); // Now: the next one may come before a later reel moves.
    startLater(seconds, Action::call([this] { spin(); }));
}

void ReelNode::spin()
{
    // A reel already under way keeps its state; a scheduled one may go on to its windup.
    if (!isReelStopped() && state() != ReelState::Scheduled)
        return;
    setNext(ReelState::Windup);
    m_stopRequested = false;
}

void ReelNode::spinToStop(int stop)
{
    // Must come first, as spin() clears m_stopRequested. If the reel is already turning, spin()
    // changes nothing and the new target still applies.
    spin();
    m_targetStop = stop;
    m_stopRequested = true;
}

void ReelNode::spinToStopAfter(int stop, double seconds)
{
    if (seconds == 0)
        return spinToStop(stop);
    startLater(seconds, Action::call([this, stop] { spinToStop(stop); }));
}

void ReelNode::startLater(double seconds, ActionPtr start)
{
    dropPendingStart();
    const auto wait = Action::sequence({Action::delay(static_cast<float>(seconds)), std::move(start)});
    wait->setTag(kStartTag);
    runAction(wait);
}

bool ReelNode::dropPendingStart()
{
    const auto pending = getActionByTag(kStartTag);
    stopAction(pending);
    // Tells the stopping methods that the reel was about to start, so they send it through a
    // stopping state instead of just placing it.
    return pending != nullptr;
}

void ReelNode::stopReelJump(int stop)
{
    const bool wasToStart = dropPendingStart();
    if (isReelStopped() && !wasToStart)
        return setStop(stop);
    // A reel about to land there is left alone, since another jump would only disturb it.
    if (isLandingOn(stop))
        return;
    m_targetStop = stop;
    m_stopRequested = true;
    setNext(ReelState::JumpToStopping);
}

// Whether it will, no later than after a jump.
bool ReelNode::isLandingOn(int stop) const
{
    // Relies on the order of the states: JumpToStopping and those after it count as stopping. With
    // 3 rows the target must be within 5 stops, so at stop 8 a target of 12 passes and 14 doesn't.
    return state() >= ReelState::JumpToStopping && isSameStop(stop, m_targetStop)
        && std::abs(m_targetStop - currentStop()) <= m_rows + 2;
}

bool ReelNode::isSameStop(int left, int right) const
{
    return m_stripNode->normalizeStop(left) == m_stripNode->normalizeStop(right);
}

void ReelNode::stopReel(int stop)
{
    const bool wasToStart = dropPendingStart();
    m_targetStop = stop;
    m_stopRequested = true;
    // resetReel() places the reel by m_targetStop, which is why the target is set above.
    if (isReelStopped() && !wasToStart)
        return resetReel();
    setNext(ReelState::Stopping);
}

void ReelNode::nudgeReel(int stop)
{
    // Compares with the last target, so a nudge to the stop where the reel already rests makes
    // neither motion nor sound.
    if (isSpinning() || isSameStop(stop, m_targetStop))
        return;
    dropPendingStart();
    // From stop 5 to 3 the direction is -1, from 5 to 7 it is 1, whatever the settings gave.
    m_direction = m_targetStop < stop ? -1 : 1;
    m_targetStop = stop;
    m_stopRequested = true;
    setNext(ReelState::Stopping);
    playSound(valueAt(getReelGroup()->getSlotConfigData().sounds, "sound_nudge"));
}

void ReelNode::setStop(int stop, float extra)
{
    m_targetStop = m_stripNode->normalizeStop(stop);
    // Offsets run against the stops: stop 4 with symbols of 100 gives -400, and `extra` moves the
    // strip from there.
    m_offset = -static_cast<float>(m_targetStop) * m_stripNode->getSymbolSize().height + extra;
    m_stripNode->setOffset(m_offset);
}

void ReelNode::resetReel()
{
    removeColumnAnimation();
    unDimReel();
    m_offset = -m_targetStop * getSymbolHeight();
    m_stripNode->setOffset(m_offset);
    m_stripNode->resetReelStrip();
}

bool ReelNode::checkHyperspin()
{
    // The result is true only when the state was changed; a standing reel stays as it is.
    if (!m_hyperspin || isReelStopped())
        return false;
    setNext(ReelState::Hyperspinning);
    return true;
}

std::shared_ptr<ReelSymbol> ReelNode::getActiveSymbolAtRow(int row) const
{
    // The current stop is the bottom row: at stop 10 with 3 rows, row 0 is stop 12 and row 2 is
    // stop 10. The result may be null, so callers have to test it.
    auto symbol = m_stripNode->getActiveSymbolAtStop(m_stripNode->getCurrentStop() + m_rows - row - 1);
    if (!symbol)
        log(LogLevel::Error, "",
            "Fatal Error: Failed to find symbol at row: %d, State: %d, _targetStop: %d, _reelOffset: %0.0f", row,
            static_cast<int>(state()), m_targetStop, m_offset);
    return symbol;
}

void ReelNode::playSound(const SoundData_t& sound) const
{
    if (!sound.main.empty())
        PlatformLink::playSoundFile("Reels", getReelGroup()->getSlotConfigData().gameFolder, sound, false);
}
