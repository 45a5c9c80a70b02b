/*
 * Plays the question of the day and the questions of slots against a local cloud, and checks what
 * they pay. A right first guess brings the full prize and each wrong one takes a tenth of it off,
 * down to 70 %, which is also paid when no answer or no question comes. Several tests end the app
 * or leave the scene midway, since the prize must still arrive once. Others check the pays by bet
 * and mode, the review of questions and the room in the layout.
 */
#include "trivia/TriviaTest.h"

#include <fstream>

#include <rapidjson/document.h>
#include <rapidjson/istreamwrapper.h>

#include "engine/Layout.h"
#include "engine/Text.h"
#include "rules/SmallTitle.h"
#include "support/RulesScene.h"
#include "trivia/SlotBonusTrivia.h"
#include "trivia/SlotBonusTriviaTsm.h"
#include "trivia/TriviaManager.h"
#include "trivia/TriviaReviewScene.h"
#include "widgets/NodeHelpers.h"

namespace {
// The columns of a question's row. The layout calls its labels "label_question" but "label_a",
// without "answer_".
constexpr const char* kTexts[] = {"question", "answer_a", "answer_b", "answer_c", "answer_d", "followup"};

// What a text of the question's layout takes up when it says that.
Size sizeOf(const Text& label, const std::string& text)
{
    const auto written = Text::create(text, label.font(), label.fontSize());
    // At a font size of 20, a label up to 30 high is measured as one line and a higher one is
    // wrapped at its own width.
    if (label.contentSize().height > label.fontSize() * 1.5f) // It has room for more than a line.
        written->setWrapSize({label.contentSize().width, 0});
    return {written->renderedWidth(), written->contentSize().height};
}

// Rules without a stage, where the test sets both the bet multiple and the pay of the surprise
// question.
class BetScene : public RulesScene {
public:
    using RulesScene::RulesScene;
    int64_t getMysteryTriviaPay() const override { return mysteryPay; }
    int64_t mysteryPay = 0;
};

// Makes paidPrize() callable from here, so that prizes can be read without playing an answer.
template <class Bonus> struct OpenBonus : Bonus {
    using Bonus::Bonus;
    using Bonus::paidPrize;
};

// What a bonus with these settings pays after 0, 1, 2 and 3 wrong guesses. The settings are the
// inside of the "trivia" object, so "" stands for none.
template <class Bonus> std::vector<int64_t> prizes(BetScene& scene, const std::string& settings)
{
    const auto spec = std::make_shared<ConfigManager>();
    EXPECT_TRUE(spec->loadConfigString(R"({"trivia": {)" + settings + "}}"));
    const auto bonus = std::make_shared<OpenBonus<Bonus>>(scene);
    EXPECT_TRUE(bonus->loadData("trivia", spec, ""));
    SlotResultSet result(nullptr, nullptr, nullptr, nullptr);
    SeededRNG random(1);
    int stop = 0;
    // Decides the stop that reset() is given next. The question adds no win yet, hence the 0.
    EXPECT_EQ(bonus->decide(result, random, stop, "", 0, {}), 0);
    bonus->reset(nullptr, 0, stop);
    bonus->playTrivia_init(true);
    std::vector<int64_t> paid;
    for (int wrongGuesses = 0; wrongGuesses < 4; ++wrongGuesses)
        paid.push_back(bonus->paidPrize(wrongGuesses));
    return paid;
}
}

// The three plays pay 100, 90 and 70 % of 10,000. Only the first is right at once, so the counter
// of first guesses stays at 1.
TEST_F(TriviaTest, PaysByTheGuess)
{
    loadQuestions();
    EXPECT_EQ(play({"button_a"}), 10'000);
    EXPECT_EQ(counter("TriviaFirstCount"), "1");
    EXPECT_EQ(data.getTriviaFirst(), 1);
    const Item entry {{"Board", textValue("scanLBTrivia")}, {"UUID", textValue(data.getPlayerUUID())}};
    EXPECT_EQ(LocalCloud::current()->row("Boards", entry).at("Value").GetN(), "1");

    EXPECT_EQ(play({"button_b", "button_a"}), 9'000);
    EXPECT_EQ(play({"button_b", "button_c", "button_d"}), 7'000);
    EXPECT_EQ(counter("TriviaFirstCount"), "1");
    const std::vector<Item> guesses = LocalCloud::current()->rows("TriviaStats"); // The first of each, by its answer.
    ASSERT_EQ(guesses.size(), 1u);
    EXPECT_EQ(guesses[0].at("Guess_0").GetN(), "1");
    // The second and third play both began with B; their later guesses aren't counted.
    EXPECT_EQ(guesses[0].at("Guess_1").GetN(), "2");
}

TEST_F(TriviaTest, PaysCoinsThatEarnNoBells)
{
    loadQuestions();
    auto bells = std::make_shared<ConfigManager>();
    EXPECT_TRUE(bells->loadConfigString(R"({"bellMethod": 1, "penniesPerBell": 100, "UWRetention": 0.5, "RU": 1000})"));
    data.loadBellData(*bells);
    data.receiveCoins(100'000, 0, 0, 0);
    EXPECT_EQ(play({"button_a"}), 10'000);
    // Still what was received before the play: the prize of 10,000 isn't added.
    EXPECT_EQ(counter("uCoins"), "100000");
}

TEST_F(TriviaTest, OffersAVIPTheBigWheelOnlyForTheFirstGuess)
{
    openAsVIP();
    // Label D holds a single space until the answers are written, so this waits for the question
    // itself.
    EXPECT_TRUE(stage.runUntil([&] { return stage.text("label_d") != " " && stage.canTap("button_b"); }, 30));
    const auto panel = deepGetChildByName(sceneOnStage(), "label_right")->parent();
    const int withWheel = panel->childCount();
    stage.tap("button_b");
    // The plus sign goes together with the wheel, which is one child of the panel.
    EXPECT_TRUE(stage.runUntil([&] { return stage.text("label_right").find('+') == std::string::npos; }, 10));
    EXPECT_EQ(panel->childCount(), withWheel - 1) << "beside the falling prize";
}

// Its popup still grows when the player's finger comes down on the card.
TEST_F(TriviaTest, OpensNoVIPCardBelowTheBigWheel)
{
    openAsVIP();
    answer({"button_a"});
    stage.run(3.5f); // It is right.
    EXPECT_EQ(UnconfirmedFile::get().entries("player-1", "prizes").size(), 1u) << "his, even if the app ends now";
    // Taken before the popup opens. The tap goes to this place and not to the name, as a tap by
    // name would wait until the card can be reached.
    const Vec2 card = deepGetChildByName(sceneOnStage(), "vip_card")->toWorldFromAnchor({0, 0});
    const auto popups = [] { return deepSearch(sceneOnStage(), "generic_panel_root").size(); };
    EXPECT_TRUE(stage.runUntil([&] { return popups() == 1; }));
    stage.tap(card);
    stage.run(1);
    // Still the wheel's own popup; a tap that went through to the card would have opened a second.
    EXPECT_EQ(popups(), 1u);
}

TEST_F(TriviaTest, PaysByModeGuessesAndBet)
{
    data.loadVIP();
    data.setVIPLevel(1); // 10 % more for the question of the day.
    BetScene scene(smallTitle());
    // The weight of 0 keeps "none" from being drawn, so "high" pays: 100 times the bet multiple of
    // 5 is 500.
    const std::string rows = R"("triviaPays": {"high": [100, 50, 25, 10], "none": [0]}, "triviaWeights": [5, 0])";
    using Paid = std::vector<int64_t>;
    scene.betMultiple = 5;
    EXPECT_EQ(prizes<SlotBonusTrivia>(scene, rows), (Paid {500, 250, 125, 50}));
    // Neither bet nor rows count here: 10,000 and the VIP's 10 % make 11,000, and each wrong guess
    // takes 1,100 off.
    EXPECT_EQ(prizes<SlotBonusTrivia>(scene, R"("triviaMode": "QoD")"), (Paid {11'000, 9'900, 8'800, 7'700}));
    // 100 times this is 10,000,000,000, more than 32 bits hold.
    scene.betMultiple = 100'000'000;
    EXPECT_EQ(
        prizes<SlotBonusTrivia>(scene, rows), (Paid {10'000'000'000, 5'000'000'000, 2'500'000'000, 1'000'000'000}));
    scene.betMultiple = 1;
    scene.mysteryPay = 123'456;
    // Fractions are cut off: 90 % of 123,456 is 111,110.4 and 80 % is 98,764.8, which pays 98,764.
    EXPECT_EQ(prizes<SlotBonusTriviaTsm>(scene, ""), (Paid {123'456, 111'110, 98'764, 86'419}));
}

TEST_F(TriviaTest, PaysAndEndsWhenNoQuestionComes)
{
    const std::string version = GameApplication::getConfigManager()->getString("triviaSpecVersion");
    // With a count of 0 there is no question to draw. The file needs the version in its name, as
    // loadTrivia() reads it again in the next line.
    writeConfig("SpecsTrivia_" + version + ".json", R"({"databases": {"default": {"triviaCount": 0}}})");
    EXPECT_TRUE(TriviaManager::getInstance()->loadTrivia());
    // Without a question the least is paid, as after three wrong guesses.
    EXPECT_EQ(play({}), 7'000);
}

TEST_F(TriviaTest, PaysWhenTheQuestionCannotBeRead)
{
    loadQuestions();
    const auto failRead = [] { LocalCloud::current()->fail("GetItem", "Lumevale_TriviaQuestions", "cut", 1); };
    failRead();
    EXPECT_EQ(play({}), 7'000);

    data.receiveCoins(0, 0, 100'000, 0);
    const auto slot = ChosenSlot::create();
    ASSERT_TRUE(slot);
    const int64_t otherWin = slot->choosePlay("trivia");
    // The failure set below must meet the question of the spin, not one of these earlier requests.
    stage.settle(); // Choosing has asked for questions, too.
    const int64_t before = data.getCredits();
    failRead();
    spin(slot);
    EXPECT_TRUE(stage.runUntil([&] { return slot->isIdle(); }));
    const int64_t prize = slot->result().getWins(1).front().amount;
    EXPECT_GT(prize, 0);
    EXPECT_EQ(data.getCredits(), before - slot->getWager() + otherWin + prize);
    // Both plays log this as an error, which would fail the test if it weren't taken here.
    EXPECT_THAT(takeLog(), testing::Contains("trivia: no question came"));
}

TEST_F(TriviaTest, WaitsForALateQuestionUnlessThePlayerLeaves)
{
    loadQuestions();
    LocalCloud::current()->hold("GetItem", "Lumevale_TriviaQuestions");
    GameApplication::transitionToSceneNamed("QoD");
    // Held back, the question is still missing after nine seconds, and the scene goes on waiting
    // for it.
    stage.run(9);
    EXPECT_EQ(stage.text("label_question"), "");
    LocalCloud::current()->release();
    EXPECT_TRUE(stage.runUntil([&] { return stage.text("label_question") == "Is it?"; }, 5));

    LocalCloud::current()->hold("GetItem", "Lumevale_TriviaQuestions");
    // Leaves the first question unanswered, which pays its 7,000.
    GameApplication::transitionToSceneNamed("QoD");
    stage.run(5);
    GameApplication::transitionToScene(TriviaReviewScene::create());
    stage.run(2);
    LocalCloud::current()->release(); // Nobody waits for it.
    stage.run(1);
    // The late answer of the cloud must not pay a third time.
    EXPECT_EQ(data.getCredits(), 2 * 7'000) << "what any answer would have paid, for each";
}

TEST_F(TriviaTest, PaysTheLeastAlsoIfTheAppEndsBeforeTheAnswer)
{
    loadQuestions();
    GameApplication::transitionToSceneNamed("QoD"); // In the same frame the day's question is used up.
    // Before any frame has run, so the least must have been put on record as the scene opened.
    startAnew();
    EXPECT_EQ(data.getCredits(), 7'000);

    data.receiveCoins(0, 0, 100'000, 0);
    setRandomReal([] { return 0.0f; });
    const std::pair<const char*, testing::Matcher<int64_t>> plays[] = {
        {"trivia", testing::AnyOf(25, 40)}, // By the row that was drawn.
        {"", 140}, // The question comes after the play.
    };
    for (const auto& [bonus, least] : plays) {
        const auto slot = ChosenSlot::create(
            "ConfigTriviaTsm_" + GameApplication::getConfigManager()->getString("triviaTsmVersion") + ".json");
        ASSERT_TRUE(slot);
        const int64_t otherWin = slot->choosePlay(bonus);
        const int64_t before = data.getCredits();
        spin(slot);
        // With a bonus the app ends about a second after the tap on spin. An empty name means the
        // surprise, whose question has to be on screen first.
        EXPECT_TRUE(*bonus || stage.runUntil([&] { return stage.canTap("button_b"); }));
        startAnew();
        // Adds the wager back and takes the known win off, which leaves the prize alone.
        const int64_t paid = data.getCredits() - before + slot->getWager() - otherWin;
        EXPECT_THAT(paid / slot->getBetMultiple(), least);
    }
}

TEST_F(TriviaTest, PaysTheAnswerAlsoIfTheAppEndsInTheSuspense)
{
    loadQuestions();
    GameApplication::transitionToSceneNamed("QoD");
    answer({"button_a"});
    // Short enough that the game hasn't yet shown whether the answer is right.
    stage.run(0.1f);
    startAnew();
    // The full prize replaces the least of 7,000 that was on record before the answer.
    EXPECT_EQ(data.getCredits(), 10'000);
    EXPECT_EQ(data.getTriviaFirst(), 1);
}

TEST_F(TriviaTest, ReviewsQuestionsByTheirNumbers)
{
    loadQuestions();
    GameApplication::transitionToScene(TriviaReviewScene::create());
    stage.run(1);
    stage.tap("text_trivia");
    // The space and the letters are ignored: this means question 25.
    stage.type(" 25th");
    stage.tap("button_show");
    // Each number is what is shown before its button is tapped: C goes from 25 to 26, D on to 36
    // and B back to 26. A returns to the entry, where no number can be seen.
    const std::pair<const char*, const char*> steps[]
        = {{"button_c", "25"}, {"button_d", "26"}, {"button_b", "36"}, {"button_a", "26"}, {"button_show", ""}};
    for (const auto& [button, shown] : steps) {
        EXPECT_TRUE(stage.runUntil([&] { return stage.canTap(button); }, 5));
        EXPECT_EQ(stage.text("label_trivia_index"), shown);
        stage.tap(button);
        stage.run(0.1f);
    }
    EXPECT_EQ(stage.text("label_trivia_index"), "25");
}

// Measures every text of the seed file in its label, then puts the longest of each kind into one
// question for the pictures.
TEST_F(TriviaTest, HasRoomForTheLongestTexts)
{
    loadQuestions(); // For the layout's pictures.
    const auto layout = loadLayout("TriviaInGameNode.csb");
    ASSERT_TRUE(layout);
    std::ifstream file(CONTENT_SOURCE "/seed/TriviaQuestions.json");
    rapidjson::IStreamWrapper stream(file);
    rapidjson::Document seed;
    seed.ParseStream(stream);
    Item longest {{"category", textValue("Geography")}};
    std::map<std::string, float> lengths;
    for (const auto& row : seed["rows"].GetArray())
        for (const std::string name : kTexts) {
            const std::string text = row[name.c_str()]["S"].GetString();
            const auto label
                = layout->getChildByName<Text>("label_" + (name.starts_with("answer_") ? name.substr(7) : name));
            const Size size = sizeOf(*label, text);
            // Answers may be 562 wide, whatever the width of their label.
            EXPECT_LE(size.width, name.starts_with("answer_") ? 562 : label->contentSize().width) << text;
            EXPECT_LE(size.height, label->contentSize().height) << text;
            // Compares areas, so a text with more lines beats a wider one. A name not seen before
            // starts at 0.
            if (const float length = size.width * size.height; length > lengths[name]) {
                lengths[name] = length;
                longest[name.c_str()] = textValue(text);
            }
        }

    // All of them in one question, to be looked at.
    loadQuestions(longest);
    data.setCounter(data.getPlayerUUID(), "Credits", 123'456'789);
    GameApplication::transitionToSceneNamed("QoD");
    stage.run(2);
    stage.shot("trivia_welcome.png");
    answer({"button_b"});
    stage.run(3.5f);
    stage.shot("trivia_wrong.png");
    answer({"button_c", "button_a"});
    stage.run(3.5f);
    stage.shot("trivia_right.png");
    // The followup also holds a single space until it is written.
    EXPECT_TRUE(stage.runUntil([&] { return stage.text("label_followup") != " "; }, 10));
    stage.run(1);
    stage.shot("trivia_followup.png");
}
