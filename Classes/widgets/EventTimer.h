#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "engine/Widget.h"
#include "widgets/SlotMeter.h"

enum class EventTimerState { Init, OutOfUses, CountingDown, Ready, Collect, TaskRunning, TaskDoneDelay };

// The base of every countdown that hands out a reward: counts down on the wall clock, blinks when ready, runs a task
// when collected, and starts again. Mark time and uses of the day live in the player's synced keys.
class EventTimer : public Node {
public:
    virtual std::string getTimerFileName() const { return "LobbyTimerNode.csb"; }
    virtual bool loadScene();
    virtual bool configureTimer(const std::shared_ptr<Node>& layout) { return bindTimer(layout, {}); }
    virtual void buttonListener(Widget& sender, WidgetEvent event);
    virtual int64_t getTimerDuration() const { return m_duration; } // Seconds.
    virtual void updateTimerLabel();
    virtual void clearTimerLabel();
    virtual int64_t getRemainingSeconds() const;
    virtual void setNotification();
    virtual bool mayDoTask() const { return true; } // Else it waits.
    virtual void doTask() { addCount(1); }
    virtual void clearTask() { }
    virtual bool isTaskDone() const { return !m_labelMeter || !m_labelMeter->isRollingUp(); }
    virtual float getTaskDoneDelay() const { return 0.2f; }
    virtual void resetCount();
    virtual void addCount(int count);
    virtual bool haveMoreUses(); // A new day starts the count afresh.
    virtual int getUsesLimit() const; // 0 is unlimited.
    virtual int getSavedUsesCount() const;
    virtual void saveUsesCount();
    virtual int getSavedUsesDay() const;
    virtual void saveUsesDay();
    virtual bool setupTimer(const std::string& name); // Called by a subclass's create().
    virtual void markTime(); // The countdown starts now.
    virtual bool isTimerActive() const; // The countdown has run out.
    virtual std::string getTimerName() const { return m_name; }
    virtual void setTimerDuration(int64_t seconds);

    void update(float seconds) override { gameEngine(seconds); }
    void gameEngine(float seconds);

protected:
    struct WidgetNames {
        const char* button = "button_cover";
        const char* label = "label_timer";
        const char* soundGroup = "Meter"; // Of the label's counting.
    };
    EventTimer() = default;
    bool bindTimer(const std::shared_ptr<Node>& layout, const WidgetNames& names);
    void showTimerText(const std::string& text);
    void countUp(int64_t amount, int row); // On the label, from 0; the task is done when it ends.
    void setConfiguredDuration(const std::string& name); // "<name>Duration", four hours when missing.
    int64_t durationOrRestOfDay() const; // The rest of the mark's day once the day's uses are spent.
    void restartCountdown(); // As markTime(), without a notification.

private:
    void readClock();
    void noticeNewDay();
    bool isLimitReached() const;
    void setNext(EventTimerState state) { m_state.setNext(static_cast<uint32_t>(state)); }
    void stateInit();
    void stateOutOfUses(bool isEntered);
    void stateCountingDown(bool isEntered);
    void stateReady(bool isEntered);
    void stateCollect();
    void stateTaskDoneDelay(bool isEntered);
    void showButton(bool isVisible);
    void enableButton(bool isEnabled);
    void showGlow(bool isVisible);

    std::unique_ptr<SlotMeter> m_labelMeter;
    std::shared_ptr<Widget> m_collectButton;
    std::shared_ptr<Node> m_glow;
    StateVariable m_state;
    StateTimer m_waitTimer;
    bool m_isCollected = false;
    bool m_isGlowOn = false;
    int64_t m_currentTime = 0; // Unix seconds, as last sampled.
    int64_t m_markTime = 0; // When the countdown started.
    std::string m_name;
    int64_t m_duration = 14400;
    int64_t m_usesLimit = -1;
    int64_t m_usesCount = 0;
    int64_t m_usesDay = 0;
};
