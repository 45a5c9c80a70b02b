#include "slot/ReelGroupNode.h"

#include <algorithm>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "rules/PaytableSet.h"
#include "rules/ReelStripSet.h"
#include "rules/SlotConfigData.h"
#include "rules/SlotResultSet.h"
#include "slot/ReelStripNode.h"

void ReelGroupNode::setSymbols(const std::shared_ptr<SymbolSet>& symbols)
{
    for (const auto& reel : m_reels)
        reel->getReelStripNode()->setSymbolDelegate(symbols);
}

void ReelGroupNode::setReelstrips(const ReelStripSet& strips)
{
    for (const auto& reel : m_reels)
        reel->getReelStripNode()->setReelStripDelegate(strips.getStrip(reel->getReelIndex()));
}

void ReelGroupNode::setReelstrip(
    const ReelStripSet& listed, const ReelStripSet& others, const std::vector<int>& listedReels)
{
    if (listedReels.empty())
        return;
    for (const auto& reel : m_reels) {
        const int index = reel->getReelIndex();
        const bool isListed = std::ranges::find(listedReels, index) != listedReels.end();
        reel->getReelStripNode()->setReelStripDelegate((isListed ? listed : others).getStrip(index));
    }
}

void ReelGroupNode::setReelsZOrder(const std::vector<int>& zOrders)
{
    for (size_t i = 0; i < std::min(m_reels.size(), zOrders.size()); ++i)
        m_reels[i]->setZ(zOrders[i]);
}

void ReelGroupNode::loadReelSettings()
{
    for (const auto& reel : m_reels)
        reel->loadSettings();
}

const ReelData& ReelGroupNode::getReelData() const
{
    return m_config->reelTargetVelocity > 0 ? *m_config : *m_baseConfig;
}

const std::string& ReelGroupNode::getGroupName() const { return m_config->keyPrefix; }

void ReelGroupNode::update(float seconds)
{
    for (const auto& reel : m_reels)
        reel->update(seconds);
    if (m_isRocking)
        rock();
    if (m_isShaking)
        shake();
}

void ReelGroupNode::startSpin(int stop, const SlotConfigData& config)
{
    m_hyperSpinCount = 0;
    m_tappedOut = false;
    m_config = &config;
    m_stopIndex = stop;
    for (trigger_t& trigger : config.getPaytableSet()->getTriggers())
        trigger.landedCount = 0;
    double delay = 0;
    for (const auto& reel : m_reels) {
        reel->spinAfter(delay);
        delay += config.reelDelay;
    }
}

void ReelGroupNode::setResults(SlotResultSet* results)
{
    m_results = results;
    if (!results)
        log("setResults: NULL");
}

void ReelGroupNode::setHyperspins(const SlotResultSet& results, int stop)
{
    for (const auto& reel : m_reels)
        reel->setHyperspin(results.getHyperspin(reel->getReelIndex(), stop) > 0);
}

void ReelGroupNode::clearHyperspins()
{
    for (const auto& reel : m_reels)
        reel->setHyperspin(false);
}

void ReelGroupNode::stopReelAfter(int reel, int stop, float seconds)
{
    m_stopIndex = stop;
    callAfter(seconds, [this, reel, stop] { StopReel(reel, stop); });
}

void ReelGroupNode::stopReelsAfter(int stop, const std::vector<float>& seconds)
{
    std::shared_ptr<ReelNode> previous;
    for (size_t i = 0; i < m_reels.size() && !seconds.empty(); ++i) {
        m_reels[i]->linkReel(nullptr);
        stopReelAfter(static_cast<int>(i), stop, seconds[std::min(i, seconds.size() - 1)]);
        if (previous)
            previous->linkReel(m_reels[i]);
        previous = m_reels[i];
    }
}

std::vector<float> ReelGroupNode::stopTimes(const SlotConfigData& config, float first, float interval) const
{
    std::vector<float> times;
    float seconds = first - interval;
    for (const auto& reel : m_reels) {
        seconds += interval;
        if (reel->getHyperspin())
            seconds += valueAt(config.hyperSpinTimeByReel, reel->getReelIndex());
        times.push_back(seconds);
    }
    return times;
}

void ReelGroupNode::StopReel(int reel, int stop)
{
    m_stopIndex = stop;
    const std::vector<int> stops = m_results ? m_results->getStops(stop) : std::vector<int>();
    if (reel < 0 || reel >= static_cast<int>(std::min(m_reels.size(), stops.size())))
        return log("Bad Tapout? stop: %d, reelIndex: %d", stop, reel);
    m_reels[reel]->stopReelJump(stops[reel]);
}

bool ReelGroupNode::reelsAreStopped() const { return std::ranges::all_of(m_reels, &ReelNode::isReelStopped); }

void ReelGroupNode::setReelsToStop(const std::vector<int>& stops)
{
    for (size_t i = 0; i < std::min(m_reels.size(), stops.size()); ++i)
        m_reels[i]->setStop(stops[i]);
}

void ReelGroupNode::resetReels()
{
    for (const auto& reel : m_reels)
        reel->resetReel();
}

void ReelGroupNode::resetReel(int reel)
{
    if (reel >= 0 && reel < static_cast<int>(m_reels.size()))
        m_reels[reel]->resetReel();
}
