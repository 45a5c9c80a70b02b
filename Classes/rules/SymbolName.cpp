#include "rules/SymbolName.h"

#include <deque>
#include <unordered_map>

SymbolName::SymbolName()
{
    static const Entry* const empty = entryFor("");
    m_entry = empty;
}

SymbolName::SymbolName(std::string_view text)
    : m_entry(entryFor(text))
{
}

const SymbolName::Entry* SymbolName::entryFor(std::string_view text)
{
    // Never destroyed: constants of other files may outlive it otherwise. A deque keeps its entries in place.
    static auto& entries = *new std::deque<Entry>;
    static auto& byText = *new std::unordered_map<std::string_view, const Entry*>;
    if (const auto found = byText.find(text); found != byText.end())
        return found->second;

    const auto underscore = text.find('_');
    const bool hasBase = underscore != std::string_view::npos && underscore > 0;
    const Entry* base = hasBase ? entryFor(text.substr(0, underscore)) : nullptr;
    Entry& entry = entries.emplace_back(Entry {std::string(text), base, static_cast<int>(entries.size())});
    if (!base)
        entry.base = &entry;
    return byText.emplace(entry.text, &entry).first->second;
}
