#include "prizes/GP_PW_Join.h"

#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "vip/GP_VIP_Join.h"
#include "vip/VIPPopups.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kJoinTag = 10432;
}

std::shared_ptr<GP_PW_Join> GP_PW_Join::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_PW_Join(folder, position, "popup_pw_join.csb"));
}

bool GP_PW_Join::loadButtons(const std::shared_ptr<Node>& node)
{
    GenericPanel::loadButtons(node);
    const auto join = findButton(node, "button_join");
    if (join)
        genericPulseLoop(join, 1.1f, 0.5f);
    return configureButton(kJoinTag, join);
}

void GP_PW_Join::buttonListener(Widget& sender, WidgetEvent event)
{
    if (isClosing() || event != WidgetEvent::Ended || sender.tag() != kJoinTag)
        return GenericPanel::buttonListener(sender, event);
    dismissPanel(); // First: it would take away the next popup's lock.
    if (presentOn(HUDManager::getInstance()->getModalLayer(), GP_VIP_Join::create("HUD", {960, 540})))
        PlatformLink::analyticsUI("VIPJoin", "PrizeWheelAnnounce");
}
