// Features that change the window on which a stop is paid: bursting, replicated and sticky wilds, stamps and nudges.
#include "slot/SlotBaseScene.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Random.h"
#include "rules/PaytableSet.h"
#include "rules/ReelStripSet.h"
#include "rules/Window.h"

namespace {
constexpr int kReplicatorReel = 2;
constexpr uint32_t kStampedPerMille = 370;
constexpr int kNudgedEntries = 4; // Of each reel's window, after the one above the visible rows.

bool contains(const SymbolNames& names, SymbolName name) { return std::ranges::find(names, name) != names.end(); }
bool contains(const std::vector<int>& values, int value) { return std::ranges::find(values, value) != values.end(); }

int cellCount(const SlotConfigData& spec) { return spec.reelColumns * spec.reelRows; }

bool shows(const SymbolNames& window, const SlotConfigData& spec, SymbolName symbol)
{
    for (int position = 0; position < cellCount(spec); ++position) {
        if (window[windowIndex(position, spec.reelRows)] == symbol)
            return true;
    }
    return false;
}

void stamp(ReelStrip& strip)
{
    for (SymbolName& symbol : *strip.getSymbolsPtr()) {
        const bool isChosen = randomBits() % 1000 < kStampedPerMille; // Drawn for every symbol.
        if (PaytableSet::isTrigger(symbol) || (isChosen && !symbol.startsWith('W')))
            symbol = Symbols::kStampedWild;
    }
}

// The window index of the topmost symbol that replicates, on the reel where it does, or -1.
int findReplicator(const SymbolNames& window, const SlotConfigData& spec)
{
    for (int row = 0; row < spec.reelRows && spec.reelColumns > kReplicatorReel; ++row) {
        const int index = windowIndex(kReplicatorReel, row, spec.reelRows);
        if (window[index] == spec.replicateSymbol)
            return index;
    }
    return -1;
}
}

bool SlotBaseScene::evaluateBursting(const SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    if (!spec.burstingSymbols)
        return false;
    if (m_bonusTriggered)
        m_burstingActive = false; // A bonus's spins must not shake the base game's reels.
    const SymbolNames& window = result.getAllStopSymbols(stop);
    for (int position = 0; position < cellCount(spec); ++position) {
        if (contains(spec.burstingSymbolSet, window[windowIndex(position, spec.reelRows)])) {
            m_burstingActive = !m_bonusTriggered;
            return true;
        }
    }
    return false;
}

void SlotBaseScene::evaluateBurstingSymbols(SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    SymbolNames window = result.getEvalSymbols(stop);
    std::vector<int> burst;
    for (int position = 0; position < cellCount(spec); ++position) {
        SymbolName& symbol = window[windowIndex(position, spec.reelRows)];
        if (!contains(spec.burstingSymbolSet, symbol))
            continue;
        symbol = Symbols::kWild;
        burst.push_back(position);
    }
    result.addBurstingValues(stop, std::move(burst));
    result.addEvalSymbols(stop, std::move(window));
}

bool SlotBaseScene::checkBurstingSymbols(const SlotResultSet& result, int stop, const SlotConfigData& spec) const
{
    return spec.burstingSymbols && !result.getBurstingValues(stop).empty();
}

bool SlotBaseScene::evaluateReplicator(const SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    const int source = spec.wildReplicator && !spec.replicateSymbol.isEmpty()
        ? findReplicator(result.getAllStopSymbols(stop), spec)
        : -1;
    m_replicatorTriggered = source >= 0 && !contains(m_stickyEvals, source);
    return m_replicatorTriggered;
}

void SlotBaseScene::evaluateWildReplicator(SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    const int count = drawBetween(spec.replicateMin, spec.replicateMax);
    log("Producing %i symbols", count);
    SymbolNames window = result.getEvalSymbols(stop);
    const int source = findReplicator(window, spec);
    if (source < 0)
        return; // Another feature has covered it.
    log("Trigger found on %i", source);
    window[source] = Symbols::kWild;

    const auto& paytable = result.getPaytableSet(stop);
    std::vector<bool> isExamined(window.size());
    isExamined[source] = true;
    int unexamined = cellCount(spec) - 1;
    std::vector<int> values {source};
    while (static_cast<int>(values.size()) <= count) {
        const int position = static_cast<int>(m_playRNG.randMod(cellCount(spec)));
        if (unexamined == 0)
            break; // This draw is spent all the same.
        const int index = windowIndex(position, spec.reelRows);
        if (isExamined[index])
            continue;
        isExamined[index] = true;
        --unexamined;
        if (PaytableSet::isTrigger(window[index]) || paytable->isWild(window[index])
            || (!m_stuckEvals.empty() && contains(m_stickyEvals, index)))
            continue;
        window[index] = Symbols::kWild;
        values.push_back(position);
    }
    result.addReplicatorValues(stop, std::move(values));
    result.addEvalSymbols(stop, std::move(window));
}

void SlotBaseScene::evaluateStickyWilds(SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    SymbolNames window = result.getEvalSymbols(stop);
    for (const int index : m_stickyEvals) {
        if (index < static_cast<int>(window.size()))
            window[index] = Symbols::kWild;
    }
    std::vector<int> sticky;
    for (int position = 0; position < cellCount(spec); ++position) {
        const int index = windowIndex(position, spec.reelRows);
        if (window[index] != Symbols::kWild)
            continue;
        sticky.push_back(position);
        m_stickyEvals.push_back(index);
    }
    result.addStickyValues(stop, std::move(sticky));
    result.addEvalSymbols(stop, std::move(window));
}

bool SlotBaseScene::evaluateSticky(const SlotResultSet& result, int stop, const SlotConfigData& spec) const
{
    return spec.basicSticky && shows(result.getAllStopSymbols(stop), spec, Symbols::kWild);
}

bool SlotBaseScene::evaluateStamp(const SlotResultSet& result, int stop, const SlotConfigData& spec) const
{
    return shows(result.getAllStopSymbols(stop), spec, Symbols::kTrigger);
}

bool SlotBaseScene::evalStampTriggers(const SlotResultSet& result, int stop, const SlotConfigData& spec) const
{
    return shows(result.getEvalSymbols(stop), spec, Symbols::kTrigger);
}

std::vector<int> SlotBaseScene::evaluateStampSymbols(
    const SlotResultSet& result, int stop, const SlotConfigData& spec) const
{
    std::vector<int> flags(spec.reelColumns);
    for (const int position : getTriggerPositions(result, stop, spec))
        flags[position / spec.reelRows] = 1;
    return flags;
}

void SlotBaseScene::setStampReels(SlotResultSet& result, const std::vector<int>& flags)
{
    const int stop = result.getStopIndex();
    m_stampReelSet = stampReels(*result.getReelStripSet(stop), flags);
    result.setReelStrips(stop, m_stampReelSet);
}

std::shared_ptr<ReelStripSet> SlotBaseScene::stampReels(const ReelStripSet& strips, const std::vector<int>& flags) const
{
    const auto stamped = ReelStripSet::create();
    for (int reel = 0; reel < static_cast<int>(flags.size()); ++reel) {
        const auto& unstamped = strips.getStrip(reel);
        if (!unstamped)
            continue;
        const auto strip = unstamped->copy();
        if (flags[reel] > 0)
            stamp(*strip);
        stamped->addStrip(reel, strip);
    }
    return stamped;
}

void SlotBaseScene::preprocessEvalSymbol(SlotResultSet& result, int stop, int rows, int reels)
{
    m_nudgeList.push_back(Symbols::kTrigger);
    evalNudges(m_nudgeList, result, stop, rows, reels);
}

void SlotBaseScene::evalNudges(const SymbolNames& symbols, SlotResultSet& result, int stop, int rows, int reels)
{
    std::vector<int> stops = result.getEvalStops(stop);
    const auto& strips = result.getReelStripSet(stop);
    for (int reel = 0; strips && reel < std::min(reels, static_cast<int>(stops.size())); ++reel) {
        const auto& strip = strips->getStrip(reel);
        const SymbolNames window = result.getStopSymbols(stop, reel);
        for (const SymbolName symbol : symbols) {
            for (int entry = 1; strip && entry <= kNudgedEntries && entry < static_cast<int>(window.size()); ++entry) {
                if (window[entry] == symbol) // Seen twice, it nudges twice.
                    stops[reel] = getNudgeStop(*strip, symbol, stops[reel], rows);
            }
        }
    }
    result.setEvalStops(stop, std::move(stops));
}

// Brings the highest visible run of the symbol to rest just above the bottom row.
int SlotBaseScene::getNudgeStop(const ReelStrip& strip, SymbolName symbol, int stop, int rows)
{
    int position = stop + rows - 1;
    while (position >= stop && strip.getSymbol(position).base() != symbol)
        --position;
    if (position < stop)
        return position; // It may stand just below the window.
    const int lowest = position - strip.size(); // A strip of one symbol turns once.
    while (position > lowest && strip.getSymbol(position).base() == symbol)
        --position;
    return position;
}
