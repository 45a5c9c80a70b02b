#include "store/ZIDManager.h"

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
    EXPECT_EQ(banks.countSymbolsFound("Aurora"), 1);
    result->addStop();
    result->addStopSymbols(1, SymbolNames(25, "B"), 3, 5);
    scene.evaluatePaytable(*result, 1, scene.getSCD(), 1);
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
