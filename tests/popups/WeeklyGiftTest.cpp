/*
 * Opens the weekly gift at several VIP levels and checks the coins paid, the buttons on offer and
 * the day saved under "Rareze". openAs resets that day and sets the level before it queues the
 * popup, so one fixture can run case after case. Taps then change the saved day, which lastDay
 * reads back.
 */
#include "base/TimeHelpers.h"
#include "player/CounterName.h"
#include "popups/PopupTest.h"

namespace {
class WeeklyGiftTest : public PopupTest {
protected:
    WeeklyGiftTest() { data.loadVIP(); }
    void openAs(int vipLevel)
    {
        // Day 1 lies long past, so the gift is due again even after the last case saved today.
        PlatformLink::saveSyncIntForKey(1, "Rareze");
        data.setCounter(data.getPlayerUUID(), CounterName::VIPLevel, vipLevel);
        open(HUDTabWeeklyGift);
    }
    int64_t lastDay() const { return PlatformLink::getSyncIntForKey("Rareze"); }
};
}

TEST_F(WeeklyGiftTest, GrowsWithTheLevelAndIsCollectedOnce)
{
    const struct {
        int level;
        const char* text;
        int64_t coins;
    } cases[] = {{2, "312,500", 312'500}, {4, "500,000", 500'000}, {9, "250,000", 250'000}};
    for (const auto& [level, text, coins] : cases) {
        const int64_t before = data.getCredits();
        openAs(level);
        EXPECT_EQ(stage.text("panel_root/label_coins"), text);
        EXPECT_FALSE(stage.canTap("panel_root/button_join"));
        const Vec2 collect = stage.reachable("panel_root/button_collect")->toWorldFromAnchor({0, 0});
        stage.tap(collect);
        stage.tap(collect);
        stage.run(1);
        open(HUDTabWeeklyGift); // Queued twice.
        EXPECT_FALSE(stage.canTap("panel_root/button_collect"));
        EXPECT_EQ(data.getCredits() - before, coins) << level;
        EXPECT_EQ(lastDay(), getEpochDay());
    }
}

TEST_F(WeeklyGiftTest, ComesBackToMembersAndToThoseWhoWantToJoin)
{
    // A member who closes the gift leaves day 1 as it was, so it stays due. At level 0 closing
    // saves today, while joining saves 0.
    const struct {
        int level;
        const char* button;
        int64_t lastDay;
    } cases[] = {{1, "button_close", 1}, {0, "button_close", getEpochDay()}, {0, "button_join", 0}};
    for (const auto& [level, button, day] : cases) {
        openAs(level);
        stage.tap(std::string("panel_root/") + button);
        stage.run(0.6f);
        EXPECT_EQ(lastDay(), day) << level << button;
    }
    EXPECT_EQ(data.getCredits(), 0);
    EXPECT_TRUE(data.hasShownVIP());
    EXPECT_TRUE(stage.canTap("generic_panel_root/button_join")) << "no offer to join";
}
