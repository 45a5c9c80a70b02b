// What a specification must hold before its reels can turn.
#include "rules/SlotConfigData.h"

#include <algorithm>

#include "engine/Log.h"
#include "rules/PaytableSet.h"
#include "rules/ReelStripSet.h"
#include "rules/SpecKeys.h"

namespace {
// What a trigger may name beside the title's bonuses: none, what free spins do themselves, and the surprise question.
constexpr std::string_view kFurtherTemplates[] = {"null", "addMultiple", "endspin", "triviaTsm"};
}

// Returns false so that a check can be written as "no fault, or report it": the log is reached
// only when there is a text to show.
bool SlotConfigData::reportFault(const std::string& fault) const
{
    log(LogLevel::Error, "", "%s: %s", slotName.c_str(), fault.c_str());
    return false;
}

bool SlotConfigData::isFaultless(const SpecKeys& read) const
{
    return read.fault().empty() || reportFault(read.fault());
}

bool SlotConfigData::hasPlayableReels() const
{
    const std::string fault = findReelFault();
    return fault.empty() || reportFault(fault);
}

// Gives the first fault only, going from the sizes through the strips to the rules. The sizes come
// first because findStripFault compares with reelColumns and loops up to it.
std::string SlotConfigData::findReelFault() const
{
    if (reelColumns < 1 || reelRows < 1 || symbolHeight < 1)
        return keyPrefix + " needs reelColumns, reelRows and symbolHeight above 0";
    // getExpandedStrips puts a stack in the place of each end cap, so with expanding stacks the
    // cap may stand in a strip without being a listed symbol.
    const SymbolNames stackEnds = useExpandingStacks ? SymbolNames {expandingStackEndCap} : SymbolNames {};
    std::string fault = findStripFault(*m_reelStripSet, ".strips", stackEnds);
    // Skipped once the main strips have a fault, as its result would replace that text.
    if (fault.empty() && mysteryReelsMB > 0)
        fault = findStripFault(*mysteryStrips, ".mysteryStrips", {Symbols::kPlaceholder});
    return fault.empty() ? findRuleFault() : fault;
}

std::string SlotConfigData::findStripFault(
    const ReelStripSet& strips, const char* name, const SymbolNames& placeholders) const
{
    // Must come before the loop, which asks for the strip of each reel below reelColumns and reads
    // through it.
    if (strips.count() != reelColumns)
        return keyPrefix + name + " has " + std::to_string(strips.count()) + " reels, not "
            + std::to_string(reelColumns);
    for (int reel = 0; reel < reelColumns; ++reel) {
        // Reels count from 1 in the message: index 0 is reported as reel 1.
        const std::string place = keyPrefix + name + ", reel " + std::to_string(reel + 1);
        if (strips.stripSize(reel) == 0)
            return place + ": no symbols";
        // Strips are compared by the whole name, while the rules further down are matched against
        // base names.
        for (const SymbolName symbol : *strips.getStrip(reel)->getSymbolsPtr())
            if (std::ranges::find(m_symbolNames, symbol) == m_symbolNames.end()
                && std::ranges::find(placeholders, symbol) == placeholders.end())
                return place + ": unknown symbol \"" + symbol.text() + '"';
    }
    return {};
}

// The rules know symbols by their base names.
std::string SlotConfigData::findRuleFault() const
{
    // Only the listed names are reduced to their bases; the rule's own symbol is compared as it is
    // written. A rule therefore passes when its text equals the base of at least one listed
    // symbol.
    const auto unknownOf = [this](const char* name, const SymbolNames& symbols) {
        for (const SymbolName symbol : symbols)
            if (std::ranges::find(m_symbolNames, symbol, &SymbolName::base) == m_symbolNames.end())
                return keyPrefix + name + ": unknown symbol \"" + symbol.text() + '"';
        return std::string();
    };
    for (const auto& entry : m_paytableSet->getPaytables())
        if (std::string fault = unknownOf(".paytable", PaytableSet::symbolsOf(entry.first)); !fault.empty())
            return fault;
    for (const trigger_t& trigger : m_paytableSet->getTriggers()) {
        SymbolNames symbols = trigger.keySymbols;
        // Put in front, so that the trigger's own symbol is checked and reported before its key
        // symbols.
        symbols.insert(symbols.begin(), trigger.symbol);
        if (std::string fault = unknownOf(".triggers", symbols); !fault.empty())
            return fault;
        if (std::string fault = findTriggerFault(trigger); !fault.empty())
            return fault;
    }
    return {};
}

std::string SlotConfigData::findTriggerFault(const trigger_t& trigger) const
{
    // A copy, so that the trigger's own template can join those of its keys in one loop. Empty
    // names pass, as do the further templates.
    std::vector<std::string> names = trigger.keyTemplates;
    names.push_back(trigger.bonusTemplate);
    for (const std::string& name : names)
        if (!name.empty() && std::ranges::find(kFurtherTemplates, name) == std::end(kFurtherTemplates)
            && std::ranges::find(m_bonusNames, name) == m_bonusNames.end())
            return keyPrefix + ".triggers." + trigger.symbol.text() + ": unknown bonusTemplate \"" + name + '"';
    return {};
}
