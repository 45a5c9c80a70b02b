#include "popups/HUDHowToPay.h"

#include <utility>

#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"

namespace {
constexpr int kStoreTag = HUDTabMain;
constexpr int kZodevUviraTag = HUDTabMain + 1;
}

HUDHowToPay::HUDHowToPay(int tabId, std::string productId)
    : HUDPanel(tabId)
    , m_productId(std::move(productId))
{
}

std::shared_ptr<HUDHowToPay> HUDHowToPay::create(int tabId, const std::string& productId)
{
    return initialised(new HUDHowToPay(tabId, productId));
}

bool HUDHowToPay::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDPanel::loadButtons(node) && configureButton(kStoreTag, findButton(node, "button_iap"))
        && configureButton(kZodevUviraTag, findButton(node, "button_vb"));
}

void HUDHowToPay::buttonListener(Widget& sender, WidgetEvent event)
{
    const int tag = sender.tag();
    if (event != WidgetEvent::Ended || isClosing() || (tag != kStoreTag && tag != kZodevUviraTag))
        return HUDPanel::buttonListener(sender, event);
    slideIn();
    if (tag == kStoreTag)
        PlatformLink::buyProductIAP(m_productId);
    else
        payWithZodevUvira();
}

void HUDHowToPay::payWithZodevUvira() const
{
    DataManager& data = *DataManager::getInstance();
    const int product = data.getProductIndex(m_productId);
    const int64_t price = data.getProductPrice(product);
    const int64_t balance = data.getZodevUvira();
    if (product < 0 || balance < price) // Another device may have spent them since this opened.
        return PlatformLink::buyProductIAP(m_productId);
    PlatformLink::analyticsZIDPurchase(product, price, balance);
    data.spendZodevUvira(price, "Store");
    PlatformLink::awardPurchase(product, false);
}
