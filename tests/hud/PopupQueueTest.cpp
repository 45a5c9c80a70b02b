/*
 * Drives the HUD's popup queue through simulated taps and time, and checks that popups come
 * singly, in order, and when nothing else occupies the player. The fixture puts coin offers into
 * the queue and tells them apart by the amount on their label. openPanels() samples how many
 * panels are up, and watch() closes one after another until the queue stays quiet. The later tests
 * mix purchases, the store and resting fingers with the queue.
 */
#include <algorithm>
#include <functional>
#include <map>
#include <string>

#include "base/TimeHelpers.h"
#include "engine/Button.h"
#include "minigames/SAB_Wheel.h"
#include "popups/HUDPanel.h"
#include "popups/PopupTest.h"
#include "social/AppRateNode.h"
#include "support/TestLog.h"
#include "vip/GP_VIPDetail.h"
#include "vip/VIPPopups.h"

namespace {
constexpr int kNoSuchPopup = 13099;
constexpr Vec2 kBeside {40, 500};

class NextScene : public LayeredScene {
public:
    static std::shared_ptr<NextScene> create() { return initialised(new NextScene); }
};

class PopupQueueTest : public PopupTest {
protected:
    void queue(const std::string& coins) { hud.queuePopup(HUDTabPromotion, "coins", coins); }

    int openPanels() const
    {
        const auto& children = hud.getHUDNode()->children();
        return static_cast<int>(std::count_if(children.begin(), children.end(), [](const auto& child) {
            const auto panel = std::dynamic_pointer_cast<HUDPanel>(child);
            // A panel that is closing may still be a child of the HUD while the next one opens, so
            // it doesn't count.
            return panel && !panel->isClosing();
        }));
    }

    // What comes up until nothing more does: the coins that a popup offers, or the level that it celebrates.
    std::string watch(const std::function<void()>& close)
    {
        std::string seen;
        // Ends after about three seconds without an open panel, which is 30 steps of 0.1 seconds.
        // Each popup starts the count again, so the number of popups doesn't limit the watch.
        for (int quiet = 0; quiet < 30; ++quiet) {
            stage.run(0.1f);
            EXPECT_LE(openPanels(), 1) << seen;
            if (openPanels() == 0)
                continue;
            stage.run(0.4f);
            const std::string coins = stage.text("panel_root/label_coins");
            // A level popup has no text for the coins, so an empty one selects the other label.
            // The result reads like "level 2, 100, 200, ".
            seen += (coins.empty() ? "level " + stage.text("panel_root/label_level") : coins) + ", ";
            close();
            quiet = 0;
        }
        return seen;
    }
};
}

TEST_F(PopupQueueTest, ShowsOneAfterTheOther)
{
    const auto tapButton = [&] { stage.tap("panel_root/button_close"); };
    const struct {
        const char* what;
        std::function<void()> before;
        std::function<void()> close;
        // Holds for the rows whose extra step must leave no trace: the unknown popup and the used
        // gift are skipped without holding up the three offers.
        std::string seen = "100, 200, 300, ";
    } cases[] = {
        {"in a row", [] {}, tapButton},
        {"a level in between, which comes first", [&] { data.addXP(data.getXPRequired()); }, tapButton,
            "level 2, 100, 200, 300, "},
        {"many taps beside one that closes", [] {},
            [&] {
                // No time passes between these taps. One closes the popup, and the others must not
                // use up the offers that still wait.
                for (int tap = 0; tap < 3; ++tap)
                    stage.tap(kBeside);
            }},
        {"one that can't be shown", [&] { hud.queuePopup(kNoSuchPopup, "", ""); }, tapButton},
        {"a gift that is used by now",
            [&] {
                // Stores today as the day on which the gift was taken, before the gift is queued,
                // so the entry is out of date when its turn comes.
                PlatformLink::saveSyncIntForKey(static_cast<int32_t>(getEpochDay()), "FBFriday");
                hud.queuePopup(HUDTabFriday, "", "");
            },
            tapButton},
    };
    // One row earns exactly the XP that level 1 requires, so data for levels 1 and 2 must be there
    // before the rows run.
    data.addEconomyData(1, 10, 1, 0, 0, 0, 0, 0);
    data.addEconomyData(2, 20, 1, 0, 0, 0, 0, 0);
    data.configureForLevel(1);
    for (const auto& [what, before, close, seen] : cases) {
        before();
        for (const char* coins : {"100", "200", "300"})
            queue(coins);
        EXPECT_EQ(watch(close), seen) << what;
        // The rows share one HUD, so each must leave it idle for the next.
        EXPECT_FALSE(hud.isBusy()) << what;
    }
    takeLog(); // About the unknown one.
}

TEST_F(PopupQueueTest, GoesOnInTheNextScene)
{
    queue("100");
    stage.run(0.3f);
    const auto next = NextScene::create();
    // The HUD belongs to the next scene from here on, but that scene doesn't run yet. The queue
    // has to hold the popup back through the three seconds until runScene().
    hud.attachTo(next, false);
    stage.run(3);
    EXPECT_EQ(openPanels(), 0) << "it isn't shown yet";
    Director::get().runScene(next);
    EXPECT_EQ(watch([&] { stage.tap("panel_root/button_close"); }), "100, ");
}

TEST_F(PopupQueueTest, WaitsUntilThePlayerIsFree)
{
    // The button's name is captured by value, because the inner lambda is called long after this
    // parameter is gone.
    const auto tap = [&](const char* button) { return [&, button] { stage.tap(button); }; };
    const struct {
        const char* what;
        std::function<void()> begin;
        std::function<void()> end;
        // Checked to within 0.2 seconds: with a pause of 1, no panel may be open 0.8 seconds after
        // the end, and one must be open after 1.2.
        float pause; // Until the popup comes.
    } cases[] = {
        {"reels turn", [&] { hud.sceneBusy(true); }, [&] { hud.sceneBusy(false); }, 0.5f},
        {"a purchase", [&] { hud.lockScreen(); }, [&] { hud.unlockScreen(); }, 1},
        {"a tab", tap("button_gear"), tap("panel_root/button_close"), 1},
        {"the store", tap("button_credits"), tap("panel_root/button_close"), 1},
        {"a popup of the scene",
            [&] {
                presentOn(stage.scene()->getModalLayer(), GP_VIPDetail::create("HUD", {960, 540}));
            },
            tap("generic_panel_root/button_close"), 1},
        {"a question about the app", [&] { EXPECT_TRUE(AppRateNode::offer("Lobby", stage.scene())); },
            tap("button_close"), 1.5f},
        {"thanks", [&] { hud.showThankYou(0); }, [&] { stage.run(1.1f); }, 1},
    };
    for (const auto& [what, begin, end, pause] : cases) {
        begin();
        stage.run(0.9f);
        // The tab and the store are panels themselves, so the count is compared with this one and
        // not with zero.
        const int before = openPanels();
        // Not every row locks the screen. Those that do must refuse wagers as well.
        EXPECT_FALSE(hud.isScreenLocked() && hud.mayWager()) << what;
        queue("100");
        EXPECT_FALSE(hud.mayAsk()) << what;
        stage.run(0.1f);
        EXPECT_EQ(openPanels(), before) << what;
        end();
        stage.run(pause - 0.2f);
        EXPECT_EQ(openPanels(), 0) << what;
        stage.run(0.4f);
        EXPECT_EQ(openPanels(), 1) << what;
        EXPECT_FALSE(hud.mayWager()) << what;
        stage.run(0.4f);
        stage.tap("panel_root/button_close");
        // Wagers are allowed as soon as the popup is told to close, before the time below lets it
        // finish.
        EXPECT_TRUE(hud.mayWager()) << what;
        stage.run(1.5f);
    }
}

// Taps that are meant for the machine below.
TEST_F(PopupQueueTest, ImpatientTapsLeaveTimeToSeeEach)
{
    data.addEconomyData(1, 10, 1, 0, 0, 0, 0, 0);
    data.addEconomyData(2, 20, 1, 0, 0, 0, 0, 0);
    data.configureForLevel(1);
    data.addXP(data.getXPRequired()); // Its popup opens in its own way, and has no coins.
    for (const char* coins : {"100", "200"})
        queue(coins);
    std::map<std::string, int> frames;
    // Taps every 0.1 seconds for 8 seconds, and notes at each step which popup is up.
    for (int i = 0; i < 80; ++i) {
        stage.tap(kBeside);
        stage.run(0.1f);
        EXPECT_LE(openPanels(), 1);
        if (openPanels() == 1)
            ++frames[stage.text("panel_root/label_coins")];
    }
    // The keys are "100", "200" and an empty text for the level popup.
    EXPECT_EQ(frames.size(), 3u);
    for (const auto& [coins, count] : frames)
        EXPECT_GE(count, 3) << coins;
}

// A finger may rest on a button while a popup comes.
TEST_F(PopupQueueTest, FingerOpensNothingOverAPopup)
{
    bool isTapped = false;
    const auto card = stage.add(Button::create(), "card", {900, 500});
    card->setContentSize({100, 100});
    card->setHandler([&](Widget&, WidgetEvent event) { isTapped |= event == WidgetEvent::Ended; });
    // One finger rests on the bar and the other on the card. Both points are fixed before the
    // popup comes, so the fingers lift where they went down.
    const Vec2 places[] = {stage.reachable("button_gear")->toWorld({20, 20}), {900, 500}};
    for (int finger = 0; finger < 2; ++finger)
        stage.touchDown(places[finger], finger);
    queue("100");
    stage.run(2);
    for (int finger = 0; finger < 2; ++finger)
        stage.touchUp(places[finger], finger);
    stage.run(1);
    EXPECT_FALSE(isTapped);
    // One panel with the coins of the queued popup also proves that the gear button opened no tab.
    EXPECT_EQ(openPanels(), 1);
    EXPECT_EQ(stage.text("panel_root/label_coins"), "100");
}

// The player taps the bar between a purchase and what follows from it.
TEST_F(PopupQueueTest, PurchaseBringsItsPopupsAlone)
{
    // Taken while the button can be reached, since the taps below must land here even when
    // something covers it.
    const Vec2 gear = stage.reachable("button_gear")->toWorld({20, 20});
    hud.showPayChoice("coinpack1");
    hud.showPayChoice("coinpack1"); // A double tap.
    stage.tap(gear);
    stage.run(1);
    EXPECT_EQ(openPanels(), 1);
    stage.tap("panel_root/button_close");
    stage.run(1);
    hud.awardPurchase(0, 0, 100, 0, 10, true);
    // Follows the award without a pause, when a tab could still slip in before the wheel.
    stage.tap(gear);
    stage.run(5);
    // The wheel is not among the panels counted here, so it is looked for by its type.
    EXPECT_EQ(openPanels(), 0);
    EXPECT_TRUE(std::ranges::any_of(hud.getHUDNode()->children(),
        [](const auto& child) { return std::dynamic_pointer_cast<SAB_Wheel>(child) != nullptr; }));
}

// A popup that was opened before closes while the thanks are shown.
TEST_F(PopupQueueTest, BoughtWheelComesAfterTheThanks)
{
    stage.tap("button_gear");
    stage.run(1);
    hud.awardPurchase(0, 0, 100, 0, 10, true);
    stage.run(0.5f);
    hud.closeActivePanel();
    stage.run(5);
    EXPECT_TRUE(std::ranges::any_of(hud.getHUDNode()->children(),
        [](const auto& child) { return std::dynamic_pointer_cast<SAB_Wheel>(child) != nullptr; }));
}

TEST_F(PopupQueueTest, BellsTellHowTheyAreEarnedAfterTheStore)
{
    data.setVIPLevel(1);
    stage.tap("button_bells");
    stage.run(2);
    EXPECT_EQ(openPanels(), 1);
    EXPECT_FALSE(stage.canTap("generic_panel_root/button_close"));
    stage.tap("panel_root/button_close");
    stage.run(2);
    // The explanation has a root of its own and isn't counted by openPanels(). It must wait while
    // the store is open, and can be tapped once the store has gone.
    EXPECT_EQ(openPanels(), 0);
    EXPECT_TRUE(stage.canTap("generic_panel_root/button_close"));
}
