/*
 * Compares the return that each title states with what its rules give. The return of the lines is
 * calculated exactly, the whole return is measured over many seeded plays, and the extras that lie
 * outside a play are added by formula to check the sum at each bet.
 */
#include <cmath>
#include <fstream>
#include <sstream>

#include <gtest/gtest.h>

#include "ContentFolder.h"
#include "engine/Files.h"
#include "engine/Random.h"
#include "player/DataManager.h"
#include "rules/PaylineSet.h"
#include "shell/GameApplication.h"
#include "slot/SlotSuperSequencesScene.h"
#include "support/Content.h"
#include "support/LineReturn.h"
#include "support/RulesScene.h"

namespace {
// What each coin of a bet brings beside the plays: surprise questions, falling eggs, the jackpot and the bank.
double paidBeside(const SlotConfigData& spec, const ConfigManager& stated, int64_t wager)
{
    // The odds and pay of the questions belong to the game; the other figures are stated by the
    // title.
    const ConfigManager& game = *GameApplication::getConfigManager();
    double paid = 0;
    // The leading 1.0 keeps the division from dropping fractions. A pay of 100 with a chance of
    // one in 50 and a wager multiplier of 20 brings 0.1 for each coin.
    if (spec.isEnabledTsm())
        paid += 1.0 * game.getInt("mysteryTriviaPay") / game.getInt("mysteryTriviaChance")
            / stated.getInt("wagerMultiplier");
    // Odds of zero mean no eggs and would divide by zero. The win is a fixed amount, so its share
    // shrinks as the wager grows.
    if (const int odds = stated.getInt("easterEggX"); odds > 0)
        paid += 1.0 * stated.getInt("easterEggWin") / odds / static_cast<double>(wager);
    if (spec.isEligiblePJB(wager))
        paid += stated.getDouble("return.jackpot");
    if (spec.isEligibleZID(wager))
        paid += stated.getDouble("return.bank");
    return paid;
}

// A machine that nobody has played rests on the first symbols of its strips.
void expectNoBonusAtRest(const SlotConfigData& spec)
{
    for (const trigger_t& trigger : spec.getPaytableSet()->getTriggers()) {
        int count = 0;
        // Positions run down one reel after another: with three rows, position 7 is symbol 1 of
        // reel 2, both counted from 0.
        for (int position = 0; position < spec.reelColumns * spec.reelRows; ++position)
            count += spec.getStripSet()->getStrip(position / spec.reelRows)->getSymbol(position % spec.reelRows)
                == trigger.symbol;
        EXPECT_LT(count, trigger.symbolCount) << trigger.symbol.text();
    }
}

template <class Scene> void expectReturn(const std::string& title)
{
    SCOPED_TRACE(title);
    std::ostringstream text;
    text << std::ifstream(specificationOf(title)).rdbuf();
    ConfigManager stated;
    ASSERT_TRUE(stated.loadConfigString(text.str()));
    // The scene is built after this, so that it can find the files of its title.
    Files::setSearchPaths({CONTENT_FOLDER "/sets/" + title});
    RulesSceneOf<Scene> scene(text.str(), title);
    ASSERT_TRUE(scene.isReady());
    ASSERT_EQ(scene.getWager(), scene.getSCD().getPaylineSet()->paylineCount()); // One coin on each line.
    EXPECT_NEAR(returnOfLines(scene.getSCD()), stated.getDouble("return.lines"), 0.00005);

    expectNoBonusAtRest(scene.getSCD());

    // Jackpot and bank count only for some wagers, so one bet cannot speak for the others.
    for (const int bet : scene.getSCD().betMultiples) {
        const double whole
            = stated.getDouble("return.whole") + paidBeside(scene.getSCD(), stated, bet * scene.getWager());
        EXPECT_TRUE(whole > 0.9 && whole < 0.97) << whole << " at " << bet << " times the smallest bet";
    }

    // Features and bonuses lift the lines to the whole return; the benchmark measures that more closely.
    constexpr int kPlays = 20'000;
    double sum = 0;
    double squares = 0;
    for (uint32_t seed = 0; seed < kPlays; ++seed) {
        const double win = static_cast<double>(scene.play(seed)->getTotalWin()) / scene.getWager();
        sum += win;
        squares += win * win;
    }
    const double mean = sum / kPlays;
    // The standard error of the mean: the variance of a single play divided by the number of
    // plays, under the root. A variance of 100 gives about 0.07, so the mean may be off by 0.21.
    // The seeds are fixed, which keeps chance from failing the test now and then.
    const double error = std::sqrt((squares / kPlays - mean * mean) / kPlays);
    EXPECT_NEAR(mean, stated.getDouble("return.whole"), 3 * error);
}
}

class TitleReturnTest : public testing::TestWithParam<std::string> { };

TEST_P(TitleReturnTest, IsWhatTheTitleStates)
{
    useContent();
    DataManager::getInstance()->loadZID();
    seedRandom(1); // Stamped reels are drawn from the system's source.
    const std::string& title = GetParam();
    if (sceneTemplateOf(title) == "superSequences")
        expectReturn<SlotSuperSequencesScene>(title);
    else
        expectReturn<SlotBaseScene>(title);
}

INSTANTIATE_TEST_SUITE_P(
    Titles, TitleReturnTest, testing::ValuesIn(slotTitles()), [](const auto& info) { return info.param; });
