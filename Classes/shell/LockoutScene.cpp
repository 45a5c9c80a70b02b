#include "shell/LockoutScene.h"

#include "platform/PlatformLink.h"
#include "shell/SystemScenes.h"

#include "engine/Log.h"

bool LockoutScene::init()
{
    if (!setupLayers())
        return false;
    setName("LockoutScene");
    log("Lockout");
    const auto layout = loadCentredLayout("LockoutScene.csb");
    if (!loadButtons(layout))
        return false;
    getActionLayer()->addChild(layout);
    return true;
}

bool LockoutScene::loadButtons(const std::shared_ptr<Node>& layout)
{
    return configureButton(layout, "button_store", kSystemButtonTag);
}

void LockoutScene::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event == WidgetEvent::Ended && sender.tag() == kSystemButtonTag)
        PlatformLink::rateUs();
    else
        LayeredScene::buttonListener(sender, event);
}
