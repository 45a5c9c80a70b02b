#include "popups/HUDPanel.h"

#include <utility>

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "widgets/AssetFolder.h"

namespace {
constexpr float kSmallScale = 0.05f;
constexpr float kOpenSeconds = 0.3f;
}

HUDPanel::HUDPanel(int tabId)
    : LayoutPanel("HUDPanel")
    , m_config(HUDManager::getInstance()->getConfig())
    , m_assetPath(addAssetFolder("HUD"))
    , m_tabId(tabId)
{
}

std::shared_ptr<HUDPanel> HUDPanel::create(int tabId) { return initialised(new HUDPanel(tabId)); }

bool HUDPanel::loadPanel(int tabId)
{
    const std::string file = HUDManager::getInstance()->panelFileOf(tabId);
    return loadLayoutFile(file.empty() ? getPanelFilename() : file, Binding::Optional);
}

bool HUDPanel::configurePanel(const std::shared_ptr<Node>& layout)
{
    m_panel = layout->getChildByName("tab_panel");
    setName("panel_root");
    loadButtons(layout);
    if (!m_panel) {
        log(LogLevel::Error, "", "configurePanel: unable to find panel.");
        return true;
    }
    m_panel->setAnchor({0.5f, 0.5f});
    m_panel->setPosition({0, 0});
    return loadButtons(m_panel) && loadLabels(m_panel);
}

bool HUDPanel::loadButtons(const std::shared_ptr<Node>& node)
{
    return configureButton(HUDTabClose, findButton(node, "button_close"));
}

bool HUDPanel::configureButton(int tag, const std::shared_ptr<Widget>& button)
{
    if (button)
        button->setSwallowing(false);
    return LayoutPanel::configureButton(tag, button);
}

void HUDPanel::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || m_isClosing)
        return;
    if (sender.tag() == HUDTabClose)
        return slideIn();
    log(LogLevel::Error, "", "ERROR: unknown Tab touched.  Tag: %d", sender.tag());
}

void HUDPanel::slideOut()
{
    if (!loaded())
        return;
    m_isClosing = false;
    playOpeningSound();
    swingOpen();
}

void HUDPanel::tapOut()
{
    HUDManager::getInstance()->blockTouchesBelow(false, true);
    slideIn();
}

bool HUDPanel::isSocialPlayer()
{
    return DataManager::getInstance()->getLoginState() == loginStateFacebook && PlatformLink::isLoggedIn();
}

void HUDPanel::swingOpen() { popIn(kSmallScale, kOpenSeconds); }

void HUDPanel::playOpeningSound() const
{
    PlatformLink::playSoundFile("HUD", m_assetPath, m_config->getSound("sounds.sound_slideout"), false);
}

bool HUDPanel::beginClosing(float seconds)
{
    if (!loaded() || std::exchange(m_isClosing, true))
        return false;
    setScale(1);
    HUDManager::getInstance()->blockTouchesBelow(false, true);
    shrinkAway(kSmallScale, seconds);
    return true;
}
