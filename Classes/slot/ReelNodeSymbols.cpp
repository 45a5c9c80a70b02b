#include "slot/ReelNode.h"

#include <algorithm>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "rules/PaytableSet.h"
#include "rules/SlotConfigData.h"
#include "rules/SlotResultSet.h"
#include "rules/Window.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelStripNode.h"
#include "slot/ReelSymbol.h"
#include "widgets/ManagedAnimation.h"

namespace {
constexpr int kAnimationZ = 7;
constexpr int kColumnAnimationZ = 90;

template <class List, class Value> bool holds(const List& list, const Value& value)
{
    return std::ranges::find(list, value) != list.end();
}
}

bool ReelNode::animateSymbol(const std::shared_ptr<ReelSymbol>& symbol)
{
    if (m_columnAnimation)
        return true;
    if (!symbol)
        return false;
    const auto group = getReelGroup();
    const std::string base = symbol->getSymbol().base().text();
    if (holds(group->getSlotConfigData().columnAnimationSymbols, base))
        showColumnAnimation("C_" + base);
    if (!symbol->isAnimated())
        return false;
    if (symbol->isAnimating()) {
        symbol->getAnimationNode()->animate2("intro", "loop", true, false);
        return false;
    }
    if (!symbol->getAnimationNode()) {
        const auto animation
            = ManagedAnimation::create(*group->getSlotConfig(), "", group->getGroupName(), symbol->getSymbol().text());
        if (!animation)
            return false;
        animation->setPosition(symbol->position());
        symbol->parent()->addChild(animation, kAnimationZ);
        symbol->setAnimation(animation);
    }
    symbol->getAnimationNode()->animate2("intro", "loop", false, false);
    symbol->setOpacity(0);
    return true;
}

bool ReelNode::symbolAtRowIsAnimating(int row) const
{
    const auto symbol = getActiveSymbolAtRow(row);
    return symbol && symbol->isAnimating();
}

void ReelNode::endAnimationAtRow(int row)
{
    if (const auto symbol = getActiveSymbolAtRow(row); symbol && symbol->isAnimating())
        symbol->getAnimationNode()->animate2("loop", "outro", true, false);
}

bool ReelNode::clearAnimationAtRow(int row)
{
    const auto symbol = getActiveSymbolAtRow(row);
    return symbol && symbol->clearAnimation();
}

void ReelNode::showColumnAnimation(const std::string& name)
{
    if (m_columnAnimation)
        return;
    const auto group = getReelGroup();
    m_columnAnimation = ManagedAnimation::create(*group->getSlotConfig(), "", group->getGroupName(), name);
    if (!m_columnAnimation)
        return;
    m_columnAnimation->setPosition(position());
    parent()->addChild(m_columnAnimation, kColumnAnimationZ);
    m_columnAnimation->animate2("intro", "loop", false, false);
}

void ReelNode::removeColumnAnimation()
{
    if (m_columnAnimation)
        m_columnAnimation->removeFromParent();
    m_columnAnimation = nullptr;
}

void ReelNode::pulseTriggers()
{
    const SymbolName replicated = getReelGroup()->getSlotConfigData().replicateSymbol;
    for (int row = 0; row < m_rows; ++row) {
        const auto symbol = getActiveSymbolAtRow(row);
        if (symbol && PaytableSet::isTrigger(symbol->getSymbol()) && symbol->getSymbol() != replicated && !isStuck(row))
            symbol->Pulse(1, 0.25F, 0.2F);
    }
}

// While the reel turns back: it is still past its target, where the strip tells what will be seen. At most one
// trigger is heard. A landing short of the stop that pays tells that a nudge will come.
void ReelNode::playTriggerSounds()
{
    const auto group = getReelGroup();
    const SlotResultSet* results = group->getResults();
    if (!results)
        return;
    const SlotConfigData& config = group->getSlotConfigData();
    const SymbolNames& nudged = config.nudgeSymbols.empty() ? config.nudgeAll : config.nudgeSymbols;
    const SoundData_t willNudge = valueAt(config.sounds, "sound_will_nudge");
    const std::vector<int>& evalStops = results->getEvalStops(group->getStopIndex());
    const bool isFinal = m_index >= static_cast<int>(evalStops.size()) || isSameStop(evalStops[m_index], m_targetStop);
    int nudgedRows = 0;
    for (int row = 0; row < m_rows; ++row) {
        if (isStuck(row))
            continue; // Nobody sees what a held wild covers.
        const SymbolName symbol
            = m_stripNode->getReelStripDelegate()->getSymbol(m_targetStop + m_rows - row - 1).base();
        const SymbolName start = symbol.text().substr(0, 2);
        if (!nudged.empty() && start == nudged.front() && ++nudgedRows == m_rows)
            playSound(willNudge);
        if (config.basicSticky && symbol.startsWith('W'))
            playSound(willNudge);
        if (PaytableSet::isTrigger(symbol) && playTriggerSound(symbol))
            return;
        if (!PaytableSet::isTrigger(symbol) && isFinal && !m_nudgeAnnounced && holds(nudged, start))
            return playSound(willNudge);
    }
    if (!isFinal)
        playSound(willNudge);
    m_nudgeAnnounced = !isFinal;
}

bool ReelNode::playTriggerSound(SymbolName symbol) const
{
    const auto group = getReelGroup();
    std::vector<trigger_t>& triggers = group->getResults()->getPaytableSet(group->getStopIndex())->getTriggers();
    const auto trigger = std::ranges::find(triggers, symbol, &trigger_t::symbol);
    if (trigger == triggers.end())
        return false;
    const auto sound = trigger->sounds.find("trigger_" + std::to_string(++trigger->landedCount));
    if (sound == trigger->sounds.end())
        return false;
    playSound(sound->second);
    return true;
}

bool ReelNode::isStuck(int row) const
{
    const auto group = getReelGroup();
    const int stop = group->getStopIndex();
    const bool isStuck
        = stop > 0 && holds(group->getResults()->getStuckValues(stop - 1), windowIndex(m_index, row, m_rows));
    if (isStuck)
        log("Broken Sticky");
    return isStuck;
}
