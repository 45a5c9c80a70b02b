#include "lobby/LobbyBaseScene.h"

#include <algorithm>
#include <cmath>

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/Touch.h"
#include "engine/View.h"
#include "hud/HUDManager.h"
#include "hud/VIPCard.h"
#include "lobby/GameScrollView.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "vip/VIPPopups.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kListHeight = 600;
constexpr float kAnalyticsSeconds = 0.75f;
constexpr float kEngageSeconds = 3;
constexpr int kVIPButtonTag = 10002;
}

LobbyBaseScene::LobbyBaseScene(const lobbydata& data)
    : m_data(data)
{
}

LobbyBaseScene::~LobbyBaseScene() { log("\n\nLobbyBaseScene deleted\n"); }

bool LobbyBaseScene::init()
{
    if (!LayeredScene::init())
        return false;
    m_sceneFolder = m_data.lobbyPath;
    m_folderPath = assetFolder(m_data.lobbyPath);
    loadConfig();
    PlatformLink::getFBFriends(0);
    if (!loadScene()) {
        log(LogLevel::Error, "", "Fatal Error: Failed to load Lobby");
        return false;
    }
    if (!loadHUD()) {
        log(LogLevel::Error, "", "Fatal Error: Failed to load HUD");
        return false;
    }
    loadSounds();
    startBackgroundSound();
    startRandomSounds();
    scheduleUpdate();

    DataManager& data = *DataManager::getInstance();
    data.configureForLevel(data.getLevel());
    HUDManager& hud = *HUDManager::getInstance();
    hud.updateCredits();
    hud.updateZodevUvira("");
    hud.setLevel(data.getLevel());
    hud.setXP(data.getXP());
    hud.setGems(data.getGems());
    hud.updateBells();
    log("Setting hud: Credits: %lld, XP: %lld, Level: %d, Gems: %lld, Bells: %lld",
        static_cast<long long>(data.getCredits()), static_cast<long long>(data.getXP()), data.getLevel(),
        static_cast<long long>(data.getGems()), static_cast<long long>(data.getBells()));
    callAfter(kAnalyticsSeconds, [this] { submitAnalytics(); });
    return true;
}

bool LobbyBaseScene::loadConfig()
{
    const std::string file = m_data.lobbyConfigFile + "_" + m_data.lobbySpecVersion + ".json";
    log("Loading Lobby Config File: %s", file.c_str());
    m_lobbyConfig = std::make_shared<ConfigManager>(file, "Config", kBrand);
    m_showStorePercent = m_lobbyConfig->getInt("showStorePercent");
    return true;
}

void LobbyBaseScene::setSearchPaths()
{
    addAssetFolder(m_data.lobbyPath);
    log("Lobby current search path count: %d", static_cast<int>(Files::searchPaths().size()));
}

std::string LobbyBaseScene::getSceneName() const
{
    const std::string name = std::string(kBrand) + "/" + m_data.lobbyPath + "/" + m_lobbyConfig->getString("sceneFile");
    log("Lobby Scene File: %s", name.c_str());
    return name;
}

bool LobbyBaseScene::loadScene()
{
    setSearchPaths();
    const auto root = loadAnimatedLayout(PlatformLink::fullPathToFile(getSceneName()));
    if (!root) {
        GameApplication::criticalError("Unable to load Lobby");
        for (const char* part : {".lobbySpecVersion", ".lobbyVersion", ".lobbySoundsVersion"})
            PlatformLink::setVersionForFile("", m_data.configKey + part); // The next start fetches it again.
        return false;
    }
    PlatformLink::enableSounds();
    setupSceneRootNode(root);
    getActionLayer()->addChild(root);
    configureTouchParticles();
    return true;
}

bool LobbyBaseScene::setupSceneRootNode(const std::shared_ptr<Node>& root)
{
    const Size size {View::get().visibleSize().width, kListHeight};
    m_scrollView = GameScrollView::create();
    m_scrollView->setContentSize(size);
    m_scrollView->setInnerSize(size);
    m_scrollView->setAnchor({0.5f, 0.5f});
    m_scrollView->setPosition({960, 540});
    root->addChild(m_scrollView, 2);
    if (m_background.setMultiLayerBackground(*m_lobbyConfig, "Lobby",
            std::static_pointer_cast<Node>(shared_from_this()), m_scrollView, ParallaxBackground::CopyPlace::Scene))
        m_scrollView->setHandler(whileAlive([this](Widget&, WidgetEvent event) {
            // While it fades out it still glides, but the next scene's folders are searched already.
            const bool isLeaving = isOnStage() && Director::get().shownScene().get() != this;
            if (!isLeaving && (event == WidgetEvent::Scrolling || event == WidgetEvent::ContainerMoved))
                m_background.scrollEvent();
        }));
    m_scrollView->jumpToTopLeft();
    restoreScrollPosition();
    loadButtons(root);
    return true;
}

bool LobbyBaseScene::loadHUD()
{
    return HUDManager::getInstance()->attachTo(std::static_pointer_cast<LayeredScene>(shared_from_this()), true);
}

void LobbyBaseScene::saveScrollPosition()
{
    if (!m_scrollView)
        return;
    const float room = m_scrollView->innerSize().width - View::get().visibleSize().width;
    const float share = room > 0 ? std::abs(m_scrollView->innerPosition().x * 100 / room) : 0;
    const int percent = std::min(static_cast<int>(share), 100);
    log("Saving Lobby scroll percent: %d", percent);
    PlatformLink::saveLocalIntForKey(percent, m_data.lobbyPath + "ScrollPercent");
}

void LobbyBaseScene::restoreScrollPosition()
{
    const auto percent = static_cast<float>(PlatformLink::getLocalIntForKey(m_data.lobbyPath + "ScrollPercent"));
    log("Restoring Lobby scroll percent: %0.1f", percent);
    if (m_scrollView)
        m_scrollView->jumpToPercentHorizontal(percent);
}

void LobbyBaseScene::updateVIP() { showPlayerVIPCard(*this, m_vipCardHolder, kVIPButtonTag, 1); }

void LobbyBaseScene::updateVIP(float inset)
{
    if (!m_vipCardHolder)
        return;
    m_vipCardHolder->setX(View::get().visibleOrigin().x + View::get().visibleSize().width - inset);
    updateVIP();
}

void LobbyBaseScene::openVIP()
{
    log("VIP Button pressed.");
    showVIPPopup(getModalLayer(), m_data.lobbyPath);
}

void LobbyBaseScene::openOtherLobby(int index)
{
    stopBackgroundSound();
    stopRandomSounds();
    GameApplication::transitionToLobbyIndex(index);
}

void LobbyBaseScene::configureIceBreaker()
{
    if (!m_iceBreakerButton)
        return;
    m_iceBreakerButton->setVisible(PlatformLink::iceBreakerActive());
    if (!m_iceBreakerButton->isVisible())
        return;
    if (m_iceBreakerCoins)
        m_iceBreakerCoins->setText(commaString(PlatformLink::getIceBreakerCoins(), true));
    if (m_iceBreakerPrice)
        m_iceBreakerPrice->setText(priceString(PlatformLink::getIceBreakerPrice()));
}

void LobbyBaseScene::submitAnalytics() { PlatformLink::analyticsSubmitEvents(); }

void LobbyBaseScene::update(float seconds)
{
    if (m_scrollView)
        m_scrollView->update(seconds);
    stateEngine(seconds);
    DataManager::getInstance()->update(seconds);
}

void LobbyBaseScene::stateEngine(float)
{
    m_state.next();
    const bool entered = m_state.stateChanged();
    const auto goTo = [this](LobbyState next) { m_state.setNext(static_cast<uint32_t>(next)); };
    switch (static_cast<LobbyState>(m_state.current())) {
    case LobbyState::Init:
        if (!state_init(entered))
            goTo(LobbyState::SpecialProcessing);
        return;
    case LobbyState::SpecialProcessing:
        if (!state_special_processing(entered))
            goTo(LobbyState::EngageImage);
        return;
    case LobbyState::EngageImage:
        if (!state_engage_image(entered))
            goTo(LobbyState::CheckPopups);
        return;
    case LobbyState::CheckPopups:
        if (!state_check_popups(entered))
            goTo(LobbyState::Idle);
        return;
    case LobbyState::Idle: state_idle(entered); return;
    }
    log("Lobby stateEngine: Unknown state: %lu", static_cast<unsigned long>(m_state.current()));
}

bool LobbyBaseScene::state_engage_image(bool entered)
{
    if (entered) {
        PlatformLink::DDNAEngageImageLobby();
        m_stateTimer.mark();
        return true;
    }
    if (!DataManager::getInstance()->isWaitingForDDNA())
        return false;
    if (!m_stateTimer.waitFor(kEngageSeconds))
        return true;
    log("Lobby: No response from DDNA Engage Image.");
    return false;
}

bool LobbyBaseScene::state_check_popups(bool)
{
    checkPopups();
    return false;
}

bool LobbyBaseScene::state_idle(bool entered)
{
    if (!entered)
        return true;
    log("Lobby entered idle state.");
    m_stateTimer.mark();
    return true;
}

void LobbyBaseScene::checkPopups() { HUDManager::getInstance()->checkMessages(false); }
