#include "social/HUDFriendNode.h"

#include "base/NumberFormat.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/Widget.h"
#include "hud/HUDManager.h"
#include "social/SocialPicture.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kNameWidth = 670; // Up to the button.
}

std::shared_ptr<HUDFriendNode> HUDFriendNode::create(const FriendPlayer& player)
{
    const std::shared_ptr<HUDFriendNode> row(new HUDFriendNode(player));
    return row->configPanel() ? row : nullptr;
}

bool HUDFriendNode::configPanel()
{
    const auto layout = loadLayout("FriendNode.csb");
    m_panel = layout ? layout->getChildByName("panel_root") : nullptr;
    if (!m_panel) {
        log(LogLevel::Error, "", "HUDFriendNode: configPanel: unable to load panel");
        return false;
    }
    layout->setName("friendNode");
    layout->setAnchor({0, 0.5f});
    addChild(layout);
    showText("label_name", nameToShow(m_player.name));
    showText("label_level", std::to_string(m_player.level));
    showText("label_coins", commaString(m_player.credits, true));
    if (const auto panel = std::dynamic_pointer_cast<Widget>(m_panel))
        panel->setSwallowing(false); // The list scrolls under the finger.
    if (const auto button = m_panel->getChildByName<Widget>("button_view"))
        button->setHandler([this](Widget&, WidgetEvent event) {
            if (event == WidgetEvent::Ended)
                HUDManager::getInstance()->showAchievements(
                    m_player.uuid, m_player.name, m_player.level, m_player.credits);
        });
    const auto face = m_panel->getChildByName("panel_face");
    if (const auto frame = std::dynamic_pointer_cast<Widget>(face))
        frame->setTouchEnabled(false);
    showSocialPicture(m_player.socialID, face);
    return true;
}

void HUDFriendNode::showText(const std::string& label, const std::string& text) const
{
    const auto found = m_panel->getChildByName<Text>(label);
    if (!found)
        return;
    found->setText(text);
    found->setShadow();
    resizeLabel(*found, kNameWidth);
}
