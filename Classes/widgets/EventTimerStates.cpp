#include "widgets/EventTimer.h"

#include "base/TimeHelpers.h"
#include "engine/Text.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kDayTestSeconds = 1;
constexpr float kBlinkSeconds = 0.25f;
}

void EventTimer::gameEngine(float)
{
    m_state.next();
    const bool isEntered = m_state.stateChanged();
    switch (static_cast<EventTimerState>(m_state.current())) {
    case EventTimerState::Init: return stateInit();
    case EventTimerState::OutOfUses: return stateOutOfUses(isEntered);
    case EventTimerState::CountingDown: return stateCountingDown(isEntered);
    case EventTimerState::Ready: return stateReady(isEntered);
    case EventTimerState::Collect:
        if (mayDoTask())
            stateCollect();
        return;
    case EventTimerState::TaskRunning:
        if (isEntered || !isTaskDone())
            return;
        clearTask();
        return setNext(EventTimerState::TaskDoneDelay);
    case EventTimerState::TaskDoneDelay: return stateTaskDoneDelay(isEntered);
    }
}

void EventTimer::stateInit()
{
    updateTimerLabel();
    showGlow(false);
    enableButton(false);
    m_isCollected = m_isGlowOn = false;
    if (!haveMoreUses())
        return setNext(EventTimerState::OutOfUses);
    showButton(isTimerActive());
    setNext(isTimerActive() ? EventTimerState::Ready : EventTimerState::CountingDown);
}

void EventTimer::stateOutOfUses(bool isEntered)
{
    if (isEntered) {
        m_waitTimer.mark();
        showButton(false);
        m_isCollected = m_isGlowOn = false;
        showGlow(false);
        if (m_labelMeter && m_labelMeter->getLabel())
            m_labelMeter->getLabel()->setVisible(true);
        return showTimerText("--:--:--");
    }
    if (!m_waitTimer.waitFor(kDayTestSeconds))
        return;
    if (haveMoreUses())
        setNext(EventTimerState::CountingDown);
    else
        m_waitTimer.mark();
}

void EventTimer::stateCountingDown(bool isEntered)
{
    if (isEntered) {
        m_isCollected = false;
        showButton(false);
        enableButton(false);
        readClock(); // The label would stay empty until the next second.
        return updateTimerLabel();
    }
    if (isTimerActive())
        setNext(EventTimerState::Ready);
    if (getEpochSeconds() != m_currentTime) {
        readClock();
        updateTimerLabel();
    }
}

void EventTimer::stateReady(bool isEntered)
{
    if (isEntered) {
        showButton(true);
        enableButton(true);
        clearTimerLabel();
        m_waitTimer.mark();
    } else if (m_isCollected) {
        setNext(EventTimerState::Collect);
        showGlow(false);
    } else if (m_waitTimer.waitFor(kBlinkSeconds)) {
        m_isGlowOn = !m_isGlowOn;
        showGlow(m_isGlowOn);
        m_waitTimer.mark();
    }
}

void EventTimer::stateCollect()
{
    enableButton(false);
    showButton(false);
    showGlow(false);
    markTime();
    clearTimerLabel();
    setNext(EventTimerState::TaskRunning);
    doTask();
}

void EventTimer::stateTaskDoneDelay(bool isEntered)
{
    if (isEntered)
        m_waitTimer.mark();
    if (m_waitTimer.waitFor(getTaskDoneDelay()))
        setNext(haveMoreUses() ? EventTimerState::CountingDown : EventTimerState::OutOfUses);
}

void EventTimer::showButton(bool isVisible) { show(m_collectButton, isVisible); }

void EventTimer::enableButton(bool isEnabled)
{
    if (m_collectButton)
        m_collectButton->setEnabled(isEnabled);
}

void EventTimer::showGlow(bool isVisible) { show(m_glow, isVisible); }
