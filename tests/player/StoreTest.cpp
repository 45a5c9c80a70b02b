#include "hud/HUDManager.h"
#include "player/CounterName.h"
#include "player/PlayerTest.h"
#include "shell/GameApplication.h"
#include "support/TestLog.h"

namespace {
constexpr double kDay = 86'400;
constexpr double kDecember20 = 1'766'188'800 + kDay / 2; // 2025, noon.

// Twelve products, so that positions 5 to 11 surround those of the ice-breaker.
std::string productsJson(int coins)
{
    std::string json;
    for (int i = 0; i < 12; ++i)
        json += (i ? ", \"p" : "\"p") + std::to_string(i) + R"(": {"startCoins": )" + std::to_string(coins)
            + R"(, "targetCoinBonusPercent": 20, "price": 499, "productTypeName": "Coins"})";
    return "\"productPrefix\": \"shop.\", \"purchaseData\": {" + json + "}";
}

class StoreTest : public PlayerTest {
protected:
    StoreTest() { stage.clock()->setWallSeconds(kDecember20); }

    void load(const std::string& members)
    {
        writeConfig("store.json", "{" + members + "}");
        data.loadStoreData("store.json");
    }
};
}

TEST_F(StoreTest, FindsProductsWithAndWithoutPrefix)
{
    load(productsJson(1'000'000));
    for (const auto& [id, index] : std::initializer_list<std::pair<const char*, int>> {
             {"p3", 3}, {"shop.p3", 3}, {"a.b.p11", 11}, {"p3.extra", -1}, {"p3.", -1}, {"P3", -1}, {"", -1}})
        EXPECT_EQ(data.getProductIndex(id), index) << id;
    EXPECT_EQ(data.getProductPrice("shop.p3"), 499);
    EXPECT_EQ(data.getProductPrice("unknown"), 0);
    EXPECT_EQ(data.getProductCoins("unknown"), 0);
    EXPECT_EQ(data.getProductTypeName("unknown"), "");
    EXPECT_EQ(takeLog().size(), 7);
    for (const int outside : {-1, 12}) {
        EXPECT_EQ(data.getProductID(outside), "");
        EXPECT_EQ(data.getProductCoins(outside), 0);
    }
}

TEST_F(StoreTest, CoinsIncludeBonuses)
{
    GameApplication::getConfigManager()->loadConfigString(
        R"({"VIP": {"VIPTiers": ["none", "silver"], "products": {"p0": {"coinPackageBonus": [0, 10]}}}})");
    data.loadVIP();
    data.setCounter(data.getPlayerUUID(), CounterName::VIPLevel, 1);
    load(productsJson(1'000'000));
    EXPECT_EQ(data.getProductCoins(0), 1'300'000);
    EXPECT_EQ(data.getProductCoins(5), 1'200'000);
    EXPECT_EQ(data.getProductCoins(6), PlatformLink::getIceBreakerCoins());
    EXPECT_EQ(data.getProductCoins(10), PlatformLink::getIceBreakerCoins());
    EXPECT_EQ(data.getProductCoins(11), 1'200'000);
}

TEST_F(StoreTest, IceBreakerGrowsDailyUntilAPurchase)
{
    for (const int coins : {5'000'000, 5'100'000, 5'200'000}) {
        for (int look = 0; look < 2; ++look) {
            EXPECT_EQ(PlatformLink::getIceBreakerCoins(), coins);
            EXPECT_TRUE(PlatformLink::iceBreakerActive());
        }
        stage.clock()->advance(kDay);
    }
    PlatformLink::showPopupAd("iceBreaker");
    data.addPurchase();
    EXPECT_FALSE(PlatformLink::iceBreakerActive());
    PlatformLink::showPopupAd("iceBreaker");
    EXPECT_EQ(HUDManager::getInstance()->popupQueue().size(), 1);
}

TEST_F(StoreTest, CutsFractionsOfCoins)
{
    const struct {
        int coins, percent;
        int64_t expected;
    } cases[] = {{333, 10, 366}, {100, 15, 114}, {100, 0, 100}};
    for (const auto& [coins, percent, expected] : cases) {
        load(R"("purchaseData": {"p": {"startCoins": )" + std::to_string(coins) + R"(, "targetCoinBonusPercent": )"
            + std::to_string(percent) + "}}");
        EXPECT_EQ(data.getProductCoins(0), expected) << coins << " + " << percent << " %";
    }
}

TEST_F(StoreTest, HolidayLastsUntilRestartAfterIt)
{
    const std::string holidays = R"(, "holidays": {
        "overYear": {"startDate": 1220, "endDate": 105, "storeFile": "never.csb"},
        "first": {"startDate": 1201, "endDate": 1220, "storeFile": "xmas.csb", "alwaysShow": 1,
            "coinBonusPercent": [50]},
        "second": {"startDate": 1220, "endDate": 1231, "storeFile": "late.csb"}})";
    load(productsJson(1'000) + holidays);
    EXPECT_EQ(data.getPurchaseStoreFile(), "xmas.csb");
    EXPECT_TRUE(data.getAlwaysShowStore());
    EXPECT_EQ(data.getProductCoins(0), 1'500);
    EXPECT_EQ(data.getProductCoins(1), 1'200);

    stage.clock()->advance(20 * kDay);
    load(productsJson(2'000) + holidays);
    EXPECT_EQ(data.getPurchaseStoreFile(), "panel_multistore.csb");
    EXPECT_FALSE(data.getAlwaysShowStore());
    EXPECT_EQ(data.getProductCoins(0), 2'400) << "new prices, at the same positions";
    EXPECT_EQ(data.getProductID(12), "");
}

TEST_F(StoreTest, UnreadableFileKeepsProducts)
{
    load(productsJson(1'000));
    data.loadStoreData("missing.json");
    EXPECT_FALSE(takeLog().empty());
    EXPECT_EQ(data.getProductIndex("shop.p3"), 3);
}
