#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <variant>
#include <vector>

// A value as a row of the cloud has it; nothing when the row has none.
using RowValue = std::variant<std::monostate, int64_t, double, std::string>;

int64_t wholeNumber(const RowValue& value); // 0 when it is none.

// What holds when another device has changed a value as well.
enum class Merge {
    Add, // An amount: this device's change comes on top of the row's.
    Higher,
    Both, // Bits: those of either.
    Row,
};

// What is known of one value of a player: first the cloud's, then each that was sent since, last what the player has.
// Only one write of a value may be on its way.
class ValueHistory {
public:
    ValueHistory() = default;
    explicit ValueHistory(std::vector<RowValue> values); // As the file has them.

    bool change(const RowValue& value, bool isWhole); // False when the player had it already.
    void keep(); // The next change comes after it.
    std::vector<RowValue> kept() const; // What the file has to hold.
    bool contains(const RowValue& value) const; // Only what was sent: the rest can't be in the cloud from here.
    const RowValue& newest() const { return m_values.back(); }

    struct Write {
        RowValue value {};
        int64_t increase = 0; // Since what the cloud has.
        bool isWhole = false; // The increase won't do: one that has arrived unanswered would count twice.
        bool isRepeated = false; // One before it was refused.
    };
    Write send(); // The newest that is kept.
    void accept(); // What was sent last.
    void refuse() { m_isRefused = true; }
    bool isConfirmed() const { return m_values.size() == 1; }

    void compare(const RowValue& row, Merge merge); // With a row that was read while no write was on its way.

private:
    std::vector<RowValue> m_values {RowValue {}};
    size_t m_keptCount = 1;
    size_t m_sentCount = 1; // With the cloud's.
    bool m_isWhole = false;
    bool m_isRefused = false;
};
