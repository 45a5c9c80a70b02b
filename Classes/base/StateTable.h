#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <iterator>

// One state of a machine. Its handler answers whether the state goes on; if not, the next one follows.
template <typename Machine, typename State> struct StateRow {
    State state;
    bool (Machine::*handler)(bool entered);
    State next;
};

// Null for a state without a row.
template <typename Machine, typename State, size_t kCount>
const StateRow<Machine, State>* findState(const StateRow<Machine, State> (&rows)[kCount], uint32_t state)
{
    const auto row = std::ranges::find(rows, static_cast<State>(state), &StateRow<Machine, State>::state);
    return row == std::end(rows) ? nullptr : &*row;
}
