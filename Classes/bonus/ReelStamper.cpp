/*
 * Runs two sequences on a group of reels, one step a frame. The nudger moves reels one by one to
 * their targets; the stamper begins with that, then spins the reels that have a stamping row,
 * changes symbols as they pass it, and closes with a last stamp. Call start() first, then update()
 * until it returns false. The plan's onStep must be set, since calling an empty std::function
 * throws. The group is held weakly, so the sequence does not keep it alive.
 */
#include "bonus/ReelStamper.h"

#include <algorithm>

#include "rules/ReelStripSet.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelStripNode.h"
#include "slot/ReelSymbol.h"

namespace {
constexpr float kSpinInterval = 0.3f;
constexpr float kClosingSeconds = 2;
}

void ReelNudger::start(std::vector<int> stops, std::vector<int> targets, float firstSeconds)
{
    m_stops = std::move(stops);
    m_targets = std::move(targets);
    m_next = findNext(0);
    m_hasNudged = false;
    m_seconds = firstSeconds;
    m_timer.mark();
}

// Gives the first reel from here on whose stop differs from its target, or the count when none
// does. Stops 3, 7, 7 with targets 3, 9, 7 give 1 when searched from 0, and 3 when searched from
// 2.
size_t ReelNudger::findNext(size_t reel) const
{
    const size_t count = std::min(m_stops.size(), m_targets.size());
    while (reel < count && m_stops[reel] == m_targets[reel])
        ++reel;
    return std::min(reel, count);
}

bool ReelNudger::update(ReelGroupNode& group)
{
    // With no reel to move this ends at once. After the last nudge it goes on for another
    // kSeconds, which gives that reel time to arrive before the caller's next step.
    const bool isLeft = m_next < std::min(m_targets.size(), group.getReels().size());
    if (!isLeft && !m_hasNudged)
        return false;
    if (!m_timer.waitFor(m_seconds))
        return true;
    if (!isLeft)
        return false;
    group.getReels()[m_next]->nudgeReel(m_targets[m_next]);
    m_next = findNext(m_next + 1);
    m_hasNudged = true;
    m_seconds = kSeconds;
    m_timer.mark();
    return true;
}

// The reels get strips of their own: stamping must not change those that others play on.
void ReelStamper::start(const std::shared_ptr<ReelGroupNode>& group, StampPlan plan)
{
    m_group = group;
    m_plan = std::move(plan);
    // Brings the rows to one entry a reel: missing ones become -1, surplus ones are cut. Later
    // code indexes the reels and the rows by m_spunReels without a further check.
    m_plan.rows.resize(group->getReels().size(), -1);
    m_spunReels.clear();
    for (size_t reel = 0; reel < m_plan.rows.size(); ++reel) {
        if (m_plan.rows[reel] < 0)
            continue;
        const auto& strip = group->getReels()[reel]->getReelStripNode();
        strip->setReelStripDelegate(strip->getReelStripDelegate()->copy());
        m_spunReels.push_back(static_cast<int>(reel));
    }
    m_nudger.start(m_plan.stops, m_plan.targets, m_plan.firstNudgeSeconds);
    m_state.resetToState(static_cast<uint32_t>(State::Nudge));
}

bool ReelStamper::update()
{
    const auto group = m_group.lock();
    // If the group has gone, the sequence ends without reporting StampStep::Done.
    if (!group)
        return false;
    const State state = static_cast<State>(m_state.next());
    const bool entered = m_state.stateChanged();
    switch (state) {
    case State::Nudge:
        if (!m_nudger.update(*group))
            setNext(State::Spin);
        return true;
    case State::Spin:
        if (entered) {
            m_timer.mark();
            m_plan.onStep(StampStep::Waits);
        } else if (m_timer.waitFor(m_plan.waitSeconds)) {
            spin();
            setNext(State::Stamp);
        }
        return true;
    case State::Stamp:
        // The reels may not have begun to move on the entry frame, so standing still counts as
        // landed only from the second frame on.
        if (!group->reelsAreStopped()) {
            stampPassing();
        } else if (!entered) {
            m_plan.onStep(StampStep::Landed);
            setNext(State::Final);
        }
        return true;
    case State::Final:
        // One timer serves two waits. lastStampSeconds runs from the entry; stampLast() then marks
        // the timer again, and kClosingSeconds runs from there.
        if (entered) {
            m_isLastStamped = false;
            m_timer.mark();
        } else if (!m_isLastStamped && m_timer.waitFor(m_plan.lastStampSeconds)) {
            stampLast();
        } else if (m_isLastStamped && m_timer.waitFor(kClosingSeconds)) {
            setNext(State::Done);
        }
        return true;
    // The state stays Done, so another update() would report Done again: the caller has to stop at
    // the first false.
    case State::Done: m_plan.onStep(StampStep::Done); return false;
    }
    return false;
}

void ReelStamper::spin()
{
    const auto group = m_group.lock();
    m_seenStops.assign(group->getReels().size(), 0);
    float delay = 0;
    for (const int index : m_spunReels) {
        ReelNode& reel = *group->getReels()[index];
        // Notes the stop that stands in the row before the spin, so that stampPassing() does not
        // take it for one that has just come by.
        if (const auto symbol = reel.getActiveSymbolAtRow(m_plan.rows[index]))
            m_seenStops[index] = symbol->getStop();
        if (m_plan.reelSpeed > 0)
            reel.setTargetSpeed(m_plan.reelSpeed);
        reel.setDirection(1);
        // The delay grows by spun reel and not by reel index: if reels 0, 2 and 4 spin, they start
        // after 0, 0.3 and 0.6 seconds.
        reel.spinToStopAfter(m_plan.targets[index], static_cast<double>(delay));
        delay += kSpinInterval;
    }
    m_plan.onStep(StampStep::Spins);
}

void ReelStamper::stampPassing()
{
    const auto group = m_group.lock();
    for (const int index : m_spunReels) {
        ReelNode& reel = *group->getReels()[index];
        const auto symbol = reel.getActiveSymbolAtRow(m_plan.rows[index]);
        // A symbol can stay in the row for several frames; comparing its stop with the last one
        // seen handles it once. Triggers keep their symbol here and are left to stampLast().
        if (!symbol || symbol->getSymbol() == m_plan.trigger || symbol->getStop() == m_seenStops[index])
            continue;
        const int stop = m_seenStops[index] = symbol->getStop();
        // The stamped strip is read at the stop that is passing, so it has to match the played
        // strip stop by stop.
        const auto& strip = m_plan.stamped ? m_plan.stamped->getStrip(index) : nullptr;
        const SymbolName name = strip ? strip->getSymbol(stop) : SymbolName();
        if (std::find(m_plan.stamps.begin(), m_plan.stamps.end(), name) == m_plan.stamps.end())
            continue;
        stamp(reel, stop, name, true);
        m_plan.onStep(StampStep::Stamped);
    }
}

void ReelStamper::stampLast()
{
    const auto group = m_group.lock();
    for (const int index : m_spunReels) {
        ReelNode& reel = *group->getReels()[index];
        const auto symbol = reel.getActiveSymbolAtRow(m_plan.rows[index]);
        if (symbol && !m_plan.lastStamp.isEmpty())
            stamp(reel, symbol->getStop(), m_plan.lastStamp, m_plan.isLastAnimated);
        // Reported for each spun reel, even if it got no stamp.
        m_plan.onStep(StampStep::LastStamped);
    }
    turnStampedReels(*group);
    m_isLastStamped = true;
    m_timer.mark();
    m_plan.onStep(StampStep::Closed);
}

void ReelStamper::stamp(ReelNode& reel, int stop, SymbolName name, bool isAnimated)
{
    ReelStripNode& strip = *reel.getReelStripNode();
    // Writes to the copy of the strip made in start(). The symbol is looked up only after the
    // swap, so that the new one is animated and not the one it replaces.
    strip.getReelStripDelegate()->changeSymbol(stop, name);
    strip.swapSymbolAtStop(stop, name);
    const auto symbol = isAnimated ? strip.getActiveSymbolAtStop(stop) : nullptr;
    if (!symbol)
        return;
    symbol->setAnimated(true);
    reel.animateSymbol(symbol);
}

void ReelStamper::turnStampedReels(ReelGroupNode& group) const
{
    for (const int reel : m_spunReels)
        group.getReels()[reel]->setDirection(1);
}
