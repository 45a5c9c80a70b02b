/*
 * Orders prizes through the popup and its form and follows the Bells that pay for them, in the
 * data and in the cloud's counters. The fixture provides 100 Bells and a complete address, order
 * walks from the popup to the form's OK button, and result reads the closing message. LocalCloud
 * plays the server: fail and functionError spoil a call, and hold keeps it open until release, so
 * that a test can change the player or drop the HUD in between. Faults meant for the order's own
 * call are set before order sends it.
 */
#include "player/CounterName.h"
#include "popups/PopupTest.h"
#include "prizes/GP_PW_Shipping.h"
#include "prizes/GP_PrizeDetail.h"
#include "prizes/PrizeOrder.h"
#include "support/TestLog.h"

namespace {
// A shipment goes out through the shipGoodsByEmail function, while a redeem prize such as the
// dinner below needs addPlayer and a row in RPrizes. The faults in the tests are matched to these
// calls.
const Prize kMug {.id = "mug",
    .kind = "shipment",
    .name = "Mug",
    .detailFile = "detail_mug.csb",
    .shippingEmail = "h@b.c",
    .cost = 60};
const Prize kDinner {.id = "dinner", .kind = "redeem", .name = "Dinner", .detailFile = "detail_dinner.csb", .cost = 60};

class PrizesTest : public PopupTest {
protected:
    PrizesTest()
    {
        // At a price of 60 one order leaves 40, too little for a second.
        data.addBells(100, "Test", true);
        data.setPlayerReady(true);
        data.setProfileReady(true);
        for (const auto& [key, text] :
            std::initializer_list<std::pair<const char*, const char*>> {{"shipName", "Ann Le"},
                {"shipAddress1", "1 Hill Road"}, {"shipCity", "Dale"}, {"shipState", "Vale"}, {"shipZip", "12345"},
                {"shipCountry", "Lumeria"}, {"shipEmail", "ann@example.org"}, {"playerFirstName", "Ann"},
                {"playerLastName", "Le"}, {"playerMonth", "3"}, {"playerDay", "7"}, {"playerYear", "1985"}})
            data.setProfileData(key, text, false);
        stage.settle();
    }

    // Through the popup and its form.
    void order(const Prize& prize)
    {
        present(GP_PrizeDetail::create("CoinStore", {960, 500}, {}, prize));
        EXPECT_FALSE(stage.canTap("button_ok"));
        stage.tap("button_checkbox");
        stage.tap("button_redeem");
        stage.run(1);
        stage.tap("button_ok");
    }
    std::string result() // What the player reads in the end.
    {
        stage.run(3);
        // Thanks win over an apology, and an empty result means that neither label has a text.
        const std::string shown = stage.text("label_sorry").empty() ? "" : "sorry";
        return stage.text("label_thanks").empty() ? shown : "thanks";
    }
};
}

TEST_F(PrizesTest, CostABellOnlyWhenTheyAreOrdered)
{
    LocalCloud& cloud = *LocalCloud::current();
    const struct {
        const Prize& prize;
        std::function<void()> trouble;
        const char* result;
        int64_t bells;
    } cases[] = {
        {kDinner, [] {}, "thanks", 40},
        {kMug, [] {}, "thanks", 40},
        {kDinner, [&] { cloud.fail("PutItem", "Lumevale_RPrizes", "unreachable", 1); }, "sorry", 100},
        {kMug, [&] { cloud.fail("Invoke", "shipGoodsByEmail", "unreachable", 1); }, "sorry", 100},
        {kDinner, [&] { cloud.functionError("addPlayer", "who?"); }, "sorry", 100},
        {kMug, [&] { cloud.functionError("shipGoodsByEmail", "no mail today"); }, "sorry", 100},
    };
    for (const auto& [prize, trouble, expected, bells] : cases) {
        // Tops up to 100 whatever the last case left: 60 more after a paid order, 0 after a
        // refund.
        data.addBells(100 - data.getBells(), "Test", true);
        trouble();
        order(prize);
        EXPECT_EQ(result(), expected) << prize.name;
        EXPECT_EQ(data.getBells(), bells) << prize.name;
        EXPECT_EQ(counter(CounterName::Bells), std::to_string(bells)) << prize.name;
        stage.tap("button_close");
        stage.run(1);
        takeLog();
    }
    // Of the three dinners just the first leaves a row: the second fails at the write itself, and
    // the third must not stay recorded when addPlayer reports an error.
    EXPECT_EQ(cloud.rows("RPrizes").size(), 1);
}

// From the form to the thanks: what a tap opened in between would lie below them.
TEST_F(PrizesTest, LeaveNoMomentForAnythingElse)
{
    order(kDinner);
    // The gear is tried each time runUntil asks, not just at the end, so one open moment on the
    // way is enough to fail.
    EXPECT_TRUE(stage.runUntil([&] {
        EXPECT_FALSE(stage.canTap("button_gear"));
        return !stage.text("label_thanks").empty();
    }));
    stage.run(0.5f);
    stage.tap("button_close");
    stage.run(1);
    EXPECT_TRUE(stage.canTap("button_gear"));
}

TEST_F(PrizesTest, AreSentToThePlayersNameUnlessHeIsAGuest)
{
    // Without a shipName the form falls back on the profile's name. "Guest" is taken for a real
    // name once a social ID is set; without one the field stays empty and the form cannot be sent.
    data.setProfileData("shipName", "", false);
    data.initPlayerProfile("Guest", "", "", ""); // Some are really called that.
    for (const std::string socialID : {"", "77"}) {
        PlatformLink::setFBID(socialID);
        present(GP_PW_Shipping::create("HUD", {960, 540}));
        EXPECT_EQ(stage.text("textfield_name"), socialID.empty() ? "" : "Guest");
        EXPECT_EQ(stage.canTap("button_ok"), !socialID.empty());
    }
}

TEST_F(PrizesTest, ReturnBellsToWhoeverPaidThem)
{
    LocalCloud& cloud = *LocalCloud::current();
    cloud.fail("Invoke", "shipGoodsByEmail", "unreachable", 1);
    cloud.hold("Invoke", "shipGoodsByEmail");
    order(kMug);
    // The price is taken at once, while the call is still held.
    EXPECT_EQ(data.getBells(), 40);
    EXPECT_FALSE(PrizeOrder::canPay(40)); // One order at a time.
    HUDManager::deleteInstance();
    // The refund must reach the row of player-1, 40 + 60 = 100, though player-2 is signed in when
    // the failure comes back.
    signIn("player-2");
    cloud.release();
    stage.settle();
    takeLog();
    EXPECT_EQ(data.getBells(), 0);
    const Item row = cloud.row("UCounters", {{"UUID", textValue("player-1")}});
    EXPECT_EQ(row.at("Bells").GetN(), "100");
    EXPECT_FALSE(PrizeOrder::canPay(0));
}

TEST_F(PrizesTest, ReturnBellsThatTheCloudRefusesAtFirst)
{
    LocalCloud& cloud = *LocalCloud::current();
    cloud.fail("Invoke", "shipGoodsByEmail", "unreachable");
    cloud.hold("Invoke", "shipGoodsByEmail");
    order(kMug);
    EXPECT_EQ(counter(CounterName::Bells), "40");
    // Now the refund fails as well, so the 60 Bells have to outlast the new start and be paid in
    // after it.
    cloud.fail("Invoke", "incCounters", "unreachable");
    cloud.release();
    startAnew();
    EXPECT_EQ(data.getBells(), 100);
    EXPECT_EQ(counter(CounterName::Bells), "100");
    takeLog();
}

TEST_F(PrizesTest, ArePaidByWhoeverOrderedThemAfterANewStartToo)
{
    LocalCloud& cloud = *LocalCloud::current();
    // In the first round the same player gets a new HUD and still reads the thanks. In the second
    // player-2 has taken over: player-1 pays his 60 all the same, but no message is shown.
    for (const char* player : {"player-1", "player-2"}) {
        data.addBells(100 - data.getBells(), "Test", true);
        cloud.hold("PutItem", "Lumevale_RPrizes");
        order(kDinner);
        stage.run(2);
        HUDManager::deleteInstance();
        if (data.getPlayerUUID() != player)
            signIn(player);
        cloud.release();
        stage.settle();
        stage.run(1);
        EXPECT_EQ(cloud.row("UCounters", {{"UUID", textValue("player-1")}}).at("Bells").GetN(), "40") << player;
        EXPECT_TRUE(HUDManager::getInstance()->attachTo(stage.scene(), false));
        const bool isHere = data.isCurrentPlayer("player-1");
        EXPECT_EQ(result(), isHere ? "thanks" : "");
        if (isHere)
            stage.tap("button_close");
        stage.run(1);
    }
}

TEST_F(PrizesTest, PayCoinsAtOnce)
{
    Prize coins {.id = "c", .kind = "coins", .detailFile = "detail_coins_small.csb", .cost = 100};
    present(GP_PrizeDetail::create("CoinStore", {960, 500}, {}, coins));
    stage.tap("button_checkbox");
    EXPECT_FALSE(stage.canTap("button_redeem")); // It would pay nothing.
    stage.tap("button_close");
    stage.run(1);
    coins.coins = 99;
    present(GP_PrizeDetail::create("CoinStore", {960, 500}, {}, coins));
    stage.tap("button_checkbox");
    data.spendBells(1, "Test"); // Elsewhere, since the box was ticked.
    stage.tap("button_redeem");
    EXPECT_EQ(data.getCredits(), 0);
    data.addBells(1, "Test", true);
    // Unticks the box and ticks it again, so that the price is checked against the 100 Bells there
    // are now.
    stage.tap("button_checkbox");
    stage.tap("button_checkbox");
    stage.tap("button_redeem");
    // The 99 coins arrive as two shares that fit 70 and 30 per cent, each rounded down: 69.3 to 69
    // and 29.7 to 29.
    EXPECT_EQ(data.getCredits(), 69 + 29);
    EXPECT_EQ(data.getBells(), 0);
}
