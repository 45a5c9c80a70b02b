#include "prizes/PrizeOrder.h"

#include <utility>

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "hud/WhenShown.h"
#include "platform/PlatformLink.h"
#include "player/CounterName.h"
#include "player/DataManager.h"
#include "popups/GP_GenericPopup.h"
#include "prizes/Prize.h"
#include "store/StoreConfig.h"
#include "vip/VIPPopups.h"

namespace {
std::weak_ptr<PrizeOrder> s_current;
std::shared_ptr<PrizeOrder> s_shipment; // Until the answer is there.
}

std::shared_ptr<PrizeOrder> PrizeOrder::begin()
{
    if (!s_current.expired())
        return nullptr;
    const auto order = std::make_shared<PrizeOrder>();
    s_current = order;
    return order;
}

bool PrizeOrder::canPay(int64_t bells)
{
    return bells > 0 && DataManager::getInstance()->getBells() >= bells && s_current.expired();
}

bool PrizeOrder::ship(const Prize& prize)
{
    const auto order = canPay(prize.cost) ? begin() : nullptr;
    if (!order) {
        log(LogLevel::Warning, "", "PrizeOrder: %s can't be paid now", prize.name.c_str());
        showResult(false);
        return false;
    }
    DataManager::getInstance()->spendBells(prize.cost, "Prize");
    s_shipment = order;
    const auto config = loadStoreConfig();
    PlatformLink::shipGoodsByEmail2(prize.name, prize.cost, prize.shippingEmail,
        config->getString("tab_prizes.handlerTemplate"), config->getString("tab_prizes.customerTemplate"),
        config->getString("tab_prizes.emailSubject"));
    return true;
}

void PrizeOrder::shipped(const std::string& uuid, int64_t bells, bool hasSucceeded)
{
    if (!std::exchange(s_shipment, nullptr))
        return;
    if (!hasSucceeded)
        changeBells(uuid, bells);
    if (DataManager::getInstance()->isCurrentPlayer(uuid))
        showResult(hasSucceeded);
}

void PrizeOrder::changeBells(const std::string& uuid, int64_t change)
{
    DataManager& data = *DataManager::getInstance();
    if (!data.isCurrentPlayer(uuid))
        return PlatformLink::incrementCounter(uuid, CounterName::Bells, change);
    data.oweBells(change);
    data.whenReady([uuid] {
        if (DataManager::getInstance()->isCurrentPlayer(uuid))
            DataManager::getInstance()->payOwedBells();
    });
}

void PrizeOrder::showResult(bool hasSucceeded)
{
    whenHUDIsShown([hasSucceeded](HUDManager& hud) {
        presentOn(hud.getModalLayer(),
            GP_GenericPopup::create(
                "CoinStore", {960, 540}, hasSucceeded ? "panel_prize_thankyou.csb" : "panel_prize_error.csb"));
    });
}
