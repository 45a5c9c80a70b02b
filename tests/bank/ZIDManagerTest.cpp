#include "bank/ZIDManager.h"

#include "hud/HUDManager.h"
#include "player/PlayerTest.h"
#include "rules/SmallTitle.h"
#include "shell/GameApplication.h"
#include "support/RulesScene.h"

namespace {
class ZIDManagerTest : public PlayerTest {
protected:
    ZIDManagerTest()
    {
        GameApplication::getConfigManager()->loadConfigString(R"({"ZID": {"Aurora": {"playZodevUviraBonus": 1,
            "VBSymbols": ["A", "B"], "HitCountRequired": 2, "VBStartAward": 2.5, "ThresholdWager": 100}}})");
        data.loadZID();
    }

    ZIDManager& banks = *ZIDManager::getInstance();
};
}

TEST_F(ZIDManagerTest, FindsEachSymbolOnce)
{
    const struct {
        int64_t wager;
        SymbolNames row;
        int found;
    } cases[] = {
        {99, {"A", "A", "C"}, -1},
        {100, {"A", "C", "C"}, -1},
        {100, {"A", "C", "A_1"}, 0},
        {100, {"A", "A", "A"}, -1},
        {500, {"B", "B", "A"}, 1},
    };
    for (const auto& [wager, row, found] : cases) {
        SymbolNames window;
        for (const SymbolName symbol : row)
            window.insert(window.end(), {"B", symbol, "A"}); // Above and below the visible one.
        EXPECT_EQ(banks.checkForWinner("Aurora", wager, window, 1, 3), found)
            << wager << row[0].text() << row[1].text();
    }
    EXPECT_EQ(banks.countSymbolsFound("Aurora"), 2);
}

TEST_F(ZIDManagerTest, LooksAtTheBaseGameOnly)
{
    RulesScene scene(smallTitle(), "Aurora");
    scene.betMultiple = 5;
    const auto result = scene.play(1); // Shows three times A.
    EXPECT_EQ(banks.countSymbolsFound("Aurora"), 0) << "until the play is the player's";
    result->addStop();
    result->addStopSymbols(1, SymbolNames(25, "B"), 3, 5);
    scene.rewardPlay(*result);
    EXPECT_EQ(banks.countSymbolsFound("Aurora"), 1);
}

TEST_F(ZIDManagerTest, BelongsToOnePlayer)
{
    banks.getZIDLiveData("Aurora").currentMeter = 70;
    PlatformLink::saveZIDData("Aurora", banks.getZIDLiveData("Aurora"));
    stage.settle();
    PlatformLink::loadZIDData("Aurora");
    signIn("player-2");
    banks.initPlayer();
    stage.settle();
    EXPECT_EQ(banks.getZIDLiveData("Aurora").currentMeter, 2.5);
    signIn("player-1");
    banks.initPlayer();
    stage.settle();
    EXPECT_EQ(banks.getZIDLiveData("Aurora").currentMeter, 70);
}

TEST_F(ZIDManagerTest, AddsWhatWasPlayedBeforeTheBankCame)
{
    LocalCloud& cloud = *LocalCloud::current();
    banks.initPlayer();
    stage.settle();
    banks.checkForWinner("Aurora", 100, SymbolNames(9, "A"), 1, 3);
    stage.run(11);
    for (const bool isReset : {false, true}) {
        cloud.hold("GetItem", "Lumevale_ZID");
        HUDManager::deleteInstance();
        banks.getZIDLiveData("Aurora") = {};
        banks.initPlayer();
        if (isReset)
            banks.reset("Aurora");
        banks.checkForWinner("Aurora", 100, SymbolNames(9, "B"), 1, 3);
        stage.run(11); // Must not take the place of the one that is awaited.
        cloud.release();
        stage.settle();
        EXPECT_EQ(banks.countSymbolsFound("Aurora"), isReset ? 1 : 2);
        EXPECT_EQ(HUDManager::getInstance()->popupQueue().size(), isReset ? 0 : 1);
    }
}

TEST_F(ZIDManagerTest, SinksZoneByZone)
{
    GameApplication::getConfigManager()->loadConfigString(R"({"ZID": {"Aurora": {"playZodevUviraBonus": 1,
        "VBSymbols": ["A", "B"], "HitCountRequired": 3, "VBStartAward": 50.0, "ThresholdWager": 100,
        "TargetSpins": 200, "WagerTiers": [100, 1000, 10000], "ZedBase": [1.0, 1.5, 2.0],
        "ZonePercent": [0.5, 0.3, 0.2], "ZoneDecrementFactor": [0.5, 1.0, 2.0]}}})");
    data.loadZID();
    const std::map<int, double> expected {{1, 50}, {10, 50}, {11, 49.9131}, {132, 39.3943}, {133, 39.3943},
        {205, 26.8761}, {254, 10.1852}, {255, 10.1852}, {400, 10.1852}};
    banks.reset("Aurora");
    for (int spin = 1; spin <= 400; ++spin) {
        banks.spinEvent("Aurora", 99); // Too little to count.
        banks.spinEvent("Aurora", 500);
        if (spin == 10) {
            EXPECT_EQ(banks.checkForWinner("Aurora", 500, SymbolNames(9, "A"), 1, 3), 0);
        }
        if (const auto found = expected.find(spin); found != expected.end()) {
            EXPECT_NEAR(banks.getZIDLiveData("Aurora").currentMeter, found->second, 0.0001) << spin;
        }
    }
}

TEST_F(ZIDManagerTest, KeepsAWinUntilItIsPaid)
{
    const auto queued = [] { return HUDManager::getInstance()->popupQueue().size(); };
    banks.initPlayer();
    stage.settle();
    banks.checkForWinner("Aurora", 100, SymbolNames(9, "A"), 1, 3);
    stage.run(11); // Saved by now.
    HUDManager::deleteInstance();
    banks.getZIDLiveData("Aurora") = {};
    banks.initPlayer(); // The next process finds the symbol again.
    stage.settle();
    EXPECT_EQ(banks.countSymbolsFound("Aurora"), 1);
    EXPECT_EQ(queued(), 0);

    banks.checkForWinner("Aurora", 100, SymbolNames(9, "B"), 1, 3);
    EXPECT_EQ(queued(), 1);
    banks.spinEvent("Aurora", 100);
    stage.run(11); // Nothing replaces the win.
    HUDManager::deleteInstance();
    banks.getZIDLiveData("Aurora") = {};
    banks.initPlayer();
    stage.settle();
    EXPECT_TRUE(banks.isWon("Aurora"));
    EXPECT_EQ(banks.getZIDLiveData("Aurora").currentMeter, 2.5);
    EXPECT_EQ(queued(), 1);

    banks.reset("Aurora"); // By the popup that pays it.
    stage.settle();
    HUDManager::deleteInstance();
    banks.initPlayer();
    stage.settle();
    EXPECT_EQ(banks.countSymbolsFound("Aurora"), 0);
    EXPECT_EQ(queued(), 0);
}
