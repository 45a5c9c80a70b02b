#include <gmock/gmock.h>

#include "engine/Random.h"
#include "hud/PopupTest.h"
#include "shell/GameApplication.h"
#include "support/TestLog.h"
#include "trivia/TriviaManager.h"

// The question of the day, from its welcome to the way back. The right answer is always A here.
class TriviaTest : public PopupTest {
protected:
    TriviaTest()
    {
        setRandomBits([] { return 0u; });
        data.addEconomyData(1, 100, 1, 0, 0, 0, 1000, 0);
        data.configureForLevel(1);
    }
    ~TriviaTest() override { setRandomBits(nullptr); }

    static void loadQuestions()
    {
        EXPECT_TRUE(TriviaManager::getInstance()->loadTrivia());
        Item row {{"question", textValue("Is it?")}, {"answer_a", textValue("Yes")}, {"answer_b", textValue("No")},
            {"answer_c", textValue("Perhaps")}, {"answer_d", textValue("Never")}, {"category", textValue("Science")}};
        for (int i = 0; i < TriviaManager::getInstance()->getTriviaConfig("").triviaCount; ++i) {
            row["QuestionID"] = numberValue(i);
            LocalCloud::current()->put("TriviaQuestions", row);
        }
    }

    // What it has paid by the time the player is back.
    int64_t play(const std::vector<const char*>& buttons)
    {
        const int64_t before = data.getCredits();
        GameApplication::transitionToSceneNamed("QoD");
        for (const char* button : buttons) {
            EXPECT_TRUE(
                stage.runUntil([&] { return stage.text("label_question") == "Is it?" && stage.canTap(button); }, 20));
            stage.tap(button);
        }
        EXPECT_TRUE(stage.runUntil([&] { return data.getCredits() != before; }, 40));
        stage.run(5);
        EXPECT_THAT(takeLog(), testing::Contains("Unknown Lobby Template: []")); // There is none to go back to.
        return data.getCredits() - before;
    }
};

TEST_F(TriviaTest, PaysByTheGuess)
{
    loadQuestions();
    const auto payout = static_cast<double>(data.getQoDPayout());
    EXPECT_GT(payout, 0);
    EXPECT_EQ(play({"button_a"}), static_cast<int64_t>(payout));
    EXPECT_EQ(play({"button_b", "button_a"}), static_cast<int64_t>(payout * 0.9));
    EXPECT_EQ(play({"button_b", "button_c", "button_d"}), static_cast<int64_t>(payout * 0.7));
}

TEST_F(TriviaTest, PaysAndEndsWhenNoQuestionComes)
{
    const std::string version = GameApplication::getConfigManager()->getString("triviaSpecVersion");
    writeConfig("SpecsTrivia_" + version + ".json", R"({"databases": {"default": {"triviaCount": 0}}})");
    EXPECT_TRUE(TriviaManager::getInstance()->loadTrivia());
    EXPECT_EQ(play({}), static_cast<int64_t>(static_cast<double>(data.getQoDPayout()) * 0.7));
}
