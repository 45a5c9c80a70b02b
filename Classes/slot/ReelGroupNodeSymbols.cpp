/*
 * Finds the symbols in view, and animates, clears or swaps them. The methods that take names or
 * positions go through getVisibleSymbols() and so do nothing while m_results is null; those that
 * go over whole reels work without results.
 */
#include "slot/ReelGroupNode.h"

#include "slot/ReelStripNode.h"
#include "slot/ReelSymbol.h"

void ReelGroupNode::stopSymbolAnimations()
{
    for (const auto& reel : m_reels)
        for (int row = 0; row < m_rows; ++row)
            reel->endAnimationAtRow(row);
}

void ReelGroupNode::clearAnimation()
{
    for (const auto& reel : m_reels)
        for (int row = 0; row < m_rows; ++row)
            reel->clearAnimationAtRow(row);
}

std::vector<std::shared_ptr<ReelSymbol>> ReelGroupNode::getVisibleSymbols(const SymbolNames& names) const
{
    std::vector<std::shared_ptr<ReelSymbol>> found;
    if (!m_results)
        return found;
    // The order is by name, then by reel from the left, then by row; a name given twice returns
    // its symbols twice.
    for (const SymbolName name : names)
        for (const auto& reel : m_reels)
            for (int row = 0; row < m_rows; ++row)
                if (const auto symbol = reel->getActiveSymbolAtRow(row); symbol && symbol->getSymbol() == name)
                    found.push_back(symbol);
    return found;
}

std::vector<std::shared_ptr<ReelSymbol>> ReelGroupNode::getVisibleSymbols(const std::vector<int>& positions) const
{
    std::vector<std::shared_ptr<ReelSymbol>> found;
    if (!m_results)
        return found;
    for (const int position : positions) {
        const int reel = position / m_rows;
        // The sign needs its own test: with 3 rows, -1 / 3 is 0, which would pass for the first
        // reel.
        if (position < 0 || reel >= static_cast<int>(m_reels.size()))
            continue;
        if (const auto symbol = m_reels[reel]->getActiveSymbolAtRow(position % m_rows))
            found.push_back(symbol);
    }
    return found;
}

void ReelGroupNode::animateSymbols(const SymbolNames& names, float pulses, float seconds)
{
    for (const auto& symbol : getVisibleSymbols(names)) {
        if (symbol->isAnimated())
            symbol->getReelNode()->animateSymbol(symbol);
        else
            symbol->Pulse(pulses, seconds, 0.4F);
    }
}

void ReelGroupNode::clearAnimation(const SymbolNames& names)
{
    for (const auto& symbol : getVisibleSymbols(names))
        symbol->clearAnimation();
}

void ReelGroupNode::swapSymbol(int position, SymbolName name)
{
    // The symbol found here supplies the stop on the strip, which the strip node needs in place of
    // a row; a position without a symbol changes nothing.
    const auto symbols = getVisibleSymbols(std::vector {position});
    if (!symbols.empty())
        symbols[0]->getReelNode()->getReelStripNode()->swapSymbolAtStop(symbols[0]->getStop(), name);
}
