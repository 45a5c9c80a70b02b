#pragma once

#include <memory>
#include <string>
#include <vector>

#include "minigames/PickPrizes.h"
#include "minigames/StandAloneBonus.h"

class ConfigManager;
class PickAward;

// One box: its layout with an opening animation, and its picture for the reveal.
struct BoxData_t {
    std::string boxScene {};
    std::string boxReveal {};
    std::shared_ptr<Node> box {}; // Null until it is placed.
    bool picked = false;
};

// A board of boxes to pick from. What each pick finds is drawn before the first box can be touched; a slot that has
// drawn it already hands its sequence in, and pays by itself.
class SAB_Pick : public StandAloneBonus {
public:
    // The generator draws the prizes; it is asked when the sequence is built. Null when the pick can't be loaded.
    static std::shared_ptr<SAB_Pick> create(const std::string& assetPath, std::shared_ptr<const ConfigManager> config,
        const std::string& keyPrefix, std::shared_ptr<SeededRNG> random);

    // Before it runs. A pick may run again after a reset.
    void reset();
    virtual void setBoxPlacement(std::vector<Vec2> positions) { m_boxPlacement = std::move(positions); }
    virtual void localEval() { }
    virtual void buildPickSequence();
    virtual void usePickSequence(std::vector<int> sequence);

    // What it holds.
    virtual std::vector<int> getPickSequence() const { return m_sequence; }
    virtual const PickPrize& getPrize(int index) const { return m_prizes.at(index); }
    virtual int getBoxCount() const { return m_prizes.boxCount(); }
    int getStartingPicks() const;
    int64_t getTotalWin() const { return m_totalWin; }
    int64_t getWinAmount() const override { return 0; } // It pays by itself, or its slot does.
    void EndBonus() override;

    // Music.
    virtual bool hasBonusMusic();
    virtual void playBonusMusic(float fadeSeconds);
    virtual void endBonusMusic();

    // Loading.
    bool loadBonusFiles() override;
    bool loadLabels() override;
    virtual bool loadBoxes();
    virtual bool loadPrizes();
    virtual bool loadBoxButtons();
    void buttonListener(Widget& sender, WidgetEvent event) override;

    // Boxes, by their number, and picks, by their place in the sequence.
    virtual float placeBoxes(); // Answers when the last one can be seen.
    virtual void placePrizeInBox(int pick, int box);
    virtual void animatePrizeInBox(int pick, int box);
    virtual void clearPrizeInBox(int pick, int box);
    virtual void revealBox(int box, int pick);
    virtual void boxPicked(int box);
    virtual void playBox(int box);
    virtual void pulseRandomBox();
    virtual void playRandomSound(const std::vector<std::string>& names);

    // Meters.
    virtual void updatePicksMeter();
    virtual void incrementTotalPicks();
    virtual void addTotalPicks(int count);
    virtual void showTotalWin(int64_t amount);
    virtual void hideTotalWin();

    // The states, in the order of their numbers. False goes on to the next.
    bool StateEngine() override;
    virtual bool pick_activate(bool entered);
    virtual bool pick_init(bool entered);
    virtual bool pick_present(bool entered);
    virtual bool pick_prep(bool entered);
    virtual bool pick_wait(bool entered);
    virtual bool pick_picked(bool entered);
    virtual bool pick_next(bool entered);
    virtual bool pick_reveal(bool entered);
    virtual bool pick_award(bool entered);
    virtual bool pick_done(bool) { return true; }

protected:
    SAB_Pick(const std::string& assetPath, std::shared_ptr<const ConfigManager> config, std::string keyPrefix,
        std::shared_ptr<SeededRNG> random);

private:
    enum Meter { PicksMeter = 17503, TotalPicksMeter, WinMeter };
    std::string key(const char* name) const { return m_keyPrefix + name; }
    float secondsOf(const char* name) const; // 1 without the key.
    uint32_t playSound(const std::string& name, bool isLooping = false);
    std::shared_ptr<PickAward> makeAward(int pick) const;
    const PickPrize& currentPrize() const { return m_prizes.at(m_sequence.at(m_pickIndex)); }
    std::vector<int> closedBoxes() const;
    void celebratePick();
    void awardPick();
    void rollupTotal();

    std::shared_ptr<const ConfigManager> m_config;
    std::string m_keyPrefix; // Of every key, and the sounds' group.
    std::shared_ptr<SeededRNG> m_random;
    PickPrizes m_prizes;
    std::vector<int> m_sequence;
    bool m_isSequenceReady = false;
    bool m_isSequenceGiven = false; // A slot has drawn it, and pays what it holds.

    std::shared_ptr<Node> m_scene;
    std::shared_ptr<Node> m_header;
    std::vector<BoxData_t> m_boxTypes;
    std::vector<BoxData_t> m_boxes;
    std::vector<std::shared_ptr<Node>> m_holders; // Null where the layout lacks one.
    std::vector<Vec2> m_holderHomes;
    std::vector<Vec2> m_boxPlacement;

    std::string m_musicName;
    uint32_t m_musicSound = 0;
    uint32_t m_creditSound = 0;

    int m_totalPicks = 0;
    int m_shownTotalPicks = 0;
    int m_picksMade = 0;
    int64_t m_totalWin = 0;
    int m_pickIndex = -1;
    int m_selectedBox = 0;
    int m_revealIndex = 0;
    int m_revealPick = 0;
    float m_presentSeconds = 0;
    bool m_isBoxChosen = false;
    bool m_isAccepting = false;
    bool m_isLastPickedBySelf = false;
};
