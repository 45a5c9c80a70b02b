#include "popups/GP_ZEPH.h"

#include "base/NumberFormat.h"
#include "platform/PlatformLink.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kCoinsTag = 10432;
constexpr int kBarTag = 10433;
constexpr int kBuyTag = 10434;
}

std::shared_ptr<GP_ZEPH> GP_ZEPH::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_ZEPH(folder, position, "popup_zeph.csb"));
}

bool GP_ZEPH::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GP_GenericPopup::configurePanel(layout))
        return false;
    const std::string coins = commaString(PlatformLink::getIceBreakerCoins(), false);
    setLabelString(kCoinsTag, coins, 330);
    setLabelString(kBarTag, coins + " +", 160);
    return true;
}

bool GP_ZEPH::loadButtons(const std::shared_ptr<Node>& node)
{
    GenericPanel::loadButtons(node);
    const auto buy = findButton(node, "button_buy");
    if (buy)
        genericPulseLoop(buy, 1.1f, 0.5f);
    return configureButton(kBuyTag, buy);
}

void GP_ZEPH::buttonListener(Widget& sender, WidgetEvent event)
{
    if (isClosing() || event != WidgetEvent::Ended || sender.tag() != kBuyTag)
        return GenericPanel::buttonListener(sender, event);
    hideMask();
    dismissPanel(); // First: it would take away the lock that the purchase lays.
    PlatformLink::buyProduct("icepack0");
}

bool GP_ZEPH::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_coins", kCoinsTag);
    configureLabel(node, "label_bar", kBarTag);
    return node != nullptr;
}
