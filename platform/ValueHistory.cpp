#include "platform/ValueHistory.h"

#include <algorithm>
#include <span>
#include <utility>

int64_t wholeNumber(const RowValue& value)
{
    const auto* number = std::get_if<int64_t>(&value);
    return number ? *number : 0;
}

ValueHistory::ValueHistory(std::vector<RowValue> values)
    : m_values(std::move(values))
    , m_keptCount(m_values.size())
    , m_sentCount(m_values.size())
    , m_isRefused(true) // Nobody knows how the last write ended.
{
}

bool ValueHistory::change(const RowValue& value, bool isWhole)
{
    m_isWhole |= isWhole;
    if (value == m_values.back())
        return false;
    if (m_values.size() > m_keptCount)
        m_values.back() = value;
    else
        m_values.push_back(value);
    return true;
}

void ValueHistory::keep()
{
    const auto sentEnd = m_values.begin() + static_cast<ptrdiff_t>(m_sentCount);
    if (sentEnd != m_values.end()) // After a new start, what was never sent would look as if it had been.
        m_values.erase(sentEnd, m_values.end() - 1);
    m_keptCount = m_values.size();
}

std::vector<RowValue> ValueHistory::kept() const
{
    return {m_values.begin(), m_values.begin() + static_cast<ptrdiff_t>(m_keptCount)};
}

bool ValueHistory::contains(const RowValue& value) const
{
    const auto sent = std::span(m_values).first(m_sentCount);
    return std::ranges::find(sent, value) != sent.end();
}

ValueHistory::Write ValueHistory::send()
{
    m_sentCount = m_keptCount;
    const RowValue& value = m_values[m_sentCount - 1];
    return {.value = value,
        .increase = wholeNumber(value) - wholeNumber(m_values.front()),
        .isWhole = m_isWhole || (m_isRefused && !isConfirmed()),
        .isRepeated = m_isRefused};
}

void ValueHistory::accept()
{
    m_values.erase(m_values.begin(), m_values.begin() + static_cast<ptrdiff_t>(m_sentCount) - 1);
    m_keptCount -= m_sentCount - 1;
    m_sentCount = 1;
    m_isWhole = m_isRefused = false;
}

void ValueHistory::compare(const RowValue& row, Merge merge)
{
    RowValue result = m_values.back();
    if (isConfirmed()) {
        result = row;
    } else if (!contains(row)) {
        switch (merge) {
        case Merge::Add: result = wholeNumber(row) + wholeNumber(result) - wholeNumber(m_values.front()); break;
        case Merge::Higher: result = std::max(wholeNumber(row), wholeNumber(result)); break;
        case Merge::Both: result = wholeNumber(row) | wholeNumber(result); break;
        case Merge::Row: result = row; break;
        }
    }
    if (merge == Merge::Add && wholeNumber(result) < 0)
        result = int64_t {0}; // Two devices have spent the same, or reached the same level. That is no debt.
    m_values = {row};
    if (result != row)
        m_values.push_back(std::move(result));
    m_keptCount = m_values.size();
    m_sentCount = 1;
    m_isWhole = m_isRefused = false;
}
