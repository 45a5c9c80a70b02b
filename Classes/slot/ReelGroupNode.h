#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "base/SoundData.h"
#include "base/StateTimer.h"
#include "engine/Node.h"
#include "rules/SymbolName.h"
#include "slot/ReelNode.h"

class ClipRect;
class ConfigManager;
class PaylineSet;
class PaytableSet;
class ReelStripSet;
class SlotConfigData;
class SlotResultSet;
class Text;
struct ReelData;
struct windata;

// The reels of one slot screen in the window that cuts them, with their frame. The scene starts and stops them and has
// the wins shown; a bonus may borrow them for its own strips and stops. The configuration and the results belong to
// whoever sets them, and must live until they are replaced.
class ReelGroupNode : public Node {
public:
    // Takes the reels' placeholders and the frames out of the layout. Null, with a log line, when the reels could never
    // run: without a speed, symbols with a height or a strip for each, or with more of them than columns.
    static std::shared_ptr<ReelGroupNode> create(
        const std::shared_ptr<Node>& layout, const SlotConfigData& config, std::shared_ptr<const ConfigManager> spec);

    const std::vector<std::shared_ptr<ReelNode>>& getReels() const { return m_reels; } // From the left.
    int getReelRows() const { return m_rows; }
    int getReelColumns() const { return m_columns; }
    const std::shared_ptr<Node>& getOverlayNode() const { return m_overlay; } // To draw over the reels, never cut.
    Vec2 getCenterPos() const; // Of the window, in the world.
    Vec2 getCellCenter(int position) const; // Of reel x rows + row, in the reels' space.
    float placeInWindow(float middle, float width) const; // The middle nearest to the wanted one, in the reels' space.

    // What the reels show. Strips and symbols come into view as the reels turn; resetReels() shows them at once.
    void setConfigData(const SlotConfigData& config) { m_config = &config; }
    void setPaylines(std::shared_ptr<PaylineSet> paylines) { m_paylines = std::move(paylines); }
    void setPaytables(std::shared_ptr<PaytableSet> paytable) { m_paytable = std::move(paytable); }
    void setSymbols(const std::shared_ptr<SymbolSet>& symbols);
    void setReelstrips(const ReelStripSet& strips);
    void setReelstrip(const ReelStripSet& listed, const ReelStripSet& others, const std::vector<int>& listedReels);
    void setReelsZOrder(const std::vector<int>& zOrders);
    void setReelStopSound(SoundData_t sound) { m_reelStopSound = std::move(sound); }
    void loadReelSettings();

    const SlotConfigData& getSlotConfigData() const { return *m_config; }
    const ReelData& getReelData() const; // How the reels move: a bonus without a speed keeps the base game's.
    const std::string& getGroupName() const; // "basegame", or the template of the bonus that borrows the reels.
    const std::shared_ptr<const ConfigManager>& getSlotConfig() const { return m_spec; }
    const std::shared_ptr<PaylineSet>& getPaylines() const { return m_paylines; }
    const std::shared_ptr<PaytableSet>& getPaytable() const { return m_paytable; }
    const SoundData_t& getReelStopSound() const { return m_reelStopSound; }

    // A spin, in the order of use. `stop` is one of the results.
    void update(float seconds) override; // Once a frame, by the scene or bonus that made the group.
    void startSpin(int stop, const SlotConfigData& config);
    void setResults(SlotResultSet* results); // Null for none, as clearResults() leaves it.
    void setHyperspins(const SlotResultSet& results, int stop);
    void clearHyperspins();
    void stopReelAfter(int reel, int stop, float seconds);
    void StopReel(int reel, int stop);
    void stopReelsAfter(int stop, const std::vector<float>& seconds); // In turn; the last time serves further reels.
    // When each reel should stop: hyperspinning ones, and all behind them, later.
    std::vector<float> stopTimes(const SlotConfigData& config, float first, float interval) const;
    void setTappedOut() { m_tappedOut = true; } // The player stopped the reels: only the last one is heard.
    bool getTappedOut() const { return m_tappedOut; }
    bool reelsAreStopped() const;
    SlotResultSet* getResults() const { return m_results; }
    int getStopIndex() const { return m_stopIndex; }
    int getHyperSpinCount() const { return m_hyperSpinCount; } // Reels that have begun to, in this spin.
    void incrementHyperSpinCount() { ++m_hyperSpinCount; }

    // Without motion.
    void setReelsToStop(const std::vector<int>& stops);
    void resetReels();
    void resetReel(int reel);

    // Wins: first all at once, then one after another until told to stop.
    void showAllWins(int stop);
    void startWinCycle();
    void stopWinCycle();
    bool isCycling() const { return m_isCycling; }
    int getShownStop() const { return m_shownStop; } // The one whose wins are shown.
    bool isFirstCycle() const { return m_isFirstCycle; } // Each win is heard in the first round.
    std::shared_ptr<Text> createWinLabel(int64_t amount, float fontSize) const; // As the title writes its wins.
    void showTotalWin(int64_t amount);
    void hideTotalWin();
    int paylineCount() const;
    void showPayline(int payline, PaylineBoxStyle style);
    void showPaylineWin(int payline, int count, int64_t amount, PaylineBoxStyle style);
    void showTriggerWin(SymbolName symbol, int64_t amount, PaylineBoxStyle style);
    void hidePayline();
    void playRandomPaylineSound();
    void stopSymbolAnimations(); // Each with its last part.
    void clearAnimation(); // At once.
    void clearResults(); // The same, and forgets the results.

    // The visible symbols of these names, or at these positions (reel x rows + row). Empty without results.
    std::vector<std::shared_ptr<ReelSymbol>> getVisibleSymbols(const SymbolNames& names) const;
    std::vector<std::shared_ptr<ReelSymbol>> getVisibleSymbols(const std::vector<int>& positions) const;
    void animateSymbols(const SymbolNames& names, float pulses = 10, float seconds = 5); // Or let them pulse.
    void clearAnimation(const SymbolNames& names);
    void swapSymbol(int position, SymbolName symbol); // Until the reel turns or is reset.

    // The frame, its alternates and the window. A frame that the layout lacks is left as it is.
    void setToAlternateFrame() { showFrame(0); }
    void setToAlternateFrame2() { showFrame(1); }
    void setToAlternateFrame3() { showFrame(2); }
    void restoreToBaseFrame() { hideFrame(0); }
    void restoreToBaseFrame2() { hideFrame(1); }
    void restoreToBaseFrame3() { hideFrame(2); }
    void setGroupRows(int rows); // Only with ".useStencil", as rocking.
    void setClippingHeight(float height);
    void setRotatedClippingRegion(int rows); // Only without it.
    void dimReels(uint8_t opacity);
    void unDimReels();

    // Motion of the whole group.
    void startRockReels();
    void stopRockReels(bool atOnce); // Else at the next pass through the middle.
    void startShakeReels(); // For three seconds at most.
    void stopShakeReels();

private:
    ReelGroupNode(const SlotConfigData& config, std::shared_ptr<const ConfigManager> spec);
    bool build(const Node& layout);
    bool extractReel(const Node& layout, const std::string& name, std::shared_ptr<ReelStrip> strip);
    std::shared_ptr<Node> extractFrame(const Node& layout, const std::string& name);
    Rect reelsBox() const; // In the clip's space.

    void showFrame(size_t alternate);
    void hideFrame(size_t alternate);
    void rock();
    void shake();

    // The steps of the win cycle: each is an action of this node with one tag, so that the cycle can drop its own.
    void runWinStep(float seconds, void (ReelGroupNode::*step)());
    void cycleWins();
    void showNextWin();
    void endWinCycle();
    bool showWin(const windata& win, int64_t amount, PaylineBoxStyle style); // False for a kind that has no boxes.

    std::shared_ptr<const ConfigManager> m_spec;
    const SlotConfigData* m_baseConfig; // The one it was made with.
    const SlotConfigData* m_config;
    std::shared_ptr<PaylineSet> m_paylines;
    std::shared_ptr<PaytableSet> m_paytable;
    SlotResultSet* m_results = nullptr;
    SoundData_t m_reelStopSound;
    int m_rows;
    int m_columns;

    std::vector<std::shared_ptr<ReelNode>> m_reels;
    std::shared_ptr<ClipRect> m_clip; // Holds the reels.
    std::shared_ptr<Node> m_overlay;
    std::shared_ptr<Node> m_baseFrame; // Null without one, as its alternates.
    std::array<std::shared_ptr<Node>, 3> m_alternateFrames;
    float m_frameFadeSeconds = 0;
    Vec2 m_basePosition; // Where it stands when it doesn't rock or shake.

    int m_stopIndex = 0;
    bool m_tappedOut = false;
    int m_hyperSpinCount = 0;

    bool m_isCycling = false;
    bool m_isFirstCycle = false;
    int m_shownStop = 0;
    size_t m_nextWin = 0;

    StateTimer m_rockTimer;
    bool m_isRocking = false;
    bool m_rockStopRequested = false;
    StateTimer m_shakeTimer;
    bool m_isShaking = false;
    bool m_shakesLeft = true;
};
