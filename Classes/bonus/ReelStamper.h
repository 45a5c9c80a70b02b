#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "base/StateTimer.h"
#include "base/StateVariable.h"
#include "rules/SymbolName.h"

class ReelGroupNode;
class ReelNode;
class ReelStripSet;

// Moves the reels that stand elsewhere than they count, one after another.
class ReelNudger {
public:
    static constexpr float kSeconds = 0.7f; // Between two reels.

    void start(std::vector<int> stops, std::vector<int> targets, float firstSeconds = kSeconds);
    bool update(ReelGroupNode& group); // False when all stand right.

private:
    size_t findNext(size_t reel) const;

    std::vector<int> m_stops;
    std::vector<int> m_targets;
    size_t m_next = 0;
    bool m_hasNudged = false;
    float m_seconds = 0;
    StateTimer m_timer;
};

enum class StampStep { Waits, Spins, Stamped, Landed, LastStamped, Closed, Done };

struct StampPlan {
    std::vector<int> rows {}; // The row that stamps, by reel; -1 for a reel without one.
    std::vector<int> stops {}; // Where the reels stand, and where they should.
    std::vector<int> targets {};
    std::shared_ptr<ReelStripSet> stamped {};
    SymbolNames stamps {}; // The symbols of the stamped strips that are stamps.
    SymbolName trigger {};
    SymbolName lastStamp {}; // Over the triggers, at the end; empty for none.
    bool isLastAnimated = true;
    int reelSpeed = 0;
    float firstNudgeSeconds = ReelNudger::kSeconds;
    float waitSeconds = 0; // Before the reels spin.
    float lastStampSeconds = 0; // After they have landed.
    std::function<void(StampStep)> onStep {};
};

// Spins the reels that showed a trigger once more, and stamps what passes by as the stamped strips have it.
class ReelStamper {
public:
    void start(const std::shared_ptr<ReelGroupNode>& group, StampPlan plan);
    bool update(); // One step a frame; false when done.
    const std::vector<int>& spunReels() const { return m_spunReels; }
    void turnStampedReels(ReelGroupNode& group) const; // They go on the way they were stamped.

private:
    enum class State : uint32_t { Nudge, Spin, Stamp, Final, Done };
    void setNext(State state) { m_state.setNext(static_cast<uint32_t>(state)); }
    void spin();
    void stampPassing();
    void stampLast();
    static void stamp(ReelNode& reel, int stop, SymbolName name, bool isAnimated);

    std::weak_ptr<ReelGroupNode> m_group;
    StampPlan m_plan;
    StateVariable m_state;
    StateTimer m_timer;
    ReelNudger m_nudger;
    std::vector<int> m_spunReels;
    std::vector<int> m_seenStops; // Last seen in the row, by reel.
    bool m_isLastStamped = false;
};
