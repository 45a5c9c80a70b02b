#include "lobby/LobbyCardScene.h"

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "engine/View.h"
#include "platform/PlatformLink.h"
#include "player/GameCredits.h"
#include "shell/GameApplication.h"
#include "start/ContentDownload.h"
#include "widgets/NodeHelpers.h"

namespace {
enum Tag { VIPTag = 10002, OtherLobbyTag = 10012, FirstGameTag = 10013, LastGameTag = 10033 };
constexpr int kSlotLobby = 0;
constexpr float kVIPInset = 100;

std::string versionKey(const std::string& game) { return "CardGame_" + game; }
}

bool LobbyCardScene::setupSceneRootNode(const std::shared_ptr<Node>& root)
{
    m_gameIds = getLobbyConfig()->getKeys("cardgames");
    if (!loadButtons(root))
        return false;
    m_nextLobbyButton = getButton(OtherLobbyTag);
    if (m_nextLobbyButton)
        m_nextLobbyButton->setX(View::get().visibleOrigin().x);
    m_vipCardHolder = deepGetChildByName(root, "card_node");
    updateVIP(kVIPInset);
    return true;
}

bool LobbyCardScene::loadButtons(const std::shared_ptr<Node>& root)
{
    if (!LobbyBaseScene::loadButtons(root))
        return false;
    int tag = FirstGameTag;
    for (const std::string& game : m_gameIds) {
        log("Lobby loading card game: %s", game.c_str());
        configureButton(root, "button_" + game, tag++);
    }
    configureButton(root, "button_lobby_next", OtherLobbyTag);
    return true;
}

void LobbyCardScene::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended)
        return;
    const int tag = sender.tag();
    if (tag == VIPTag)
        return openVIP();
    if (tag == OtherLobbyTag)
        return openOtherLobby(kSlotLobby);
    if (m_isLaunching)
        return;
    const size_t place = static_cast<size_t>(tag - FirstGameTag);
    if (tag < FirstGameTag || tag > LastGameTag || place >= m_gameIds.size())
        return LobbyBaseScene::buttonListener(sender, event);
    launchCardGame(m_gameIds[place]);
}

void LobbyCardScene::launchCardGame(const std::string& id)
{
    const std::string version = PlatformLink::getLocalStringForKey(versionKey(id));
    if (version.empty())
        return; // Its rules are still on their way.
    log("Lobby launching card game: %s", id.c_str());
    m_isLaunching = true;
    const std::string key = "cardgames." + id;
    const ConfigManager& config = *getLobbyConfig();
    markCreditsAtStart();
    GameApplication::transitionToCardGameNamed(id, config.getString(key + ".sceneTemplate"),
        config.getString(key + ".sceneFolder"), config.getString(key + ".sceneSpecs") + version + ".json",
        [id] { PlatformLink::saveLocalStringForKey("", versionKey(id)); });
}

void LobbyCardScene::updateSpecs()
{
    log("Lobby checking %d card game config files.", static_cast<int>(m_gameIds.size()));
    for (const std::string& game : m_gameIds) {
        const std::string key = "cardgames." + game;
        const std::string configured = getLobbyConfig()->getString(key + ".specsVersion");
        const std::string file = getLobbyConfig()->getString(key + ".sceneSpecs") + configured + ".json";
        std::string held = PlatformLink::getLocalStringForKey(versionKey(game));
        if (!held.empty() && held == configured && !isOnDevice({.folder = "Specs", .name = file})) {
            held.clear();
            PlatformLink::saveLocalStringForKey(held, versionKey(game)); // No game starts without its rules.
        }
        if (configured == held)
            continue;
        log("=-=-=-=-=-= Card Game (%s) version %s out of date, downloading version %s", game.c_str(), held.c_str(),
            configured.c_str());
        m_downloads.push_back({game, configured, PlatformLink::downloadFile(kBrand, "Specs", file)});
    }
}

// Only what has arrived is recorded: the rest is fetched with the next visit.
bool LobbyCardScene::state_special_processing(bool entered)
{
    if (entered) {
        updateSpecs();
        return true;
    }
    std::erase_if(m_downloads, [](const SpecDownload& each) {
        if (PlatformLink::downloadFailed(each.download)) {
            log(LogLevel::Warning, "", "card lobby: no rules for %s", each.game.c_str());
            return true;
        }
        if (!PlatformLink::downloadIsComplete(each.download))
            return false;
        PlatformLink::saveLocalStringForKey(each.version, versionKey(each.game));
        return true;
    });
    if (!m_downloads.empty())
        return true;
    log("Card Lobby finished special processing.");
    return false;
}
