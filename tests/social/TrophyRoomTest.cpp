/*
 * Walks through the trophy room, where a slot's complete achievements form a trophy that pays ten
 * times, with a wait before each payment. The fixture completes one slot for the player; the tests
 * then enter the room, move the clock, collect and leave. What the room shows comes from the
 * player's data and from the cloud, so the tests look at both. The local key "TrophyMessage" tells
 * whether an announcement still comes up at the entrance.
 */
#include "engine/Clock.h"
#include "engine/Text.h"
#include "shell/GameApplication.h"
#include "social/SocialTest.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr const char* kSlot = "CoralDrift";
constexpr Vec2 kTile {212, 560}; // The first one.

// Starts each test with one completed slot, the trophy settings loaded and nothing left to send to
// the cloud.
class TrophyRoomTest : public SocialTest {
protected:
    TrophyRoomTest()
    {
        const auto config = GameApplication::getConfigManager();
        data.loadTrophyData("ConfigTrophyRoom_" + config->getString("trophyRoomVersion") + ".json");
        // Each achievement goes both into the player's data, which the room reads, and into the
        // cloud, whose rows are counted later.
        for (int i = 0; i < kAchievementsPerSlot; ++i) {
            data.addAchievement(kSlot, i, 1000);
            PlatformLink::saveAchievement(data.getPlayerUUID(), kSlot, i, 1000);
        }
        // Drops what has been queued up to here, so that no popup comes up in front of the room.
        hud.forgetPopups();
        stage.settle();
    }
    void enter()
    {
        hud.showAchievements(data.getPlayerUUID(), "Ann", 3, data.getCredits());
        stage.run(1);
        // Without an announcement this tap would reach the first tile and open its details.
        if (PlatformLink::getLocalIntForKey("TrophyMessage") == 0)
            stage.tap(kTile); // On the announcement.
        stage.run(2);
    }
    void leave()
    {
        stage.tap("button_close");
        // The room counts as closed once its blocking panel can't be tapped any more; entering
        // again before that would meet the old one.
        EXPECT_TRUE(stage.runUntil([&] { return !stage.canTap("panel_block"); }, 5));
    }
    void passMinutes(int minutes)
    {
        // The clock jumps first; the 1.5 seconds after it give the room time to notice and to
        // change its button.
        stage.clock()->advance(60.0 * minutes);
        stage.run(1.5f);
    }
    size_t achievementsInCloud() const { return LocalCloud::current()->rows("UAchievements").size(); }
};
}

TEST_F(TrophyRoomTest, PaysWhenTheTimeHasComeAndOnce)
{
    enter();
    // Each achievement was added with 1000, and the trophy shows their sum.
    EXPECT_EQ(stage.text("label_trophy"), "9000");
    EXPECT_EQ(stage.text("label_collected"), "0/10 Collected");
    EXPECT_FALSE(stage.canTap("button_collect"));
    passMinutes(31);
    const int64_t before = data.getCredits();
    stage.tap("button_collect");
    leave(); // While the award still counts up.
    EXPECT_EQ(data.getCredits(), before + 150'000);

    enter();
    EXPECT_EQ(stage.text("label_collected"), "1/10 Collected");
    passMinutes(31); // The second time takes an hour.
    EXPECT_FALSE(stage.canTap("button_collect"));
    // Together with the 31 minutes before, this makes 61, just past the hour.
    passMinutes(30);
    EXPECT_TRUE(stage.canTap("button_collect"));
}

TEST_F(TrophyRoomTest, TheLastPaymentEndsTheTrophyEvenForWhoLeavesAtOnce)
{
    // The rows of the other players. Exactly these must remain when the trophy's own have been
    // deleted.
    const size_t others = achievementsInCloud() - kAchievementsPerSlot;
    // Nine of ten payments are done, so the next one is the last.
    data.saveTrophyData(data.getPlayerUUID(), {{"CoralDriftCount", 1}, {"CoralDriftCollected", 9}});
    enter();
    passMinutes(31);
    stage.tap("button_collect");
    leave();
    // The player's data is cleared by the time the room has closed; the cloud is only compared
    // after settling, when the deletion has got there.
    EXPECT_EQ(data.countAchievementsForPlayer(kSlot), 0);
    stage.settle();
    EXPECT_EQ(achievementsInCloud(), others);
    enter();
    EXPECT_EQ(stage.text("label_trophy"), "");
    // The trophy itself is gone, but that it was earned once stays on the tile.
    const auto earned = deepGetChildByName<Text>(hud.getHUDNode(), "label_earned"); // The first tile's.
    EXPECT_EQ(earned->text(), "1");
    passMinutes(300);
    EXPECT_FALSE(stage.canTap("button_collect"));
}

TEST_F(TrophyRoomTest, ExplainsASlotsAchievements)
{
    const auto config = GameApplication::getConfigManager();
    // Has to be loaded before the room is entered, as the descriptions come from it.
    data.loadAchievements("achievements_" + config->getString("achievementsVersion") + ".json");
    enter();
    stage.tap(kTile);
    stage.run(0.5f);
    EXPECT_EQ(stage.text("label_award"), "150000");
    EXPECT_EQ(stage.text("label_desc_0"), data.getAchievementData(kSlot, 0).description);
    // The path picks the close button of the details; the room has one of the same name.
    stage.tap("panel/button_close");
    stage.run(0.5f);
    EXPECT_EQ(stage.text("label_award"), "");
    // Starts on the tile like a tap, but the way of 60 units makes it a scroll, so no details may
    // open.
    stage.drag(kTile, kTile + Vec2 {-60, 0}); // Scrolls.
    stage.run(0.5f);
    EXPECT_EQ(stage.text("label_award"), "");
}

// Two thumbs: one on the room's close button, the other on a tile.
TEST_F(TrophyRoomTest, LeavesNoDetailsBehind)
{
    enter();
    const Vec2 close = stage.reachable("button_close")->toWorld({20, 20});
    // Both fingers are down before either is lifted, so the tile gets its tap when the room is
    // already closing. Details opened then would stay behind as a cover over the screen.
    stage.touchDown(close, 0);
    stage.touchDown(kTile, 1);
    stage.touchUp(close, 0);
    stage.touchUp(kTile, 1);
    stage.run(1);
    EXPECT_FALSE(ScreenCover::isAnyOpen());
}

TEST_F(TrophyRoomTest, FetchesATileAgainThatIsLost)
{
    // The first visit brings the tile's files onto the device, so that there is something to lose.
    enter();
    leave();
    const std::string tile = PlatformLink::getFilesPath() + "/lumevale/Achievements/CoralDrift";
    std::filesystem::remove_all(tile);
    enter();
    EXPECT_TRUE(std::filesystem::exists(tile));
    EXPECT_EQ(stage.text("label_trophy"), "9000");
}

TEST_F(TrophyRoomTest, WaitsForAFriendsNewResults)
{
    const std::string ben = "F51E0D00-0000-4000-8000-000000001002";
    PlatformLink::saveLocalIntForKey(1, "TrophyMessage");
    data.addAchievementsForUUID(ben, {{{kSlot, 0}, 10}});
    // An old count that the device holds. While the cloud's answer is held back the label must
    // stay empty instead of showing 7; the answer then brings 1.
    data.saveTrophyData(ben, {{"CoralDriftCount", 7}});
    LocalCloud::current()->hold("Invoke", "queryAchievements");
    hud.showAchievements(ben, "Ben", 3, 1000);
    stage.run(4);
    const auto earned = deepGetChildByName<Text>(hud.getHUDNode(), "label_earned"); // The first tile's.
    ASSERT_TRUE(earned);
    EXPECT_EQ(earned->text(), "");
    LocalCloud::current()->release();
    EXPECT_TRUE(stage.runUntil([&] { return earned->text() == "1"; }, 5));
}
