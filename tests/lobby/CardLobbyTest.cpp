#include "engine/Log.h"
#include "lobby/LobbyCardVivizorScene.h"
#include "lobby/LobbyTest.h"
#include "shell/SceneFactories.h"

class CardLobbyTest : public LobbyTest { };

TEST_F(CardLobbyTest, StartsAGameOnceItsRulesHaveArrived)
{
    data.addPurchase();
    std::string launched;
    for (auto& [name, factory] : SceneFactories::get().cards)
        factory = [&](auto& game, auto&, auto& specs, auto&) {
            launched = game + " " + specs;
            return Scene::create();
        };
    const std::string configuration = R"({"sceneFile": "LobbyPoker.csb", "cardgames": {"JacksOrBetter":
        {"specsVersion": "7", "sceneSpecs": "Rules_", "sceneTemplate": "poker", "sceneFolder": "CardCommon"}}})";
    const auto tapGame = [&] {
        stage.tap("button_JacksOrBetter");
        stage.run(5);
        return launched;
    };
    PlatformLink::downloadFile("lumevale", "CoralDrift", "missing.zip"); // A slot's; this lobby doesn't wait for it.
    arrive<LobbyCardVivizorScene>(lobby("LobbyPoker", configuration));
    EXPECT_EQ(tapGame(), "") << "the rules can't be had";
    EXPECT_EQ(PlatformLink::getLocalStringForKey("CardGame_JacksOrBetter"), "");

    PlatformLink::saveLocalStringForKey("7", "CardGame_JacksOrBetter");
    arrive<LobbyCardVivizorScene>(lobby("LobbyPoker", configuration));
    EXPECT_EQ(tapGame(), "JacksOrBetter Rules_7.json");
}

TEST_F(CardLobbyTest, FetchesRulesOfAnotherVersion)
{
    data.addPurchase();
    const lobbydata record = lobby("LobbyPoker");
    const std::string wanted
        = ConfigManager("ConfigLobbyPoker_" + record.lobbySpecVersion + ".json", "Config", "lumevale")
              .getString("cardgames.JacksOrBetter.specsVersion");
    PlatformLink::saveLocalStringForKey("old", "CardGame_JacksOrBetter");
    arrive<LobbyCardVivizorScene>(record);
    EXPECT_TRUE(stage.runUntil([&] { return PlatformLink::getLocalStringForKey("CardGame_JacksOrBetter") == wanted; }));
}
