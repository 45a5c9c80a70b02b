#include "slot/ReelStripNode.h"

#include <algorithm>
#include <utility>

#include "rules/SymbolSet.h"
#include "slot/ReelNode.h"
#include "slot/ReelSymbol.h"

std::shared_ptr<ReelStripNode> ReelStripNode::create(const std::shared_ptr<ReelNode>& reel)
{
    return initialised(new ReelStripNode(reel));
}

void ReelStripNode::setReelStripDelegate(std::shared_ptr<ReelStrip> strip)
{
    if (strip && strip->size() > 0)
        m_strip = std::move(strip);
}

Size ReelStripNode::getSymbolSize() const { return m_symbols->getSymbolSize(); }
int ReelStripNode::getSymbolHeight() const { return static_cast<int>(getSymbolSize().height); }
int ReelStripNode::getCurrentStop() const { return -static_cast<int>(m_offset / getSymbolHeight()); }

void ReelStripNode::setOffset(double offset)
{
    if (offset == std::exchange(m_offset, offset))
        return;
    setPosition({0, static_cast<float>(offset)});
    updateActiveSymbols();
}

void ReelStripNode::updateActiveSymbols()
{
    const auto reel = m_reel.lock();
    if (!reel)
        return;
    const int bottom = getCurrentStop();
    const int rows = static_cast<int>(reel->contentSize().height) / getSymbolHeight();
    auto shown = std::exchange(m_activeSymbols, {});
    for (int stop = bottom - 1; stop <= bottom + rows; ++stop) {
        const auto found
            = std::ranges::find_if(shown, [stop](const auto& symbol) { return symbol && symbol->getStop() == stop; });
        m_activeSymbols.push_back(
            found != shown.end() ? std::exchange(*found, nullptr) : addSymbol(stop, m_strip->getSymbol(stop)));
    }
    for (const auto& symbol : shown)
        if (symbol)
            symbol->leaveReel();
}

std::shared_ptr<ReelSymbol> ReelStripNode::addSymbol(int stop, SymbolName name)
{
    const auto symbol = m_symbols->createSymbol(stop, name);
    const bool isTall = symbol->contentSize().height > static_cast<float>(getSymbolHeight());
    symbol->setReelNode(m_reel.lock());
    moveSymbolToPosition(*symbol);
    addChild(symbol, isTall ? 0 : -1); // A tall one reaches over its neighbours.
    return symbol;
}

void ReelStripNode::moveSymbolToPosition(ReelSymbol& symbol) const
{
    const Size size = getSymbolSize();
    symbol.setPosition({size.width / 2, (static_cast<float>(symbol.getStop()) + 0.5F) * size.height});
}

void ReelStripNode::resetReelStrip()
{
    clearActiveSymbols();
    updateActiveSymbols();
}

void ReelStripNode::clearActiveSymbols()
{
    for (const auto& symbol : std::exchange(m_activeSymbols, {}))
        symbol->leaveReel();
    removeAllChildren();
}

std::shared_ptr<ReelSymbol> ReelStripNode::getActiveSymbolAtStop(int stop) const
{
    // A strip may be shorter than the window: then the very stop counts, not its like.
    auto found = std::ranges::find(m_activeSymbols, stop, &ReelSymbol::getStop);
    if (found == m_activeSymbols.end())
        found = std::ranges::find(m_activeSymbols, normalizeStop(stop),
            [this](const auto& symbol) { return normalizeStop(symbol->getStop()); });
    return found != m_activeSymbols.end() ? *found : nullptr;
}

void ReelStripNode::offsetActiveSymbols(int stops)
{
    for (const auto& symbol : m_activeSymbols) {
        symbol->setStop(symbol->getStop() + stops);
        moveSymbolToPosition(*symbol);
    }
}

void ReelStripNode::swapSymbolAtStop(int stop, SymbolName name)
{
    const auto replaced = getActiveSymbolAtStop(stop);
    const auto symbol = addSymbol(replaced ? replaced->getStop() : stop, name);
    if (!replaced) {
        m_activeSymbols.push_back(symbol);
        return;
    }
    std::ranges::replace(m_activeSymbols, replaced, symbol);
    replaced->leaveReel();
}
