#include "popups/HUDNoFriendsPanel.h"

#include "hud/HUDTabID.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"

namespace {
constexpr int kLoginTag = HUDTabMain;
}

std::shared_ptr<HUDNoFriendsPanel> HUDNoFriendsPanel::create(int tabId)
{
    return initialised(new HUDNoFriendsPanel(tabId));
}

bool HUDNoFriendsPanel::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDPanel::loadButtons(node) && configureButton(kLoginTag, findButton(node, "button_login"));
}

void HUDNoFriendsPanel::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing() || sender.tag() != kLoginTag)
        return HUDPanel::buttonListener(sender, event);
    slideIn();
    DataManager::getInstance()->setLoginState(loginStateFacebook); // The welcome scene starts by it.
    GameApplication::showWelcome();
}
