/*
 * Looks up strips by reel and reads the symbols along a payline, as far as both rows and stops
 * reach.
 */
#include "rules/ReelStripSet.h"

const std::shared_ptr<ReelStrip>& ReelStripSet::getStrip(int reel) const
{
    static const std::shared_ptr<ReelStrip> none;
    const auto found = m_strips.find(reel);
    return found != m_strips.end() ? found->second : none;
}

int ReelStripSet::stripSize(int reel) const
{
    const auto& strip = getStrip(reel);
    return strip ? strip->size() : 0;
}

SymbolNames ReelStripSet::getSymbolsForPayline(
    const std::vector<int>& rows, const std::vector<int>& stops, int base) const
{
    SymbolNames line;
    for (size_t reel = 0; reel < rows.size() && reel < stops.size(); ++reel) {
        const auto& strip = getStrip(static_cast<int>(reel));
        // Higher row numbers lie at lower stops: base 4 and stop 10 give place 13 for row 1 and 11
        // for row 3. A missing strip still adds a symbol, so that index stays equal to reel.
        line.push_back(strip ? strip->getSymbol(base + stops[reel] - rows[reel]) : SymbolName());
    }
    return line;
}
