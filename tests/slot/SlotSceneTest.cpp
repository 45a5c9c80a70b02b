#include <cmath>

#include <gmock/gmock.h>

#include "engine/Audio.h"
#include "engine/Director.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/Touch.h"
#include "popups/PopupTest.h"
#include "rules/SymbolSet.h"
#include "rules/Window.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelSymbol.h"
#include "slot/SlotBaseBurstScene.h"
#include "slot/SlotBaseFireScene.h"
#include "slot/SlotSuperSequencesScene.h"
#include "support/TestLog.h"
#include "trivia/Questions.h"
#include "vip/GP_VIPDetail.h"
#include "vip/VIPPopups.h"

namespace {
constexpr Vec2 kMiddle {960, 540};

// What the player compares: the pictures on the reels and the coins in the account.
class Machine {
public:
    virtual ~Machine() = default;
    virtual std::shared_ptr<SlotBaseScene> scene() = 0;
    virtual bool isIdle() const = 0;
    int spins() const { return m_spins; }

    enum class Plays { All, WithoutBonus, Losses, BigWins };
    Plays wanted = Plays::All;
    bool findsSymbol = false; // Of the bank, at the end of the next play.
    int64_t jackpot = 0; // Shown before it. Neither pays anything.
    Vec2 lastTap; // Just before the symbol's popup.

protected:
    void checkCredits(int64_t furtherWin)
    {
        const DataManager& data = *DataManager::getInstance();
        for (m_credits += furtherWin; m_level < data.getLevel();)
            m_credits += data.getLevelData(++m_level).BonusCredits;
        EXPECT_EQ(data.getCredits(), m_credits) << "spin " << m_spins;
        m_credits = data.getCredits(); // Each difference once.
    }
    void takeWager(int64_t wager)
    {
        m_credits -= wager;
        ++m_spins;
    }

    int64_t m_credits = DataManager::getInstance()->getCredits();
    int m_level = DataManager::getInstance()->getLevel();
    int m_spins = 0;
};

// The picture of a symbol that lies on top at that place, as the name of the first symbol with it.
class Eye {
public:
    Eye(const Node& root, const SymbolSet& symbols)
        : m_root(root)
    {
        for (const std::string& name : symbols.getSymbolNames())
            m_pictures.emplace_back(name, symbols.createSymbol(0, name)->frame());
    }
    std::string nameOf(const SpriteFrame& picture) const
    {
        for (const auto& [name, frame] : m_pictures)
            if (frame.texture == picture.texture && frame.rect.origin == picture.rect.origin)
                return name;
        return "";
    }
    std::string look(Vec2 place) const
    {
        std::string seen = "nothing";
        look(m_root, place, seen);
        return seen;
    }

private:
    void look(const Node& node, Vec2 place, std::string& seen) const
    {
        const auto* const sprite = dynamic_cast<const Sprite*>(&node);
        const auto* const symbol = dynamic_cast<const ReelSymbol*>(&node);
        const bool isShown = node.opacity() > 0 || (symbol && symbol->getAnimationNode());
        const Vec2 distance = sprite ? node.toWorld(node.anchorPoint()) - place : place;
        if (sprite && isShown && std::abs(distance.x) < 2 && std::abs(distance.y) < 2)
            if (const std::string name = nameOf(sprite->frame()); !name.empty())
                seen = name;
        for (const auto& child : node.children())
            if (child->isVisible())
                look(*child, place, seen);
    }

    const Node& m_root;
    std::vector<std::pair<std::string, SpriteFrame>> m_pictures;
};

template <class Scene> class PlayedSlot : public Scene, public Machine {
public:
    static std::shared_ptr<Machine> create(const std::string& title)
    {
        return Scene::template createVariant<PlayedSlot>(title, title, specificationOf(title).filename(), "");
    }
    std::shared_ptr<SlotBaseScene> scene() override
    {
        return std::static_pointer_cast<SlotBaseScene>(this->shared_from_this());
    }
    bool isIdle() const override { return this->m_spinState.current() == static_cast<uint32_t>(SlotSpinState::Idle); }

    // Every third play brings a feature.
    std::shared_ptr<SlotResultSet> evaluatePlay(uint32_t seed, const SlotConfigData& spec) override
    {
        auto result = Scene::evaluatePlay(seed, spec);
        for (int tries = 0; tries < 1000 && !isWanted(*result); ++tries)
            result = Scene::evaluatePlay(++seed, spec);
        return result;
    }
    bool state_prep_game(bool entered) override
    {
        if (m_spins > 0)
            checkPictures();
        EXPECT_FALSE(m_isCovered) << "spin " << m_spins << " starts behind a popup";
        checkCredits(0);
        takeWager(this->getWager());
        return Scene::state_prep_game(entered);
    }
    bool state_jackpot(bool entered) override
    {
        if (std::exchange(findsSymbol, false)) {
            this->m_progressiveWinAmount = jackpot;
            this->m_bankHitIndex = 0;
        }
        const bool isShowing = Scene::state_jackpot(entered);
        if (!isShowing && this->m_bankHitIndex >= 0)
            for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended})
                TouchDispatcher::get().feed(phase, 0, lastTap);
        return isShowing;
    }
    bool state_idle(bool entered) override
    {
        if (entered && m_spins > 0)
            checkCredits(this->m_result->getTotalWin());
        const bool isIdle = Scene::state_idle(entered);
        m_isCovered = !HUDManager::getInstance()->mayWager();
        return isIdle;
    }

private:
    bool isWanted(const SlotResultSet& result) const
    {
        const bool hasFeature
            = !result.getMysteryReels(0).empty() || result.getEvalSymbols(0) != result.getAllStopSymbols(0);
        switch (wanted) {
        case Plays::All: return hasFeature || m_spins % 3 != 0;
        case Plays::WithoutBonus: return result.getStopIndex() == 0 && (hasFeature || m_spins % 3 != 0);
        case Plays::Losses: return result.getStopIndex() == 0 && result.getTotalWin() == 0 && !hasFeature;
        case Plays::BigWins: return result.getStopIndex() == 0 && result.getTotalWin() > 12 * this->getWager();
        }
        return true;
    }

    void checkPictures()
    {
        const SlotConfigData& spec = this->getSCD();
        const SymbolNames paid = this->m_result->getEvalSymbols(0);
        const std::vector<int> burst = this->m_result->getBurstingValues(0);
        const ReelGroupNode& reels = *this->getReelGroup();
        const Node& space = *reels.getReels().front()->parent();
        const Eye eye(*this, *spec.getSymbolSet());
        std::vector<std::string> seen;
        std::vector<std::string> shouldBeSeen;
        for (int position = 0; position < spec.reelColumns * spec.reelRows; ++position) {
            const bool isBurst = std::ranges::find(burst, position) != burst.end();
            const SymbolName name = isBurst ? spec.burstingTo : paid[windowIndex(position, spec.reelRows)];
            shouldBeSeen.push_back(eye.nameOf(spec.getSymbolSet()->createSymbol(0, name)->frame()));
            seen.push_back(eye.look(space.toWorld(reels.getCellCenter(position))));
        }
        EXPECT_EQ(seen, shouldBeSeen) << "spin " << m_spins;
    }

    bool m_isCovered = false; // In the last idle frame.
};

// What is on the stage, in the memory of pictures and on the loudspeaker.
struct Remains {
    int nodes = 0;
    int actions = 0;
    int textures = Texture::count();
    int sounds = 0;
    int total() const { return nodes + actions + textures + sounds; }
};
void PrintTo(const Remains& remains, std::ostream* out)
{
    *out << remains.nodes << " nodes, " << remains.actions << " actions, " << remains.textures << " textures, "
         << remains.sounds << " sounds";
}

void countNodes(const Node& node, Remains& remains)
{
    ++remains.nodes;
    remains.actions += node.runningActionCount();
    for (const auto& child : node.children())
        countNodes(*child, remains);
}

Remains countRemains()
{
    constexpr int kMostSounds = 100'000; // Ever started.
    Remains remains;
    countNodes(*Director::get().runningScene(), remains);
    for (int id = 0; id < kMostSounds; ++id)
        remains.sounds += Audio::get().state(id) != Audio::State::Other;
    return remains;
}

struct Title {
    const char* name;
    std::shared_ptr<Machine> (*create)(const std::string& title);
    int betMultiple = 5;
};
constexpr Title kTitles[] = {
    {"CoralDrift", PlayedSlot<SlotBaseScene>::create, 2500}, // For this much its bank takes part.
    {"HarvestGold", PlayedSlot<SlotBaseScene>::create},
    {"FelineFrenzy", PlayedSlot<SlotBaseScene>::create},
    {"NeonDancers", PlayedSlot<SlotSuperSequencesScene>::create},
    {"Disco7s", PlayedSlot<SlotBaseBurstScene>::create},
    {"EnigmaTriple7s", PlayedSlot<SlotBaseFireScene>::create},
};
void PrintTo(const Title& title, std::ostream* out) { *out << title.name; }
}

class SlotSceneTest : public PopupTest {
protected:
    std::shared_ptr<Machine> open(const Title& title, int spinsToLevel = 1'000'000)
    {
        loadQuestions();
        data.loadZID();
        const int betMultiple = title.betMultiple;
        data.receiveCoins(0, 0, int64_t {betMultiple} * 1'000'000, 0);
        for (int level = 1; level <= 2; ++level) // The cloud has the further ones.
            data.addEconomyData(level, int64_t {betMultiple} * spinsToLevel / 5, 100, 1, 0, 0, 0, 0);
        data.setMaxBetMultiples({1, betMultiple});
        data.configureForLevel(1);
        data.setBetMultiple(title.name, betMultiple);
        const auto machine = title.create(title.name);
        if (machine)
            Director::get().runScene(machine->scene());
        return machine;
    }

    // Until the machine is ready again. Bonuses and popups on the way are played and closed, autoplay is ended.
    bool playOn(Machine& machine)
    {
        for (int looks = 0; looks < 2000; ++looks) {
            for (const char* button : {"button_close", "button_start", "button_1x", "button_2", "box_0/button_box",
                     "box_1/button_box", "box_2/button_box", "button_a"})
                if (stage.canTap(button))
                    stage.tap(button);
            if (machine.scene()->playButtonHeld())
                stage.tap(kMiddle);
            if (machine.isIdle() && stage.canTap("button_spin"))
                return true;
            stage.run(0.3f);
        }
        return false;
    }

    void startAutoplay()
    {
        const auto* const button = stage.reachable("button_spin");
        ASSERT_TRUE(button);
        const Vec2 point = button->toWorld({button->contentSize().width / 2, button->contentSize().height / 2});
        stage.touchDown(point);
        stage.run(1.1f);
        stage.touchUp(point);
    }
};

class SlotTitlesTest : public SlotSceneTest, public testing::WithParamInterface<Title> { };

TEST_P(SlotTitlesTest, ShowsWhatItPays)
{
    const auto machine = open(GetParam(), 20);
    ASSERT_TRUE(machine);
    SeededRNG player(7);
    while (machine->spins() < 50) {
        ASSERT_TRUE(playOn(*machine)) << "spin " << machine->spins();
        data.setSpinStyle(static_cast<int>(player.randMod(3)));
        if (player.randMod(4) == 0) {
            startAutoplay();
            stage.run(static_cast<float>(player.randMod(10)));
            hud.queuePopup(HUDTabEpicWin, "", "");
            stage.run(static_cast<float>(player.randMod(10)));
        } else {
            stage.tap("button_spin");
        }
        for (uint32_t taps = player.randMod(4); taps > 0; --taps) {
            stage.run(static_cast<float>(player.randMod(150)) / 60);
            stage.tap(kMiddle);
        }
    }
    EXPECT_TRUE(playOn(*machine));
    EXPECT_GT(data.getLevel(), 2);
}

// Nobody watches: what one spin forgot would add up all night.
TEST_P(SlotTitlesTest, LeavesNothingBehind)
{
    const auto machine = open(GetParam());
    ASSERT_TRUE(machine);
    data.setSpinStyle(2);
    const auto remainsAfter = [&](int spins) {
        machine->wanted = Machine::Plays::WithoutBonus;
        while (machine->spins() < spins && playOn(*machine)) {
            startAutoplay();
            stage.runUntil([&] { return machine->spins() >= spins || !machine->scene()->playButtonHeld(); }, 600);
        }
        EXPECT_TRUE(playOn(*machine));
        machine->wanted = Machine::Plays::Losses;
        stage.tap("button_spin");
        EXPECT_TRUE(playOn(*machine));
        stage.run(8);
        Texture::dropUnused();
        return countRemains();
    };
    const Remains early = remainsAfter(10);
    const Remains late = remainsAfter(70);
    constexpr int kChance = 4; // A jackpot may be counting up.
    EXPECT_LE(late.total(), early.total() + kChance)
        << testing::PrintToString(early) << ", then " << testing::PrintToString(late);
}

// The player opens his settings during the spin: the jackpot waits for that, the bank's symbol for the jackpot, and
// what was queued for the machine.
TEST_F(SlotSceneTest, ShowsOnePopupAfterTheOther)
{
    const auto machine = open(kTitles[0]);
    ASSERT_TRUE(machine && playOn(*machine));
    machine->wanted = Machine::Plays::Losses;
    machine->findsSymbol = true;
    machine->jackpot = 5'000'000;
    stage.tap("button_spin");
    hud.queuePopup(HUDTabAchievement, "Spin a jackpot.", "");
    stage.run(0.1f);
    stage.tap("button_gear");
    stage.run(15);
    const char* const labels[] = {"panel_root/button_style_fast", "panel_root/label_progressive",
        "generic_panel_root/label_count", "panel_root/label_description"};
    std::vector<size_t> seen;
    for (int looks = 0; looks < 40 && seen.size() < std::size(labels); ++looks) {
        std::vector<size_t> open;
        for (size_t i = 0; i < std::size(labels); ++i)
            if (stage.canTap(labels[i]) || !stage.text(labels[i]).empty())
                open.push_back(i);
        EXPECT_LE(open.size(), 1);
        if (!open.empty() && (seen.empty() || seen.back() != open.front()))
            seen.push_back(open.front());
        if (stage.canTap("button_close"))
            stage.tap("button_close");
        stage.run(0.5f);
    }
    EXPECT_EQ(seen, (std::vector<size_t> {0, 1, 2, 3}));
    EXPECT_EQ(machine->spins(), 1);
}

TEST_F(SlotSceneTest, SymbolCoversNothingThatOpensInTheSameMoment)
{
    const auto machine = open(kTitles[0]);
    ASSERT_TRUE(machine && playOn(*machine));
    machine->wanted = Machine::Plays::Losses;
    machine->findsSymbol = true;
    machine->lastTap = stage.reachable("button_gear")->toWorldFromAnchor({0, 0});
    stage.tap("button_spin");
    EXPECT_TRUE(stage.runUntil([&] { return !stage.text("generic_panel_root/label_count").empty(); }));
    stage.run(0.5f);
    EXPECT_FALSE(hud.getHUDNode()->getChildByName("panel_root"));
}

// A second finger opens a popup while the first still rests on the spin button.
TEST_F(SlotSceneTest, WagersNothingBehindAPopup)
{
    const auto machine = open(kTitles[0]);
    ASSERT_TRUE(machine && playOn(*machine));
    const auto* const spin = stage.reachable("button_spin");
    const Vec2 point = spin->toWorld({spin->contentSize().width / 2, spin->contentSize().height / 2});
    const std::function<void()> covers[] = {
        [&] { presentOn(machine->scene()->getModalLayer(), GP_VIPDetail::create("HUD", kMiddle)); },
        [&] { machine->scene()->showHelp(); },
        [&] { hud.queuePopup(HUDTabPinch, "", ""); },
    };
    for (const auto& cover : covers) {
        for (const float heldSeconds : {0.3f, 3.0f}) {
            stage.touchDown(point);
            cover();
            stage.run(heldSeconds);
            stage.touchUp(point);
            stage.run(1.5f);
            EXPECT_EQ(machine->spins(), 0);
            if (stage.canTap("button_help_return"))
                stage.tap("button_help_return");
            else
                stage.tap("button_close");
            stage.run(1);
        }
    }
    stage.tap("button_spin");
    stage.run(0.5f);
    EXPECT_EQ(machine->spins(), 1);
}

// The device keeps the bet for whoever plays next.
TEST_F(SlotSceneTest, TakesNoBetAboveThePlayersLimit)
{
    ASSERT_TRUE(open(kTitles[0]));
    EXPECT_EQ(data.getBetMultiple(), 2500);
    data.setMaxBetMultiples({1, 250});
    data.configureForLevel(1);
    ASSERT_TRUE(kTitles[0].create(kTitles[0].name));
    EXPECT_EQ(data.getBetMultiple(), 50);
}

TEST_F(SlotSceneTest, OpensAndClosesItsHelp)
{
    const auto machine = open(kTitles[0]);
    ASSERT_TRUE(machine && playOn(*machine));
    takeLog(LogLevel::Warning);
    const int64_t wager = machine->scene()->getWager();
    stage.tap("button_help");
    stage.run(1);
    const auto* const play = stage.reachable("button_help_return");
    ASSERT_TRUE(play);
    const Vec2 place = play->toWorldFromAnchor({0, 0});
    stage.tap(place);
    stage.run(0.1f);
    stage.tap(place); // Where the bet is raised below.
    stage.run(0.5f);
    EXPECT_TRUE(stage.canTap("button_help"));
    EXPECT_EQ(machine->scene()->getWager(), wager);
    EXPECT_THAT(takeLog(LogLevel::Warning), testing::IsEmpty());
}

TEST_F(SlotSceneTest, GoesOnWithItsTuneAfterAShortRest)
{
    int starts = 0;
    Audio::get().setStartListener(
        [&](const Audio::Started& started) { starts += started.file.ends_with("/spinning.ogg"); });
    const auto machine = open(kTitles[0]);
    ASSERT_TRUE(machine);
    machine->wanted = Machine::Plays::Losses;
    for (const auto& [restSeconds, expected] : {std::pair(0, 1), {2, 1}, {8, 1}, {20, 2}}) { // Then others have played.
        ASSERT_TRUE(playOn(*machine));
        stage.run(static_cast<float>(restSeconds));
        stage.tap("button_spin");
        stage.run(0.1f);
        EXPECT_EQ(starts, expected) << restSeconds;
    }
    Audio::get().setStartListener(nullptr);
}

// Also when a new day or an error ends the scene, in whatever it does.
TEST_F(SlotSceneTest, TakesItsSoundsAlong)
{
    for (const float seconds : {0.5f, 4.0f, 30.0f}) { // It spins, counts up, attracts players.
        auto machine = open(kTitles[0]);
        ASSERT_TRUE(machine && playOn(*machine));
        machine->wanted = Machine::Plays::BigWins;
        stage.tap("button_spin");
        stage.run(seconds);
        EXPECT_GT(countRemains().sounds, 0) << seconds;
        machine = nullptr;
        Director::get().runScene(stage.scene());
        stage.run(0.1f);
        EXPECT_EQ(countRemains().sounds, 0) << seconds;
    }
}

INSTANTIATE_TEST_SUITE_P(
    Titles, SlotTitlesTest, testing::ValuesIn(kTitles), [](const auto& info) { return std::string(info.param.name); });
