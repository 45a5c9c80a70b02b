#include "popups/HUDWheelX.h"

#include <utility>

#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"

namespace {
constexpr int kBuyTag = HUDTabMain;
}

HUDWheelX::HUDWheelX(int tabId, std::string productId)
    : HUDPanel(tabId)
    , m_productId(std::move(productId))
{
}

std::shared_ptr<HUDWheelX> HUDWheelX::create(int tabId, const std::string& productId)
{
    return initialised(new HUDWheelX(tabId, productId));
}

bool HUDWheelX::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDPanel::loadButtons(node) && configureButton(kBuyTag, findButton(node, "button_buy"));
}

void HUDWheelX::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing() || sender.tag() != kBuyTag)
        return HUDPanel::buttonListener(sender, event);
    PlatformLink::buyProduct(m_productId);
}
