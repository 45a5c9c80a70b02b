/*
 * Checks that gifts and the reward for a rating are paid exactly once, whether a popup is opened
 * again, tapped too quickly or cut off by the end of the app. Each test notes the credits first
 * and compares the difference, while simulated time carries the popups through their animations.
 */
#include "engine/Clock.h"
#include "social/AppRateNode.h"
#include "social/SocialTest.h"

// The check that queues them runs at each visit of the lobby, and the cloud's list of friends comes late.
TEST_F(SocialTest, GiftsAreQueuedTwiceAndPaidOnce)
{
    const struct {
        int id;
        const char* first;
        const char* second;
        int64_t coins;
    } cases[] = {
        {HUDTabSocialReward, "", "", 1'000'000},
        {HUDTabFriendBonus, "Ben Okoro", "1002", 2'000'000},
        {HUDTabFriendBonus, "Clara Finch", "1003", 2'000'000},
        {HUDTabFriday, "", "", 250'000},
    };
    // Both friends' gifts share one popup id and both are paid, so a payment is remembered for the
    // friend, not just for the popup. The balance is noted anew for each case, since the cases
    // before have added to it.
    for (const auto& [id, first, second, coins] : cases) {
        const int64_t before = data.getCredits();
        open(id, first, second);
        EXPECT_EQ(stage.text("panel_root/label_name"), first);
        stage.tap("panel_root/button_collect");
        stage.run(4);
        open(id, first, second);
        EXPECT_FALSE(stage.canTap("panel_root/button_collect")) << id << first;
        EXPECT_EQ(data.getCredits(), before + coins) << id << first;
    }
}

TEST_F(SocialTest, PaysForFiveStarsAlsoIfTheAppEnds)
{
    const int64_t before = data.getCredits();
    ASSERT_TRUE(AppRateNode::offer("Lobby", stage.scene()));
    stage.run(0.6f);
    // Stars count from 0, so this is the fifth.
    stage.tap("button_star_4");
    const Vec2 middle {960, 270}; // Of "Send", and of "Rate us" after it.
    // The first tap sends the rating; the next ones, 0.15 seconds apart, hit the place where the
    // other button appears and must not press it.
    for (int tap = 0; tap < 3; ++tap) {
        stage.tap(middle);
        stage.run(0.15f);
    }
    stage.run(8); // As long as the reward would count up.
    EXPECT_TRUE(stage.canTap("button_rate")) << "a double tap isn't both";
    // The reward has to be in the saved data by now, not only in the popup that counts it up.
    startAnew();
    EXPECT_EQ(data.getCredits(), before + 200'000);
}

TEST_F(SocialTest, AsksForStarsAgainTwoDaysLater)
{
    const auto offer = [this] { return AppRateNode::offer("Lobby", stage.scene()); };
    const int64_t before = data.getCredits();
    ASSERT_TRUE(offer());
    stage.run(0.5f);
    EXPECT_FALSE(stage.canTap("button_submit"));
    stage.tap("button_star_4");
    // The later choice replaces the earlier one: index 2 is stored as "3".
    stage.tap("button_star_2");
    stage.tap("button_submit");
    stage.run(2.5f);
    stage.type("More fish");
    stage.tap("button_feedback");
    stage.run(0.5f);
    stage.tap("button_close");
    stage.run(1);
    EXPECT_EQ(data.getCredits(), before + 200'000);
    EXPECT_EQ(counter("StarRating"), "3");
    // Each pass offers first and then lets a day go by, so the offers come after 0, 24 and 48
    // hours, and only the last is due.
    for (const bool isDue : {false, false, true}) {
        EXPECT_EQ(offer(), isDue);
        stage.clock()->advance(24.0 * 60 * 60);
    }
    stage.run(0.5f);
    stage.tap("button_star_0");
    stage.tap("button_submit");
    stage.run(0.3f);
    stage.tap("button_feedback"); // Before the keyboard has come up.
    stage.run(0.5f);
    EXPECT_FALSE(stage.canTap("button_feedback"));
    stage.tap("button_close");
}
