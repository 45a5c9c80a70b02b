#include "prizes/GP_ShippingForm.h"

#include <utility>

#include "platform/PlatformLink.h"
#include "prizes/PrizeOrder.h"
#include "store/HUDMultistorePanel.h"

GP_ShippingForm::GP_ShippingForm(
    const std::string& folder, Vec2 position, std::weak_ptr<HUDMultistorePanel> store, Prize prize)
    : ShippingForm(folder, position)
    , m_store(std::move(store))
    , m_prize(std::move(prize))
{
}

std::shared_ptr<GP_ShippingForm> GP_ShippingForm::create(
    const std::string& folder, Vec2 position, const std::weak_ptr<HUDMultistorePanel>& store, const Prize& prize)
{
    return initialised(new GP_ShippingForm(folder, position, store, prize));
}

void GP_ShippingForm::onAddressSaved()
{
    dismissPanel(); // First: it would take away the lock that an error popup lays.
    if (PrizeOrder::ship(m_prize))
        PlatformLink::logPlayerEvent("Prize",
            "Spent " + std::to_string(m_prize.cost) + " bells for " + m_prize.name
                + ", and shipped to: " + m_prize.shippingEmail);
    HUDMultistorePanel::close(m_store);
}
