#pragma once

#include <memory>

#include "rules/SymbolName.h"

// The symbols of one reel, read around in a circle: every stop means a place on the strip, also a negative one.
class ReelStrip {
public:
    static std::shared_ptr<ReelStrip> create() { return std::make_shared<ReelStrip>(); }
    std::shared_ptr<ReelStrip> copy() const { return std::make_shared<ReelStrip>(*this); }

    int size() const { return static_cast<int>(m_symbols.size()); }
    int normalizeStop(int stop) const; // Into 0 .. size - 1; 0 on an empty strip.
    SymbolName getSymbol(int stop) const; // Empty on an empty strip.
    int findSymbol(SymbolName symbol) const; // The first place, or the size.
    SymbolNames* getSymbolsPtr() { return &m_symbols; } // To read and change in place.

    void addSymbol(SymbolName symbol) { m_symbols.push_back(symbol); }
    void changeSymbol(int stop, SymbolName symbol);
    void replaceStrip(SymbolNames symbols) { m_symbols = std::move(symbols); }
    void replaceSymbols(SymbolName from, SymbolName to);
    void insertAboveSymbol(SymbolName symbol, const SymbolNames& symbols); // Before its first place, or at the end.
    // Copies `count` symbols, both stops going back by `step` after each.
    void copySymbols(const ReelStrip& source, int sourceStop, int targetStop, int count, int step);

private:
    SymbolNames m_symbols;
};
