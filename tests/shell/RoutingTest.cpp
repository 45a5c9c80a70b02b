#include <gmock/gmock.h>

#include "base/ConfigManager.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Driver.h"
#include "engine/Random.h"
#include "shell/GameApplication.h"
#include "shell/SceneFactories.h"
#include "support/Stage.h"
#include "support/TestLog.h"

using testing::Contains;
using testing::HasSubstr;

namespace {
constexpr const char* kConfiguration = R"({
    "triviaQoDSpecVersion": "4", "triviaTsmVersion": "1_2",
    "lobbies": {
        "second": {"lobbyTemplate": "lumevale_slots", "lobbyPath": "LobbyB", "popupTransitions": ["one", "two", "three"]},
        "first": {"lobbyTemplate": "vivizor_poker", "lobbyPath": "LobbyA"},
        "odd": {"lobbyTemplate": "unknown"}
    }})";

class RoutingTest : public testing::Test {
protected:
    RoutingTest()
    {
        auto& factories = SceneFactories::get();
        for (auto& [name, factory] : factories.slots)
            factory = recorder(name);
        for (auto& [name, factory] : factories.cards)
            factory = [record = recorder(name)](auto& game, auto& folder, auto& file, auto& cardCommon) {
                return record(game, folder, file, cardCommon ? "cards" : "");
            };
        for (auto& [name, factory] : factories.lobbies)
            factory = [record = recorder(name)](const lobbydata& lobby) { return record(lobby.lobbyPath, "", "", ""); };
        factories.questionOfTheDay = recorder("question");
        load(kConfiguration);
        Director::get().runScene(Scene::create());
    }

    void load(const std::string& configuration)
    {
        GameApplication::getConfigManager()->loadConfigString(configuration);
        GameApplication::configLoaded();
    }

    // Notes the template and what the factory was given, and makes a scene of that name.
    SceneFactories::GameFactory recorder(const std::string& name)
    {
        return [this, name](auto& game, auto& folder, auto& file, auto& extra) {
            m_made.push_back(name + "|" + game + "|" + folder + "|" + file + "|" + extra);
            auto scene = Scene::create();
            scene->setName(name);
            return scene;
        };
    }

    std::string sceneAfter(float seconds)
    {
        m_driver.run(seconds);
        return sceneOnStage()->name();
    }
    std::string takeMade()
    {
        std::string made;
        for (const auto& one : std::exchange(m_made, {}))
            made += one;
        return made;
    }
    static std::string message() { return textOnStage("label_message"); }

    Driver m_driver;
    std::vector<std::string> m_made;
};
}

TEST_F(RoutingTest, BuildsEachGameBehindTheTransitionScene)
{
    for (const std::string name : {"basic", "superSequences", "fire", "burst"}) {
        GameApplication::transitionToSlotNamed("Aurora", name, "Aurora_A", "SpecsAurora_1.json");
        EXPECT_EQ(sceneAfter(0.5f), "RTransitionScene");
        EXPECT_EQ(sceneAfter(0.2f), name);
        EXPECT_EQ(takeMade(), name + "|Aurora|Aurora_A|SpecsAurora_1.json|ConfigTriviaTsm_1_2.json");
    }
    load("{}");
    GameApplication::transitionToSlotNamed("Aurora", "basic", "Aurora_A", "SpecsAurora_1.json");
    EXPECT_EQ(sceneAfter(0.7f), "basic");
    EXPECT_EQ(takeMade(), "basic|Aurora|Aurora_A|SpecsAurora_1.json|");
    GameApplication::loadCardCommon("1");
    EXPECT_EQ(takeLog().size(), 2); // There is no such file.
    GameApplication::transitionToCardGameNamed("Jacks", "poker", "Jacks_A", "SpecsJacks_1.json");
    EXPECT_EQ(sceneAfter(0.7f), "poker");
    EXPECT_EQ(takeMade(), "poker|Jacks|Jacks_A|SpecsJacks_1.json|cards");
}

TEST_F(RoutingTest, EndsInTheFatalErrorSceneWithoutAGame)
{
    SceneFactories::get().slots["fire"] = [](auto&, auto&, auto&, auto&) { return nullptr; };
    for (const char* name : {"five", "Basic", "fire"}) {
        GameApplication::transitionToSlotNamed("Aurora", name, "", "");
        EXPECT_EQ(sceneAfter(1.3f), "FatalErrorScene") << name;
        EXPECT_EQ(message(), "showScheduledSlot: unable to load template for game: Aurora");
    }
    EXPECT_THAT(takeLog(), Contains("Error, unknown template Basic for game: Aurora"));
    GameApplication::transitionToCardGameNamed("Jacks", "two", "", "");
    EXPECT_EQ(sceneAfter(1.3f), "FatalErrorScene");
    EXPECT_EQ(message(), "showScheduledCardGame: unable to load template for game: Jacks");
    EXPECT_THAT(takeLog(), Contains("Error, unknown template two for game: Jacks"));
}

TEST_F(RoutingTest, EntersLobbiesInTheOrderOfTheConfiguration)
{
    const std::pair<int, const char*> cases[] = {{0, "lumevale_slots|LobbyB|||"}, {1, "vivizor_poker|LobbyA|||"},
        {-1, "lumevale_slots|LobbyB|||"}, {3, "lumevale_slots|LobbyB|||"}};
    for (const auto& [index, made] : cases) {
        GameApplication::transitionToLobbyIndex(index);
        m_driver.run(1.3f);
        EXPECT_EQ(takeMade(), made) << index;
    }
    SceneFactories::get().lobbies["vivizor_poker"] = [](const lobbydata&) { return nullptr; };
    for (const int index : {1, 2}) {
        GameApplication::transitionToLobbyIndex(index);
        EXPECT_EQ(sceneAfter(1.3f), "FatalErrorScene") << index;
        EXPECT_EQ(message(), "Unknown Lobby Template.");
    }
    load(R"({"lobbies": {"new": {"lobbyTemplate": "zivazar_slots", "lobbyPath": "New"}}})"); // A new day.
    GameApplication::transitionToLobbyIndex(0);
    m_driver.run(1.3f);
    EXPECT_EQ(takeMade(), "zivazar_slots|New|||");
    load("{}");
    EXPECT_EQ(GameApplication::getTransitionPopups(), "");
    GameApplication::transitionToLobbyIndex(0);
    EXPECT_EQ(sceneAfter(1.3f), "FatalErrorScene");
    EXPECT_THAT(takeLog(), Contains("Unknown Lobby Template: [vivizor_poker]"));
}

TEST_F(RoutingTest, ShowsScenesByName)
{
    GameApplication::transitionToSceneNamed("Lobby");
    EXPECT_EQ(sceneAfter(1), "");
    EXPECT_THAT(takeLog(), testing::ElementsAre("transitionToSceneNamed: Lobby, unknown scene"));
    GameApplication::transitionToSceneNamed("QoD");
    EXPECT_EQ(sceneAfter(0.1f), "question");
    EXPECT_EQ(takeMade(), "question|trivia|Trivia|SpecsTriviaQoD_4.json|");
    const std::pair<const char*, float> cases[]
        = {{"{}", 0.6f}, {R"({"onScreenTime": 2.5})", 2.5f}, {R"({"onScreenTime": 2})", 0}};
    for (const auto& [configuration, seconds] : cases) {
        GameApplication::getConfigManager()->loadConfigString(configuration);
        GameApplication::transitionToSceneNamed("Lockout");
        if (seconds > 0) {
            EXPECT_EQ(sceneAfter(seconds - 0.1f), "RTransitionScene") << configuration;
        }
        EXPECT_EQ(sceneAfter(0.2f), "LockoutScene") << configuration;
    }
}

TEST_F(RoutingTest, BuildsNothingBehindAnError)
{
    GameApplication::transitionToActiveLobby();
    EXPECT_EQ(sceneAfter(0.4f), "RTransitionScene");
    GameApplication::showOffline(); // The transition is on stage until it has faded out.
    EXPECT_EQ(sceneAfter(2), "OfflineScene");
}

TEST_F(RoutingTest, DrawsAPopupForTheTransition)
{
    std::string drawn;
    for (const float value : {0.0f, 0.34f, 0.99f}) {
        setRandomReal([value] { return value; });
        drawn += GameApplication::getTransitionPopups() + " ";
    }
    setRandomReal(nullptr);
    EXPECT_EQ(drawn, "one two three ");
}

TEST_F(RoutingTest, KeepsOneSceneForAllErrors)
{
    GameApplication::showFatalError("loading", 1, "Technical", "Unable to load.");
    EXPECT_EQ(sceneAfter(1), "FatalErrorScene");
    EXPECT_EQ(message(), "Unable to load.");
    const auto scene = Director::get().runningScene();
    GameApplication::showFatalError("loading", 2, "Technical 2", "");
    m_driver.run(1);
    EXPECT_EQ(Director::get().runningScene(), scene);
    EXPECT_EQ(message(), "Technical 2");
    GameApplication::showOffline();
    GameApplication::showFatalError(); // While that one still fades in.
    GameApplication::showFatalError("loading", 3, "Technical 3", "");
    EXPECT_EQ(sceneAfter(1), "FatalErrorScene");
    EXPECT_EQ(message(), "Technical 3");
    EXPECT_TRUE(m_driver.tap("button_reset"));
    EXPECT_EQ(sceneAfter(1), "WelcomeScene");
}

TEST_F(RoutingTest, RestartsOnANewDay)
{
    auto& application = *Application::instance();
    application.onWillEnterForeground(); // Was never in the background.
    EXPECT_EQ(sceneAfter(1), "");
    application.onEnteredBackground();
    EXPECT_FALSE(Director::get().isRunning());
    m_driver.clock()->advance(3600);
    application.onWillEnterForeground();
    EXPECT_EQ(sceneAfter(1), "");
    application.onEnteredBackground();
    m_driver.clock()->advance(12 * 3600);
    application.onWillEnterForeground();
    EXPECT_EQ(sceneAfter(1), "WelcomeScene");
    EXPECT_THAT(takeLog(LogLevel::Info), Contains(HasSubstr("New Day: Application will restart: 20461")));
    const auto scene = Director::get().runningScene();
    GameApplication::showWelcome();
    EXPECT_EQ(Director::get().runningScene(), scene);
}
