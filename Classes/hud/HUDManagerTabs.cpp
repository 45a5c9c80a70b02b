// The HUD's buttons and the panels that they open.
#include "hud/HUDManager.h"

#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/Touch.h"
#include "engine/View.h"
#include "hud/HUDPanelTable.h"
#include "hud/HUDTabID.h"
#include "hud/ScreenCover.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "popups/GenericPanel.h"
#include "popups/HUDPanel.h"
#include "popups/HUDTsMPanel.h"
#include "shell/LayeredScene.h"
#include "widgets/NodeHelpers.h"
#include "widgets/TapSound.h"

namespace {
constexpr Vec2 kMiddle {960, 540};
constexpr Size kScreen {1920, 1080};
constexpr int kBlockZ = 2;
constexpr int kPanelZ = 10;
constexpr int kStoreZ = 100;
constexpr int kLockZ = 200;
constexpr uint8_t kDimOpacity = 128;

std::shared_ptr<Panel> makeCover(const char* name, uint8_t opacity)
{
    TouchDispatcher::get().cancelAll(); // A finger that is down on what it covers opens nothing any more.
    const auto cover = Panel::create(kScreen);
    cover->setName(name);
    cover->setTag(HUDTabMask);
    cover->setTouchEnabled(true);
    cover->setSwallowing(true);
    cover->setFill({0, 0, 0, opacity});
    return cover;
}

void reportTap(const std::string& element) { PlatformLink::analyticsUI(element, "HUD"); }
}

bool HUDManager::loadTabs(const std::shared_ptr<Node>& root)
{
    const bool isSocial = DataManager::getInstance()->getLoginState() == loginStateFacebook;
    for (const HUDPanelRow& row : hudPanelRows())
        if (row.id != (isSocial ? HUDTabNoFriends : HUDTabFriends))
            configureTab(root, row.button, row.layout, row.id, 0);
    m_buyButton = deepGetChildByName<Widget>(root, "button_buy");
    if (m_buyButton)
        genericPulseLoop(m_buyButton, 0.9f, 0.5f);
    m_homeButton = deepGetChildByName<Widget>(root, "button_home");
    return true;
}

bool HUDManager::configureTab(const std::shared_ptr<Node>& root, const std::string& buttonName,
    const std::string& panelFile, int id, int alignment)
{
    TabData tab {.id = id, .alignment = alignment, .buttonName = buttonName, .panelFile = panelFile};
    if (root && !buttonName.empty()) {
        tab.button = deepGetChildByName<Widget>(root, buttonName);
        if (!tab.button)
            return false;
        tab.button->setTag(id);
        tab.button->setHandler(
            [](Widget& sender, WidgetEvent event) { HUDManager::getInstance()->tabListener(sender, event); });
        if (alignment != 0) {
            const float half = tab.button->contentSize().width / 2;
            const float left = View::get().visibleOrigin().x;
            const float x = alignment == 1 ? left + half : left + View::get().visibleSize().width - half + 1;
            const auto parent = tab.button->parent();
            tab.button->setPosition(parent->toLocal({x, parent->toWorld(tab.button->position()).y}));
        }
        tab.position = tab.button->position();
    }
    m_tabs[id] = tab;
    return true;
}

std::string HUDManager::panelFileOf(int id) const
{
    const auto found = m_tabs.find(id);
    return found == m_tabs.end() ? "" : found->second.panelFile;
}

void HUDManager::tabListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended)
        return;
    const int tag = sender.tag();
    if (tag == HUDTabMask)
        return closeActivePanel();
    if (ScreenCover::isAnyOpen())
        return;
    if (tag == HUDTabBells && DataManager::getInstance()->getVIPLevel() <= 0)
        return showTab(HUDTabBellsInfo);
    openTab(tag);
}

void HUDManager::openTab(int tag)
{
    DataManager& data = *DataManager::getInstance();
    switch (tag) {
    case HUDTabCredits: reportTap("Store"); return showMultistore(HUDTabCredits);
    case HUDTabBells:
        reportTap("Store");
        showMultistore(HUDTabBells);
        return queueOnce(HUDTabEarnBells, "", ""); // When the store is closed.
    case HUDTabAchievements:
        reportTap("Achievements");
        return showAchievements(data.getPlayerUUID(), data.getName(), data.getLevel(), data.getCredits());
    case HUDTabBuy:
        log("HUD: Buy button");
        reportTap("BUY");
        return showMultistore(HUDTabCredits);
    case HUDTabBank:
        reportTap("VBBank");
        return data.isZIDEnabled() ? showMultistore(HUDTabCredits) : showTab(HUDTabBankComingSoon);
    case HUDTabHome:
        log("HUD: Home button");
        reportTap("Home");
        if (const auto scene = m_scene.lock())
            scene->returnToLobby();
        return;
    default: break;
    }
    const auto tab = m_tabs.find(tag);
    if (tab == m_tabs.end())
        return log(LogLevel::Error, "", "ERROR: unknown Tab touched.  Tag: %d", tag);
    if (!tab->second.buttonName.empty())
        reportTap(tab->second.buttonName);
    showTab(tag);
}

void HUDManager::showTab(int id)
{
    if (id == HUDTabCredits)
        return showMultistore(HUDTabCredits);
    if (id == HUDTabBells && DataManager::getInstance()->getVIPLevel() > 0)
        return showMultistore(HUDTabBells);
    if (id == HUDTabBells)
        return showTab(HUDTabBellsInfo);
    showPanelOf(id, "", "", "Error: showTab: panel not found.");
}

void HUDManager::hideTab(int id)
{
    const TabData& tab = getTabData(id);
    if (tab.button)
        tab.button->setZ(0);
    const auto owner = tab.button ? std::static_pointer_cast<Node>(tab.button) : m_root;
    if (const auto panel = owner ? owner->getChildByName<HUDPanel>("panel_root") : nullptr)
        panel->slideIn();
    blockTouchesBelow(false, true);
}

void HUDManager::resetTab(int id)
{
    const TabData& tab = getTabData(id);
    if (tab.button) {
        tab.button->setZ(0);
        tab.button->setPosition(tab.position);
    }
    const auto owner = tab.button ? std::static_pointer_cast<Node>(tab.button) : m_root;
    if (const auto panel = owner ? owner->getChildByName("panel_root") : nullptr)
        panel->removeFromParent();
    blockTouchesBelow(false, true);
}

void HUDManager::closeActiveTab()
{
    hideEligibleTsM();
    hideEligibleZID();
    hideEligiblePJB();
}

std::shared_ptr<HUDPanel> HUDManager::openPanel() const
{
    if (!m_root)
        return nullptr;
    const auto& children = m_root->children();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (const auto panel = std::dynamic_pointer_cast<HUDPanel>(*child); panel && !panel->isClosing())
            return panel;
    return nullptr;
}

void HUDManager::closeActivePanel()
{
    if (const auto panel = openPanel()) {
        expectTapSound();
        panel->tapOut();
    }
    if (const auto popup = m_root ? m_root->getChildByName<GenericPanel>("generic_panel_root") : nullptr)
        popup->tapOut();
    blockTouchesBelow(false, true);
}

std::shared_ptr<HUDPanel> HUDManager::getPanelForTab(int id, const std::string& first, const std::string& second)
{
    const auto panel = makeHUDPanel(id, first, second);
    return panel && panel->loadPanel(id) && panel->loaded() ? panel : nullptr;
}

void HUDManager::showPanel(const std::shared_ptr<HUDPanel>& panel, int z)
{
    panel->setPosition(kMiddle);
    m_root->addChild(panel, z);
    blockTouchesBelow(true, true);
    panel->slideOut();
}

bool HUDManager::showPanelOf(int id, const std::string& first, const std::string& second, const char* missing)
{
    closeActiveTab();
    if (m_root && presentHUDPopup(id))
        return true;
    const auto panel = m_root ? getPanelForTab(id, first, second) : nullptr;
    if (panel)
        showPanel(panel, kPanelZ);
    else
        log("%s", missing);
    return panel != nullptr;
}

void HUDManager::showMultistore(int id)
{
    closeActiveTab();
    if (m_achievementNode.empty() || !m_root)
        return;
    if (const auto store = getPanelForTab(id, "", ""))
        showPanel(store, kStoreZ);
}

void HUDManager::showTSMHelp()
{
    const auto help = m_root ? HUDTsMPanel::create() : nullptr;
    if (!help)
        return;
    help->setPosition(kMiddle);
    m_root->addChild(help, kStoreZ);
}

// The layer stays while a panel is open: of two, closing the upper one must not bare the lower one's surroundings.
void HUDManager::blockTouchesBelow(bool isBlocking, bool isDimming)
{
    const auto layer = m_root ? m_root->getChildByName("block_panel") : nullptr;
    if (isBlocking == (layer != nullptr) || !m_root)
        return;
    if (isBlocking) {
        const auto cover = getMaskPanel();
        cover->setFill({0, 0, 0, isDimming ? kDimOpacity : uint8_t {0}});
        cover->setHandler(
            [](Widget& sender, WidgetEvent event) { HUDManager::getInstance()->tabListener(sender, event); });
        m_root->addChild(cover, kBlockZ);
    } else if (!openPanel()) {
        layer->removeFromParent();
    }
}

void HUDManager::lockScreen()
{
    if (m_lock)
        return;
    const auto lock = getLockPanel();
    lock->setFill({0, 0, 0, 0});
    lock->addChild(initialised(new CoverMark)); // What it waits for, such as thanks, opens in a moment.
    m_lock = lock;
    if (m_root)
        m_root->addChild(m_lock, kLockZ);
}

void HUDManager::unlockScreen()
{
    if (const auto lock = std::exchange(m_lock, nullptr))
        lock->removeFromParent();
}

std::shared_ptr<Panel> HUDManager::getMaskPanel() const { return makeCover("block_panel", 192); }
std::shared_ptr<Panel> HUDManager::getLockPanel() const { return makeCover("lock_panel", 128); }
