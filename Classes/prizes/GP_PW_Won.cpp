#include "prizes/GP_PW_Won.h"

#include <utility>

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "prizes/GP_PW_RUSure.h"
#include "shell/GameApplication.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kAcceptTag = 10432;
constexpr int kCheckboxTag = 10433;
constexpr int kPrizeTag = 10434;
constexpr int kPrizeWidth = 600;
}

GP_PW_Won::GP_PW_Won(const std::string& folder, Vec2 position, std::string prizeCode)
    : GP_GenericPopup(folder, position, "popup_pw_won.csb")
    , m_prizeCode(std::move(prizeCode))
{
}

std::shared_ptr<GP_PW_Won> GP_PW_Won::create(const std::string& folder, Vec2 position, const std::string& prizeCode)
{
    return initialised(new GP_PW_Won(folder, position, prizeCode));
}

bool GP_PW_Won::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GP_GenericPopup::configurePanel(layout))
        return false;
    const auto config = GameApplication::getPrizeWheelConfig();
    setLabelString(kPrizeTag, config ? config->getString("prizeData." + m_prizeCode + ".name") : "Error", kPrizeWidth);
    m_checkMark = deepGetChildByName(panelRoot(), "check");
    setCheckbox(false);
    return true;
}

bool GP_PW_Won::loadButtons(const std::shared_ptr<Node>& node)
{
    GenericPanel::loadButtons(node);
    configureButton(kAcceptTag, findButton(node, "button_accept"));
    return configureButton(kCheckboxTag, findButton(node, "button_checkbox"));
}

bool GP_PW_Won::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_prize", kPrizeTag);
    return node != nullptr;
}

void GP_PW_Won::setCheckbox(bool isTicked)
{
    m_isTicked = isTicked;
    log("setCheckbox %s", isTicked ? "true" : "false");
    if (!m_checkMark)
        return;
    log("_checkboxCheck defined");
    m_checkMark->setVisible(isTicked);
    if (const auto accept = getButton(kAcceptTag)) {
        accept->setEnabled(isTicked);
        accept->setBright(isTicked);
    }
}

void GP_PW_Won::buttonListener(Widget& sender, WidgetEvent event)
{
    if (isClosing() || event != WidgetEvent::Ended)
        return;
    switch (sender.tag()) {
    case kCheckboxTag: return setCheckbox(!m_isTicked);
    case kAcceptTag: return dismissPanel();
    case kCloseTag: return GP_PW_RUSure::ask(*this, whileAlive([this](bool isSure) { resetSure(isSure); }));
    default: return GenericPanel::buttonListener(sender, event);
    }
}

void GP_PW_Won::resetSure(bool isSure)
{
    if (!isSure)
        return getButton(kCloseTag)->setEnabled(true);
    PlatformLink::logPlayerEvent("BigPrizeWheel", "Canceled Prize: " + m_prizeCode);
    HUDManager::getInstance()->setSpecialContinue(false);
    dismissPanel();
}

void GP_PW_Won::panelPresented()
{
    GenericPanel::panelPresented();
    playAppSound("S_Exclam1.caf");
}
