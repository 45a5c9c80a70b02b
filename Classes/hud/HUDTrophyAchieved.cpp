#include "hud/HUDTrophyAchieved.h"

#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "shell/ConfigManager.h"
#include "shell/GameApplication.h"

namespace {
constexpr int kShareTag = HUDTabMain;
}

std::shared_ptr<HUDTrophyAchieved> HUDTrophyAchieved::create(int tabId)
{
    return initialised(new HUDTrophyAchieved(tabId));
}

bool HUDTrophyAchieved::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDFlyingPopup::configurePanel(layout) || !panel())
        return false;
    m_checkMark = panel()->getChildByName("checkmark");
    setSharing(false);
    if (const auto share = panel()->getChildByName<Widget>("button_share")) {
        share->setVisible(isSocialPlayer());
        share->setEnabled(isSocialPlayer());
    }
    PlatformLink::playSoundFile("HUD", "", "", "S_Trophy_Awarded.mp3", "", 1, false);
    return true;
}

bool HUDTrophyAchieved::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDFlyingPopup::loadButtons(node) && configureButton(kShareTag, findButton(node, "button_share"));
}

void HUDTrophyAchieved::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing())
        return;
    if (sender.tag() == kShareTag)
        return setSharing(!m_isSharing);
    HUDFlyingPopup::buttonListener(sender, event);
    const std::string page = GameApplication::getConfigManager()->getString("URLFBLike");
    if (m_isSharing && !page.empty())
        PlatformLink::exitToURL(page);
}

void HUDTrophyAchieved::setSharing(bool isSharing)
{
    m_isSharing = isSharing;
    if (m_checkMark)
        m_checkMark->setVisible(isSharing);
}

std::shared_ptr<Node> HUDTrophyAchieved::home() const { return HUDManager::getInstance()->getTrophyBadge(); }
