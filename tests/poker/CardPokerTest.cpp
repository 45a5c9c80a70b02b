#include <algorithm>

#include <gmock/gmock.h>

#include "base/NumberFormat.h"
#include "engine/Director.h"
#include "engine/Text.h"
#include "hud/PopupTest.h"
#include "poker/CardPokerScene.h"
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
constexpr int64_t kBet = 100; // The lowest of that game.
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

    // The game as downloaded, or with one text in its specification replaced.
    std::shared_ptr<CardPokerScene> make(const std::string& text = "", const std::string& by = "") const
    {
        const ConfigManager& master = *GameApplication::getConfigManager();
        const ConfigManager lobby(
            "ConfigLobbyPoker_" + master.getString("lobbies.poker.lobbySpecVersion") + ".json", "Config", "lumevale");
        const std::string version = lobby.getString(std::string("cardgames.") + kGame + ".specsVersion");
        std::string specification = PlatformLink::readFileAtPathInBucket(
            "lumevale", "Specs", std::string("Specs") + kGame + "_" + version + ".json");
        const size_t place = specification.find(text);
        EXPECT_NE(place, std::string::npos) << text;
        writeConfig("../Specs/Test.json", specification.replace(place, text.size(), by));
        return CardPokerScene::createc(kGame, "CardCommon", "Test.json",
            std::make_shared<ConfigManager>(
                "ConfigCards_" + master.getString("cardSpecVersion") + ".json", "Config", "lumevale"));
    }

    void sitDown()
    {
        const auto scene = make();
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
                Contains(HasSubstr("analyticsPlayPoker(JacksOrBetter, " + std::to_string(wager) + ", 100, "
                    + std::to_string(win) + ", " + std::to_string(hands) + ", " + std::to_string(before) + ",")));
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
        {R"("minTotalWager": 0)", R"("minTotalWager": 101)", "no pay table for the lowest wager"},
    };
    for (const auto& [text, by, complaint] : cases) {
        EXPECT_FALSE(make(text, by)) << by;
        EXPECT_THAT(takeLog(), ElementsAre(HasSubstr(complaint)));
    }
}
