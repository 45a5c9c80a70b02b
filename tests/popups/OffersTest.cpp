#include <gmock/gmock.h>

#include "base/NumberFormat.h"
#include "engine/Text.h"
#include "player/CounterName.h"
#include "popups/PopupTest.h"
#include "support/Managed.h"
#include "widgets/NodeHelpers.h"

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {
const auto kStorePurchase = HasSubstr("PurchaseProductLink");
}

TEST_F(PopupTest, SellsOffersAtTheirPriceAndOnce)
{
    for (const std::string offer : {"wheel100", "wheel250", "wheel500", "wheel1000", "moon", "moon10", "coin5",
             "coin10", "coin20", "coin40", "coin60", "coin100"}) {
        PlatformLink::showPopupAd(offer);
        const std::string product = hud.popupQueue().front().first;
        hud.showNextPopup();
        stage.run(0.6f);
        const auto button = deepGetChildByName(hud.getHUDNode()->getChildByName("panel_root"), "button_buy");
        const auto price = std::dynamic_pointer_cast<Text>(button->children().back());
        EXPECT_EQ(price->text(), priceString(data.getProductPrice(product))) << offer;
        const bool isWheel = !offer.starts_with("coin");
        EXPECT_EQ(
            stage.text("panel_root/label_coins"), isWheel ? "" : commaString(data.getProductCoins(product), false));

        Managed::calls();
        Managed::next("purchase", "fail");
        const Vec2 place = button->toWorld({button->contentSize().width / 2, button->contentSize().height / 2});
        stage.tap(place);
        stage.tap(place);
        stage.run(1);
        EXPECT_THAT(Managed::calls(), Contains(kStorePurchase).Times(1)) << offer;
        EXPECT_EQ(stage.canTap("panel_root/button_buy"), isWheel);
        if (isWheel)
            stage.tap("panel_root/button_close");
        stage.run(0.6f);
    }
}

// The offer stays open below: nothing of it may stick out.
TEST_F(PopupTest, CoversAnOfferWithTheChoiceHowToPay)
{
    data.addZodevUvira(10'000, "Test", false);
    for (const int offer : {HUDTabMoonWheel, HUDTabWheel1000}) {
        open(offer, "wheelspin100");
        stage.tap("button_buy");
        stage.run(1);
        const auto panels = deepSearch(hud.getHUDNode(), "tab_panel");
        ASSERT_EQ(panels.size(), 2);
        const Size below = panels[0]->contentSize(), above = panels[1]->contentSize();
        EXPECT_EQ(above.width, below.width);
        EXPECT_EQ(above.height, below.height);
        stage.shot("pay_choice.png");
        for (int i = 0; i < 2; ++i) {
            stage.tap("button_close");
            stage.run(1);
        }
    }
}

TEST_F(PopupTest, PaysFromTheBankOnceAndOnlyWhatIsThere)
{
    data.addZodevUvira(1'400, "Test", false);
    PlatformLink::buyProduct("coinpack0"); // For 499.
    PlatformLink::buyProduct("coinpack0");
    stage.run(1);
    Managed::calls();
    stage.tap("button_vb");
    if (stage.canTap("button_iap"))
        stage.tap("button_iap");
    stage.run(4); // The thanks for it leave too.
    EXPECT_EQ(data.getCredits(), data.getProductCoins("coinpack0"));
    EXPECT_THAT(Managed::calls(), Not(Contains(kStorePurchase)));
    EXPECT_EQ(counter(CounterName::ZodevUvira), "901");

    open(HUDTabPayChoice, "coinpack1"); // For 999: another device has spent them meanwhile.
    Managed::next("purchase", "fail");
    stage.tap("button_vb");
    stage.run(1);
    EXPECT_THAT(Managed::calls(), Contains(kStorePurchase).Times(1));
    EXPECT_EQ(data.getZodevUvira(), 901);
}

TEST_F(PopupTest, DeliversTheIceBreakerFromTheBank)
{
    data.addZodevUvira(99, "Test", false);
    open(HUDTabIceBreaker);
    EXPECT_EQ(stage.text("label_coins"), "5,000,000");
    EXPECT_EQ(stage.text("label_bar"), "5,000,000 +");
    stage.tap("button_buy");
    stage.run(1);
    stage.tap("button_vb");
    EXPECT_EQ(data.getCredits(), 5'000'000);
    EXPECT_EQ(data.getZodevUvira(), 0);
}
