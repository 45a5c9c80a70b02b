/*
 * Finds the best pay of a line by running the combinations that its first symbol can begin. Names
 * are resolved once per symbol: learn turns them into match flags and a list of starts in
 * m_meanings, and matchCount then only looks up flags. The rule setters empty m_meanings, which
 * makes learn rebuild it and m_pays on the next line. m_lineMultiplier is carried between calls,
 * so the order in which lines are evaluated can affect the amounts.
 */
#include "rules/PaytableSet.h"

#include <algorithm>

#include "base/MapValue.h"

namespace {
constexpr int kMaxLineMultiplier = 1 << 20; // Left-over doublings may add up over many lines.

bool contains(const SymbolNames& names, SymbolName name) { return std::ranges::find(names, name) != names.end(); }
}

SymbolNames PaytableSet::symbolsOf(const std::string& combination)
{
    if (!combination.starts_with("Any"))
        return {combination};
    SymbolNames group;
    // "Any_BAR/SEVEN" starts at 4, behind the underscore: BAR ends at 7, SEVEN at the size, 13,
    // and start becomes 14, which ends the loop.
    for (size_t start = 4; start <= combination.size();) {
        const size_t end = std::min(combination.find('/', start), combination.size());
        group.emplace_back(std::string_view(combination).substr(start, end - start));
        start = end + 1;
    }
    return group;
}

void PaytableSet::addPaytable(const std::string& combination, std::vector<int> pays)
{
    m_paytables[combination] = std::move(pays);
    m_meanings.clear();
}

void PaytableSet::setWildExceptions(SymbolNames names)
{
    m_wildExceptions = std::move(names);
    m_meanings.clear();
}

void PaytableSet::setWild(SymbolNames names)
{
    m_wilds = std::move(names);
    m_meanings.clear();
}

windata PaytableSet::getPaytableWin(std::span<const SymbolName> line, int bet)
{
    windata best;
    if (line.empty())
        return best;
    // All symbols are learned before the loop below, as learn may resize m_meanings and so
    // invalidate the starts being walked.
    for (const SymbolName symbol : line)
        learn(symbol.base());
    for (const int combination : m_meanings[line.front().base().id()].starts) {
        const int count = matchCount(combination, line);
        if (count == 0)
            continue;
        const std::vector<int>& pays = *m_pays[combination];
        const int pay = count <= static_cast<int>(pays.size()) ? pays[count - 1] : 0;
        // With pays {0, 2, 10}, bet 5 and a matching BAR 2X BAR, count is 3 and the amount 10 * 5
        // * 2 = 100. The pay is widened first so that the product is not worked out as an int.
        const int64_t amount = int64_t {pay} * bet * m_lineMultiplier;
        // Used up by any match, even one that pays 0.
        m_lineMultiplier = 1;
        if (amount > best.amount || (amount == best.amount && count < best.count))
            best = {.count = static_cast<uint8_t>(count), .amount = amount};
    }
    return best;
}

int PaytableSet::matchCount(int combination, std::span<const SymbolName> line)
{
    int count = 0;
    for (const SymbolName symbol : line) {
        const SymbolName base = symbol.base();
        if (base == Symbols::kDoublingWild && m_lineMultiplier < kMaxLineMultiplier)
            m_lineMultiplier *= 2; // Also when it matches nothing.
        if (!m_meanings[base.id()].matches[combination])
            break;
        ++count;
    }
    return count;
}

void PaytableSet::learn(SymbolName base)
{
    const auto id = static_cast<size_t>(base.id());
    if (id < m_meanings.size() && !m_meanings[id].matches.empty())
        return;
    // m_pays points into the map's own entries, which stay put when others are added. It follows
    // the same name order that numbers the flags.
    if (m_meanings.empty()) {
        m_pays.clear();
        for (const auto& entry : m_paytables)
            m_pays.push_back(&entry.second);
    }
    m_meanings.resize(std::max(m_meanings.size(), id + 1));
    Meaning& meaning = m_meanings[id];
    for (const auto& entry : m_paytables) {
        const bool isMatch = matchSymbols(base, entry.first);
        // The doubling wild starts every combination, even one it does not match, since matchCount
        // must still run to double the multiplier.
        if (isMatch || base == Symbols::kDoublingWild)
            meaning.starts.push_back(static_cast<int>(meaning.matches.size()));
        meaning.matches.push_back(isMatch);
    }
}

bool PaytableSet::matchSymbols(SymbolName base, const std::string& combination) const
{
    const SymbolNames symbols = symbolsOf(combination);
    if (!isWild(base) && base != Symbols::kDoublingWild)
        return contains(symbols, base);
    // A wild fails only when the whole group is excepted: with BAR excepted it still matches
    // "Any_BAR/SEVEN" but not "BAR".
    return !std::ranges::all_of(symbols, [this](SymbolName symbol) { return contains(m_wildExceptions, symbol); });
}

bool PaytableSet::isWild(SymbolName symbol) const
{
    return m_wilds.empty() ? symbol.startsWith('W') : contains(m_wilds, symbol.base());
}

std::vector<int> PaytableSet::getPaysForSymbol(const std::string& combination) const
{
    return valueAt(m_paytables, combination);
}

SymbolNames PaytableSet::getKeyTriggers(SymbolName symbol) const
{
    const auto found = std::ranges::find(m_triggers, symbol, &trigger_t::symbol);
    return found != m_triggers.end() ? found->keySymbols : SymbolNames {};
}
