#include <gmock/gmock.h>

#include "bank/ZIDManager.h"
#include "popups/HUDPanel.h"
#include "popups/PopupTest.h"
#include "support/Managed.h"
#include "support/TestLog.h"

using testing::Contains;

namespace {
constexpr Vec2 kBeside {40, 500};

class RewardPopupsTest : public PopupTest {
protected:
    RewardPopupsTest()
    {
        data.setProfileReady(true);
        data.setPlayerReady(true);
    }
    bool isOpen() const { return hud.getHUDNode()->getChildByName("panel_root") != nullptr; }
};
}

TEST_F(RewardPopupsTest, PaysAWatchedVideoOnceHoweverItCloses)
{
    for (const float closedAfter : {0.1f, 1.0f, 9.0f}) {
        const int64_t before = data.getCredits();
        PlatformLink::showRVOutro("Lobby");
        hud.showNextPopup();
        stage.run(closedAfter);
        if (closedAfter < 0.5f)
            hud.getHUDNode()->getChildByName<HUDPanel>("panel_root")->slideIn();
        for (int tap = 0; tap < 2 && isOpen(); ++tap)
            stage.tap(kBeside);
        stage.run(1);
        EXPECT_FALSE(isOpen()) << closedAfter;
        EXPECT_EQ(data.getCredits() - before, 50'000) << closedAfter;
    }
}

TEST_F(RewardPopupsTest, PaysAWatchedVideoAlsoIfTheAppEnds)
{
    readCounters();
    const int64_t before = data.getCredits();
    PlatformLink::showRVOutro("Lobby");
    startAnew();
    EXPECT_EQ(data.getCredits() - before, 50'000);
}

TEST_F(RewardPopupsTest, PaysForAVideoThatCannotBeShown)
{
    open(HUDTabVideoOffer, "Lobby");
    EXPECT_EQ(stage.text("label_coins"), "50,000");
    Managed::next("video", "false");
    stage.tap("button_watch");
    EXPECT_THAT(Managed::calls(), Contains("AdManager.showRV(Lobby, false)"));
    stage.run(1.5f);
    EXPECT_EQ(data.getCredits(), 50'000);
}

TEST_F(RewardPopupsTest, PaysAWonBankAndStartsTheNext)
{
    const struct {
        double meter;
        const char* text;
        int64_t cents;
    } cases[] = {{12.345, "$12.34", 1234}, {0, "$0.00", 0}, {30'000'000.5, "$30000000.50", 3'000'000'050}};
    data.loadZID();
    ZIDManager& banks = *ZIDManager::getInstance();
    const double start = data.getZIDData("CoralDrift").startAward;
    for (const auto& [meter, text, cents] : cases) {
        const int64_t before = data.getZodevUvira();
        banks.getZIDLiveData("CoralDrift").currentMeter = meter;
        for (int symbol = 0; symbol < 5; ++symbol)
            banks.getZIDLiveData("CoralDrift").symbolsFound[symbol] = true;
        open(HUDTabBankWin, "CoralDrift");
        EXPECT_EQ(stage.text("label_vb"), text);
        EXPECT_EQ(data.getZodevUvira() - before, cents);
        EXPECT_EQ(banks.getZIDLiveData("CoralDrift").currentMeter, start);
        EXPECT_EQ(banks.countSymbolsFound("CoralDrift"), 0);
        stage.tap("button_close");
        stage.run(0.6f);
    }
    stage.settle();
    banks.initPlayer(); // As the next start does.
    banks.getZIDLiveData("CoralDrift").currentMeter = 1;
    stage.settle();
    EXPECT_EQ(banks.getZIDLiveData("CoralDrift").currentMeter, start);
    open(HUDTabBankWin, "CoralDrift"); // Queued twice.
    EXPECT_EQ(stage.text("label_vb"), "");
}

TEST_F(RewardPopupsTest, CollectsAPromotion)
{
    const struct {
        const char* promotion;
        const char* amount;
        int64_t coins;
    } cases[] = {{"coins", "2500", 2500}, {"coins", "many", 0}, {"../../secret", "2500", 0}, {"unknown", "7", 0}};
    for (const auto& [promotion, amount, coins] : cases) {
        const int64_t before = data.getCredits();
        open(HUDTabPromotion, promotion, amount);
        stage.tap("button_collect");
        stage.run(4); // The thanks for it leave too.
        EXPECT_EQ(data.getCredits() - before, coins) << promotion << amount;
        EXPECT_FALSE(isOpen());
    }
    EXPECT_THAT(takeLog(), Contains(testing::HasSubstr("unknown")));
}

TEST_F(RewardPopupsTest, SharesATrophyOnlyWhenTicked)
{
    data.setLoginState(loginStateFacebook);
    PlatformLink::setFBLoginSuccess();
    const std::string opensPage = "HostActivity.openWebPage(https://lumevale.example/like)";
    for (const int taps : {0, 1, 2}) {
        open(HUDTabTrophy);
        for (int tap = 0; tap < taps; ++tap)
            stage.tap("button_share");
        Managed::calls();
        stage.tap("button_close");
        EXPECT_THAT(Managed::calls(), Contains(opensPage).Times(taps == 1)) << taps;
        stage.run(0.6f);
    }
    data.setLoginState(loginStateGuest);
    open(HUDTabTrophy);
    EXPECT_FALSE(stage.canTap("button_share"));
}

TEST_F(RewardPopupsTest, ShowsAJackpotBeforeWhatWaits)
{
    hud.queuePopup(HUDTabPinch, "", "");
    hud.progressiveWin(3'000'000'000);
    stage.run(0.4f);
    EXPECT_EQ(stage.text("label_progressive"), "3,000,000,000");
    stage.tap("button_close");
    stage.run(0.6f);
    EXPECT_FALSE(isOpen());
    stage.run(1);
    EXPECT_TRUE(isOpen());
}
