/*
 * Treats the symbols of a reel as a circle by passing each stop through normalizeStop, so that
 * callers may step past either end.
 */
#include "rules/ReelStrip.h"

#include <algorithm>

int ReelStrip::normalizeStop(int stop) const
{
    if (m_symbols.empty())
        return 0;
    // The remainder takes the sign of the stop: with 20 symbols, -1 gives -1 and becomes 19.
    const int rest = stop % size();
    return rest < 0 ? rest + size() : rest;
}

SymbolName ReelStrip::getSymbol(int stop) const
{
    return m_symbols.empty() ? SymbolName() : m_symbols[normalizeStop(stop)];
}

int ReelStrip::findSymbol(SymbolName symbol) const
{
    return static_cast<int>(std::ranges::find(m_symbols, symbol) - m_symbols.begin());
}

void ReelStrip::changeSymbol(int stop, SymbolName symbol)
{
    if (!m_symbols.empty())
        m_symbols[normalizeStop(stop)] = symbol;
}

void ReelStrip::replaceSymbols(SymbolName from, SymbolName to) { std::ranges::replace(m_symbols, from, to); }

// The symbols must not be this strip's own list, as a vector cannot insert a range of itself.
void ReelStrip::insertAboveSymbol(SymbolName symbol, const SymbolNames& symbols)
{
    m_symbols.insert(m_symbols.begin() + findSymbol(symbol), symbols.begin(), symbols.end());
}

// Works one symbol at a time, so a copy within the same strip can read places it has already
// changed.
void ReelStrip::copySymbols(const ReelStrip& source, int sourceStop, int targetStop, int count, int step)
{
    for (int i = 0; i < count; ++i)
        changeSymbol(targetStop - step * i, source.getSymbol(sourceStop - step * i));
}
