#include "base/TimeHelpers.h"
#include "lobby/LobbyTest.h"
#include "lobby/VideoRewardTimer.h"
#include "lobby/WheelTimer.h"
#include "shell/SceneFactories.h"
#include "support/TestLog.h"

namespace {
constexpr int kDay = 86400;
constexpr int kNow = 1'767'787'200; // Noon of the stage's day.

class LobbyTimersTest : public LobbyTest {
protected:
    static std::shared_ptr<const ConfigManager> lobbyConfig()
    {
        return std::make_shared<ConfigManager>(
            "ConfigLobby_" + lobby("Lobby").lobbySpecVersion + ".json", "Config", "lumevale");
    }
    void allowQuestionOfTheDay(bool isAllowed)
    {
        ConfigManager config;
        EXPECT_TRUE(config.loadConfigString(isAllowed ? R"({"triviaCount": 1})" : R"({"QoDDisable": 1})"));
        data.loadMasterConfig(config);
    }
    void collect()
    {
        stage.tap("button_cover");
        stage.run(4);
    }
};
}

TEST_F(LobbyTimersTest, PaysCoinsFirstAndAWheelADayLater)
{
    allowQuestionOfTheDay(false);
    data.configureForLevel(1);
    stage.add(WheelTimer::createName("LobbyWheel", stage.scene()->getModalLayer(), lobbyConfig()), "", {500, 300});
    stage.clock()->advance(16 * 60); // An evening has room for all that is free.
    collect();
    EXPECT_EQ(data.getCredits(), 25'000);
    EXPECT_EQ(PlatformLink::getSyncIntForKey("lastLobbyWheel"), kNow / kDay);

    stage.clock()->advance(kDay);
    collect();
    EXPECT_EQ(data.getCredits(), 25'000);
    EXPECT_TRUE(stage.runUntil([&] {
        for (const char* button : {"button_spin", "button_1x"})
            if (stage.canTap(button))
                stage.tap(button);
        return !hud.popupQueue().empty();
    })) << "after the wheel an offer follows";
    EXPECT_GT(data.getCredits() + data.getBells(), 25'000);
    EXPECT_EQ(PlatformLink::getSyncIntForKey("lastLobbyWheel"), kNow / kDay + 1);
}

TEST_F(LobbyTimersTest, BringsTheWheelOnTheSecondDayAlsoToWhoCollectedNothingOnTheFirst)
{
    allowQuestionOfTheDay(false);
    data.configureForLevel(1);
    stage.add(WheelTimer::createName("LobbyWheel", stage.scene()->getModalLayer(), lobbyConfig()), "", {500, 300});
    stage.clock()->advance(kDay);
    stage.run(0.1f);
    collect();
    EXPECT_EQ(data.getCredits(), 0);
    EXPECT_TRUE(stage.canTap("button_1x"));
}

TEST_F(LobbyTimersTest, WheelWaitsForWhatAnotherFingerHasOpened)
{
    allowQuestionOfTheDay(false);
    data.configureForLevel(1);
    stage.add(WheelTimer::createName("LobbyWheel", stage.scene()->getModalLayer(), lobbyConfig()), "", {500, 300});
    stage.clock()->advance(kDay);
    stage.run(0.1f);
    std::vector<Vec2> places;
    for (const char* name : {"button_cover", "button_gear"}) {
        const Node* const button = stage.reachable(name);
        ASSERT_TRUE(button) << name;
        places.push_back(button->toWorld(Vec2 {button->contentSize().width / 2, button->contentSize().height / 2}));
    }
    for (int finger = 0; finger < 2; ++finger)
        stage.touchDown(places[finger], finger);
    for (int finger = 0; finger < 2; ++finger)
        stage.touchUp(places[finger], finger);
    stage.run(2);
    EXPECT_FALSE(stage.canTap("button_1x"));
    stage.tap("panel_root/button_close");
    EXPECT_TRUE(stage.runUntil([&] { return stage.canTap("button_1x"); }, 5));
}

// In flight mode, and the app ends: what was paid and the marks that hold back the next gift stand or fall together.
TEST_F(LobbyTimersTest, PaysOnceWhateverIsSaved)
{
    allowQuestionOfTheDay(false);
    data.configureForLevel(1);
    readCounters();
    const auto collectUntil = [&](const char* button, float seconds) {
        for (const char* operation : {"Invoke", "PutItem", "UpdateItem"})
            LocalCloud::current()->fail(operation, "", "cut");
        const auto timer = stage.add(
            WheelTimer::createName("LobbyWheel", stage.scene()->getModalLayer(), lobbyConfig()), "", {500, 300});
        stage.clock()->advance(5 * 3600);
        stage.tap("button_cover");
        if (button) {
            stage.run(1); // It comes up first.
            stage.tap(button);
        }
        stage.run(seconds);
        timer->removeFromParent();
        stage.scene()->getModalLayer()->removeAllChildren(); // The wheel.
        startAnew();
        takeLog();
    };
    for (const float seconds : {0.0f, 3.0f}) {
        const int64_t before = data.getCredits();
        collectUntil(nullptr, seconds);
        EXPECT_EQ(data.getCredits() > before, PlatformLink::getSyncIntForKey("LobbyWheel") > getEpochSeconds() - 3600);
        EXPECT_TRUE(seconds < 1 || data.getCredits() > before);
    }
    stage.clock()->advance(kDay);
    collectUntil(nullptr, 2); // The wheel has come, and isn't pressed.
    const auto timer = stage.add(
        WheelTimer::createName("LobbyWheel", stage.scene()->getModalLayer(), lobbyConfig()), "", {500, 300});
    stage.run(0.1f);
    EXPECT_TRUE(stage.canTap("button_cover"));
    EXPECT_EQ(PlatformLink::getSyncIntForKey("LobbyWheelUses"), 0);
    timer->removeFromParent();
    const int64_t before = data.getCredits() + data.getBells();
    collectUntil("button_1x", 0.1f);
    EXPECT_GT(data.getCredits() + data.getBells(), before);
    EXPECT_EQ(PlatformLink::getSyncIntForKey("lastLobbyWheel"), getEpochDay());
    EXPECT_EQ(PlatformLink::getSyncIntForKey("LobbyWheelUses"), 1);
}

TEST_F(LobbyTimersTest, PrefersTheQuestionOfTheDayAndDoesNotWaitForIt)
{
    bool isAsked = false;
    SceneFactories::get().questionOfTheDay = [&](auto&, auto&, auto&, auto&) {
        isAsked = true;
        return Scene::create();
    };
    allowQuestionOfTheDay(true);
    stage.add(WheelTimer::createName("LobbyWheel", stage.scene()->getModalLayer(), lobbyConfig()), "", {500, 300});
    stage.run(1);
    EXPECT_FALSE(stage.canTap("button_cover"));
    PlatformLink::saveSyncIntForKey(kNow / kDay - 1, "lastQoD");
    stage.run(0.1f);
    stage.tap("button_cover");
    stage.run(2);
    EXPECT_TRUE(isAsked);
    EXPECT_EQ(PlatformLink::getSyncIntForKey("lastQoD"), kNow / kDay);
}

// Whatever a clock did, on this device or another: no timer stands longer than its duration.
TEST_F(LobbyTimersTest, IsNotHeldByClocks)
{
    GameApplication::getConfigManager()->loadConfigString(R"({"VideoRewardDuration": 3600, "VideoRewardUses": 2})");
    const auto restart = [&] {
        Director::get().runScene(stage.scene());
        return stage.add(VideoRewardTimer::createName("VideoReward"), "", {500, 300});
    };
    const struct {
        const char* what;
        int mark; // Seconds from now.
        int uses;
        int atMost;
    } cases[] = {
        {"a fresh mark", 0, 0, 3600},
        {"a mark from a clock that was a month ahead", 30 * kDay, 0, 3600},
        {"the same with the day's uses spent", 30 * kDay, 2, kDay},
        {"uses spent", -60, 2, kDay},
        {"long ago", -9 * kDay, 2, 0},
    };
    for (const auto& [what, mark, uses, atMost] : cases) {
        stage.clock()->setWallSeconds(kNow);
        PlatformLink::saveSyncIntForKey(kNow + mark, "VideoReward");
        PlatformLink::saveSyncIntForKey(uses, "VideoRewardUses");
        PlatformLink::saveSyncIntForKey(mark < -kDay ? 20452 : kNow / kDay, "VideoRewardUsesDay");
        const auto timer = restart();
        stage.run(0.1f);
        stage.clock()->advance(atMost + 2);
        stage.run(2.5f);
        EXPECT_TRUE(stage.canTap("button_cover")) << what;
        timer->removeFromParent();
    }

    // The clock is set back while the lobby is open.
    PlatformLink::saveSyncIntForKey(kNow, "VideoReward");
    stage.clock()->setWallSeconds(kNow);
    restart();
    stage.run(0.1f);
    stage.clock()->setWallSeconds(kNow - 5 * kDay);
    stage.run(2.5f);
    EXPECT_EQ(stage.text("label_timer").substr(0, 5), "00:59");
}
