#include <cstring>

#include <gmock/gmock.h>

#include "base/NumberFormat.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Text.h"
#include "poker/CardPokerScene.h"
#include "popups/PopupTest.h"
#include "shell/GameApplication.h"
#include "support/Managed.h"
#include "support/TestLog.h"
#include "widgets/NodeHelpers.h"

using testing::Contains;
using testing::ElementsAre;
using testing::Field;
using testing::HasSubstr;

namespace {
constexpr const char* kGame = "JacksOrBetter";
constexpr int64_t kBet = 1000; // The lowest of that game.
constexpr Vec2 kFirstCard {618, 481};
constexpr float kCardStep = 171;

Vec2 cardAt(int index) { return kFirstCard + Vec2 {kCardStep * static_cast<float>(index), 0}; }
}

// A player at the table of the content's first card game.
class CardPokerTest : public PopupTest {
protected:
    CardPokerTest()
    {
        data.addCredits(1'000'000, 0, 0, 0, "test", true);
        data.setSpinStyle(2);
        data.setProfileReady(true);
        data.setPlayerReady(true);
    }

    static std::shared_ptr<ConfigManager> load(const std::string& file, const char* versionKey)
    {
        const std::string version = GameApplication::getConfigManager()->getString(versionKey);
        return std::make_shared<ConfigManager>(file + "_" + version + ".json", "Config", "lumevale");
    }
    static std::shared_ptr<CardPokerScene> make(const std::string& game, const std::string& specification)
    {
        return CardPokerScene::createc(game, "CardCommon", specification, load("ConfigCards", "cardSpecVersion"));
    }
    std::string specificationOf(const std::string& game) const
    {
        const std::string key = "cardgames." + game;
        return lobby->getString(key + ".sceneSpecs") + lobby->getString(key + ".specsVersion") + ".json";
    }

    void sitDown()
    {
        const auto scene = make(kGame, specificationOf(kGame));
        ASSERT_TRUE(scene);
        Director::get().runScene(scene);
        stage.run(0.1f);
    }

    static bool isOpen(const std::string& button)
    {
        const auto found = deepGetChildByName<Widget>(sceneOnStage(), button);
        return found && found->isShown() && found->isEnabled();
    }
    void waitFor(const std::string& button)
    {
        EXPECT_TRUE(stage.runUntil([&] { return isOpen(button); })) << button;
    }
    void deal()
    {
        stage.tap("button_deal");
        waitFor("button_draw");
    }

    static std::string heldCards()
    {
        std::string held;
        for (int card = 0; card < 5; ++card)
            held += deepGetChildByName(sceneOnStage(), "held_" + std::to_string(card))->isVisible() ? 'x' : '-';
        return held;
    }
    static int64_t shownWins() // The sum of all pay bars.
    {
        int64_t sum = 0;
        for (const auto& bar : deepSearch(sceneOnStage(), "payBar")) {
            std::string amount = deepGetChildByName<Text>(bar, "label_pay")->text();
            std::erase(amount, ',');
            sum += std::stoll(amount);
        }
        return sum;
    }

    const std::shared_ptr<ConfigManager> lobby = load("ConfigLobbyPoker", "lobbies.poker.lobbySpecVersion");
};

TEST_F(CardPokerTest, PaysWhatTheHandsHaveWon)
{
    sitDown();
    data.setPWinLeaderboardMinimum(1);
    for (const int hands : {1, 10}) {
        for (int presses = 0; hands == 10 && presses < 3; ++presses)
            stage.tap("button_hands_up");
        stage.run(0.7f);
        EXPECT_EQ(stage.text("label_hands"), std::to_string(hands));
        const int64_t wager = hands * kBet;
        bool hasWon = false, hasLost = false;
        for (int play = 0; play < 40 && !(hasWon && (hasLost || hands == 10)); ++play) {
            const int64_t before = data.getCredits(), experience = data.getXP();
            deal();
            EXPECT_EQ(data.getCredits(), before - wager);
            EXPECT_EQ(data.getXP(), experience + wager * 2 / 5);
            stage.tap(cardAt(play % 5));
            Managed::calls();
            stage.tap("button_draw");
            waitFor("button_deal");
            const int64_t win = shownWins();
            EXPECT_EQ(data.getCredits(), before - wager + win);
            EXPECT_EQ(stage.text("label_win"), win > 0 ? commaString(win, false) : "");
            EXPECT_THAT(Managed::calls(),
                Contains(HasSubstr("analyticsPlayPoker(JacksOrBetter, " + std::to_string(wager) + ", "
                    + std::to_string(kBet) + ", " + std::to_string(win) + ", " + std::to_string(hands) + ", "
                    + std::to_string(before) + ",")));
            (win > 0 ? hasWon : hasLost) = true;
            for (const std::string& offer : win > 0 ? std::vector {"WinAmount\":\"" + std::to_string(win),
                                                "WinMultiple\":\"" + std::to_string(100 * win / wager)}
                                                    : std::vector<std::string> {})
                EXPECT_THAT(LocalCloud::current()->calls(),
                    Contains(Field(&LocalCloud::Call::request, HasSubstr(offer + '"'))));
        }
        EXPECT_TRUE(hasWon);
    }
    EXPECT_EQ(counter("Credits"), std::to_string(data.getCredits()));
}

TEST_F(CardPokerTest, HoldsEachCardOnceForEachFinger)
{
    sitDown();
    stage.touchDown(cardAt(1)); // Before there is anything to hold.
    stage.tap("button_deal");
    waitFor("button_draw");
    stage.touchMove(cardAt(2));
    stage.run(0.1f);
    stage.touchUp(cardAt(2));
    EXPECT_EQ(heldCards(), "-----");

    stage.touchDown(cardAt(0) + Vec2 {0, 200}, 1); // Above the cards.
    for (const int card : {0, 1, 2, 1, 0}) {
        stage.touchMove(cardAt(card), 1);
        stage.step();
    }
    EXPECT_EQ(heldCards(), "xxx--");
    stage.touchDown(cardAt(4), 2);
    stage.step();
    stage.touchMove(cardAt(0) + Vec2 {5, 0}, 1);
    stage.step();
    EXPECT_EQ(heldCards(), "xxx-x") << "the second finger must not let go what the first one holds";
    stage.touchUp(cardAt(0), 1);
    stage.touchUp(cardAt(4), 2);
    stage.tap(cardAt(1));
    stage.step();
    EXPECT_EQ(heldCards(), "x-x-x");
}

TEST_F(CardPokerTest, SettlesAPlayThatEndsWithItsScene)
{
    sitDown();
    const int64_t before = data.getCredits();
    deal();
    Director::get().runScene(Scene::create()); // As a new day does.
    stage.run(0.1f);
    EXPECT_EQ(data.getCredits(), before) << "nothing was drawn yet";

    int64_t won = 0;
    for (int play = 0; play < 40 && won == 0; ++play) {
        sitDown();
        deal();
        stage.tap("button_draw");
        const int64_t spent = data.getCredits();
        const auto scene = std::static_pointer_cast<CardPokerScene>(sceneOnStage());
        stage.run(0.1f);
        scene->returnToLobby();
        won = data.getCredits() - spent;
        scene->returnToLobby();
        EXPECT_EQ(data.getCredits(), spent + won) << "paid once";
        Director::get().runScene(Scene::create());
    }
    EXPECT_GT(won, 0);
}

// The cloud refuses everything, and the app ends or another player signs in.
TEST_F(CardPokerTest, LosesNothingBetweenDealAndPayout)
{
    for (const bool isDrawn : {false, true})
        for (const char* next : {"player-1", "player-2"}) {
            SCOPED_TRACE(std::string(isDrawn ? "drawn, then " : "dealt, then ") + next);
            stage.settle();
            LocalCloud::current()->fail("Invoke", "saveBellData", "cut");
            const int64_t before = data.getCredits();
            sitDown();
            deal();
            for (int play = 0; play < 40 && isDrawn; ++play) {
                stage.tap("button_draw");
                stage.run(0.1f);
                if (data.getOwedCredits() > 0)
                    break;
                waitFor("button_deal");
                deal();
            }
            const int64_t his = data.getCredits() + data.getOwedCredits();
            EXPECT_GT(data.getOwedCredits(), 0);
            EXPECT_TRUE(isDrawn || his == before);
            if (!data.isCurrentPlayer(next)) {
                signIn(next);
                Director::get().runScene(Scene::create());
                stage.run(0.1f);
                EXPECT_EQ(data.getCredits(), 0) << "it isn't hers";
            }
            startAnew();
            EXPECT_EQ(data.getCredits(), his);
            takeLog();
        }
}

TEST_F(CardPokerTest, OpensEveryGameOfTheLobby)
{
    for (const std::string& game : lobby->getKeys("cardgames")) {
        const auto scene = make(game, specificationOf(game));
        ASSERT_TRUE(scene) << game;
        const auto specification = scene->getGameConfig();
        for (const std::string& table : specification->getKeys("paytables")) {
            const double percent = specification->getDouble("paytables." + table + ".percent");
            EXPECT_TRUE(percent > 90 && percent < 100) << game << " " << table;
            for (const std::string& pay : specification->getKeys("paytables." + table)) {
                if (pay == "percent" || pay == "minTotalWager")
                    continue;
                EXPECT_TRUE(Files::exists(specification->getString("payBars." + pay))) << game << " " << pay;
            }
        }
        for (const char* picture : {"node_title", "node_pt_left", "node_pt_right"})
            EXPECT_EQ(deepGetChildByName(scene, picture)->childCount(), 1) << game << " " << picture;
    }
}

TEST_F(CardPokerTest, RefusesAGameThatNobodyCouldWin)
{
    const struct {
        const char* text;
        const char* by;
        const char* complaint;
    } cases[] = {
        {R"("wagers")", R"("bets")", "no wager to play for"},
        {R"("wagers": [)", R"("wagers": [0, )", "no wager to play for"},
        {R"("cardDeck": "deck")", R"("cardDeck": "")", "no deck"},
        {R"("minTotalWager": 0)", R"("minTotalWager": 1001)", "no pay table for the lowest wager"},
    };
    const std::string specification = PlatformLink::readFileAtPathInBucket("lumevale", "Specs", specificationOf(kGame));
    for (const auto& [text, by, complaint] : cases) {
        const size_t place = specification.find(text);
        ASSERT_NE(place, std::string::npos) << text;
        writeConfig("../Specs/Test.json", std::string(specification).replace(place, std::strlen(text), by));
        EXPECT_FALSE(make(kGame, "Test.json")) << by;
        EXPECT_THAT(takeLog(), ElementsAre(HasSubstr(complaint)));
    }
}
