#include "poker/CardBaseScene.h"

#include <algorithm>

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "engine/SpriteFrames.h"
#include "hud/HUDManager.h"
#include "hud/VIPCard.h"
#include "platform/PlatformLink.h"
#include "player/GameCredits.h"
#include "shell/GameApplication.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"
#include "widgets/TapOutNode.h"

namespace {
constexpr const char* kCardSheet = "cardSheet.plist";
constexpr int kTapOutZ = -2;
constexpr float kWagerWidth = 250;
constexpr float kWinWidth = 300;
}

CardBaseScene::~CardBaseScene() { log("\n\nCardBaseScene deleted\n"); }

bool CardBaseScene::setupForGame(const std::string& game, const std::string& folder, const std::string& specsFile,
    const std::shared_ptr<ConfigManager>& cardConfig)
{
    if (!setupLayers())
        return false;
    m_gameName = game;
    setName(game);
    m_sceneFolder = folder;
    m_scenePath = assetFolder(folder);
    m_gameConfig = std::make_shared<ConfigManager>(specsFile, "Specs", kBrand);
    m_cardConfig = cardConfig;
    setSearchPath();
    if (!loadScene() || !loadHUD() || !loadSounds())
        return false;
    m_rollupTiers = m_gameConfig->getDoubleArray("rollupTiers");
    m_rollupTimes = m_gameConfig->getDoubleArray("rollupTimes");
    m_tapOut = TapOutNode::createOverScreen();
    getUILayer()->addChild(m_tapOut, kTapOutZ);
    m_state.resetToState(0);
    scheduleUpdate();
    return true;
}

bool CardBaseScene::loadScene()
{
    m_sceneNode = loadAnimatedLayout(m_gameConfig->getString("sceneFile"));
    if (!m_sceneNode)
        return false;
    m_sceneNode->setName("basegame");
    m_wagers = m_gameConfig->getIntArray("wagers");
    if (m_wagers.empty() || std::ranges::min(m_wagers) <= 0) {
        log(LogLevel::Error, "", "card game %s: no wager to play for", m_gameName.c_str());
        return false;
    }
    if (!loadButtons(m_sceneNode) || !loadLabels(m_sceneNode))
        return false;
    getActionLayer()->addChild(m_sceneNode);
    loadSpriteSheets();
    m_titleNode = deepGetChildByName(m_sceneNode, "node_title");
    const std::string title = m_gameConfig->getString("gameTitle");
    if (const auto picture = m_titleNode && !title.empty() ? Sprite::create(title) : nullptr)
        m_titleNode->addChild(picture);
    PlatformLink::enableSounds();
    return true;
}

bool CardBaseScene::loadHUD()
{
    return HUDManager::getInstance()->attachTo(std::static_pointer_cast<LayeredScene>(shared_from_this()), false);
}

bool CardBaseScene::loadSounds()
{
    PlatformLink::stopAllSounds();
    m_sounds = m_gameConfig->getSoundSet("sounds");
    return true;
}

bool CardBaseScene::loadSpriteSheets()
{
    log("Adding spritesheet: %s", kCardSheet);
    SpriteFrames::addSheet(kCardSheet);
    return true;
}

void CardBaseScene::setSearchPath() { Files::setSearchPaths({m_scenePath, assetFolder("CardCommon")}); }

bool CardBaseScene::loadButtons(const std::shared_ptr<Node>& root)
{
    if (!configureButton(root, "button_deal", CardDealButton) || !configureButton(root, "button_draw", CardDrawButton)
        || !configureButton(root, "button_help", CardHelpButton)
        || !configureButton(root, "button_bph_down", CardBetDown) || !configureButton(root, "button_bph_up", CardBetUp))
        return false;
    m_vipNode = deepGetChildByName(root, "node_vip");
    updateVIP();
    return true;
}

bool CardBaseScene::loadLabels(const std::shared_ptr<Node>& root)
{
    if (!root)
        return false;
    configureLabel(root, "label_wager", CardWagerMeter);
    configureLabel(root, "label_bet", CardBetMeter);
    configureLabel(root, "label_hands", CardHandsMeter);
    configureLabel(root, "label_win", CardWinMeter);
    if (SlotMeter* const wager = getMeter(CardWagerMeter))
        wager->setMaxWidth(kWagerWidth);
    if (SlotMeter* const win = getMeter(CardWinMeter))
        win->setMaxWidth(kWinWidth);
    setMeterMode(CardWinMeter, SlotMeterFlags::Comma | SlotMeterFlags::EmptyAtZero);
    setMeterMode(CardBetMeter, SlotMeterFlags::Comma | SlotMeterFlags::TightComma);
    setMeterMode(CardWagerMeter, SlotMeterFlags::Comma | SlotMeterFlags::TightComma);
    return true;
}

bool CardBaseScene::isPressed(const Widget& sender, WidgetEvent event) const
{
    const auto button = getButton(sender.tag());
    return !m_isLeaving && event == WidgetEvent::Ended && (!button || button->isEnabled());
}

void CardBaseScene::buttonListener(Widget& sender, WidgetEvent event)
{
    if (isPressed(sender, event))
        LayeredScene::buttonListener(sender, event);
}

void CardBaseScene::setButtonsEnabled(bool isEnabled)
{
    HUDManager::getInstance()->sceneBusy(!isEnabled);
    for (const int tag : {CardBetUp, CardBetDown, CardHelpButton, CardDealButton, CardVIPButton})
        enableButton(tag, isEnabled);
    enableButton(CardDrawButton, false);
}

void CardBaseScene::updateVIP() { showPlayerVIPCard(*this, m_vipNode, CardVIPButton); }

void CardBaseScene::returnToLobby()
{
    m_isLeaving = true;
    PlatformLink::disableSounds();
    PlatformLink::stopAllSounds();
    markCreditsAtEnd();
    GameApplication::transitionToActiveLobby();
}

void CardBaseScene::showTitle(bool isShown) { show(m_titleNode, isShown); }

void CardBaseScene::playSound(const std::string& name)
{
    PlatformLink::playSoundFile(m_gameName, m_scenePath, valueAt(m_sounds, name), false);
}

double CardBaseScene::winRatio() const
{
    return static_cast<double>(m_totalWin) / static_cast<double>(getTotalWager());
}

float CardBaseScene::computeRollupTime() const
{
    const auto ratio = static_cast<float>(winRatio());
    return ratio < 1.01 ? 1.0f : std::min(1 + ratio / 800 * 15, 16.0f);
}
