#include "shell/FatalErrorScene.h"

#include "engine/Log.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"

FatalErrorScene::FatalErrorScene()
    : SystemScene("button_reset", resetToSignIn)
{
}

bool FatalErrorScene::init()
{
    if (!setupLayers())
        return false;
    setName("FatalErrorScene");
    const auto layout = loadCentredLayout("FatalErrorScene.csb");
    if (!layout)
        return false;
    loadButtons(layout);
    m_messageLabel = layout->getChildByName<Text>("label_message");
    if (m_messageLabel)
        m_messageLabel->setText("");
    getActionLayer()->addChild(layout);
    return true;
}

void FatalErrorScene::setMessage(
    const std::string& message, const std::string& detail, const std::string& where, int line)
{
    log(LogLevel::Critical, "", "Fatal Error: %s", message.c_str());
    if (m_messageLabel)
        m_messageLabel->setText(detail.empty() ? message : detail);
    if (!PlatformLink::getIdentityID().empty())
        PlatformLink::logFatalError(message, detail, where, line);
}
