#include "engine/Text.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "player/CounterName.h"
#include "player/PlayerTest.h"

namespace {
constexpr int64_t kBillions = 5'000'000'000; // More than 32 bits hold.

struct Change {
    const char* counter;
    int meter; // 0 for none.
    void (*make)(DataManager& data);
    int64_t (*balance)(const DataManager& data);
    int64_t expected;
};

const Change kChanges[] = {
    {"Credits", HUDMeterCredits, [](DataManager& data) { data.addCredits(1, kBillions, 20, 499, "Test", true); },
        [](const DataManager& data) { return data.getCredits(); }, kBillions + 21},
    {"Credits", HUDMeterCredits, [](DataManager& data) { data.spendCredits(kBillions, "Test"); },
        [](const DataManager& data) { return data.getCredits(); }, 21},
    {"Credits", HUDMeterCredits,
        [](DataManager& data) {
            data.playerWagered("CoralDrift", "Slot", 20);
            data.settleWager(0);
        },
        [](const DataManager& data) { return data.getCredits(); }, 1},
    {"Credits", HUDMeterCredits, [](DataManager& data) { data.addCreditsIndexed(0, 0, 4, 0, 3, "Test", false); },
        [](const DataManager& data) { return data.getCredits(); }, 5},
    {"Credits", HUDMeterCredits, [](DataManager& data) { data.addCreditsTimed(0, 0, 5, 0, 1, "Test", 0, 0); },
        [](const DataManager& data) { return data.getCredits(); }, 10},
    {"Bells", HUDMeterBells, [](DataManager& data) { data.addBells(kBillions, "Test", true); },
        [](const DataManager& data) { return data.getBells(); }, kBillions},
    {"Bells", HUDMeterBells, [](DataManager& data) { data.spendBells(kBillions + 1, "Test"); },
        [](const DataManager& data) { return data.getBells(); }, -1},
    {"Bells", HUDMeterBells, [](DataManager& data) { data.addBellsIndexed(3, 3, "Test", false); },
        [](const DataManager& data) { return data.getBells(); }, 2},
    {"Bells", HUDMeterBells, [](DataManager& data) { data.addBellsTimed(4, 1, "Test", 0, 0); },
        [](const DataManager& data) { return data.getBells(); }, 6},
    {"ZodevUvira", HUDMeterZodevUvira, [](DataManager& data) { data.addZodevUvira(kBillions, "Test", false); },
        [](const DataManager& data) { return data.getZodevUvira(); }, kBillions},
    {"ZodevUvira", HUDMeterZodevUvira, [](DataManager& data) { data.spendZodevUvira(1, "Test"); },
        [](const DataManager& data) { return data.getZodevUvira(); }, kBillions - 1},
    {"Gems", HUDMeterGems, [](DataManager& data) { data.addGems(7); },
        [](const DataManager& data) { return data.getGems(); }, 7},
    {"Gems", HUDMeterGems, [](DataManager& data) { data.spendGems(2); },
        [](const DataManager& data) { return data.getGems(); }, 5},
    {"XP", 0, [](DataManager& data) { data.addXP(kBillions), data.addXP(-5); },
        [](const DataManager& data) { return data.getXP(); }, kBillions},
    {"TriviaFirstCount", 0, [](DataManager& data) { data.incrementTriviaFirst(); },
        [](const DataManager& data) { return int64_t {data.getTriviaFirst()}; }, 1},
    {"HPC", 0, [](DataManager& data) { data.setHPC(999), data.setHPC(-1); },
        [](const DataManager& data) { return data.getHPC(); }, 999},
    {"HPW", 0, [](DataManager& data) { data.setHPW(299), data.setHPW(-1); },
        [](const DataManager& data) { return data.getHPW(); }, 299},
    {"PurchaseCount", 0, [](DataManager& data) { data.addPurchase(); },
        [](const DataManager& data) { return int64_t {data.hasMonetized()}; }, 1},
};
}

TEST_F(PlayerTest, ChangesReachModelMetersAndCloud)
{
    MeterManager& meters = HUDManager::getInstance()->meters();
    for (const int id : {HUDMeterCredits, HUDMeterBells, HUDMeterZodevUvira, HUDMeterGems}) {
        stage.add(Text::create("", "", 30), std::to_string(id));
        meters.configureLabel(stage.scene(), std::to_string(id), id, 0);
    }
    for (const Change& change : kChanges)
        PlatformLink::setCounter(data.getPlayerUUID(), change.counter, 0);

    for (const Change& change : kChanges) {
        change.make(data);
        EXPECT_EQ(change.balance(data), change.expected) << change.counter;
        stage.runUntil([&] { return !meters.meterIsRollingUp(); });
        if (const auto* meter = meters.getMeter(change.meter)) {
            EXPECT_EQ(meter->getLabel()->text(), std::to_string(change.expected)) << change.counter;
        }
        EXPECT_EQ(counter(change.counter), std::to_string(change.expected)) << change.counter;
    }
}

TEST_F(PlayerTest, PaysNoWheelThatStillTurnsWhenAPlayEnds)
{
    data.playerWagered("CoralDrift", "Slot", 20);
    data.settleWager(300, 5000);
    data.oweCredits(1'000'000); // Its stop is drawn, and nobody has seen it.
    const int64_t before = data.getCredits();
    data.payWin();
    EXPECT_EQ(data.getCredits(), before + 5300);
    EXPECT_EQ(data.getOwedCredits(), 1'000'000);
    data.payOwedCredits();
    EXPECT_EQ(data.getCredits(), before + 1'005'300);
}

TEST_F(PlayerTest, AppliesOwnCountersAboveTheirFloor)
{
    const std::string own = data.getPlayerUUID();
    data.setCounter("somebody else", CounterName::Credits, 100);
    EXPECT_EQ(data.getCredits(), 0);

    data.setCounter(own, CounterName::Level, 0);
    EXPECT_EQ(data.getLevel(), 1);
    data.setCounter(own, CounterName::XP, -3);
    EXPECT_EQ(data.getXP(), 0);
    data.setCounter(own, CounterName::Gems, -3);
    EXPECT_EQ(data.getGems(), -3);
    data.setCounter(own, CounterName::bellAccumulator, 2'500'000);
    EXPECT_EQ(data.getBellAccumulator(), 2.5F);

    data.setCounter(own, CounterName::Credits, -5); // The cloud's row is mended too.
    EXPECT_EQ(data.getCredits(), 0);
    EXPECT_EQ(counter(CounterName::Credits), "0");
}

TEST_F(PlayerTest, OffersTheNextPriceUp)
{
    writeConfig("store.json", R"({"HPCData": {"1999": {"adName": "c"}, "499": {"adName": "a"}, "free": {"adName": "x"},
        "999": {"adName": "b"}}, "HPWData": {"299": {"adName": "w"}}})");
    data.loadStoreData("store.json");
    const std::pair<int64_t, int64_t> coinCases[] = {{0, 499}, {499, 999}, {999, 1999}, {4999, 4999}};
    for (const auto& [paid, next] : coinCases) {
        data.setHPC(paid);
        EXPECT_EQ(data.getTPC(), next) << paid;
    }
    EXPECT_EQ(data.getTPW(), 99);
    EXPECT_EQ(data.getCoinAdName(999), "b");
    EXPECT_EQ(data.getCoinAdName(500), "");
    EXPECT_EQ(data.getCoinAdName(0), "") << "a name that is no price makes no offer";
}
