#include "hud/HUDManager.h"

#include <utility>

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/View.h"
#include "hud/HUDTabID.h"
#include "hud/WhenShown.h"
#include "lobby/CarouselManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "player/PlayerManager.h"
#include "shell/GameApplication.h"
#include "shell/LayeredScene.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kCyclingTier = 7; // Its rack changes colour all the time.
constexpr float kQueuePollSeconds = 0.1f;

std::unique_ptr<HUDManager>& instance()
{
    static std::unique_ptr<HUDManager> current;
    return current;
}
}

HUDManager::HUDManager()
    : m_config(std::make_shared<ConfigManager>())
{
}

HUDManager::~HUDManager()
{
    if (m_root)
        m_root->removeFromParent();
}

HUDManager* HUDManager::getInstance()
{
    if (!instance())
        instance().reset(new HUDManager);
    return instance().get();
}

void HUDManager::deleteInstance()
{
    const auto old = std::exchange(instance(), nullptr);
    if (!old)
        return;
    for (const QueueData& popup : old->m_popups) // Nobody reports the end of a video twice.
        if (popup.id == HUDTabVideoReward)
            getInstance()->m_popups.push_back(popup);
}

bool HUDManager::attachTo(const std::shared_ptr<LayeredScene>& scene, bool isLobby)
{
    if (!loadHUD())
        return false;
    detachHUD();
    m_root->setPosition({0, 0});
    scene->getUILayer()->addChild(m_root);
    hudAttached(scene, isLobby);
    return true;
}

bool HUDManager::loadHUD()
{
    if (m_isLoaded)
        return true;
    if (!loadSpecs())
        return false;
    const auto root = loadLayout(addAssetFolder("HUD") + "/HUD.csb");
    if (!root) {
        GameApplication::criticalError("Unable to load HUD");
        PlatformLink::setVersionForFile("", "hudVersion"); // The next start fetches it again.
        return false;
    }
    m_root = root;
    m_bar = deepGetChildByName(m_root, "hud_node");
    updateHUDRack();
    if (!loadMeters(m_root) || !loadTabs(m_root) || !loadUser())
        return false;
    arrangeHUD();
    m_root->runAction(Action::repeatForever(
        Action::sequence({Action::delay(kQueuePollSeconds), Action::call([this] { serveQueue(); })})));
    m_isLoaded = true;
    updatePBells();
    return true;
}

bool HUDManager::loadSpecs()
{
    const std::string version = GameApplication::getConfigManager()->getString("hudSpecVersion");
    m_config = std::make_shared<ConfigManager>("ConfigHUD_" + version + ".json", "Config", kBrand);
    m_usesCarousel = m_config->getInt("useCarousel") == 1;
    m_achievementNode = m_config->getString("achievementNode");
    m_slotBadges = m_config->getStringArray("slotBadges");
    m_slotNames = m_config->getStringArray("slotNames");
    log("Loading HUD version: %s", version.c_str());
    return true;
}

bool HUDManager::loadUser()
{
    const std::string player = DataManager::getInstance()->getPlayerID();
    const std::string socialID = DataManager::getInstance()->getFBUserID();
    PlayerManager& players = *PlayerManager::getInstance();
    players.addPlayer(player);
    players.setLocalPlayer(player);
    if (!socialID.empty())
        players.setPlayerFBID(player, socialID);
    return true;
}

void HUDManager::arrangeCarousel()
{
    const Vec2 origin = View::get().visibleOrigin();
    const Size visible = View::get().visibleSize();
    const auto place = [&](const char* name, const char* side, float x) {
        const auto anchor = m_root ? m_root->getChildByName(name) : nullptr;
        if (!anchor)
            return log(LogLevel::Warning, "", "Error: unable to find %s Carousel in HUD.", side);
        anchor->setPosition({x, visible.height / 2});
        anchor->setVisible(m_usesCarousel);
    };
    place("carousel_left", "left", origin.x);
    place("carousel_right", "right", origin.x + visible.width);
}

void HUDManager::addHUDSearchPath() { addAssetFolder("HUD"); }

void HUDManager::detachHUD()
{
    if (!m_root)
        return;
    hideEligibleTsM();
    hideEligibleZID();
    hideEligiblePJB();
    unlockScreen(); // A panel that ends with its scene leaves its lock behind.
    m_root->detach(); // What moves on the HUD, such as coins on their way, goes on in the next scene.
    m_scene.reset();
    log("=-=-=-=-=-=-=-=-= HUD detached =-=-=-=-=-=-=-=-=-=");
}

void HUDManager::hudAttached(const std::shared_ptr<LayeredScene>& scene, bool isLobby)
{
    if (m_buyButton) {
        m_buyButton->stopAllActions();
        genericPulseLoop(m_buyButton, 0.9f, 0.5f);
    }
    m_isLobby = isLobby;
    m_scene = scene;
    m_isSceneBusy = false;
    m_freeTimer.mark();
    bindSparks(); // The last slot may have left its own.
    showHome(!isLobby);
    if (DataManager::getInstance()->getPlayerVIPTierIndex() == kCyclingTier)
        hueCycleRack();
    runCallsForHUD(*this);
    startNextWheel();
}

void HUDManager::showHome(bool isShown)
{
    if (!m_homeButton)
        return;
    m_homeButton->setVisible(isShown);
    m_homeButton->setEnabled(isShown);
}

void HUDManager::sceneBusy(bool isBusy)
{
    m_isSceneBusy = isBusy;
    if (m_homeButton)
        m_homeButton->setEnabled(!isBusy);
}

std::shared_ptr<Node> HUDManager::getModalLayer() const
{
    const auto scene = m_scene.lock();
    return scene ? scene->getModalLayer() : nullptr;
}

bool HUDManager::loadCarousel(const std::shared_ptr<Node>& root)
{
    CarouselManager::getInstance()->loadCarouselSeats(root);
    return true;
}
