#pragma once

#include <memory>
#include <vector>

#include "engine/Node.h"
#include "rules/ReelStrip.h"

class ReelNode;
class ReelSymbol;
class SymbolSet;

// What a reel's window shows of its strip: a sprite for each visible stop, one more above and one below. Stops count
// upwards, and go on counting when the reel has turned once round its strip.
class ReelStripNode : public Node {
public:
    static std::shared_ptr<ReelStripNode> create(const std::shared_ptr<ReelNode>& reel);

    // A change shows on the symbols that come into the window; resetReelStrip() shows it at once.
    void setSymbolDelegate(std::shared_ptr<SymbolSet> symbols) { m_symbols = std::move(symbols); }
    void setReelStripDelegate(std::shared_ptr<ReelStrip> strip); // One without symbols is ignored.
    const std::shared_ptr<ReelStrip>& getReelStripDelegate() const { return m_strip; }

    Size getSymbolSize() const;
    int getSymbolHeight() const; // In whole units, as all stops are reckoned.
    int size() const { return m_strip->size(); }
    int normalizeStop(int stop) const { return m_strip->normalizeStop(stop); }
    int getCurrentStop() const; // In the bottom row.

    void setOffset(double offset); // How far the strip has moved up: stop s rests at -s x height.
    void updateActiveSymbols();
    void resetReelStrip(); // Makes every sprite anew.
    void clearActiveSymbols();

    const std::vector<std::shared_ptr<ReelSymbol>>& activeSymbols() const
    {
        return m_activeSymbols;
    } // From the bottom.
    std::shared_ptr<ReelSymbol> getActiveSymbolAtStop(int stop) const; // Null when it isn't shown.
    void offsetActiveSymbols(int stops); // They move with their new stops.
    void swapSymbolAtStop(int stop, SymbolName symbol); // Until the stop leaves the window; the strip stays.

private:
    explicit ReelStripNode(const std::shared_ptr<ReelNode>& reel)
        : m_reel(reel)
    {
    }
    std::shared_ptr<ReelSymbol> addSymbol(int stop, SymbolName symbol);
    void moveSymbolToPosition(ReelSymbol& symbol) const; // Of its own stop.

    std::weak_ptr<ReelNode> m_reel;
    std::shared_ptr<SymbolSet> m_symbols;
    std::shared_ptr<ReelStrip> m_strip;
    std::vector<std::shared_ptr<ReelSymbol>> m_activeSymbols;
    double m_offset = 0;
};
