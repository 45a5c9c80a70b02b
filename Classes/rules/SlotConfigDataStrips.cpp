/*
 * Supplies the reel strips of one play, either the loaded set, shared as it is, or a new set in
 * which each end cap has given way to a randomly drawn stack. The loaded strips are only read, so
 * every play starts from the same ones. The draws come from the caller's generator in a fixed
 * order, reel by reel and cap by cap, so moving one changes all that follow.
 */
#include "rules/SlotConfigData.h"

#include <algorithm>

#include "engine/Log.h"
#include "rules/ReelStripSet.h"
#include "rules/SeededRNG.h"

namespace {
// Picks one of the bounds, then a length below it: a bound of 4 gives 0 to 3. A single bound is
// taken without a draw, and a negative one counts as 0.
uint32_t drawLength(SeededRNG& random, const std::vector<int>& bounds)
{
    const size_t index = bounds.size() == 1 ? 0 : random.randMod(bounds.size());
    return random.randMod(index < bounds.size() ? std::max(bounds[index], 0) : 0);
}

// Each place is drawn by itself when there is a choice.
SymbolNames drawStack(SeededRNG& random, const SymbolNames& selection, uint32_t length)
{
    // Needs a selection that isn't empty; the caller looks first.
    SymbolNames stack(length, selection.front());
    if (selection.size() > 1)
        std::ranges::generate(stack, [&] { return selection[random.randMod(selection.size())]; });
    return stack;
}
}

std::shared_ptr<ReelStripSet> SlotConfigData::getStripSet(SeededRNG* random) const
{
    return useExpandingStacks && random ? getExpandedStrips(*random) : m_reelStripSet;
}

std::shared_ptr<ReelStripSet> SlotConfigData::getExpandedStrips(SeededRNG& random) const
{
    const auto expanded = ReelStripSet::create();
    for (int reel = 0; reel < reelColumns; ++reel) {
        const auto& loaded = m_reelStripSet->getStrip(reel);
        SymbolNames symbols;
        int building = 0;
        // Both arms become one temporary copy, which lives as long as the loop. A reel without a
        // strip ends up with an empty one.
        for (const SymbolName symbol : loaded ? *loaded->getSymbolsPtr() : SymbolNames {}) {
            if (symbol != expandingStackEndCap) {
                symbols.push_back(symbol);
                continue;
            }
            // Drawn even when there is nothing to select from, so an empty selection still uses up
            // this draw.
            const uint32_t length = drawLength(random, expandingStackMax);
            if (!expandingStackSelection.empty()) {
                const SymbolNames stack = drawStack(random, expandingStackSelection, length);
                symbols.insert(symbols.end(), stack.begin(), stack.end());
                log("Adding %zu symbols to column %d at building %d", stack.size(), reel, building);
            }
            ++building;
        }
        const auto strip = ReelStrip::create();
        strip->replaceStrip(std::move(symbols));
        expanded->addStrip(reel, strip);
    }
    return expanded;
}
