#include "engine/Text.h"
#include "player/PlayerTest.h"
#include "player/ProgressiveManager.h"
#include "player/ProgressiveNode.h"
#include "support/TestLog.h"

namespace {
// A jackpot in the cloud's own table, and a clock that the test moves.
class ProgressiveTest : public PlayerTest {
protected:
    ~ProgressiveTest() override { ProgressiveManager::clearInstance(); }

    void pass(double seconds)
    {
        stage.settle(); // The workers sleep before time goes on.
        stage.step(seconds);
        stage.settle();
    }

    static int64_t valueInCloud(const std::string& name)
    {
        return numberIn(LocalCloud::current()->row("ProgressiveData", {{"PName", textValue(name)}}), "PValue");
    }

    ProgressiveManager& jackpots = *ProgressiveManager::getInstance();
};
}

TEST_F(ProgressiveTest, GrowsUntilItIsWon)
{
    putJackpot("Jackpot", 5'000'000, R"({"pContribution": 0.01, "pUpdateDelay": 10.0, "pReset": 250000})");
    jackpots.registerProgressive("Jackpot");
    EXPECT_EQ(jackpots.winProgressive("Jackpot"), 0) << "nothing is known yet";

    pass(0.4);
    EXPECT_EQ(jackpots.getProgressiveValue("Jackpot"), 5'000'000);
    jackpots.contributeProgressive("Jackpot", 99); // Less than one coin.
    jackpots.contributeProgressive("Jackpot", 1'000);
    stage.settle();
    EXPECT_EQ(valueInCloud("Jackpot"), 5'000'010);
    EXPECT_EQ(jackpots.getProgressiveValue("Jackpot"), 5'000'000) << "until the next poll";
    pass(10.1);
    LocalCloud::current()->hold("UpdateItem", "Lumevale_ProgressiveData");
    EXPECT_EQ(jackpots.winProgressive("Jackpot"), 5'000'010);
    pass(10.1); // A poll that still reads the old value.
    LocalCloud::current()->release();
    stage.settle();
    EXPECT_EQ(valueInCloud("Jackpot"), 250'000);
    EXPECT_EQ(jackpots.winProgressive("Jackpot"), 250'000) << "the same coins are not paid twice";
    pass(10.1);
    EXPECT_EQ(jackpots.getProgressiveValue("Jackpot"), 250'000);
}

TEST_F(ProgressiveTest, WithoutConfigurationPaysAndResetsNothing)
{
    putJackpot("Broken", 5'000'000, "no JSON");
    putJackpot("NeverRegistered", 5'000'000, "{}");
    jackpots.registerProgressive("Broken");
    pass(1);
    EXPECT_FALSE(takeLog().empty());
    for (const char* name : {"Broken", "NeverRegistered"}) {
        EXPECT_EQ(jackpots.winProgressive(name), 0) << name;
        EXPECT_EQ(valueInCloud(name), 5'000'000) << name;
    }
    ProgressiveManager::clearInstance(); // Comes back: no worker loops on.
}

TEST_F(ProgressiveTest, PausesBetweenPollsWithoutUsableDelay)
{
    putJackpot("Jackpot", 1'000, R"({"pUpdateDelay": 10})"); // Not written as a real number.
    jackpots.registerProgressive("Jackpot");
    pass(0.4);
    putJackpot("Jackpot", 2'000, "{}");
    pass(15);
    EXPECT_EQ(jackpots.getProgressiveValue("Jackpot"), 1'000);
    pass(6);
    EXPECT_EQ(jackpots.getProgressiveValue("Jackpot"), 2'000);
}

TEST_F(ProgressiveTest, MeterClimbsToEachNewValue)
{
    const auto& scene = stage.scene();
    EXPECT_EQ(ProgressiveNode::create("Jackpot", scene, 500), nullptr) << "a layout without the text";
    const auto label = stage.add(Text::create("as drawn", "", 40), "label_progressive");

    putJackpot("Jackpot", 0, R"({"pUpdateDelay": 600.0})"); // Too slow to disturb.
    ASSERT_NE(ProgressiveNode::create("Jackpot", scene, 500), nullptr);
    stage.run(1);
    EXPECT_EQ(label->text(), "as drawn");

    const struct {
        int64_t value;
        float seconds;
        const char* shown;
    } steps[] = {{1'000'000, 0.1F, "1,000,000"}, {1'020'000, 10.1F, "1,010,"}, {1'020'000, 11, "1,020,000"},
        {250'000, 0.1F, "250,000"}};
    for (const auto& [value, seconds, shown] : steps) {
        jackpots.receiveUpdate("Jackpot", value);
        stage.run(seconds);
        EXPECT_TRUE(label->text().starts_with(shown)) << label->text() << " for " << value;
    }
}

TEST_F(ProgressiveTest, MeterKeepsAWinSecretUntilThePlayPaysIt)
{
    const auto label = stage.add(Text::create("", "", 40), "label_progressive");
    putJackpot("Jackpot", 5'000'000, R"({"pUpdateDelay": 10.0, "pReset": 250000})");
    ASSERT_NE(ProgressiveNode::create("Jackpot", stage.scene(), 500), nullptr);
    stage.run(1);
    data.playerWagered("Jackpot", "Slot", 10);
    data.settleWager(0, jackpots.winProgressive("Jackpot"));
    stage.run(11); // Also over a poll.
    EXPECT_EQ(label->text(), "5,000,000");
    data.payWin();
    stage.run(0.1F);
    EXPECT_EQ(label->text(), "250,000");
}

TEST_F(ProgressiveTest, ComesBackAfterAnOutage)
{
    putJackpot("Jackpot", 5'000'000, R"({"pContribution": 0.01, "pUpdateDelay": 10.0, "pReset": 250000})");
    LocalCloud::current()->fail("GetItem", "Lumevale_ProgressiveData", "no line", 1);
    jackpots.registerProgressive("Jackpot");
    pass(1);
    pass(1);
    takeLog();
    jackpots.registerProgressive("Jackpot"); // The next lobby, after the error's scene.
    pass(1);
    pass(60);
    EXPECT_EQ(jackpots.getProgressiveValue("Jackpot"), 5'000'000);
    EXPECT_EQ(jackpots.winProgressive("Jackpot"), 5'000'000);
}
