#include "widgets/EventTimer.h"

#include <gtest/gtest.h>

#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Driver.h"
#include "engine/TestFolder.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "shell/ConfigManager.h"
#include "shell/GameApplication.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kNow = 1'767'787'200; // Noon of the driver's day.

class BonusTimer : public EventTimer {
public:
    static std::shared_ptr<BonusTimer> create(const std::string& file = "LobbyTimerNode.csb")
    {
        auto timer = initialised(new BonusTimer(file));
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
    EventTimerTest() { Director::get().runScene(m_scene); }
    std::shared_ptr<BonusTimer> add(int markTime)
    {
        PlatformLink::saveSyncIntForKey(markTime, "Bonus");
        auto timer = BonusTimer::create();
        timer->setPosition({500, 500});
        m_scene->addChild(timer);
        m_driver.run(0.1f);
        return timer;
    }
    std::string label() const { return deepGetChildByName<Text>(m_scene, "label_timer")->text(); }
    bool canCollect() const { return m_driver.reachable("button_cover") != nullptr; }

    Driver m_driver;
    std::shared_ptr<Scene> m_scene = Scene::create();
};
}

TEST_F(EventTimerTest, CountsDownPastTheLastSecond)
{
    add(kNow - 14399);
    m_driver.run(1);
    EXPECT_EQ(label(), "00:00:00");
    EXPECT_FALSE(canCollect()); // Ready only when more than the duration has passed.
    m_driver.run(1.1f);
    EXPECT_TRUE(canCollect());
    EXPECT_EQ(label(), "");
}

TEST_F(EventTimerTest, StartsWithAWholeCountdown)
{
    const auto timer = add(0);
    EXPECT_EQ(PlatformLink::getSyncIntForKey("Bonus"), kNow);
    timer->setTimerDuration(360'000);
    m_driver.run(1);
    EXPECT_EQ(label(), "99:59:59");
}

TEST_F(EventTimerTest, BlinksAndStartsAgainWhenCollected)
{
    const auto timer = add(kNow - 14401);
    const auto glow = deepGetChildByName(timer, "glow");
    int changes = 0;
    for (int i = 0; i < 60; ++i) {
        const bool wasVisible = glow->isVisible();
        m_driver.step();
        changes += glow->isVisible() != wasVisible;
    }
    EXPECT_NEAR(changes, 4, 1);
    EXPECT_TRUE(m_driver.tap("button_cover"));
    m_driver.run(0.5f);
    EXPECT_FALSE(canCollect());
    EXPECT_FALSE(glow->isVisible());
    EXPECT_GE(PlatformLink::getSyncIntForKey("Bonus"), kNow + 1);
    m_driver.run(1);
    EXPECT_EQ(label().substr(0, 6), "03:59:");
}

TEST_F(EventTimerTest, AnnouncesTheNextBonusFromTheTap)
{
    const auto timer = add(kNow - 14401);
    m_driver.run(1);
    m_driver.clock()->advance(3600); // Ready, but nobody collects.
    EXPECT_TRUE(m_driver.tap("button_cover"));
    m_driver.run(0.5f);
    EXPECT_EQ(timer->notifiedIn, 14400);
}

TEST_F(EventTimerTest, AllowsSomeUsesADay)
{
    GameApplication::getConfigManager()->loadConfigString(R"({"BonusUses": 2})");
    const auto timer = add(kNow - 14401);
    timer->setTimerDuration(10);
    for (int use = 1; use <= 2; ++use) {
        m_driver.run(12);
        EXPECT_TRUE(m_driver.tap("button_cover")) << use;
        m_driver.run(0.5f);
        EXPECT_EQ(PlatformLink::getSyncIntForKey("BonusUses"), use);
    }
    m_driver.run(12);
    EXPECT_EQ(label(), "--:--:--");
    m_driver.clock()->advance(12 * 3600);
    m_driver.run(1.5f);
    EXPECT_EQ(PlatformLink::getSyncIntForKey("BonusUses"), 0);
    EXPECT_TRUE(canCollect());
}

TEST_F(EventTimerTest, RunsOnBareLayouts)
{
    const TestFolder folder;
    folder.write("bare.csb", R"({"nodes": []})");
    EXPECT_FALSE(BonusTimer::create("missing.csb"));
    const auto timer = BonusTimer::create("bare.csb");
    ASSERT_TRUE(timer);
    m_scene->addChild(timer);
    m_driver.clock()->advance(20'000);
    m_driver.run(1);
}
