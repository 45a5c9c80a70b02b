/*
 * Opens the wheel offers and tries to buy each with a double tap, comparing the price on the
 * button with the store data and counting the requests that reach the platform. A second test asks
 * twice for one product and looks at the queue.
 */
#include <gmock/gmock.h>

#include "base/NumberFormat.h"
#include "engine/Text.h"
#include "hud/PopupTest.h"
#include "shell/GameApplication.h"
#include "support/Managed.h"
#include "widgets/NodeHelpers.h"

using testing::HasSubstr;

namespace {
void loadStore()
{
    const std::string version = GameApplication::getConfigManager()->getString("coinStoreConfigVersion");
    DataManager::getInstance()->loadStoreData("ConfigCoinStore_" + version + ".json");
}
}

TEST_F(PopupTest, SellsWheelSpinsAtTheirPriceAndOnce)
{
    loadStore();
    for (const char* offer : {"wheel100", "wheel250", "wheel500", "wheel1000", "moon", "moon10"}) {
        PlatformLink::showPopupAd(offer);
        // Read while the offer still heads the queue, before it is shown.
        const std::string product = hud.popupQueue().front().first;
        hud.showNextPopup();
        stage.run(0.4f);
        const auto price = std::dynamic_pointer_cast<Text>(
            deepGetChildByName(hud.getHUDNode()->getChildByName("panel_root"), "button_buy")->children().back());
        EXPECT_EQ(price->text(), priceString(data.getProductPrice(product))) << offer;

        // Takes the calls recorded so far, so that the count below is this offer's own.
        Managed::calls();
        // The purchase fails, so nothing is awarded that could come between this offer and the
        // next.
        Managed::next("purchase", "fail");
        stage.tap("panel_root/button_buy");
        stage.tap("panel_root/button_buy");
        stage.run(1);
        EXPECT_THAT(Managed::calls(), testing::Contains(HasSubstr("PurchaseProductLink")).Times(1)) << offer;
        stage.tap("panel_root/button_close");
        stage.run(0.6f);
    }
}

TEST_F(PopupTest, AsksOnceHowToPay)
{
    loadStore();
    data.addZodevUvira(99, "Test", false);
    PlatformLink::buyProduct("wheelspin100");
    PlatformLink::buyProduct("wheelspin100");
    // The second request for the same product must not add another entry.
    EXPECT_EQ(hud.popupQueue().size(), 1U);
}
