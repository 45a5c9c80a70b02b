// Mystery symbols cover cells of the window; mystery reels stop on strips that stand for one symbol.
#include "slot/SlotBaseScene.h"

#include <algorithm>
#include <numeric>

#include "engine/Log.h"
#include "rules/PaytableSet.h"
#include "rules/ReelStripSet.h"
#include "rules/Window.h"

namespace {
uint32_t sum(const std::vector<int>& weights)
{
    return static_cast<uint32_t>(std::max(std::accumulate(weights.begin(), weights.end(), 0), 0));
}

size_t choose(const std::vector<int>& weights, uint32_t draw)
{
    size_t index = 0;
    for (int64_t rest = draw; index + 1 < weights.size() && rest >= weights[index]; ++index)
        rest -= weights[index];
    return index;
}

// As many of the free places as wanted, in the order drawn. A draw that hits another place is spent.
std::vector<int> drawPlaces(SeededRNG& random, std::vector<bool> isFree, int wanted)
{
    std::vector<int> places;
    const auto count = std::min<std::ptrdiff_t>(wanted, std::ranges::count(isFree, true));
    while (std::ssize(places) < count) {
        const int place = static_cast<int>(random.randMod(isFree.size()));
        if (!isFree[place])
            continue;
        isFree[place] = false;
        places.push_back(place);
    }
    return places;
}

std::shared_ptr<ReelStrip> makeMysteryStrip(const SlotConfigData& spec, int reel, SymbolName symbol)
{
    const auto& loaded = spec.mysteryStrips->getStrip(reel);
    if (!loaded) {
        log(LogLevel::Error, "", "evaluateMysteryReels: %s lacks a mystery strip for reel %d", spec.keyPrefix.c_str(),
            reel);
        return nullptr;
    }
    auto strip = loaded->copy();
    strip->replaceSymbols(Symbols::kPlaceholder, symbol);
    return strip;
}
}

void SlotBaseScene::evaluateMysteries(const SlotConfigData& spec)
{
    m_mysterySymbolsChosen = false;
    m_mysteryReelsChosen = m_activeOverride && m_activeOverride->mysteryReelOverride;
    if (m_mysteryReelsChosen)
        return;

    const uint32_t symbolOdds = std::max(spec.mysteryMB, 0);
    const uint32_t reelOdds = std::max(spec.mysteryReelsMB, 0);
    if (symbolOdds > 0 && reelOdds > 0) {
        const uint32_t draw = m_playRNG.randMod(symbolOdds * reelOdds);
        m_mysteryReelsChosen = draw < symbolOdds;
        m_mysterySymbolsChosen = !m_mysteryReelsChosen && draw < symbolOdds + reelOdds;
    } else if (symbolOdds > 0) {
        m_mysterySymbolsChosen = m_playRNG.randMod(symbolOdds) == 0;
    } else if (reelOdds > 0) {
        m_mysteryReelsChosen = m_playRNG.randMod(reelOdds) == 0;
    }
    if (symbolOdds > 0 && spec.mysterySequence)
        m_mysterySymbolsChosen = true; // Whatever was drawn.
}

void SlotBaseScene::evaluateMysterySymbols(SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    const auto& symbols = spec.mysterySymbols;
    const auto& most = spec.mysterySymbolsRangeMax;
    const auto& least = spec.mysterySymbolsRangeMin;
    const size_t range = spec.mysterySequence && !most.empty() ? m_mysterySequenceIndex % most.size() : 0;
    if (symbols.empty() || (!most.empty() && range >= least.size())) {
        log(LogLevel::Error, "", "evaluateMysterySymbols: %s lacks a symbol or a range", spec.keyPrefix.c_str());
        return;
    }

    const int last = static_cast<int>(symbols.size()) - 1;
    const SymbolName symbol = spec.mysterySequence ? symbols[std::min(m_mysterySequenceIndex, last)]
                                                   : symbols[m_playRNG.randMod(symbols.size())];
    const int count = most.empty() ? spec.mysterySymbolCount : drawBetween(least[range], most[range]);
    result.addMysterySymbol(stop, symbol);
    coverCells(result, stop, spec, symbol, count);
    if (spec.mysterySequence && m_mysterySequenceIndex < last)
        ++m_mysterySequenceIndex;
}

int SlotBaseScene::drawBetween(int least, int most)
{
    const uint32_t choices = most > least ? static_cast<uint32_t>(most) - static_cast<uint32_t>(least) + 1 : 1;
    return least + static_cast<int>(m_playRNG.randMod(choices));
}

// One cell at least, and never a trigger symbol.
void SlotBaseScene::coverCells(
    SlotResultSet& result, int stop, const SlotConfigData& spec, SymbolName symbol, int count)
{
    SymbolNames window = result.getEvalSymbols(stop);
    const int cells = spec.reelColumns * spec.reelRows;
    std::vector<bool> isFree(cells);
    for (int position = 0; position < cells; ++position)
        isFree[position] = !PaytableSet::isTrigger(window[windowIndex(position, spec.reelRows)]);

    std::vector<int> covered = drawPlaces(m_playRNG, std::move(isFree), std::max(count, 1));
    for (const int position : covered)
        window[windowIndex(position, spec.reelRows)] = symbol;
    result.addMysteryValues(stop, std::move(covered));
    result.addEvalSymbols(stop, std::move(window));
}

void SlotBaseScene::evaluateMysteryReels(SlotResultSet& result, int stop, const SlotConfigData& spec)
{
    const uint32_t reelWeights = sum(spec.mysteryReelsWeights);
    const uint32_t symbolWeights = sum(spec.mysteryReelsSymbolWeights);
    if (reelWeights == 0) {
        log(LogLevel::Error, "", "**************** Error, Mystery Reels missing reel weights.");
        return;
    }
    if (symbolWeights == 0) {
        log(LogLevel::Error, "", "**************** Error, Mystery Reel missing reel symbol weights.");
        return;
    }
    const Override_Data* forced
        = m_activeOverride && m_activeOverride->mysteryReelOverride ? &*m_activeOverride : nullptr;

    int count = static_cast<int>(choose(spec.mysteryReelsWeights, m_playRNG.randMod(reelWeights))) + 1;
    if (forced && forced->mysteryReelCount > 0)
        count = forced->mysteryReelCount;
    if (count > spec.reelColumns) {
        log(LogLevel::Error, "", "************ evaluateMysteryReels: Error: reelCount: %d > number of reels: %d", count,
            spec.reelColumns);
        count = spec.reelColumns;
    }
    SymbolName symbol = drawMysteryReelSymbol(spec, symbolWeights);
    if (forced && !forced->mysteryReelSymbols.empty())
        symbol = forced->mysteryReelSymbols[m_playRNG.randMod(forced->mysteryReelSymbols.size())];
    if (symbol.isEmpty()) {
        log(LogLevel::Error, "", "Mystery Reels evaluated to empty symbol.");
        return;
    }

    MysteryReels reels;
    for (const int reel : drawReels(spec, count, forced ? forced->mysteryReelSelection : std::vector<int> {})) {
        reels[reel] = makeMysteryStrip(spec, reel, symbol);
        if (!reels[reel])
            return;
    }
    result.setMysteryReels(stop, std::move(reels));
}

SymbolName SlotBaseScene::drawMysteryReelSymbol(const SlotConfigData& spec, uint32_t weights)
{
    const auto& symbols = spec.mysteryReelsSymbols;
    if (!spec.mysteryReelsSymbolsSequence) {
        const size_t index = choose(spec.mysteryReelsSymbolWeights, m_playRNG.randMod(weights));
        return index < symbols.size() ? symbols[index] : SymbolName();
    }
    if (symbols.empty())
        return {};
    const size_t index = m_mysteryReelsSequenceIndex % symbols.size();
    m_mysteryReelsSequenceIndex = static_cast<int>((index + 1) % symbols.size());
    return symbols[index];
}

std::vector<int> SlotBaseScene::drawReels(const SlotConfigData& spec, int count, const std::vector<int>& selection)
{
    if (count == spec.reelColumns) {
        std::vector<int> all(count);
        std::iota(all.begin(), all.end(), 0);
        return all;
    }
    std::vector<bool> isFree(spec.reelColumns, selection.empty());
    for (size_t reel = 0; reel < std::min(isFree.size(), selection.size()); ++reel)
        isFree[reel] = selection[reel] == 1;
    return drawPlaces(m_playRNG, std::move(isFree), count);
}

bool SlotBaseScene::checkMysteryReels(const SlotResultSet& result, int stop, const SlotConfigData& spec) const
{
    return spec.mysteryReelsMB > 0 && !result.getMysteryReels(stop).empty();
}
