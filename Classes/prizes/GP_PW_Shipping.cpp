#include "prizes/GP_PW_Shipping.h"

#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "prizes/GP_PW_RUSure.h"
#include "widgets/NodeHelpers.h"

std::shared_ptr<GP_PW_Shipping> GP_PW_Shipping::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_PW_Shipping(folder, position));
}

bool GP_PW_Shipping::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!ShippingForm::configurePanel(layout))
        return false;
    if (const auto hint = deepGetChildByName(layout, "label_valid"))
        genericPulseLoop(hint, 1.1f, 0.5f);
    return true;
}

void GP_PW_Shipping::buttonListener(Widget& sender, WidgetEvent event)
{
    if (isClosing() || event != WidgetEvent::Ended || sender.tag() != kCloseTag)
        return ShippingForm::buttonListener(sender, event);
    GP_PW_RUSure::ask(*this, whileAlive([this](bool isSure) { resetSure(isSure); }));
}

void GP_PW_Shipping::resetSure(bool isSure)
{
    if (!isSure)
        return getButton(kCloseTag)->setEnabled(true);
    PlatformLink::logPlayerEvent("BigPrizeWheel", "Canceled Prize in Shipping Form");
    HUDManager::getInstance()->setSpecialContinue(false);
    dismissPanel();
}
