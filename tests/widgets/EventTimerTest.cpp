/*
 * Tests a countdown of four hours that starts from a stored mark, the time of the last collecting.
 * The driver's clock stands at noon when a test begins, so the mark decides how much is left, and
 * moving the clock replaces waiting. Collecting sets a new mark, announces the next bonus and
 * counts the day's uses where the config limits them.
 */
#include "widgets/EventTimer.h"

#include <gtest/gtest.h>

#include "base/ConfigManager.h"
#include "engine/Clock.h"
#include "engine/TestFolder.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "support/Stage.h"
#include "support/TestLog.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kNow = 1'767'787'200; // Noon of the driver's day.

// The least that an EventTimer needs: a key, here "Bonus", and a layout. It keeps the seconds of
// the last notification for the test instead of sending one.
class BonusTimer : public EventTimer {
public:
    static std::shared_ptr<BonusTimer> create(const std::string& file = "LobbyTimerNode.csb")
    {
        auto timer = initialised(new BonusTimer(file));
        // A timer that can't be set up is dropped, so callers get null.
        return timer->setupTimer("Bonus") ? timer : nullptr;
    }
    std::string getTimerFileName() const override { return m_file; }
    void setNotification() override { notifiedIn = getRemainingSeconds(); }
    int64_t notifiedIn = 0;

private:
    explicit BonusTimer(std::string file)
        : m_file(std::move(file))
    {
    }
    std::string m_file;
};

class EventTimerTest : public testing::Test {
protected:
    std::shared_ptr<BonusTimer> add(int markTime)
    {
        // Has to be stored before create(), which sets the timer up.
        PlatformLink::saveSyncIntForKey(markTime, "Bonus");
        const auto timer = m_stage.add(BonusTimer::create(), "", {500, 500});
        m_stage.run(0.1f);
        return timer;
    }
    bool canCollect() const { return m_stage.canTap("button_cover"); }

    Stage m_stage;
};
}

TEST_F(EventTimerTest, CountsDownPastTheLastSecond)
{
    // One second is left. After 1.1 seconds 14,400 whole seconds have passed, which shows zero but
    // isn't more than the duration; a bit over a second later it is.
    add(kNow - 14399);
    m_stage.run(1);
    EXPECT_EQ(m_stage.text("label_timer"), "00:00:00");
    EXPECT_FALSE(canCollect()); // Ready only when more than the duration has passed.
    m_stage.run(1.1f);
    EXPECT_TRUE(canCollect());
    EXPECT_EQ(m_stage.text("label_timer"), "");
}

TEST_F(EventTimerTest, StartsWithAWholeCountdown)
{
    // No mark means that the timer is new: it takes the present time and begins with all four
    // hours.
    const auto timer = add(0);
    EXPECT_EQ(PlatformLink::getSyncIntForKey("Bonus"), kNow);
    EXPECT_EQ(m_stage.text("label_timer"), "04:00:00"); // At once.
    timer->setTimerDuration(360'000);
    m_stage.run(1);
    // 360,000 seconds are 100 hours, and one second less still fits two digits.
    EXPECT_EQ(m_stage.text("label_timer"), "99:59:59");
}

TEST_F(EventTimerTest, IsNotLockedByAClockThatWasAhead)
{
    constexpr int kDay = 86400;
    add(kNow + 30 * kDay); // Collected on a device whose date was wrong.
    // A mark in the future would lock the bonus for a month, so it is pulled back to the present.
    EXPECT_EQ(PlatformLink::getSyncIntForKey("Bonus"), kNow);
    m_stage.run(1);
    EXPECT_EQ(m_stage.text("label_timer"), "03:59:59");
    m_stage.clock()->setWallSeconds(kNow - kDay); // Corrected while the timer is shown.
    m_stage.run(2);
    // The mark follows the clock back, at most a second after the corrected time.
    EXPECT_LE(PlatformLink::getSyncIntForKey("Bonus"), kNow - kDay + 1);
    EXPECT_EQ(m_stage.text("label_timer").substr(0, 6), "03:59:");
}

TEST_F(EventTimerTest, BlinksAndStartsAgainWhenCollected)
{
    // One second more than the duration, so the bonus is ready at once.
    const auto timer = add(kNow - 14401);
    const auto glow = deepGetChildByName(timer, "glow");
    int changes = 0;
    for (int i = 0; i < 60; ++i) {
        const bool wasVisible = glow->isVisible();
        m_stage.step();
        changes += glow->isVisible() != wasVisible;
    }
    // About four changes in 60 steps; one more or less depends on where the blinking begins.
    EXPECT_NEAR(changes, 4, 1);
    m_stage.tap("button_cover");
    m_stage.run(0.5f);
    EXPECT_FALSE(canCollect());
    EXPECT_FALSE(glow->isVisible());
    EXPECT_GE(PlatformLink::getSyncIntForKey("Bonus"), kNow + 1);
    m_stage.run(1);
    EXPECT_EQ(m_stage.text("label_timer").substr(0, 6), "03:59:");
}

TEST_F(EventTimerTest, AnnouncesTheNextBonusFromTheTap)
{
    const auto timer = add(kNow - 14401);
    m_stage.run(1);
    m_stage.clock()->advance(3600); // Ready, but nobody collects.
    m_stage.tap("button_cover");
    m_stage.run(0.5f);
    // Four whole hours from the tap, although the bonus had been ready for an hour.
    EXPECT_EQ(timer->notifiedIn, 14400);
}

TEST_F(EventTimerTest, AllowsSomeUsesADay)
{
    GameApplication::getConfigManager()->loadConfigString(R"({"BonusUses": 2})");
    const auto timer = add(kNow - 14401);
    timer->setTimerDuration(10);
    for (int use = 1; use <= 2; ++use) {
        // Two seconds more than the duration, which has to be exceeded.
        m_stage.run(12);
        EXPECT_TRUE(m_stage.tap("button_cover")) << use;
        m_stage.run(0.5f);
        EXPECT_EQ(PlatformLink::getSyncIntForKey("BonusUses"), use);
    }
    m_stage.run(12);
    // The third countdown has run out as well, but both uses are spent.
    EXPECT_EQ(m_stage.text("label_timer"), "--:--:--");
    // From noon past midnight, where the new day sets the uses back to 0.
    m_stage.clock()->advance(12 * 3600);
    m_stage.run(1.5f);
    EXPECT_EQ(PlatformLink::getSyncIntForKey("BonusUses"), 0);
    EXPECT_TRUE(canCollect());
}

TEST_F(EventTimerTest, CountsTheFirstUseOfANewDay)
{
    GameApplication::getConfigManager()->loadConfigString(R"({"BonusUses": 2})");
    add(kNow - 20'000);
    m_stage.clock()->advance(86'400); // Before his eyes.
    m_stage.tap("button_cover");
    m_stage.run(1);
    // The new day's reset has to come before the count: the other way round would leave 0 here.
    EXPECT_EQ(PlatformLink::getSyncIntForKey("BonusUses"), 1);
}

TEST_F(EventTimerTest, RunsOnBareLayouts)
{
    const TestFolder folder;
    folder.write("bare.csb", R"({"nodes": []})");
    DataManager::getInstance()->initPlayer("player-1"); // The cloud refuses a countdown of nobody.
    // Without its file there is no timer, while a layout that lacks button and label still gives
    // one.
    EXPECT_FALSE(BonusTimer::create("missing.csb"));
    const auto timer = BonusTimer::create("bare.csb");
    ASSERT_TRUE(timer);
    EXPECT_EQ(takeLog().size(), 3); // The file, the button and the label.
    m_stage.add(timer);
    // Past the end of the countdown, so becoming ready must also work without a button and a
    // label.
    m_stage.clock()->advance(20'000);
    m_stage.run(1);
}
