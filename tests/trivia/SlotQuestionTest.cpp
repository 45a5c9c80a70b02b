/*
 * Plays spins with a question, either as the bonus of the play or as a surprise after it.
 * choosePlay() searches for a seed with a known win, so the credits can be checked exactly: what
 * there was, less the wager, plus win and prize.
 */
#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "trivia/TriviaTest.h"

// A question that comes up on a slot.
class SlotQuestionTest : public TriviaTest { };

TEST_F(SlotQuestionTest, IsPaidWithThePlay)
{
    loadQuestions();
    data.receiveCoins(0, 0, 100'000, 0);
    const auto slot = ChosenSlot::create();
    ASSERT_TRUE(slot);
    const int64_t otherWin = slot->choosePlay("trivia");
    const int64_t before = data.getCredits();
    spin(slot);
    answer({"button_b"});
    stage.shot("trivia_slot.png");
    answer({"button_a"});
    EXPECT_TRUE(stage.runUntil([&] { return slot->isIdle(); }));
    // The question's prize is the first win at stop 1. It is written there after the answer, so it
    // has to be read once the slot is idle.
    const int64_t prize = slot->result().getWins(1).front().amount;
    EXPECT_THAT(prize / slot->getBetMultiple(), testing::AnyOf(55, 120)); // By the row that was drawn.
    EXPECT_EQ(slot->result().getTotalWin(), otherWin + prize);
    EXPECT_EQ(data.getCredits(), before - slot->getWager() + otherWin + prize);
}

// The player opens his settings as often as he can.
TEST_F(SlotQuestionTest, CoversNothingThatIsOpen)
{
    loadQuestions();
    data.receiveCoins(0, 0, 100'000, 0);
    const auto slot = ChosenSlot::create();
    ASSERT_TRUE(slot);
    slot->choosePlay("trivia");
    spin(slot);
    // The condition itself acts: whenever the gear can be reached it opens the settings and gives
    // a question four seconds to cover them. It ends when the answers can be tapped.
    EXPECT_TRUE(stage.runUntil([&] {
        if (stage.canTap("button_gear")) {
            stage.tap("button_gear");
            stage.run(4);
            EXPECT_TRUE(stage.canTap("panel_root/button_close"));
            stage.tap("panel_root/button_close");
        }
        return stage.canTap("button_b");
    }));
}

TEST_F(SlotQuestionTest, SurprisesAfterASpinAndPaysOnce)
{
    loadQuestions();
    data.receiveCoins(0, 0, 100'000, 0);
    setRandomReal([] { return 0.0f; });
    auto slot = ChosenSlot::create(
        "ConfigTriviaTsm_" + GameApplication::getConfigManager()->getString("triviaTsmVersion") + ".json");
    ASSERT_TRUE(slot);
    // A play that wins nothing, so only wager and prize move the credits.
    slot->choosePlay("");
    const int64_t full = 200 * slot->getBetMultiple();
    int64_t credits = data.getCredits();
    const auto ends = [&](int64_t prize) {
        EXPECT_TRUE(stage.runUntil([&] { return slot->isIdle() && stage.canTap("button_spin"); }));
        // Time for a second payment to show, if there were one.
        stage.run(5);
        credits += prize - slot->getWager();
        EXPECT_EQ(data.getCredits(), credits);
    };
    // Used before ends(), while credits still lacks this spin, so wager and prize are added here.
    const auto showsCoins = [&](int64_t prize) { // Beside the win.
        const std::string coins = commaString(credits - slot->getWager() + prize, false);
        return stage.runUntil(
            [&] { return !stage.text("label_question").empty() && stage.text("label_credits") == coins; }, 30);
    };
    spin(slot);
    answer({"button_a"});
    EXPECT_TRUE(showsCoins(full));
    ends(full);
    EXPECT_EQ(counter("TriviaFirstCount"), "1");

    spin(slot);
    answer({"button_b", "button_c", "button_d"});
    // Three wrong guesses leave 70 %, which is 140 times the bet multiple instead of 200.
    EXPECT_TRUE(showsCoins(full * 7 / 10));
    ends(full * 7 / 10);

    LocalCloud::current()->hold("GetItem", "Lumevale_TriviaQuestions");
    spin(slot);
    ends(0); // No question came in time.
    LocalCloud::current()->release();

    // Left between the answer and the pay.
    spin(slot);
    answer({"button_b", "button_a"});
    stage.run(4);
    // Four seconds after the right answer just the wager is gone; the prize, 90 % after one wrong
    // guess, comes when the scene is left.
    credits -= slot->getWager();
    EXPECT_EQ(data.getCredits(), credits);
    // The test's own pointer would keep the slot alive after the change of scenes.
    slot = nullptr;
    Director::get().runScene(stage.scene());
    stage.run(1);
    EXPECT_EQ(data.getCredits(), credits + full * 9 / 10);
    EXPECT_THAT(takeLog(), testing::Contains("triviaTsm: no question came"));
}
