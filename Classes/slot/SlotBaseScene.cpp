#include "slot/SlotBaseScene.h"

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/SpriteFrames.h"
#include "engine/Timeline.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "player/GameCredits.h"
#include "player/ProgressiveNode.h"
#include "shell/GameApplication.h"
#include "slot/ReelGroupNode.h"
#include "slot/ReelZoomView.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"
#include "widgets/TapOutNode.h"

namespace {
constexpr Vec2 kMiddle {960, 540};
constexpr Size kScreen {1920, 1080};
constexpr int kReelsZ = 5;
constexpr int kHeaderZ = 12;
constexpr float kCoverSeconds = 0.5f;
}

std::shared_ptr<SlotBaseScene> SlotBaseScene::creates(
    const std::string& slot, const std::string& folder, const std::string& specFile, const std::string& configFile)
{
    const std::shared_ptr<SlotBaseScene> scene(new SlotBaseScene);
    return scene->setupForGame(slot, folder, specFile, configFile) ? scene : nullptr;
}

SlotBaseScene::~SlotBaseScene()
{
    DataManager::getInstance()->payOwedCredits(); // A new day or an error may end the scene in the middle of a play.
    for (const std::string& group : {m_slotName, std::string("Reels")})
        PlatformLink::stopAllSounds(group);
    PlatformLink::forgetSounds(m_scenePath); // The next title needs the memory for its own.
    if (m_config.hasSymbolSheet())
        SpriteFrames::removeSheet(m_config.symbolSheet);
}

bool SlotBaseScene::setupForGame(
    const std::string& slot, const std::string& folder, const std::string& specFile, const std::string& configFile)
{
    m_slotName = slot;
    m_specFile = specFile;
    m_configFile = configFile;
    m_sceneFolder = folder;
    m_scenePath = assetFolder(folder);
    setSearchPath();
    PlatformLink::syncDataNow(PlatformLink::kMainDataSet, false);
    return setupScene();
}

// The title's own files come first; the HUD's and the app's are found behind them.
void SlotBaseScene::setSearchPath()
{
    Files::setSearchPaths({m_scenePath});
    HUDManager::getInstance()->addHUDSearchPath();
}

bool SlotBaseScene::setupScene()
{
    if (!setupLayers())
        return false;
    const ConfigManager& application = *GameApplication::getConfigManager();
    m_mysteryTriviaChance = application.getInt("mysteryTriviaChance");
    m_mysteryTriviaPay = application.getInt("mysteryTriviaPay");
    if (!m_configFile.empty())
        m_tsmConfig = std::make_shared<ConfigManager>(m_configFile, "Config", kBrand);
    m_reelsTapOut = TapOutNode::createOverScreen();
    m_autoplayTapOut = TapOutNode::createOverScreen();
    getUILayer()->addChild(m_reelsTapOut, -2);
    getUILayer()->addChild(m_autoplayTapOut, -1);
    if (!loadRules(m_slotName, std::make_shared<ConfigManager>(m_specFile, "Specs", kBrand)))
        return false;
    preloadSounds(m_config.reelSpinSounds);
    if (m_baseBet <= 0) {
        log(LogLevel::Error, "", "slot %s: no wager to play for", m_slotName.c_str());
        return false;
    }
    DataManager& data = *DataManager::getInstance();
    const int bet = data.loadBetMultiple(m_slotName); // Another player of this device may have chosen it.
    data.setBetMultiple(m_slotName, m_config.mayBet(bet) ? bet : m_config.getFirstBetMultiple());
    if (m_config.hasSymbolSheet()) {
        log("Adding spritesheet: %s", m_config.symbolSheet.c_str());
        SpriteFrames::addSheet(m_config.symbolSheet);
    }
    if (!loadBonusTemplates() || !loadScene() || !loadHUD())
        return false;
    m_spinState.resetToState(static_cast<uint32_t>(SlotSpinState::Init));
    resumeSlot();
    startHeaders();
    scheduleUpdate();
    configureEasterEgg();
    m_coinParticle = m_spec->getString("coinParticle");
    if (!m_coinParticle.empty())
        HUDManager::getInstance()->swapCoinParticle(m_coinParticle);
    return true;
}

bool SlotBaseScene::loadRules(const std::string& slot, std::shared_ptr<ConfigManager> spec)
{
    m_slotName = slot;
    m_spec = std::move(spec);
    m_masterRNG.seed(static_cast<uint32_t>(Clock::current()->steadyNanoseconds() / 1'000'000));
    m_baseBet = m_spec->getInt("wagerMultiplier");
    return loadSpecData("basegame");
}

bool SlotBaseScene::loadSpecData(const std::string& prefix)
{
    m_bigWinMultiple = m_spec->getInt("bigWinMultiple");
    m_megaWinMultiple = m_spec->getInt("megaWinMultiple");
    m_gigaWinMultiple = m_spec->getInt("gigaWinMultiple");
    m_bank = DataManager::getInstance()->getZIDData(m_slotName);
    return m_config.loadConfigData(m_scenePath, *m_spec, prefix, m_slotName) && m_config.hasPlayableReels();
}

bool SlotBaseScene::loadScene()
{
    m_sceneRoot = loadLayout(m_config.sceneFile);
    if (!m_sceneRoot) {
        log(LogLevel::Error, "", "slot %s: no scene %s", m_slotName.c_str(), m_config.sceneFile.c_str());
        return false;
    }
    m_backgroundNode = m_sceneRoot->getChildByName("background");
    m_sceneTimeline = Timeline::create(m_config.sceneFile);
    if (m_sceneTimeline) {
        m_sceneTimeline->play();
        m_sceneRoot->runAction(m_sceneTimeline);
    }
    m_sceneRoot->setName("basegame");
    hideHeaders(m_sceneRoot);
    loadDashboard(m_sceneRoot);
    if (!loadReels(m_sceneRoot) || !loadButtons(m_sceneRoot) || !loadLabels(m_sceneRoot))
        return false;
    getActionLayer()->addChild(m_sceneRoot);
    decorateScene(m_sceneRoot);
    showEligibility(getBetMultiple(), false);
    PlatformLink::enableSounds();
    return true;
}

// What the scene moves by itself leaves the layout: backgrounds, headers and the texts on the spin button.
void SlotBaseScene::decorateScene(const std::shared_ptr<Node>& root)
{
    if (m_backgroundNode) {
        m_backgroundNode->detach();
        getBackgroundLayer()->addChild(m_backgroundNode);
    }
    takeBackgrounds(root);
    takeHeaders(root);
    if (!m_dashboard)
        return;
    m_playText = deepGetChildByName(m_dashboard, "text_play");
    m_autoText = deepGetChildByName(m_dashboard, "text_auto");
    m_autoButton = deepGetChildByName(m_dashboard, "button_auto");
    updateAutoButton(false);
}

void SlotBaseScene::takeBackgrounds(const std::shared_ptr<Node>& root)
{
    m_isCyclingBackgrounds = m_config.cycleBackgrounds == 1;
    int z = 0;
    for (const std::string& name : m_config.backgrounds) {
        const auto background = root->getChildByName(name);
        if (!background)
            continue;
        background->detach();
        background->setOpacity(0);
        getBackgroundLayer()->addChild(background, z++);
    }
    const std::string& name = m_config.standAloneBackground;
    if (const auto background = name.empty() ? nullptr : root->getChildByName(name)) {
        background->detach();
        background->setAnchor({0.5f, 0.5f});
        background->setPosition({0, 0});
        background->setOpacity(0);
        m_reelGroup->addChild(background, m_reelGroup->childCount() + 1);
    }
}

// Over the reels' frame. The jackpot stays there also while the headers give way to a bonus.
void SlotBaseScene::takeHeaders(const std::shared_ptr<Node>& root)
{
    const auto take = [&](const std::string& name, uint8_t opacity) {
        const auto header = name.empty() ? nullptr : root->getChildByName(name);
        if (!header)
            return header;
        const Vec2 place = header->parent()->toWorld(header->position());
        header->detach();
        header->setOpacity(opacity);
        header->setPosition(getActionLayer()->toLocal(place));
        getActionLayer()->addChild(header, kHeaderZ);
        return header;
    };
    for (const std::string& name : m_config.headers)
        take(name, 0);
    m_jackpotSign = take(DataManager::getInstance()->getProgresivesData(m_slotName).nodeName, 255);
}

void SlotBaseScene::loadDashboard(const std::shared_ptr<Node>& root)
{
    m_dashboard = deepGetChildByName(root, "dashboard_node");
    if (!m_dashboard)
        return log(LogLevel::Error, "", "\n\nFailed to find dashboard node in slot scene!\n\n");
    const auto layout = loadLayout("Dashboard2_Node.csb");
    if (!layout)
        return log(LogLevel::Error, "", "\n\nFailed to load Dashboard for slot scene");
    layout->setPosition({0, 0});
    m_dashboard->addChild(layout);
}

bool SlotBaseScene::loadReels(const std::shared_ptr<Node>& root)
{
    m_reelGroup = ReelGroupNode::create(root, m_config, m_spec);
    if (!m_reelGroup)
        return false;
    m_reelGroup->setReelsZOrder(m_config.reelZValues);
    m_reelGroup->setReelStopSound(valueAt(m_config.sounds, "sound_reelstop"));
    if (!m_config.useReelZoom) {
        getActionLayer()->addChild(m_reelGroup, kReelsZ);
        return true;
    }
    m_zoomView = ReelZoomView::create(kScreen);
    m_zoomView->setDirection(ZoomView::Direction::None);
    m_zoomView->setScaleRange(m_config.reelZoomMin, m_config.reelZoomMax);
    initZoomScale(GameApplication::isWide());
    getActionLayer()->addChild(m_zoomView, -1);
    m_zoomView->addChild(m_reelGroup);
    return true;
}

void SlotBaseScene::initZoomScale(bool isWide)
{
    const float scale = isWide ? m_config.zoomStartWide : m_config.zoomStartNarrow;
    if (scale != 0)
        m_zoomView->setZoomScale(scale);
}

bool SlotBaseScene::loadLabels(const std::shared_ptr<Node>& root)
{
    if (!LayeredScene::loadLabels(root))
        return false;
    configureLabel(m_dashboard, "label_play", SlotBetMeter);
    configureLabel(m_dashboard, "label_win", SlotWinMeter);
    if (SlotMeter* const bet = getMeter(SlotBetMeter))
        bet->setMaxWidth(225);
    if (SlotMeter* const win = getMeter(SlotWinMeter)) {
        win->setMaxWidth(384);
        win->setSoundGroup(m_slotName); // So that it falls silent with the scene.
    }
    setMeterMode(SlotWinMeter, SlotMeterFlags::Comma | SlotMeterFlags::EmptyAtZero);
    const Progressive jackpot = DataManager::getInstance()->getProgresivesData(m_slotName);
    const auto sign
        = jackpot.Progressives && !jackpot.nodeName.empty() ? root->getChildByName(jackpot.nodeName) : nullptr;
    if (sign)
        ProgressiveNode::create(m_slotName, sign, static_cast<float>(jackpot.maxWidthTitle));
    return true;
}

bool SlotBaseScene::loadHUD()
{
    return HUDManager::getInstance()->attachTo(std::static_pointer_cast<LayeredScene>(shared_from_this()), false);
}

void SlotBaseScene::frameStep(float seconds)
{
    m_frameSeconds = seconds;
    if (!m_isRunning)
        return;
    m_reelGroup->update(seconds);
    stateEngine();
    DataManager::getInstance()->update(seconds);
}

void SlotBaseScene::returnToLobby()
{
    if (const auto spin = getButton(SlotSpinButton))
        spin->stopAllActions();
    m_isLeaving = true;
    pauseSlot(); // It is seen while it fades: a play that began now would never be paid.
    PlatformLink::disableSounds();
    endIdleMode();
    stopReelSpinSound();
    PlatformLink::stopAllSounds();
    clearMysterySymbols(m_config);
    clearReplicatorSymbols(m_config);
    DataManager::getInstance()->payOwedCredits();
    markCreditsAtEnd();
    GameApplication::transitionToActiveLobby();
}

void SlotBaseScene::addBackgroundCover(const std::shared_ptr<Node>& cover)
{
    if (!m_backgroundNode)
        return;
    cover->setName("cover");
    cover->setAnchor({0.5f, 0.5f});
    cover->setPosition(kMiddle);
    cover->setOpacity(0);
    m_backgroundNode->addChild(cover);
    cover->runAction(Action::fadeIn(kCoverSeconds));
}

void SlotBaseScene::clearBackgroundCover()
{
    if (const auto cover = m_backgroundNode ? m_backgroundNode->getChildByName("cover") : nullptr)
        cover->runAction(Action::sequence({Action::fadeOut(kCoverSeconds), Action::removeSelf()}));
}

int SlotBaseScene::getBetMultiple() const { return DataManager::getInstance()->getBetMultiple(); }
int64_t SlotBaseScene::getCredits() const { return DataManager::getInstance()->getCredits(); }
