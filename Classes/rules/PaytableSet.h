#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "rules/Trigger.h"
#include "rules/Win.h"

// The pay rules of one slot or bonus: what each combination pays by its number of symbols, what is wild, and the
// triggers. A combination is named after its symbol or, like "Any_BAR/SEVEN", after a group of them.
class PaytableSet {
public:
    using Paytables = std::map<std::string, std::vector<int>>; // The pay for n symbols is entry n - 1.

    static std::shared_ptr<PaytableSet> create() { return std::make_shared<PaytableSet>(); }

    // Set-up.
    void addPaytable(const std::string& combination, std::vector<int> pays);
    void setWildExceptions(SymbolNames names); // What no wild stands for.
    void setWild(SymbolNames names); // Base names; with none, whatever begins with "W" is wild.
    const SymbolNames& getWild() const { return m_wilds; }
    void addTrigger(trigger_t trigger) { m_triggers.push_back(std::move(trigger)); }

    // The best win of one line, given its symbols from the left. On equal wins the one of fewer symbols, then the first
    // by name. Each "2X" that a combination runs over doubles its pay; one left over by a combination that matched
    // nothing stays for the next combination or line.
    windata getPaytableWin(std::span<const SymbolName> line, int bet);
    void resetLineMultiplier() { m_lineMultiplier = 1; }

    // Questions about names.
    bool isWild(SymbolName symbol) const;
    static bool isTrigger(SymbolName symbol) { return symbol.startsWith('T'); }
    static SymbolNames symbolsOf(const std::string& combination); // Its group's, else the one it is named after.

    const Paytables& getPaytables() const { return m_paytables; }
    int paytableCount() const { return static_cast<int>(m_paytables.size()); }
    std::vector<int> getPaysForSymbol(const std::string& combination) const; // Empty when unknown.
    std::vector<trigger_t>& getTriggers() { return m_triggers; }
    SymbolNames getKeyTriggers(SymbolName symbol) const; // The key symbols of the symbol's first trigger.

private:
    // What one symbol means to the combinations, which are numbered in the order of their names.
    struct Meaning {
        std::vector<bool> matches {};
        std::vector<int> starts {}; // The combinations that a line beginning with the symbol can concern.
    };
    void learn(SymbolName base);
    bool matchSymbols(SymbolName base, const std::string& combination) const;
    int matchCount(int combination, std::span<const SymbolName> line);

    Paytables m_paytables;
    SymbolNames m_wildExceptions;
    SymbolNames m_wilds;
    std::vector<trigger_t> m_triggers;
    int m_lineMultiplier = 1;

    // Worked out when first needed, forgotten when the rules above change.
    std::vector<const std::vector<int>*> m_pays; // By combination.
    std::vector<Meaning> m_meanings; // By symbol id.
};
