#include "shell/LockoutScene.h"

#include "engine/Log.h"
#include "platform/PlatformLink.h"

LockoutScene::LockoutScene()
    : SystemScene("button_store", PlatformLink::rateUs)
{
}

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
