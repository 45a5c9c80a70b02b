#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/StateVariable.h"
#include "engine/Node.h"
#include "rules/SymbolName.h"

class ManagedAnimation;
class ReelGroupNode;
class ReelStrip;
class ReelStripNode;
class ReelSymbol;
class Sprite;
class SymbolSet;
struct SoundData_t;

enum class ReelState : uint32_t {
    Stopped,
    Scheduled, // Starts after its delay.
    Windup,
    Spinning,
    Hyperspinning, // Holds its breath: the symbol that is missing may still come.
    JumpToStopping, // Leaves out the way to a few symbols before its target.
    Stopping,
    Bouncing, // Past the target and back.
};

// How a box marks a symbol.
struct PaylineBoxStyle {
    bool isAnimated = false; // The symbol plays its win animation.
    bool isHueCycling = false;
};

// One reel: a window on its strip that spins, is told where to stop and always comes to rest exactly there. Rows count
// from 0 at the top; the stop of a reel is in its bottom row. Commands take effect in the next frame.
class ReelNode : public Node {
public:
    // Null without a strip to show, or symbols without height.
    static std::shared_ptr<ReelNode> createReelNode(int index, const std::string& name, Vec2 position, Size size,
        std::shared_ptr<SymbolSet> symbols, std::shared_ptr<ReelStrip> strip);

    // Set-up, by the group.
    void setReelGroup(const std::shared_ptr<ReelGroupNode>& group);
    void setOriginalPosition(Vec2 position) { m_originalPosition = position; }
    void setPaylineBox(const std::string& file);
    void setRowCount(int rows);

    std::shared_ptr<ReelGroupNode> getReelGroup() const { return m_group.lock(); }
    const std::shared_ptr<ReelStripNode>& getReelStripNode() const { return m_stripNode; }
    int getReelIndex() const { return m_index; }
    int getRowCount() const { return m_rows; }
    int getSymbolHeight() const;
    Vec2 getOriginalPosition() const { return m_originalPosition; } // In the layout.
    Vec2 getCellCenter(int row) const; // In the parent's space.

    // Starting. Later starts are forgotten when the reel is told to stop first.
    void spinAfter(double seconds);
    void spin();
    void spinToStop(int stop);
    void spinToStopAfter(int stop, double seconds);

    // Stopping.
    void stopReelJump(int stop); // Soon, wherever the reel is.
    void stopReel(int stop); // After all symbols between.
    void nudgeReel(int stop); // From rest, by the shorter way.
    void setStop(int stop, float extra = 0); // At once, without motion.
    void resetReel(); // The same for its present target, with every symbol made anew.

    // Motion. Each landing brings back the configuration's.
    void update(float seconds) override; // Called by the group.
    void loadSettings();
    void setTargetSpeed(int unitsPerSecond) { m_targetSpeed = unitsPerSecond; }
    void setDirection(int direction) { m_direction = direction; } // -1: the symbols move down.
    ReelState state() const { return static_cast<ReelState>(m_state.current()); }
    bool isReelStopped() const { return state() == ReelState::Stopped; }
    bool isSpinning() const { return state() == ReelState::Spinning || isHyperspinning(); }
    bool isHyperspinning() const { return state() == ReelState::Hyperspinning; }

    // Anticipation: a marked reel hyperspins as soon as the reel linked to it has landed.
    void setHyperspin(bool isOn) { m_hyperspin = isOn; }
    bool getHyperspin() const { return m_hyperspin; }
    void linkReel(const std::shared_ptr<ReelNode>& next) { m_linkedReel = next; } // Null for none.
    bool checkHyperspin();

    // Symbols. Those that answer a bool tell whether there was something to do.
    std::shared_ptr<ReelSymbol> getActiveSymbolAtRow(int row) const; // Null, with a log line, when there is none.
    bool animateSymbol(const std::shared_ptr<ReelSymbol>& symbol);
    bool animateSymbolAtRow(int row) { return animateSymbol(getActiveSymbolAtRow(row)); }
    bool symbolAtRowIsAnimating(int row) const;
    void endAnimationAtRow(int row); // With its last part.
    bool clearAnimationAtRow(int row); // At once.
    void showColumnAnimation(const std::string& name); // Over the whole reel, until it moves.
    void pulseTriggers();
    void playTriggerSounds();

    // Boxes on winning symbols, one for each row. A row that has one keeps it as it is.
    void showPaylineBox(int row, int64_t amount, PaylineBoxStyle style); // Writes an amount above 0.
    void hidePaylineBox();

    // What lies over the reel.
    void addHyperSpinEffect();
    void stopHyperSpinEffect(); // Lets it burn out.
    void removeHyperSpinEffect();
    void addMysteryReelsEffect();
    void stopMysteryReelsEffect();
    void removeMysteryReelsEffect();
    void dimReel(uint8_t opacity);
    void unDimReel();

private:
    ReelNode() = default;
    void moveReel();
    bool passedStop(int stop) const;
    bool isLandingOn(int stop) const;
    bool isSameStop(int left, int right) const; // On the strip.
    int currentStop() const; // As far as the reel has moved, before it shows.
    double getStopOffset() const; // The part of the offset below a whole symbol.
    void verifyStop(); // Keeps the target ahead of the reel.
    void setNext(ReelState state) { m_state.setNext(static_cast<uint32_t>(state)); }
    void startLater(double seconds, ActionPtr start);
    bool dropPendingStart(); // Whether there was one.

    // One step a frame.
    void state_stopped(bool entered);
    void state_windup(bool entered);
    void state_spinning();
    void state_hyperspinning(bool entered);
    void state_jumptostopping();
    void state_stopping(bool entered);
    void state_bouncing(bool entered);
    void turnBack();

    bool playTriggerSound(SymbolName symbol) const; // Whether it has one for the count so far.
    bool isStuck(int row) const; // By the spin before.
    void playSound(const SoundData_t& sound) const;
    void playHyperSpinSound();
    void addEffect(const std::string& name, const std::string& file, const char* kind);
    void stopEffect(const std::string& name, const std::string& panel);
    void removeEffect(const std::string& name);
    std::shared_ptr<Sprite> createWildMarker(int row, SymbolName symbol) const; // Null for none.
    void removeColumnAnimation();

    std::weak_ptr<ReelGroupNode> m_group;
    std::shared_ptr<ReelStripNode> m_stripNode;
    std::weak_ptr<ReelNode> m_linkedReel;
    int m_index = 0;
    int m_rows = 0;
    Vec2 m_originalPosition;

    StateVariable m_state;
    int m_targetStop = 0;
    bool m_stopRequested = false;
    bool m_hyperspin = false;
    double m_offset = 0; // Of the strip, as ReelStripNode::setOffset() takes it.
    double m_velocity = 0; // Units a second; negative while the reel comes back from its bounce.
    double m_targetSpeed = 0; // The velocity never exceeds it.
    double m_acceleration = 0;
    int m_direction = -1;
    float m_frameSeconds = 0;

    std::vector<std::shared_ptr<Sprite>> m_paylineBoxes;
    std::shared_ptr<ManagedAnimation> m_columnAnimation;
    uint32_t m_hyperspinSound = 0;
    bool m_nudgeAnnounced = false; // By the sound of the last landing.
};
