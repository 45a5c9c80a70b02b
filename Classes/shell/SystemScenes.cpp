#include "shell/SystemScenes.h"

#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"

#include "engine/Layout.h"
#include "engine/Node.h"

std::shared_ptr<Node> loadCentredLayout(const std::string& file)
{
    const auto layout = loadLayout(file);
    if (!layout)
        return nullptr;
    layout->setAnchor({0.5f, 0.5f});
    layout->setPosition({960, 540});
    return layout;
}

void resetToSignIn()
{
    DataManager::getInstance()->setLoginState(loginStateNone);
    PlatformLink::clearKeychain();
    GameApplication::showWelcome();
}
