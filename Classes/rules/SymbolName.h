#pragma once

#include <string>
#include <string_view>
#include <vector>

// The name of a symbol on the reels. Every name is kept once, for good: copying and comparing cost next to nothing,
// which a play does hundreds of times. Turning a text into a name costs a look-up. Engine thread only.
class SymbolName {
public:
    SymbolName();
    SymbolName(std::string_view text); // These convert on purpose: names come as texts.
    SymbolName(const std::string& text)
        : SymbolName(std::string_view(text))
    {
    }
    SymbolName(const char* text)
        : SymbolName(std::string_view(text))
    {
    }

    const std::string& text() const { return m_entry->text; }
    const char* c_str() const { return m_entry->text.c_str(); }
    bool isEmpty() const { return m_entry->text.empty(); }
    bool startsWith(char letter) const { return m_entry->text.starts_with(letter); }

    // The text before the first "_", by which the pay rules know a symbol: SEVEN for SEVEN_blur. Never empty for a
    // name.
    SymbolName base() const { return SymbolName(m_entry->base); }
    int id() const { return m_entry->id; } // Counted from 0 over all names of this run.

    bool operator==(const SymbolName&) const = default;

private:
    struct Entry {
        std::string text;
        const Entry* base;
        int id;
    };
    explicit SymbolName(const Entry* entry)
        : m_entry(entry)
    {
    }
    static const Entry* entryFor(std::string_view text);

    const Entry* m_entry;
};

using SymbolNames = std::vector<SymbolName>;

// The names that the rules know themselves.
namespace Symbols {
inline const SymbolName kWild = "W";
inline const SymbolName kStampedWild = "W_b";
inline const SymbolName kDoublingWild = "2X";
inline const SymbolName kTrigger = "T";
inline const SymbolName kPlaceholder = "x"; // On mystery strips, for the symbol chosen for the spin.
}
