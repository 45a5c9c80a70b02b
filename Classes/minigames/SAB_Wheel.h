#pragma once

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "minigames/StandAloneBonus.h"
#include "minigames/WheelSegmentData.h"

class ConfigManager;
class GP_YouWon;
class Particles;
class Sprite;

// What a wheel is made of and how its win is reported.
struct WheelSetup {
    int multiplier = 1; // Also picks the button and the cap of the layout.
    std::shared_ptr<const ConfigManager> config {};
    std::string dataSection {}; // "wheelData".
    std::string wheelName {}; // "MainWheel".
    std::string analyticsCategory {}; // "Wheel".
    std::string analyticsItem {}; // "LobbyWheel".
    std::function<void(WheelSegmentType stop)> onDrawn {}; // From now on the player is owed what it pays.
};

// The prize wheel: rises from below, waits for its button, spins onto a segment drawn beforehand, and pays it. A super
// segment flips in a second set of segments and lets the player spin once more.
class SAB_Wheel : public StandAloneBonus {
public:
    static std::shared_ptr<SAB_Wheel> create(WheelSetup setup);
    ~SAB_Wheel() override;

    using StandAloneBonus::RunBonus;
    virtual void RunBonus(const std::shared_ptr<Node>& parent, Vec2 position, int z);
    bool isLobbyWheel() const { return m_isLobbyWheel; }
    void setIsLobbyWheel(bool isLobbyWheel) { m_isLobbyWheel = isLobbyWheel; } // Splits its coins otherwise.
    WheelSegmentType getWinType() const { return stopSegment().type; }
    int getWheelIndex() const { return m_wheelIndex; } // 1 once the super wheel is shown.
    int getStoppedSegment() const { return m_stopIndex; }

    // Loading.
    bool loadBonusFiles() override { return StandAloneBonus::loadBonusFiles() && loadWheel(); }
    virtual bool loadWheel();
    virtual bool loadWheelData();
    virtual bool loadSegments(int wheel);
    virtual bool loadSegment(const std::string& image, int index, int z);
    bool loadButtons() override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

    virtual int getWheelStop();
    virtual std::shared_ptr<Sprite> getSegment(int index) const;
    virtual int64_t getSegmentValue(int wheel, int index) const;

    // The states, in the order of their numbers. False goes on to the next.
    bool StateEngine() override;
    virtual bool Wheel_State_Activate(bool entered);
    virtual bool Wheel_State_Init(bool) { return false; }
    virtual bool Wheel_State_Ready(bool) { return !m_isRunning; }
    virtual bool Wheel_State_Begin(bool) { return false; }
    virtual bool Wheel_State_Reveal(bool entered);
    virtual bool Wheel_State_Wait_Button(bool entered);
    virtual bool Wheel_State_Spin_Begin(bool entered);
    virtual bool Wheel_State_Transition(bool entered);
    virtual bool Wheel_State_Spinning(bool entered);
    virtual bool Wheel_State_Lead_Stop(bool entered);
    virtual bool Wheel_State_Stopping(bool entered);
    virtual bool Wheel_State_Bouncing(bool entered);
    virtual bool Wheel_State_Stopped(bool entered);
    virtual bool Wheel_State_Celebrate(bool entered);
    virtual bool Wheel_State_Launch_Bonus(bool entered);
    virtual bool Wheel_State_Wait_Bonus(bool entered);
    virtual bool Wheel_State_Bonus_Done(bool entered);
    virtual bool Wheel_State_Award_Final(bool) { return false; }
    virtual bool Wheel_State_Rollup(bool entered);
    virtual bool Wheel_State_Superwheel_Celebrate(bool entered);
    virtual bool Wheel_State_Superwheel_Restore_Segment(bool entered);
    virtual bool Wheel_State_Superwheel_Restore_Wheel(bool entered);
    virtual bool Wheel_State_Superwheel_Swap(bool entered);
    virtual bool Wheel_State_Superwheel_Continue(bool entered);
    virtual bool Wheel_State_Prize_Celebrate(bool entered);
    virtual bool Wheel_State_Unreveal(bool entered);
    virtual bool Wheel_State_Done(bool entered);

    virtual void startSpin();
    virtual void stopSpin();
    virtual void swapWheel(int wheel);
    virtual void spinWheel();
    virtual void pulseSegment(const std::shared_ptr<Node>& segment);
    virtual void updatePointer() { }
    virtual double computeStopDistance() const;
    virtual void coinBurst(float amount);
    virtual void hideWheel();

protected:
    explicit SAB_Wheel(WheelSetup setup)
        : m_setup(std::move(setup))
    {
    }
    const WheelSetup& setup() const { return m_setup; }
    const WheelSegmentData& stopSegment() const;
    void playWheelSound(const char* file) const;
    void showTotal(const std::string& text);
    bool waitForTotal(bool entered); // True until it has been read, then takes it away.

private:
    static constexpr int kButtonTag = 17402;
    static constexpr float kSmallScale = 0.7f; // Of the wheel, before and after it turns.
    bool waitHere(bool entered, float seconds); // True while the state stays.
    float segmentAngle() const { return 360.0f / static_cast<float>(m_segmentCount); }
    bool hasFramesOfAllSets() const;
    void rampParticles(float change);
    void drawStops();
    void payWin(int64_t amount);

    WheelSetup m_setup;
    std::shared_ptr<Node> m_wheel;
    std::shared_ptr<Node> m_segmentNode;
    std::shared_ptr<Node> m_particleNode;
    std::array<std::shared_ptr<Particles>, 4> m_particles;
    std::shared_ptr<Node> m_redPointer;
    std::shared_ptr<Node> m_cap;
    std::shared_ptr<GP_YouWon> m_total;
    std::shared_ptr<SAB_Wheel> m_nestedWheel;
    std::map<int, std::shared_ptr<Sprite>> m_segmentSprites;
    std::vector<WheelSegments> m_sets; // The main wheel, then the super wheel.
    int m_segmentCount = 0;
    std::vector<int> m_stops; // Of each set that is played.
    int m_wheelIndex = 0;
    int m_stopIndex = 0;
    Vec2 m_revealPosition;
    uint32_t m_waitSound = 0;
    float m_emissionRate = 0;
    bool m_areParticlesStopping = false;
    bool m_isLobbyWheel = false;
    bool m_isPressed = false;
    bool m_isSpinning = false;

    // Degrees and seconds.
    double m_minSpeed = 0; // 0 is none.
    double m_acceleration = 300;
    double m_speed = -100;
    double m_angle = 0; // Grows without wrapping.
    double m_targetAngle = 0;
    double m_leadAngle = 0; // Where braking starts.
};
