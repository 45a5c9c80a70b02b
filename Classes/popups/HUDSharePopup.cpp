#include "popups/HUDSharePopup.h"

#include "hud/HUDTabID.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kShareTag = HUDTabMain;
}

bool HUDSharePopup::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDFlyingPopup::configurePanel(layout) || !panel())
        return false;
    m_checkMark = panel()->getChildByName("checkmark");
    setSharing(false);
    if (const auto box = panel()->getChildByName<Widget>("button_share")) {
        box->setVisible(mayShare());
        box->setEnabled(mayShare());
    }
    playAppSound("S_Trophy_Awarded.mp3");
    return true;
}

bool HUDSharePopup::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDFlyingPopup::loadButtons(node) && configureButton(kShareTag, findButton(node, "button_share"));
}

void HUDSharePopup::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing())
        return;
    if (sender.tag() == kShareTag)
        return setSharing(!m_isSharing);
    HUDFlyingPopup::buttonListener(sender, event);
    if (m_isSharing)
        share();
}

void HUDSharePopup::setSharing(bool isSharing)
{
    m_isSharing = isSharing;
    show(m_checkMark, isSharing);
}
