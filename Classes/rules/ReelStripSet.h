#pragma once

#include <map>
#include <memory>
#include <vector>

#include "rules/ReelStrip.h"

// The strips of one slot or bonus, by reel from 0 at the left.
class ReelStripSet {
public:
    static std::shared_ptr<ReelStripSet> create() { return std::make_shared<ReelStripSet>(); }

    void addStrip(int reel, std::shared_ptr<ReelStrip> strip) { m_strips[reel] = std::move(strip); }
    bool removeStrip(int reel) { return m_strips.erase(reel) > 0; }
    const std::shared_ptr<ReelStrip>& getStrip(int reel) const; // Null when the reel has none.
    int count() const { return static_cast<int>(m_strips.size()); }
    int stripSize(int reel) const; // 0 without a strip.
    // The symbols along a payline, rows counted from 1, when the reels rest on these stops.
    SymbolNames getSymbolsForPayline(const std::vector<int>& rows, const std::vector<int>& stops, int base) const;

private:
    std::map<int, std::shared_ptr<ReelStrip>> m_strips;
};
