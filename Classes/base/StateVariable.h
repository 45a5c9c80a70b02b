#pragma once

#include <cstdint>

// The state of a machine that takes one step a frame.
class StateVariable {
public:
    StateVariable() = default;
    explicit StateVariable(uint32_t state)
        : m_current(state)
        , m_next(state)
        , m_last(state)
    {
    }

    uint32_t next() // One step: takes the state set by setNext(), or stays.
    {
        m_last = m_current;
        m_current = m_next;
        m_hasChanged = m_last != m_current;
        return m_current;
    }
    void setNext(uint32_t state) { m_next = state; }
    uint32_t current() const { return m_current; }
    uint32_t lastState() const { return m_last; }
    void resetToState(uint32_t state) // The next dispatch runs the state's entry work.
    {
        m_current = m_next = m_last = state;
        m_hasChanged = true;
    }
    bool stateChanged() const { return m_hasChanged; }

private:
    uint32_t m_current = 0;
    uint32_t m_next = 0;
    uint32_t m_last = 0;
    bool m_hasChanged = false;
};
