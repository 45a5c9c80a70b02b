#include "shell/SystemScene.h"

#include "engine/Layout.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"

namespace {
constexpr int kButtonTag = 10000;
}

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

SystemScene::SystemScene(const char* buttonName, void (*onPressed)())
    : m_buttonName(buttonName)
    , m_onPressed(onPressed)
{
}

bool SystemScene::loadButtons(const std::shared_ptr<Node>& layout)
{
    return configureButton(layout, m_buttonName, kButtonTag);
}

void SystemScene::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event == WidgetEvent::Ended && sender.tag() == kButtonTag)
        m_onPressed();
    else
        LayeredScene::buttonListener(sender, event);
}
