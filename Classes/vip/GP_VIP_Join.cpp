#include "vip/GP_VIP_Join.h"

#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "shell/GameApplication.h"
#include "vip/GP_VIPDetail.h"
#include "vip/VIPPopups.h"
#include "widgets/NodeHelpers.h"

namespace {
enum Tag { JoinTag = 10433, DetailTag, ZodevUviraTag, BellsTag, CoinsTag };
}

std::shared_ptr<GP_VIP_Join> GP_VIP_Join::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_VIP_Join(folder, position));
}

bool GP_VIP_Join::loadButtons(const std::shared_ptr<Node>& node)
{
    JoinAwardPanel::loadButtons(node);
    configureButton(JoinTag, findButton(node, "button_join"));
    return configureButton(DetailTag, findButton(node, "button_detail"));
}

bool GP_VIP_Join::loadLabels(const std::shared_ptr<Node>& node)
{
    return loadAwards(node, {.zodevUvira = ZodevUviraTag, .coins = CoinsTag, .bells = BellsTag});
}

void GP_VIP_Join::panelPresented()
{
    JoinAwardPanel::panelPresented();
    if (const auto join = getButton(JoinTag))
        genericPulseLoop(join, 1.1f, 0.5f);
}

void GP_VIP_Join::buttonListener(Widget& sender, WidgetEvent event)
{
    if (isClosing() || event != WidgetEvent::Ended)
        return;
    if (sender.tag() == JoinTag) {
        GameApplication::joinVIP();
        dismissPanel();
    } else if (sender.tag() == DetailTag) {
        log("VIP Button pressed.");
        dismissPanel(); // First: it would take away the next popup's lock.
        presentOn(HUDManager::getInstance()->getModalLayer(), GP_VIPDetail::create("HUD", {960, 540}));
        PlatformLink::analyticsUI("VIPDetail", "Lobby");
    } else {
        JoinAwardPanel::buttonListener(sender, event);
    }
}
