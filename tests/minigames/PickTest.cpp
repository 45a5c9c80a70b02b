#include <algorithm>

#include "minigames/SAB_Pick.h"
#include "popups/PopupTest.h"
#include "rules/SeededRNG.h"
#include "rules/SpecKeys.h"
#include "support/TestLog.h"

namespace {
std::shared_ptr<ConfigManager> configured(const std::string& members)
{
    auto config = std::make_shared<ConfigManager>();
    EXPECT_TRUE(config->loadConfigString("{\"pick\": {" + members + R"(,
        "pickScene": "pick.csb", "boxes": {"a": {"boxScene": "pick_gift.csb", "boxReveal": "pick_reveal.png"}},
        "displayWin": 1, "winFont": "Main.ttf", "awardFontSize": 50, "messageFontSize": 30}})"));
    return config;
}
}

TEST(PickPrizesTest, DrawsByWeightAndTakesNoValueMoreThanItNeeds)
{
    struct Draw {
        const char* pick;
        std::vector<int> sorted;
        int values; // Taken from the generator, whose first ones are 0, 3, 4, 3, 3, 6, 0, 5 modulo 7.
    };
    const Draw draws[] = {
        {R"("boxCount": 8, "prizes": {"a": {"coinAward": 1, "weight": 1}, "b": {"coinAward": 2, "weight": 3}})",
            {0, 0, 1, 1, 1, 1, 1, 1}, 8},
        {R"("boxCount": 4, "pickLimit": 1, "prizes": {"a": {"stop": 1, "required": 1, "weight": 9},
            "b": {"coinAward": 1, "weight": 5}, "c": {"coinAward": 1, "weight": 1}, "d": {"coinAward": 1, "weight": 1}})",
            {0, 1, 2, 3}, 8},
        {R"("boxCount": 5, "pickLimit": 1, "prizes": {"a": {"stop": 1, "required": 1}, "b": {"coinAward": 1, "weight": 1},
            "c": {"coinAward": 1, "weight": 1}, "never": {"coinAward": 1}})",
            {0, 1, 1, 2, 2}, 5}, // All are used: they repeat.
        {R"("boxCount": 2, "prizes": {"a": {"stop": 1, "required": 1}, "b": {"stop": 1, "required": 1},
            "c": {"stop": 1, "required": 1}, "only 1 is": {"stop": 1, "required": 2}})",
            {0, 1, 2}, 0},
    };
    for (const Draw& draw : draws) {
        SCOPED_TRACE(draw.pick);
        PickPrizes prizes;
        ASSERT_TRUE(prizes.load(SpecKeys(*configured(draw.pick), "pick")));
        SeededRNG random(1), counting(1);
        std::vector<int> sequence = prizes.drawSequence(random);
        std::sort(sequence.begin(), sequence.end());
        EXPECT_EQ(sequence, draw.sorted);
        for (int i = 0; i < draw.values; ++i)
            counting.rand_u32();
        EXPECT_EQ(random.rand_u32(), counting.rand_u32());
    }
}

TEST(PickPrizesTest, RefusesWhatCouldNeverFillItsBoxes)
{
    for (const char* pick : {R"("boxCount": 0, "prizes": {"a": {"coinAward": 1, "weight": 1}})", R"("boxCount": 2)",
             R"("boxCount": 2, "prizes": {"a": {"coinAward": 1, "required": 1}, "b": {"coinAward": 1}})",
             R"("boxCount": 1, "prizes": {"a": {"coinAward": 1, "weight": 1}, "nothing": {"weight": 1}})"})
        EXPECT_FALSE(PickPrizes().load(SpecKeys(*configured(pick), "pick"))) << pick;
    EXPECT_EQ(takeLog().size(), 4);
}

class PickTest : public PopupTest {
protected:
    // Touches every box in turn, whether that is still of use or not.
    void play(SAB_Pick& pick)
    {
        pick.RunBonus(hud.getHUDNode(), {960, 530}, 100, 0);
        stage.run(4);
        for (int i = 0; i < pick.getBoxCount(); ++i) {
            const std::string box = "box_" + std::to_string(i) + "/button_box";
            if (stage.canTap(box))
                stage.tap(box);
            stage.run(1.5f);
        }
        EXPECT_TRUE(stage.runUntil([&] { return pick.IsBonusDone(); }));
        pick.EndBonus();
        stage.run(1);
    }
};

TEST_F(PickTest, CountsAndPaysWhatItsPicksFind)
{
    const std::string prizes = R"(, "prizes": {"coins": {"coinAward": 100, "weight": 1}, "stop": {"stop": 1},
        "picks": {"pickAward": 2}, "all": {"all": 1}, "many": {"coinAward": 2000000000}})";
    struct Play {
        const char* members;
        std::vector<int> sequence; // From a slot, which pays by itself. Empty: the pick draws coins only.
        int64_t total; // At a bet multiple of 3.
    };
    const Play plays[] = {
        {R"("boxCount": 5, "startingPicks": 3)", {}, 900},
        {R"("boxCount": 5, "startingPicks": 4)", {}, 1500}, // The last box opens by itself.
        {R"("boxCount": 3, "startingPicks": 9)", {}, 900},
        {R"("boxCount": 11, "startingPicks": 11)", {}, 3000}, // The layout has ten.
        {R"("boxCount": 5, "startingPicks": 1)", {2, 0, 0, 0, 0}, 600},
        {R"("boxCount": 5, "startingPicks": 3)", {0, 1, 0, 0, 0}, 300},
        {R"("boxCount": 5, "startingPicks": 3)", {0, 3, 0, 1, 0}, 900}, // "All" brings what the other boxes hold.
        {R"("boxCount": 4, "startingPicks": 1)", {4, 0, 0, 0}, 6'000'000'000},
        {R"("boxCount": 5, "startingPicks": 3, "winFont": "")", {}, 0},
    };
    data.setBetMultiple("Slot", 3);
    for (const Play& row : plays) {
        SCOPED_TRACE(row.members);
        const bool isLobbyPick = row.sequence.empty();
        const auto pick
            = SAB_Pick::create("", configured((isLobbyPick ? R"("lobbyPick": 1, )" : "") + (row.members + prizes)),
                "pick", std::make_shared<SeededRNG>(1));
        ASSERT_TRUE(pick);
        for (int run = 0; run < 2; ++run) { // A slot plays the same one again and again.
            const int64_t coins = data.getCredits();
            pick->reset();
            if (!isLobbyPick)
                pick->usePickSequence(row.sequence);
            play(*pick);
            EXPECT_EQ(pick->getTotalWin(), row.total);
            EXPECT_EQ(data.getCredits() - coins, isLobbyPick ? row.total : 0);
        }
    }
    EXPECT_EQ(takeLog().size(), 2); // The box that the layout lacks.
}
