#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "engine/Widget.h"
#include "hud/ScreenCover.h"
#include "widgets/MeterManager.h"
#include "widgets/TaggedWidgets.h"

class Panel;

// The base of the mini-games that stand on their own over any screen. The owner runs one, asks every now and then
// whether it is done, reads what it needs and ends it. A subclass's create() sets the files' folder and ends in
// `initialised`; its layout is loaded first, then labels and buttons are found in it.
class StandAloneBonus : public Node, public ScreenCover {
public:
    ~StandAloneBonus() override;
    bool init() override;

    virtual bool loadBonusFiles() { return true; }
    virtual std::shared_ptr<Widget> findButton(const std::shared_ptr<Node>& root, const std::string& name) const;
    virtual bool configureButton(int tag, const std::shared_ptr<Widget>& button); // Null changes nothing. Always true.
    virtual bool configureButtonNamed(const std::string& name, int tag, const std::shared_ptr<Node>& root);
    virtual std::shared_ptr<Widget> getButton(int tag) const { return m_widgets.button(tag); }
    virtual bool loadButtons() { return true; }
    virtual void buttonListener(Widget& sender, WidgetEvent event);

    // Numbers on labels. A label that was never bound makes an operation do nothing.
    virtual bool loadLabels() { return true; }
    virtual bool configureLabel(
        const std::shared_ptr<Node>& root, const std::string& name, int tag); // Direct children.
    virtual void forgetLabel(int tag) { m_meters.removeMeter(tag); }
    virtual void setMeterValue(int tag, int64_t value);
    virtual void setMeterString(int tag, const std::string& text);
    virtual void rollupMeterValue(
        int tag, double seconds, int64_t target, int loopSoundIndex, int duckedIndex, bool fullLength);
    void rollupMeterValue(int, int64_t, double, int, int, bool) = delete; // The seconds come first.
    virtual bool meterIsRollingUp() const { return m_meters.meterIsRollingUp(); }
    virtual SlotMeter* getMeter(int tag) const { return m_meters.getMeter(tag); }
    virtual void clearMeters() { m_meters.clear(); }

    virtual bool StateEngine() { return true; } // One step of the game, once a frame.
    virtual void RunBonus(const std::shared_ptr<Node>& parent, Vec2 position, int z, float scale); // 0 keeps the scale.
    virtual void StopBonus(); // From any state.
    virtual bool IsBonusDone() const { return m_isDone; }
    virtual void EndBonus() { removeFromParent(); }
    virtual int64_t getWinAmount() const { return m_winAmount; }
    virtual void StartStateEngine();
    virtual void StopStateEngine();
    void update(float seconds) override;
    bool isOpen() const override { return isOnStage(); }

protected:
    StandAloneBonus() = default;
    std::shared_ptr<Panel> getMaskPanel() const; // Dims the screen and takes its touches; without a parent.
    void restartStates(); // From state 0, whose entry work then runs with the next step.
    bool nextState(); // One step of the state machine. Whether the state has just been entered.

    StateVariable m_state;
    StateTimer m_timer;
    std::string m_assetPath; // Of the bonus's own sounds.
    std::shared_ptr<Node> m_mask; // Null until the subclass lays it.
    int64_t m_winAmount = 0;
    float m_frameSeconds = 0;
    bool m_isRunning = false;
    bool m_isDone = false;

private:
    TaggedWidgets m_widgets;
    MeterManager m_meters;
    bool m_isEngineRunning = false;
    bool m_hasRestarted = true;
};
