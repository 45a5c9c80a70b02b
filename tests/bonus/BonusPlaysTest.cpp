#include <gmock/gmock.h>

#include "bonus/WatchedSlot.h"
#include "engine/Director.h"
#include "popups/PopupTest.h"
#include "support/TestLog.h"
#include "widgets/NodeHelpers.h"

namespace {
struct BonusPlay {
    const char* name;
    const char* title;
    std::vector<std::vector<std::string>> templates; // Of the bonuses that the first stops bring.
    std::vector<const char*> buttons; // What the player taps, whenever it can be reached.
    Changes changes {};
    int fewestStops = 0;
    bool looksAtTiles = false; // Nothing of the paid spin lies over the bonus's reels.
};
void PrintTo(const BonusPlay& play, std::ostream* out) { *out << play.name; }

class BonusPlaysTest : public PopupTest, public testing::WithParamInterface<BonusPlay> {
protected:
    static bool isWanted(SlotResultSet& result)
    {
        int stop = 0;
        for (const auto& templates : GetParam().templates) {
            const bonusevent* event = result.getFirstBonusEvent(stop);
            for (const std::string& name : templates) {
                if (!event || event->templateName != name)
                    return false;
                event = result.getNextBonusEvent(stop);
            }
            ++stop;
        }
        return result.getStopIndex() >= GetParam().fewestStops;
    }

    // The machine with such a play in its first spin.
    std::shared_ptr<WatchedSlot> spin()
    {
        const BonusPlay& play = GetParam();
        data.addEconomyData(1, 100, 1, 0, 0, 0, 1000, 0);
        data.configureForLevel(1);
        data.receiveCoins(0, 0, 100'000, 0);
        const auto slot = WatchedSlot::create(play.title, changedSpecification(play.title, play.changes));
        if (!slot)
            return nullptr;
        slot->isWanted = isWanted;
        slot->looksAtTiles = play.looksAtTiles;
        Director::get().runScene(slot);
        EXPECT_TRUE(stage.runUntil([&] { return slot->isIdle() && stage.canTap("button_spin"); }));
        stage.tap("button_spin");
        stage.run(1);
        return slot;
    }

    void playOn()
    {
        for (const char* button : GetParam().buttons)
            if (stage.canTap(button))
                stage.tap(button);
    }
};
}

TEST_P(BonusPlaysTest, ShowsEveryStopInOrderAndPaysTheTotal)
{
    const auto slot = spin();
    ASSERT_TRUE(slot);
    const int64_t before = data.getCredits();
    EXPECT_TRUE(stage.runUntil(
        [&] {
            playOn();
            return slot->isPaying();
        },
        600));
    EXPECT_TRUE(deepSearch(slot, "messageOut").empty()) << "over the win";
    EXPECT_TRUE(stage.runUntil([&] { return slot->isIdle(); }, 60));
    EXPECT_LT(slot->chosenSeed, WatchedSlot::kMostPlays) << "no such play";
    EXPECT_EQ(slot->shown, windowsOf(slot->result()));
    EXPECT_EQ(data.getCredits(), before + slot->result().getTotalWin());
}

// The player opens his settings as often as he can.
class BonusBehindSettingsTest : public BonusPlaysTest { };

TEST_P(BonusBehindSettingsTest, CoversNothingThatIsOpen)
{
    const auto slot = spin();
    ASSERT_TRUE(slot);
    int openings = 0;
    EXPECT_TRUE(stage.runUntil(
        [&] {
            playOn();
            if (stage.canTap("button_gear"))
                stage.tap("button_gear");
            stage.run(0.5f);
            if (stage.canTap("panel_root/button_close")) {
                stage.run(5);
                EXPECT_TRUE(stage.canTap("panel_root/button_close")) << ++openings;
                stage.tap("panel_root/button_close");
                stage.run(0.5f);
            }
            return slot->isIdle();
        },
        600));
    EXPECT_LT(slot->chosenSeed, WatchedSlot::kMostPlays) << "no such play";
}

// It was put down in time, but what it would open lies below the bonus.
TEST_P(BonusBehindSettingsTest, EndsATouchOfTheBar)
{
    const auto slot = spin();
    ASSERT_TRUE(slot);
    const Node* const gear = stage.reachable("button_gear");
    ASSERT_TRUE(gear);
    const Vec2 place = gear->toWorld(Vec2 {gear->contentSize().width / 2, gear->contentSize().height / 2});
    stage.touchDown(place);
    EXPECT_TRUE(stage.runUntil([&] {
        playOn();
        return !stage.canTap("button_gear");
    }));
    stage.touchUp(place);
    stage.run(1);
    EXPECT_TRUE(deepSearch(slot, "panel_root").empty());
}

class RestampTest : public BonusPlaysTest { };

// Between two free spins the reels move only by turning, also when they are stamped anew.
TEST_P(RestampTest, LeavesTheReelsWhereTheyHaveLanded)
{
    const auto slot = spin();
    ASSERT_TRUE(slot);
    const size_t spins = windowsOf(slot->result()).size();
    std::vector<int> last; // Where the reels stood a frame ago; empty while they turned.
    EXPECT_TRUE(stage.runUntil(
        [&] {
            playOn();
            std::vector<int> stops;
            if (slot->shown.size() > 1 && slot->getReelGroup()->reelsAreStopped())
                for (const auto& reel : slot->getReelGroup()->getReels())
                    stops.push_back(reel->getActiveSymbolAtRow(0)->getStop());
            if (!last.empty() && !stops.empty())
                EXPECT_EQ(stops, last) << "after spin " << slot->shown.size() - 1;
            last = std::move(stops);
            return slot->shown.size() == spins;
        },
        600));
    EXPECT_LT(slot->chosenSeed, WatchedSlot::kMostPlays) << "no such play";
}

class PickStageTest : public PopupTest { };

TEST_F(PickStageTest, TakesTheTapsOfWhatItHides)
{
    data.loadVIP();
    data.addEconomyData(1, 100, 1, 0, 0, 0, 1000, 0);
    data.configureForLevel(1);
    data.receiveCoins(0, 0, 100'000, 0);
    const auto slot = WatchedSlot::create("EnigmaTriple7s");
    ASSERT_TRUE(slot);
    slot->isWanted = [](SlotResultSet& result) { return result.getFirstBonusEventTemplate(0) == "pickSpin"; };
    Director::get().runScene(slot);
    EXPECT_TRUE(stage.runUntil([&] { return slot->isIdle() && stage.canTap("VIPButton"); }));
    stage.tap("button_spin");
    EXPECT_TRUE(stage.runUntil([&] { return stage.canTap("button_2"); }));
    EXPECT_FALSE(stage.canTap("VIPButton"));
}

// What features laid over the reels of the paid spin goes with them.
class ReelChangeTest : public PopupTest, public testing::WithParamInterface<const char*> { };

TEST_P(ReelChangeTest, IsHiddenByTheMessage)
{
    data.addEconomyData(1, 100, 1, 0, 0, 0, 1000, 0);
    data.configureForLevel(1);
    data.receiveCoins(0, 0, 100'000, 0);
    const auto slot = WatchedSlot::create(GetParam(), changedSpecification(GetParam(), {{"/basegame/mysteryMB", "1"}}));
    ASSERT_TRUE(slot);
    slot->isWanted = [](SlotResultSet& result) {
        const std::string bonus = result.getFirstBonusEventTemplate(0);
        return !bonus.empty() && bonus != "trivia" && !result.getMysteryValues(0).empty();
    };
    Director::get().runScene(slot);
    ASSERT_TRUE(stage.runUntil([&] { return slot->isIdle() && stage.canTap("button_spin"); }));
    stage.tap("button_spin");
    const auto window = [&] {
        std::string symbols;
        for (const auto& reel : slot->getReelGroup()->getReels())
            for (int row = 0; row < reel->getRowCount(); ++row)
                symbols += seenSymbol(*reel, row).text() + " ";
        return symbols;
    };
    std::string before;
    const auto hasMessage = [&] {
        const bool isThere = !deepSearch(slot, "messageIn").empty();
        if (!isThere)
            before = window();
        return isThere;
    };
    ASSERT_TRUE(stage.runUntil(hasMessage));
    const auto message = deepSearch(slot, "messageIn").front();
    for (; message->opacity() < 255; stage.step())
        EXPECT_EQ(window(), before) << "seen through the message";
    stage.run(1);
    EXPECT_NE(window(), before);
}

INSTANTIATE_TEST_SUITE_P(Titles, ReelChangeTest, testing::Values("CoralDrift", "EnigmaTriple7s"),
    [](const auto& info) { return info.param; });

// Whatever the draws bring, features, bonuses and celebrations included, the machine is ready again afterwards.
class EndlessPlayTest : public PopupTest, public testing::WithParamInterface<std::string> { };

TEST_P(EndlessPlayTest, EndsEverySpinInIdleAndPaysIt)
{
    data.addEconomyData(1, 1'000'000, 1, 0, 0, 0, 1000, 0);
    data.configureForLevel(1);
    data.receiveCoins(0, 0, 1'000'000, 0);
    const auto slot = WatchedSlot::create(GetParam());
    ASSERT_TRUE(slot);
    Director::get().runScene(slot);
    stage.run(0.5f);
    takeLog(LogLevel::Warning); // No VIP tier is loaded here.
    for (slot->chosenSeed = 100; slot->chosenSeed < 130; ++slot->chosenSeed) {
        const auto isReady = [&] { return slot->isIdle() && hud.mayWager() && stage.canTap("button_spin"); };
        const auto playOn = [&] {
            for (const char* button : {"button_close", "button_start", "button_1x", "button_2", "box_0/button_box",
                     "box_1/button_box", "box_2/button_box"})
                if (stage.canTap(button))
                    stage.tap(button);
            return isReady();
        };
        ASSERT_TRUE(stage.runUntil(playOn, 600)) << slot->chosenSeed;
        const int64_t before = data.getCredits();
        slot->shown.clear();
        stage.tap("button_spin");
        stage.run(0.5f);
        stage.tap(Vec2 {960, 540}); // Lands the reels at once.
        ASSERT_TRUE(stage.runUntil(playOn, 600)) << slot->chosenSeed;
        EXPECT_EQ(slot->shown, windowsOf(slot->result())) << slot->chosenSeed;
        EXPECT_EQ(data.getCredits(), before - slot->getWager() + slot->result().getTotalWin()) << slot->chosenSeed;
    }
    EXPECT_THAT(takeLog(LogLevel::Warning), testing::IsEmpty()) << "when all is well";
}

INSTANTIATE_TEST_SUITE_P(
    Titles, EndlessPlayTest, testing::ValuesIn(slotTitles()), [](const auto& info) { return info.param; });

const std::vector<const char*> kPickButtons {
    "box_0/button_box", "box_1/button_box", "box_2/button_box", "button_start"};

INSTANTIATE_TEST_SUITE_P(Titles, BonusBehindSettingsTest,
    testing::Values(BonusPlay {"Pick", "HarvestGold", {{"triggerPick"}}, kPickButtons},
        BonusPlay {"Climb", "HighAltitude", {{"verticalReels"}}, {"button_start"}},
        BonusPlay {"WheelAfterFreeSpins", "Disco7s", {{"superTwister", "wheel"}}, {"button_1x", "button_start"},
            {{"/basegame/triggers/T/bonusTemplate", R"("superTwister")"},
                {"/basegame/triggers/H5", R"({"symbolCount": 3, "bonusTemplate": "wheel"})"}}}),
    [](const auto& info) { return info.param.name; });

INSTANTIATE_TEST_SUITE_P(Titles, RestampTest,
    testing::Values(BonusPlay {
        "Stamp", "FelineFrenzy", {{"stamp"}}, {"button_start"}, {{"/stamp/startingSpins", "[0, 0, 2, 2, 2]"}}, 3}),
    [](const auto& info) { return info.param.name; });

INSTANTIATE_TEST_SUITE_P(Titles, BonusPlaysTest,
    testing::Values(BonusPlay {"Stamp", "FelineFrenzy", {{"stamp"}}, {"button_start"}},
        BonusPlay {"StampWithoutItsSpeed", "FelineFrenzy", {{"stamp"}}, {"button_start"},
            {{"/stamp/stampReelSpeed", "0"}, {"/basegame/headers", R"(["", "header_title"])"}}},
        BonusPlay {"PickWithoutItsPicks", "HarvestGold", {{"triggerPick"}, {"shark"}}, kPickButtons,
            {{"/triggerPick/startingPicks", "0"}}},
        BonusPlay {"PickLeadsToShark", "HarvestGold", {{"triggerPick"}, {"shark"}}, kPickButtons},
        BonusPlay {"FreeSpins", "CoralDrift", {{"freespin"}}, {"button_start"}},
        BonusPlay {"FreeSpinsAfterCopiedWilds", "CoralDrift", {{"freespin"}}, {"button_start"},
            {{"/basegame/mysteryMB", "1"}, {"/basegame/mysterySymbolsRangeMin", "[1]"},
                {"/basegame/mysterySymbolsRangeMax", "[1]"}, {"/basegame/strips/reel3", R"(["T", "R", "L1"])"}},
            0, true},
        BonusPlay {"PickSpinAfterSmoke", "EnigmaTriple7s", {{"pickSpin"}}, {"button_2", "button_start"},
            {{"/basegame/mysteryMB", "1"}}, 0, true},
        BonusPlay {"SuperSequence", "NeonDancers", {{"superSequence"}}, {"button_start"}},
        BonusPlay {"WheelLeadsToFreeSpins", "Disco7s", {{"wheel"}, {"freespin"}}, {"button_1x", "button_start"}},
        BonusPlay {"WheelLeadsToTwister", "Disco7s", {{"wheel"}, {"superTwister"}}, {"button_1x", "button_start"}},
        BonusPlay {"PickSpin", "EnigmaTriple7s", {{"pickSpin"}}, {"button_2", "button_start"}},
        BonusPlay {"VerticalReels", "HighAltitude", {{"verticalReels"}}, {"button_start"}},
        BonusPlay {"SecondBonusAfterANestedOne", "Disco7s", {{"wheel", "superTwister"}, {"freespin"}},
            {"button_1x", "button_start"},
            {{"/basegame/triggers/H5", R"({"symbolCount": 3, "bonusTemplate": "superTwister"})"}}},
        BonusPlay {"PickAddsSpinsAtTheEnd", "HarvestGold", {{"freespin"}}, kPickButtons,
            {{"/bonuses", R"(["freespin"])"}, {"/basegame/triggers/T/bonusTemplate", R"("freespin")"},
                {"/freespin", "/shark"}, {"/freespin/usesShark", "0"}, {"/freespin/triggers", "{}"},
                {"/freespin/startingSpins", "[2, 2, 2, 2, 2]"}, {"/freespin/endingPick", R"("pick")"},
                {"/pick", "/triggerPick"},
                {"/pick/prizes", R"({"more": {"spinAward": 2, "weight": 1}, "enough": {"stop": 1, "weight": 1}})"}},
            6}),
    [](const auto& info) { return info.param.name; });
