#include "popups/HUDLogin.h"

#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kLoginTag = HUDTabMain;
}

std::shared_ptr<HUDLogin> HUDLogin::create(int tabId) { return initialised(new HUDLogin(tabId)); }

bool HUDLogin::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDPanel::configurePanel(layout) || !panel())
        return false;
    DataManager& data = *DataManager::getInstance();
    const bool isFirst = data.takeAChance(50);
    show(panel()->getChildByName("msg_1"), isFirst);
    show(panel()->getChildByName("msg_2"), !isFirst);
    data.setHasShownLoginFB();
    return true;
}

bool HUDLogin::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDPanel::loadButtons(node) && configureButton(kLoginTag, findButton(node, "button_login"));
}

void HUDLogin::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing())
        return;
    const bool isAccepted = sender.tag() == kLoginTag;
    PlatformLink::analyticsAskLogin(isAccepted);
    if (!isAccepted)
        return HUDPanel::buttonListener(sender, event);
    DataManager::getInstance()->setLoginState(loginStateFacebook);
    GameApplication::showWelcome();
}
