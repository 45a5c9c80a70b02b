#include "base/ConfigManager.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/View.h"
#include "shell/FatalErrorScene.h"
#include "shell/GameApplication.h"
#include "shell/LockoutScene.h"
#include "shell/OfflineScene.h"
#include "shell/RTransitionScene.h"
#include "shell/SceneFactories.h"
#include "start/WelcomeScene.h"

namespace {
constexpr float kFadeSeconds = 0.5f;
constexpr float kTransitionSeconds = 0.6f;

// The factory's scene, or null for a template without one.
template <class Factories, class Scheduled, class Shared>
std::shared_ptr<Scene> build(
    const Factories& factories, const Scheduled& scheduled, const std::string& game, const Shared& shared)
{
    const auto found = factories.find(scheduled.sceneTemplate);
    if (found != factories.end())
        return found->second(scheduled.game, scheduled.sceneFolder, scheduled.specsFile, shared);
    log(LogLevel::Error, "", "Error, unknown template %s for game: %s", scheduled.sceneTemplate.c_str(), game.c_str());
    return nullptr;
}

// Shows a system scene: the first scene of all at once, later ones through the fade.
void show(const std::shared_ptr<Scene>& scene)
{
    if (Director::get().runningScene())
        GameApplication::transitionToScene(scene);
    else
        Director::get().runScene(scene);
}

// During a fade that is the transition: a system scene asked for meanwhile is built anew.
std::string runningSceneName()
{
    const auto scene = Director::get().runningScene();
    return scene ? scene->name() : "";
}
}

void GameApplication::showWelcome()
{
    if (const auto scene = std::dynamic_pointer_cast<WelcomeScene>(Director::get().shownScene()))
        return scene->refreshMenu(); // Also while it fades in: its sign-in may have begun.
    show(WelcomeScene::create());
}

void GameApplication::showFatalError(
    const std::string& where, int line, const std::string& message, const std::string& detail)
{
    const bool isShown = runningSceneName() == "FatalErrorScene";
    const auto scene = isShown ? std::static_pointer_cast<FatalErrorScene>(Director::get().runningScene())
                               : FatalErrorScene::create();
    if (!scene)
        return criticalError(message);
    if (!isShown)
        show(scene);
    scene->setMessage(message, detail, where, line);
}

void GameApplication::showOffline()
{
    if (runningSceneName() != "OfflineScene")
        show(OfflineScene::create());
}

void GameApplication::showLockout()
{
    purgeEngineCaches();
    transitionToScene(LockoutScene::create());
}

void GameApplication::transitionToScene(const std::shared_ptr<Scene>& scene)
{
    if (!scene)
        return;
    log("\n^^^^^^^^^^^^^^ TransitionToScene: %s\n", scene->name().c_str());
    Director::get().replaceScene(scene, kFadeSeconds);
}

// When another scene replaces the transition first, nothing is built: not even while it still fades out.
void GameApplication::transitionAfter(float seconds, void (*build)())
{
    const auto transition = RTransitionScene::create();
    transitionToScene(transition);
    const auto buildIfShown = [build, scene = transition.get()] {
        if (Director::get().shownScene().get() == scene)
            build();
    };
    transition->callAfter(seconds, buildIfShown);
}

void GameApplication::transitionToSceneNamed(const std::string& name)
{
    log("\n^^^^^^^^^^^^^^ TransitionToSceneNamed: %s\n", name.c_str());
    if (name == "QoD")
        return showTriviaQoD();
    if (name != "ActiveLobby" && name != "Lockout") {
        log(LogLevel::Error, "", "transitionToSceneNamed: %s, unknown scene", name.c_str());
        return;
    }
    const ConfigManager& config = *getConfigManager();
    const float seconds
        = config.hasTarget("onScreenTime") ? static_cast<float>(config.getDouble("onScreenTime")) : kTransitionSeconds;
    transitionAfter(seconds, name == "Lockout" ? showLockout : showActiveLobby);
}

void GameApplication::transitionToSlotNamed(const std::string& game, const std::string& sceneTemplate,
    const std::string& sceneFolder, const std::string& specsFile, std::function<void()> onUnusable)
{
    self().m_scheduled = {game, sceneTemplate, sceneFolder, specsFile, std::move(onUnusable)};
    transitionAfter(kTransitionSeconds, showScheduledSlot);
}

void GameApplication::transitionToCardGameNamed(const std::string& game, const std::string& sceneTemplate,
    const std::string& sceneFolder, const std::string& specsFile, std::function<void()> onUnusable)
{
    self().m_scheduled = {game, sceneTemplate, sceneFolder, specsFile, std::move(onUnusable)};
    transitionAfter(kTransitionSeconds, showScheduledCardGame);
}

void GameApplication::transitionToActiveLobby() { transitionAfter(kTransitionSeconds, showActiveLobby); }

void GameApplication::transitionToLobbyIndex(int index)
{
    const bool isThere = index >= 0 && static_cast<size_t>(index) < self().m_lobbies.size();
    self().m_activeLobby = isThere ? static_cast<size_t>(index) : 0;
    transitionToActiveLobby();
}

void GameApplication::showActiveLobby()
{
    const GameApplication& application = self();
    const lobbydata lobby = application.m_activeLobby < application.m_lobbies.size()
        ? application.m_lobbies[application.m_activeLobby]
        : lobbydata {};
    Files::setSearchPaths({}); // The lobby adds its own folders.
    const auto& factories = SceneFactories::get().lobbies;
    const auto found = factories.find(lobby.lobbyTemplate);
    if (const auto scene = found == factories.end() ? nullptr : found->second(lobby))
        return transitionToScene(scene);
    log(LogLevel::Error, "", "Unknown Lobby Template: [%s]", lobby.lobbyTemplate.c_str());
    showFatalError("showActiveLobby", 457, "Unknown Lobby Template.", "");
}

void GameApplication::showTriviaQoD()
{
    log("showTriviaQoD()");
    const std::string file = "SpecsTriviaQoD_" + getConfigManager()->getString("triviaQoDSpecVersion") + ".json";
    transitionToScene(SceneFactories::get().questionOfTheDay("trivia", "Trivia", file, ""));
}

std::shared_ptr<Scene> GameApplication::getTemplateForSlot(const std::string& game)
{
    const std::string version = getConfigManager()->getString("triviaTsmVersion");
    const std::string tsmFile = version.empty() ? "" : "ConfigTriviaTsm_" + version + ".json";
    return build(SceneFactories::get().slots, self().m_scheduled, game, tsmFile);
}

std::shared_ptr<Scene> GameApplication::getTemplateForCardGame(const std::string& game)
{
    return build(SceneFactories::get().cards, self().m_scheduled, game, self().m_cardCommon);
}

void GameApplication::showScheduled(const std::shared_ptr<Scene>& scene, const std::string& where, int line)
{
    if (scene)
        return transitionToScene(scene);
    const std::string message = where + ": unable to load template for game: " + self().m_scheduled.game;
    log("%s", message.c_str());
    if (const auto& onUnusable = self().m_scheduled.onUnusable)
        onUnusable();
    showFatalError(where, line, message, "");
}

void GameApplication::showScheduledSlot()
{
    purgeEngineCaches();
    showScheduled(getTemplateForSlot(self().m_scheduled.game), "showScheduledSlot", 567);
}

void GameApplication::showScheduledCardGame()
{
    log("showScheduledCardGame");
    purgeEngineCaches();
    showScheduled(getTemplateForCardGame(self().m_scheduled.game), "showScheduledCardGame", 598);
}

bool GameApplication::isWide()
{
    const Size visible = View::get().visibleSize();
    return static_cast<double>(visible.width / visible.height) > 83.0 / 60;
}
