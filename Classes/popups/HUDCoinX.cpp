#include "popups/HUDCoinX.h"

#include "base/NumberFormat.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"

namespace {
constexpr int kBuyTag = HUDTabMain;
constexpr int kCoinsTag = HUDTabMain + 1;
constexpr int kCoinsWidth = 365;
}

HUDCoinX::HUDCoinX(int tabId, int product)
    : HUDPanel(tabId)
    , m_product(product)
{
}

std::shared_ptr<HUDCoinX> HUDCoinX::create(int tabId, const std::string& productId)
{
    const int product = DataManager::getInstance()->getProductIndex(productId);
    return product < 0 ? nullptr : initialised(new HUDCoinX(tabId, product));
}

bool HUDCoinX::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDPanel::loadButtons(node) && configureButton(kBuyTag, findButton(node, "button_buy"));
}

bool HUDCoinX::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_coins", kCoinsTag);
    setLabelString(kCoinsTag, commaString(DataManager::getInstance()->getProductCoins(m_product), false), kCoinsWidth);
    return node != nullptr;
}

void HUDCoinX::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing() || sender.tag() != kBuyTag)
        return HUDPanel::buttonListener(sender, event);
    PlatformLink::buyProduct(DataManager::getInstance()->getProductID(m_product));
    slideIn();
}
