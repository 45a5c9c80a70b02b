// The outcome of one play: its features and stops. The order of the draws is part of the rules.
#include "slot/SlotBaseScene.h"

#include <algorithm>

#include "engine/Log.h"
#include "rules/PaytableSet.h"
#include "rules/ReelStripSet.h"

void SlotBaseScene::preparePlay()
{
    m_mysterySequenceIndex = 0;
    m_mysteryReelsSequenceIndex = 0;
    m_stickyEvals.clear();
    m_stuckEvals.clear();
    m_nudgeList.clear();
    m_burstingActive = false;
    m_bonusTriggered = false;
    m_replicatorTriggered = false;
    m_forcedJackpotHit = false;
    m_config.getPaytableSet()->resetLineMultiplier();
    for (const auto& bonus : m_bonuses)
        bonus.second->config().getPaytableSet()->resetLineMultiplier();
}

std::shared_ptr<SlotResultSet> SlotBaseScene::evaluatePlay(uint32_t seed, const SlotConfigData& spec)
{
    preparePlay();
    m_playRNG.seed(seed);
    const auto strips = spec.getStripSet(&m_playRNG); // Its stacks are the first draws.
    auto result
        = std::make_shared<SlotResultSet>(strips, spec.getPaylineSet(), spec.getPaytableSet(), spec.getSymbolSet());
    evaluateEarlyOverride();
    evaluateSpin(*result, 0, spec);
    return result;
}

void SlotBaseScene::evaluateSpin(SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    m_baseFeature = BaseFeature::None;
    m_featureStepsOn = spec.baseMB <= 0;
    if (m_featureStepsOn) {
        evaluatePreStop(result, stop, spec);
    } else {
        evaluateBaseMB(spec);
        if (m_baseFeature == BaseFeature::MysteryReels)
            evaluateMysteryReels(result, stop, spec);
    }

    determineStops(result, spec, stop);
    result.addStopSymbols(stop, getStopSymbols(result, result.getStops(stop), stop, spec, spec.reelRows), spec.reelRows,
        spec.reelColumns);

    if (m_featureStepsOn)
        evaluatePostStop(result, stop, spec);
    else if (!m_areStopsForced)
        evaluateBaseFeature(result, stop, spec);
    if (evaluateReplicator(result, stop, spec))
        evaluateWildReplicator(result, stop, spec);
    if (spec.basicSticky)
        evaluateStickyWilds(result, stop, spec);

    int lastStop = stop;
    evaluateBonuses(result, lastStop, spec);
    evaluatePaytable(result, stop, spec, 1);
    result.sortWins(stop);
}

void SlotBaseScene::evaluateBaseMB(const SlotConfigData& spec)
{
    if (spec.baseMB <= 0 || m_playRNG.randMod(spec.baseMB) != 1)
        return;
    const int weights = spec.pMB1 + spec.pMB2 + spec.pMB3;
    if (weights <= 0) {
        log(LogLevel::Error, "", "Base MB Hit, but no feature has a weight");
        return;
    }
    log("Base MB Hit");
    const int choice = static_cast<int>(m_playRNG.randMod(weights));
    if (choice < spec.pMB3) {
        log("Running Third bonus");
        m_baseFeature = BaseFeature::MysteryReels;
    } else if (choice < spec.pMB3 + spec.pMB2) {
        log("Running Second Bonus");
        m_baseFeature = BaseFeature::BurstingSymbols;
    } else {
        log("Running First Bonus");
        m_baseFeature = BaseFeature::MysterySymbols;
    }
}

void SlotBaseScene::evaluateBaseFeature(SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    if (m_baseFeature == BaseFeature::BurstingSymbols && evaluateBursting(result, stop, spec))
        evaluateBurstingSymbols(result, stop, spec);
    if (m_baseFeature == BaseFeature::MysterySymbols)
        evaluateMysterySymbols(result, stop, spec);
}

void SlotBaseScene::evaluatePreStop(SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    evaluateMysteries(spec);
    if (!m_mysteryReelsChosen)
        return;
    evaluateMysteryReels(result, stop, spec);
    m_featureStepsOn = false;
}

void SlotBaseScene::evaluatePostStop(SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    if (m_areStopsForced)
        return; // The jackpot's symbols stay in view.
    if (m_mysterySymbolsChosen)
        evaluateMysterySymbols(result, stop, spec);
    else if (evaluateBursting(result, stop, spec) && !m_mysteryReelsChosen)
        evaluateBurstingSymbols(result, stop, spec);
}

void SlotBaseScene::determineStops(SlotResultSet& result, const SlotConfigData& spec, int stop)
{
    m_areStopsForced = false;
    if (m_activeOverride && m_activeOverride->reelStopOverride
        && static_cast<int>(m_activeOverride->stops.size()) == spec.reelColumns) {
        result.addStops(stop, m_activeOverride->stops);
        return;
    }
    std::vector<int> stops(spec.reelColumns);
    for (int reel = 0; reel < spec.reelColumns; ++reel) {
        const ReelStrip* strip = stripOf(result, stop, spec, reel);
        stops[reel] = static_cast<int>(m_playRNG.randMod(strip ? strip->size() : 0));
    }
    if (!drawForcedStops(spec)) {
        result.addStops(stop, std::move(stops));
        return;
    }
    m_areStopsForced = true;
    if (spec.mysteryReelsMB > 0)
        evaluateMysteryReels(result, stop, spec);
    std::copy_n(spec.FJSStops.begin(), stops.size(), stops.begin());
    result.addStops(stop, std::move(stops));
    result.addJackpot();
}

bool SlotBaseScene::drawForcedStops(const SlotConfigData& spec)
{
    if (!spec.FJS || static_cast<int>(spec.FJSStops.size()) < spec.reelColumns)
        return false;
    const auto wager = std::ranges::find(spec.FJSWagers, getWager());
    const size_t index = wager - spec.FJSWagers.begin();
    if (wager == spec.FJSWagers.end() || index >= spec.FJSMB.size() || spec.FJSMB[index] < 1)
        return false; // Odds below 1 mean never, not always.
    const bool isHit = m_playRNG.randMod(static_cast<uint32_t>(std::min<double>(spec.FJSMB[index], UINT32_MAX))) == 0;
    log(isHit ? "FJS Hit" : "FJS Miss");
    m_forcedJackpotHit |= isHit; // For the whole play: its free spins draw too.
    return isHit;
}

const ReelStrip* SlotBaseScene::stripOf(
    const SlotResultSet& result, int stop, const SlotConfigData& spec, int reel) const
{
    if (spec.mysteryReelsMB > 0) {
        const auto& mysteryReels = result.getMysteryReels(stop);
        if (const auto found = mysteryReels.find(reel); found != mysteryReels.end())
            return found->second.get();
    }
    const auto& strips = result.getReelStripSet(stop);
    return strips ? strips->getStrip(reel).get() : nullptr;
}

SymbolNames SlotBaseScene::getStopSymbols(
    const SlotResultSet& result, const std::vector<int>& stops, int stop, const SlotConfigData& spec, int rows) const
{
    SymbolNames window;
    window.reserve(spec.reelColumns * (rows + 2));
    for (int reel = 0; reel < spec.reelColumns; ++reel) {
        const ReelStrip* strip = stripOf(result, stop, spec, reel);
        // The stop is the bottom row: the strip runs upwards on the screen.
        for (int row = -1; row <= rows; ++row)
            window.push_back(strip ? strip->getSymbol(stops[reel] + rows - 1 - row) : SymbolName());
    }
    return window;
}
