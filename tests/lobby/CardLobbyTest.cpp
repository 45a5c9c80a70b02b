/*
 * Visits the poker lobby with card factories that only note a launch, so no real game has to be
 * built. One test checks that the cards fit two screen shapes and that a swipe starts nothing. The
 * others follow the rules of a game: the lobby compares the stored version and the file on the
 * device with its configuration, and a game starts when both are there.
 */
#include "engine/View.h"
#include "lobby/LobbyCardVivizorScene.h"
#include "lobby/LobbyTest.h"
#include "shell/SceneFactories.h"
#include "support/TestLog.h"

class CardLobbyTest : public LobbyTest {
protected:
    // The View is shared by all tests, so the size that a test sets is put back even if it fails.
    ~CardLobbyTest() override { View::get().setScreenSize({1920, 1080}); }
};

TEST_F(CardLobbyTest, ShowsEveryGameOnATabletAndStartsNoneThatASwipeBeginsOn)
{
    data.addPurchase();
    bool isLaunched = false;
    for (auto& [name, factory] : SceneFactories::get().cards)
        factory = [&](auto&, auto&, auto&, auto&) {
            isLaunched = true;
            return Scene::create();
        };
    for (const Size screen : {Size {1440, 1080}, Size {1920, 1080}}) {
        View::get().setScreenSize(screen);
        arrive<LobbyCardVivizorScene>(lobby("LobbyPoker"));
        stage.run(1);
        // The visible part need not begin at zero, so both edges are measured from its origin.
        const float left = View::get().visibleOrigin().x;
        for (const char* game : {"JacksOrBetter", "BonusPoker", "DoubleBonus", "DeucesWild", "BonusDeuces"}) {
            Node* const card = stage.reachable(std::string("button_") + game);
            ASSERT_TRUE(card) << game;
            EXPECT_GE(card->toWorld({0, 0}).x, left) << game;
            const Vec2 end = card->toWorld({card->contentSize().width, card->contentSize().height / 2});
            EXPECT_LE(end.x, left + View::get().visibleSize().width) << game;
            // Starts 100 and ends 60 left of the card's right edge. The finger thus goes down and
            // up on the same card, and only the 40 it moves tell a swipe from a tap.
            stage.drag(end - Vec2 {100, 0}, end - Vec2 {60, 0});
            stage.run(2); // The cards come back.
        }
        EXPECT_FALSE(isLaunched);
    }
}

TEST_F(CardLobbyTest, StartsAGameOnceItsRulesHaveArrived)
{
    data.addPurchase();
    std::string launched;
    for (auto& [name, factory] : SceneFactories::get().cards)
        factory = [&](auto& game, auto&, auto& specs, auto&) {
            launched = game + " " + specs;
            return Scene::create();
        };
    // The prefix "Rules_" and the version "7" make Rules_7.json, the name of the file written
    // below and of the one that the factory gets.
    const std::string configuration = R"({"sceneFile": "LobbyPoker.csb", "cardgames": {"JacksOrBetter":
        {"specsVersion": "7", "sceneSpecs": "Rules_", "sceneTemplate": "poker", "sceneFolder": "CardCommon"}}})";
    // Returns whatever was launched last, so an empty text means that no game has started yet.
    const auto tapGame = [&] {
        stage.tap("button_JacksOrBetter");
        stage.run(5);
        return launched;
    };
    PlatformLink::downloadFile("lumevale", "CoralDrift", "missing.zip"); // A slot's; this lobby doesn't wait for it.
    arrive<LobbyCardVivizorScene>(lobby("LobbyPoker", configuration));
    EXPECT_EQ(tapGame(), "") << "the rules can't be had";
    // A failed download must not leave a version behind, or the rules would count as present.
    EXPECT_EQ(PlatformLink::getLocalStringForKey("CardGame_JacksOrBetter"), "");

    // The version is recorded but the file isn't there, so the record alone must not start the
    // game.
    PlatformLink::saveLocalStringForKey("7", "CardGame_JacksOrBetter");
    arrive<LobbyCardVivizorScene>(lobby("LobbyPoker", configuration));
    EXPECT_EQ(tapGame(), "") << "they were there, but are lost";

    const std::string folder = PlatformLink::getFilesPath() + "/lumevale/Specs";
    std::filesystem::create_directories(folder);
    std::ofstream(folder + "/Rules_7.json") << "{}";
    PlatformLink::saveLocalStringForKey("7", "CardGame_JacksOrBetter");
    arrive<LobbyCardVivizorScene>(lobby("LobbyPoker", configuration));
    EXPECT_EQ(tapGame(), "JacksOrBetter Rules_7.json");
    EXPECT_EQ(PlatformLink::getLocalStringForKey("CardGame_JacksOrBetter"), "7");
    EXPECT_FALSE(takeLog().empty());

    // From here on no game can be set up, although its rules are present. The lobby has to forget
    // the version, so that the rules are fetched anew.
    for (auto& [name, factory] : SceneFactories::get().cards)
        factory = [](auto&, auto&, auto&, auto&) { return nullptr; };
    arrive<LobbyCardVivizorScene>(lobby("LobbyPoker", configuration));
    // The result is of no use here: it still holds the launch from before.
    tapGame();
    EXPECT_EQ(PlatformLink::getLocalStringForKey("CardGame_JacksOrBetter"), "") << "it can't be set up";
}

TEST_F(CardLobbyTest, FetchesRulesOfAnotherVersion)
{
    data.addPurchase();
    const lobbydata record = lobby("LobbyPoker");
    // Read from the lobby's own configuration, so the test keeps working when the content moves to
    // another version.
    const std::string wanted
        = ConfigManager("ConfigLobbyPoker_" + record.lobbySpecVersion + ".json", "Config", "lumevale")
              .getString("cardgames.JacksOrBetter.specsVersion");
    PlatformLink::saveLocalStringForKey("old", "CardGame_JacksOrBetter");
    arrive<LobbyCardVivizorScene>(record);
    // No card is tapped: the lobby replaces rules of another version on arrival.
    EXPECT_TRUE(stage.runUntil([&] { return PlatformLink::getLocalStringForKey("CardGame_JacksOrBetter") == wanted; }));
}
