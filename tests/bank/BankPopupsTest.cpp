#include "bank/GP_ZIDDetail.h"
#include "bank/ZIDManager.h"
#include "popups/PopupTest.h"
#include "rules/SlotConfigData.h"
#include "vip/VIPPopups.h"

TEST_F(PopupTest, RestartsABankThatIsNotWon)
{
    data.loadZID();
    ZIDManager& banks = *ZIDManager::getInstance();
    banks.reset("CoralDrift");
    const double start = banks.getZIDLiveData("CoralDrift").currentMeter;
    for (const bool isWon : {false, true}) {
        Glimmerosa_Live& bank = banks.getZIDLiveData("CoralDrift");
        bank.currentMeter = 3.256;
        for (int symbol = 0; symbol < (isWon ? 5 : 1); ++symbol)
            bank.symbolsFound[symbol] = true;
        presentOn(
            hud.getModalLayer(), GP_ZIDDetail::create("CoralDrift", {960, 540}, "CoralDrift", SlotConfigData(), 20));
        stage.run(0.5f);
        EXPECT_EQ(stage.text("label_vb"), "$3.25");
        EXPECT_EQ(stage.text("label_req_1"), "7 Turtles");
        stage.tap("button_reset");
        stage.run(0.5f);
        EXPECT_FALSE(stage.canTap("button_close")) << "the question would stay alone";
        stage.tap("button_ok");
        stage.run(1);
        EXPECT_EQ(stage.text("label_vb"), "");
        EXPECT_EQ(bank.currentMeter, isWon ? 3.256 : start);
    }
    banks.reset("CoralDrift");
}

TEST_F(PopupTest, TellsWhenTheBetsOfABankOpen)
{
    data.loadZID();
    data.setMaxBetMultiples({1, 250, 14, 999, 28, 1000}); // It takes 20,000.
    const std::pair<int, std::string> cases[] = {{27, " (open at level 28)."}, {28, " to win the bank."}};
    for (const auto& [level, end] : cases) {
        data.addEconomyData(level, 500, 3, 0, 0, 0, 0, 0);
        data.configureForLevel(level);
        presentOn(
            hud.getModalLayer(), GP_ZIDDetail::create("CoralDrift", {960, 540}, "CoralDrift", SlotConfigData(), 20));
        stage.run(0.5f);
        EXPECT_EQ(stage.text("label_wager"), "Find them all with bets from 20,000" + end);
        stage.tap("button_close");
        stage.run(1);
    }
}
