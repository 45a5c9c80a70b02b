#include <fstream>
#include <sstream>

#include <gtest/gtest.h>

#include "rules/PaylineSet.h"
#include "rules/PaytableSet.h"
#include "support/RulesScene.h"
#include "support/TestLog.h"

namespace {
// What the lines pay for each coin on them, over the full cycle of the reels: the wins of all combinations of stops.
// A line sees every stop of a reel once, so it is enough to weigh each line of symbols by how often it comes.
double returnOfLines(const SlotConfigData& spec)
{
    SymbolNames line(spec.reelColumns);
    double cycle = 1;
    for (int reel = 0; reel < spec.reelColumns; ++reel)
        cycle *= spec.getStripSet()->stripSize(reel);

    const std::function<double(int, double)> payFrom = [&](int reel, double times) {
        if (reel == spec.reelColumns)
            return times * static_cast<double>(spec.getPaytableSet()->getPaytableWin(line, 1).amount);
        std::map<int, std::pair<SymbolName, int>> symbols; // By id, with their number on the strip.
        for (const SymbolName symbol : *spec.getStripSet()->getStrip(reel)->getSymbolsPtr())
            ++symbols.try_emplace(symbol.id(), symbol, 0).first->second.second;
        double paid = 0;
        for (const auto& entry : symbols) {
            line[reel] = entry.second.first;
            paid += payFrom(reel + 1, times * entry.second.second);
        }
        return paid;
    };
    return payFrom(0, 1) / cycle;
}
}

TEST(TitleReturnTest, CoralDriftReturnsWhatItStates)
{
    std::ostringstream text;
    text << std::ifstream(CONTENT_SOURCE "/cloud/Specs/SpecsCoralDrift.json").rdbuf();
    ConfigManager stated;
    ASSERT_TRUE(stated.loadConfigString(text.str()));
    RulesScene scene(text.str(), "CoralDrift");
    ASSERT_EQ(scene.getWager(), scene.getSCD().getPaylineSet()->paylineCount()); // One coin on each line.
    EXPECT_NEAR(returnOfLines(scene.getSCD()), stated.getDouble("return.lines"), 0.00005);

    // The features lift the lines to what the base game states; the benchmark measures that more closely.
    constexpr int kPlays = 20'000;
    double paid = 0;
    for (uint32_t seed = 0; seed < kPlays; ++seed)
        paid += static_cast<double>(scene.play(seed)->getTotalWin());
    EXPECT_NEAR(paid / kPlays / scene.getWager(), stated.getDouble("return.base"), 0.08);
    takeLog(); // Bonus games are missed: the rules are played without them.
}
