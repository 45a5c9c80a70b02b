#include <gmock/gmock.h>

#include "hud/HUDPanelTable.h"
#include "popups/HUDReviewPanel.h"
#include "popups/PopupTest.h"
#include "support/TestLog.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr Vec2 kBeside {40, 500}; // Left of every panel, below the bar.

class EveryPopupTest : public PopupTest {
protected:
    bool isOpen() const { return hud.getHUDNode()->getChildByName("panel_root") != nullptr; }
    Vec2 closeButton() const
    {
        const auto button = deepGetChildByName(hud.getHUDNode()->children().back(), "button_close");
        return button ? button->toWorldFromAnchor({0, 0}) : Vec2 {};
    }
    bool isMasked() const { return hud.getHUDNode()->getChildByName("block_panel") != nullptr; }
};
}

TEST_F(EveryPopupTest, ClosesByItsButtonAndBesideIt)
{
    for (int level = 1; level <= 2; ++level)
        data.addEconomyData(level, 10, 1, 100, 0, 0, 0, 0);
    int count = 0;
    for (const HUDPanelRow& row : hudPanelRows()) {
        if (!std::string(row.layout).ends_with(".csb"))
            continue; // Opens something else, or presents itself.
        if (row.id == HUDTabTourney)
            continue; // There are no tournaments yet: the HUD's layout leaves its button out.
        for (const bool isBeside : {false, true}) {
            const bool isOffer = row.id >= HUDTabCoinOffer && row.id < HUDTabInvalidCoupon;
            hud.queuePopup(row.id, isOffer ? "coinpack0" : "coins", "2500");
            hud.showNextPopup();
            stage.run(0.3f);
            if (!isOpen())
                continue;
            ++count;
            EXPECT_TRUE(isMasked()) << row.layout;
            const Vec2 place = isBeside ? kBeside : closeButton();
            stage.tap(place); // Meant for what it covers.
            stage.run(0.3f);
            EXPECT_TRUE(isOpen()) << row.layout;
            stage.tap(place);
            stage.run(0.6f);
            EXPECT_FALSE(isOpen() || isMasked()) << row.layout << (isBeside ? " beside" : " by its button");
        }
    }
    EXPECT_GE(count, 40);
}

TEST_F(EveryPopupTest, OpensThoseThatShowThemselvesWithoutTellingAnError)
{
    takeLog(LogLevel::Debug);
    for (const int id : {HUDTabBells, HUDTabEarnBells, HUDTabIceBreaker}) {
        hud.showTab(id);
        stage.run(0.4f);
        stage.tap(closeButton()); // Meant for what it covers, as one beside it.
        stage.tap(kBeside);
        stage.run(1);
        EXPECT_TRUE(stage.canTap("button_close")) << id;
        stage.tap("button_close");
        stage.run(1);
    }
    EXPECT_THAT(takeLog(LogLevel::Debug), testing::Each(testing::Not(testing::HasSubstr("Error"))));
}

// Nothing in the game opens these two yet.
TEST_F(EveryPopupTest, AsksForAReviewAndExplainsTheTriviaBonus)
{
    const auto review = HUDReviewPanel::create(0);
    ASSERT_TRUE(review->loadPanel(0));
    hud.getHUDNode()->addChild(review);
    review->setPosition({960, 540});
    review->slideOut();
    stage.run(0.4f);
    stage.tap("button_review");
    stage.run(0.6f);
    EXPECT_FALSE(isOpen());
    EXPECT_TRUE(data.hasReviewedApp());

    hud.showTSMHelp();
    stage.tap("Panel_1/button_close");
    EXPECT_FALSE(stage.canTap("Panel_1"));
}
