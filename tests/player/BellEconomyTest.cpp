#include "player/CounterName.h"
#include "player/PlayerTest.h"

namespace {
constexpr char kCoinPools[] = R"({"bellMethod": 1, "penniesPerBell": 100, "UWRetention": 0.5, "RU": 1000})";
constexpr char kSpinPools[] = R"({"bellMethod": 2, "penniesPerBell": 100, "spinsPerPurchase": 100,
    "spinsPerXBellU": 8, "bellsXU": 2.0})";

class BellEconomyTest : public PlayerTest {
protected:
    void configure(const std::string& json)
    {
        ConfigManager config;
        config.loadConfigString(json);
        data.loadBellData(config);
    }

    void set(std::initializer_list<std::pair<const char*, int64_t>> counters)
    {
        for (const auto& [name, value] : counters)
            data.setCounter(data.getPlayerUUID(), name, value);
    }
};
}

TEST_F(BellEconomyTest, ReleasesBellsOfWageredFreeCoins)
{
    configure(kCoinPools);
    set({{CounterName::VIPLevel, 1}, {CounterName::Credits, 5'000}, {CounterName::uCoins, 5'000},
        {CounterName::eUBells, 5'000'000}});
    data.receiveCoins(5'000, 0, 0, 0);
    data.playerWagered("CoralDrift", "Slot", 2'500);
    EXPECT_EQ(data.getCredits(), 7'500);
    EXPECT_EQ(data.getBells(), 2);
    EXPECT_EQ(data.getBellAccumulator(), 0.5F);
    EXPECT_EQ(counter(CounterName::eUBells), "7500000");
    EXPECT_EQ(counter(CounterName::uCoins), "7500");
    EXPECT_EQ(counter(CounterName::Credits), "10000"); // The wager is his until the rules have decided.
    data.settleWager(0);
    EXPECT_EQ(counter(CounterName::Credits), "7500");
}

TEST_F(BellEconomyTest, ReleasesBellsOfWageredBoughtCoins)
{
    configure(kCoinPools);
    set({{CounterName::VIPLevel, 1}, {CounterName::Credits, 5'000}});
    data.receiveCoins(0, 5'000, 0, 499);
    data.playerWagered("CoralDrift", "Slot", 2'000);
    EXPECT_EQ(data.getBells(), 1);
    EXPECT_EQ(counter(CounterName::eSBells), "4000000");
    EXPECT_EQ(counter(CounterName::sCoins), "4000");
}

TEST_F(BellEconomyTest, SpreadsFreeCoinsOverSpins)
{
    configure(kSpinPools);
    set({{CounterName::VIPLevel, 1}});
    data.receiveCoins(1'000, 0, 0, 0);
    for (const int bells : {0, 0, 0, 1, 1, 1, 1, 2, 2}) {
        data.playerWagered("CoralDrift", "Slot", 1);
        EXPECT_EQ(data.getBells(), bells);
    }
}

TEST_F(BellEconomyTest, SpreadsPurchaseOverSpins)
{
    configure(kSpinPools);
    set({{CounterName::VIPLevel, 1}});
    data.receiveCoins(0, 1'000, 0, 499);
    for (int spin = 0; spin < 50; ++spin)
        data.playerWagered("CoralDrift", "Slot", 1);
    EXPECT_NEAR(static_cast<float>(data.getBells()) + data.getBellAccumulator(), 2.5F, 0.001F);
    for (int spin = 0; spin < 60; ++spin)
        data.playerWagered("CoralDrift", "Slot", 1);
    EXPECT_NEAR(static_cast<float>(data.getBells()) + data.getBellAccumulator(), 5.0F, 0.001F);
}

TEST_F(BellEconomyTest, OtherWagersOnlyCost)
{
    configure(kCoinPools);
    set({{CounterName::Credits, 100}, {CounterName::uCoins, 100}, {CounterName::eUBells, 50'000'000}});
    data.playerWagered("CoralDrift", "Slot", 100); // No member of the VIP programme.
    EXPECT_EQ(data.getCredits(), 0);
    EXPECT_EQ(data.getBells(), 0);
    EXPECT_EQ(counter(CounterName::eUBells), "50000000");
}

TEST_F(BellEconomyTest, MissingSettingsAndEmptyBalancePoisonNothing)
{
    configure(R"({"bellMethod": 1})");
    set({{CounterName::VIPLevel, 1}});
    data.receiveCoins(1'000, 1'000, 0, 499);
    data.playerWagered("CoralDrift", "Slot", 2'000);
    data.playerWagered("CoralDrift", "Slot", 10); // Out of coins.
    EXPECT_EQ(data.getBellAccumulator(), 0);
    EXPECT_EQ(counter(CounterName::eUBells), "0");
    EXPECT_EQ(counter(CounterName::eSBells), "0");
}

TEST_F(BellEconomyTest, CountsPartOfWinAsFree)
{
    configure(kCoinPools);
    const struct {
        int64_t freeCoins, credits, win, expected;
    } cases[] = {{5'000, 10'000, 1'000, 250}, {0, 10'000, 1'000, 0}, {5'000, 0, 1'000, 0}, {5'000, 10'000, -1, 0},
        {50'000, 10'000, 1'000, 0}, {1, 10'000, 1'000, 0}};
    for (const auto& [freeCoins, credits, win, expected] : cases) {
        set({{CounterName::uCoins, freeCoins}, {CounterName::Credits, credits}});
        EXPECT_EQ(data.getDCU(win), expected) << freeCoins << " of " << credits << ", won " << win;
    }
}

TEST_F(BellEconomyTest, DropsFreeCoinsThatBalanceCannotHold)
{
    set({{CounterName::Credits, 1'000}, {CounterName::uCoins, 800}, {CounterName::sCoins, 600},
        {CounterName::eUBells, 8'000'000}, {CounterName::eSBells, 6'000'000}});
    data.bellSanityCheck();
    data.saveBellData();
    EXPECT_EQ(counter(CounterName::uCoins), "0");
    EXPECT_EQ(counter(CounterName::eUBells), "0");
    EXPECT_EQ(counter(CounterName::sCoins), "600");
    EXPECT_EQ(counter(CounterName::eSBells), "6000000");
}
