#include <gmock/gmock.h>

#include "popups/PopupTest.h"
#include "shell/GameApplication.h"
#include "support/Managed.h"
#include "support/TestLog.h"
#include "widgets/NodeHelpers.h"

using testing::Contains;
using testing::HasSubstr;

namespace {
class MultistoreTest : public PopupTest {
protected:
    MultistoreTest()
    {
        data.loadVIP();
        data.loadStoreData(file());
        data.setPlayerReady(true);
        data.setProfileReady(true);
    }

    static std::string file() { return "ConfigCoinStore_" + version() + ".json"; }
    static std::string version() { return GameApplication::getConfigManager()->getString("coinStoreConfigVersion"); }

    void openStore(int page = HUDTabCredits)
    {
        hud.showMultistore(page);
        stage.run(1.1f); // Prizes ignore taps in their first second.
    }
    bool isOpen() const { return stage.canTap("scroll_view"); }
    size_t purchases() const { return LocalCloud::current()->rows("Purchases").size(); }
};
}

TEST_F(MultistoreTest, DeliversOnceWhatIsTappedTwice)
{
    const struct {
        const char* page;
        const char* button;
        const char* product;
        const char* wheel; // That starts.
    } cases[] = {
        {"button_coins", "button_bar_ice", "icepack0", ""}, // Only for the first purchase.
        {"button_coins", "button_bar_0", "coinpack0", ""}, {"button_coins", "button_bar_5", "coinpack5", "button_250x"},
        {"button_wheels", "button_long", "", "button_10x"}, // The last one's.
    };
    size_t sold = 0;
    for (const auto& [page, button, product, wheel] : cases) {
        const int64_t before = data.getCredits();
        const int64_t coins = *product == 0 ? 0 : data.getProductCoins(product);
        openStore();
        stage.tap(page);
        Managed::calls();
        Managed::next("purchase", "ok");
        stage.tap(button);
        if (stage.canTap(button))
            stage.tap(button);
        stage.run(1);
        EXPECT_FALSE(isOpen());
        EXPECT_THAT(Managed::calls(), Contains(HasSubstr("PurchaseProductLink")).Times(1)) << button;
        stage.settle();
        EXPECT_EQ(data.getCredits() - before, coins) << button;
        EXPECT_EQ(purchases(), ++sold) << button;
        stage.run(8);
        EXPECT_EQ(*wheel != 0, *wheel != 0 && stage.canTap(wheel)) << button;
        if (*wheel != 0) {
            stage.tap(wheel);
            stage.run(40);
        }
    }
}

TEST_F(MultistoreTest, PaysAPurchaseThatIsAnsweredDuringANewStart)
{
    HUDManager::deleteInstance();
    PlatformLink::awardPurchase(data.getProductIndex("coinpack5"), true);
    EXPECT_EQ(data.getCredits(), data.getProductCoins("coinpack5"));
    HUDManager::getInstance()->attachTo(stage.scene(), false);
    stage.run(1);
    HUDManager::deleteInstance(); // Once more, under the thanks.
    HUDManager::getInstance()->attachTo(stage.scene(), false);
    stage.run(8);
    EXPECT_TRUE(stage.canTap("button_250x"));
}

TEST_F(MultistoreTest, OpensWholeOrNotAtAll)
{
    const std::pair<const char*, const char*> cases[] = {
        {R"("tabs": ["a"], "a": {"tabTemplate": "coins"})", "missing sceneFile"},
        {R"("tabs": ["a"], "a": {"tabTemplate": "cakes", "sceneFile": "store_prizes.csb"})", "invalid tab template"},
        {R"("tabs": ["a"], "a": {"tabTemplate": "prizes", "sceneFile": "../HUD/HUD.csb"})", "leads out of"},
        {R"("tabs": ["a"], "a": {"tabTemplate": "prizes", "sceneFile": "store_prizes.csb", "products": ["x"],
            "x": {"kind": "coins", "productFile": "/etc/x.csb"}})",
            "leads out of"},
    };
    for (const auto& [pages, problem] : cases) {
        writeConfig(file(), std::string("{") + pages + "}");
        hud.showMultistore(HUDTabCredits);
        EXPECT_THAT(takeLog(), Contains(HasSubstr(problem)));
        stage.run(1);
        EXPECT_FALSE(isOpen()) << pages;
        EXPECT_FALSE(hud.getHUDNode()->getChildByName("block_panel")) << pages;
    }
    writeConfig(file(), "{}");
    openStore();
    EXPECT_TRUE(isOpen()); // Without goods, but with its button.
    stage.tap("button_close");
    stage.run(1);
    EXPECT_FALSE(isOpen());
}

// Nobody else gets any for a purchase.
TEST_F(MultistoreTest, PromisesBellsAndPointsToMembers)
{
    for (const int level : {0, 1}) {
        data.setVIPLevel(level);
        openStore();
        for (const char* name : {"bell_0", "label_bells_0", "label_vip_0"})
            EXPECT_EQ(deepGetChildByName(hud.getHUDNode(), name)->isVisible(), level > 0) << name;
        stage.tap("button_close");
        stage.run(1);
    }
}

TEST_F(MultistoreTest, ListsThePlayersPrizesWhenTheyArrive)
{
    const auto put = [](const char* name, const char* date, const char* created) {
        LocalCloud::current()->put("RPrizes",
            {{"playerUUID", textValue("player-1")}, {"creationDate", textValue(created)},
                {"prizeName", textValue(name)}, {"receivedDate", textValue(date)}});
    };
    put("Mug", "2026-03-04T10:00:00Z", "1");
    put("Dinner", "none", "2");
    LocalCloud::current()->hold("Query", "");
    openStore();
    stage.tap("button_myprizes");
    stage.run(0.5f);
    EXPECT_EQ(stage.text("label_item"), "");
    LocalCloud::current()->release();
    stage.settle();
    stage.drag({960, 300}, {960, 900});
    stage.run(1);
    EXPECT_EQ(stage.text("label_date"), "2026-03-04");
}

TEST_F(MultistoreTest, KeepsNoPageAfterAVisit)
{
    std::vector<std::weak_ptr<Node>> pages;
    openStore();
    for (const char* button : {"button_coins", "button_wheels", "button_prizes", "button_myprizes"}) {
        stage.tap(button);
        pages.push_back(deepGetChildByName(hud.getHUDNode(), "tabContent"));
        EXPECT_FALSE(pages.back().expired()) << button;
    }
    stage.tap("button_close");
    stage.run(1);
    for (const auto& page : pages)
        EXPECT_TRUE(page.expired());
}
