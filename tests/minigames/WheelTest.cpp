#include <cmath>

#include "engine/Random.h"
#include "engine/Sprite.h"
#include "minigames/SAB_GameWheel.h"
#include "minigames/SAB_Wheel.h"
#include "popups/PopupTest.h"
#include "rules/SmallTitle.h"
#include "support/RulesScene.h"
#include "support/TestLog.h"

namespace {
class WheelTest : public PopupTest {
protected:
    WheelTest() { EXPECT_TRUE(hud.loadSpecs()); }
    ~WheelTest() override { setRandomReal(nullptr); }

    static WheelSetup setup(const std::string& section, int multiplier = 1)
    {
        const auto config = std::make_shared<ConfigManager>();
        EXPECT_TRUE(config->loadConfigString("{\"wheel\": " + section + "}"));
        return {.multiplier = multiplier, .config = config, .dataSection = "wheel"};
    }

    void run(const std::shared_ptr<SAB_Wheel>& wheel)
    {
        ASSERT_TRUE(wheel);
        wheel->RunBonus(hud.getHUDNode(), {960, 530}, 100);
    }

    // Presses the button whenever there is one. Answers what the popup has told.
    std::string play(const SAB_Wheel& wheel, int multiplier = 1)
    {
        const std::string button = "button_" + std::to_string(multiplier) + "x";
        std::string text;
        const auto isDone = [&] {
            if (stage.canTap(button))
                stage.tap(button);
            text = text.empty() ? stage.text("label_win") : text;
            return wheel.IsBonusDone();
        };
        EXPECT_TRUE(stage.runUntil(isDone));
        return text;
    }
};

// Two sets of two segments; the first set's second one is never drawn.
std::string twoSets(const std::string& first, const std::string& second = R"("type": "Numeric", "value": 7)")
{
    const auto set = [](const std::string& members) {
        return R"({"0": {"image": "hudwheel_1000.png", "weight": 3, )" + members
            + R"(}, "1": {"image": "hudwheel_2500.png", "type": "Prize"}})";
    };
    return R"({"wheelNode": "wheel.csb", "wheelSheet": "hudwheel.plist", "segmentCount": 2,
        "sounds": {"sound_BonusWait": {"main": "S_Wheel_Wait.caf"}}, "wheelSet": ["a", "b"], "a": )"
        + set(first) + R"(, "b": )" + set(second) + "}";
}
}

TEST_F(WheelTest, PaysWhatItTells)
{
    struct Spin {
        const char* segment;
        int multiplier;
        bool isLobbyWheel;
        int64_t coins, freeCoins, bells;
        const char* text; // Of the popup.
    };
    const Spin spins[] = {
        {R"("type": "Numeric", "value": 500)", 1, false, 500, 0, 0, "You Won 500"},
        {R"("type": "Numeric", "value": 500)", 10, false, 5000, 0, 0, "You Won 500 x 10 = 5,000"},
        {R"("type": "Numeric", "value": 500)", 10, true, 5000, 500, 0, "You Won 500 x 10 = 5,000"},
        {R"("type": "Numeric", "value": 9000000)", 1000, false, 9'000'000'000, 0, 0,
            "You Won 9,000,000 x 1,000 = 9.000B"},
        {R"("type": "Bells", "value": 25)", 10, false, 0, 0, 250, "You Won 25 x 10 = 250"},
        {R"("type": "Prize", "value": 25)", 1, false, 0, 0, 0, ""},
        {R"("type": "Bonus", "value": 25, "name": "unknown")", 1, false, 0, 0, 0, ""},
        {R"("type": "SuperWheel", "value": 25)", 10, false, 70, 0, 0, "You Won 7 x 10 = 70"}, // From the second set.
    };
    data.setBetMultiple("Slot", 5); // A wheel outside the slots pays the same at any bet.
    for (const Spin& spin : spins) {
        SCOPED_TRACE(spin.segment);
        const int64_t coins = data.getCredits(), bells = data.getBells(),
                      freeCoins = std::atoll(counter("uCoins").c_str());
        const auto wheel = SAB_Wheel::create(setup(twoSets(spin.segment), spin.multiplier));
        run(wheel);
        wheel->setIsLobbyWheel(spin.isLobbyWheel);
        EXPECT_EQ(play(*wheel, spin.multiplier), spin.text);
        wheel->EndBonus();
        EXPECT_EQ(data.getCredits() - coins, spin.coins);
        EXPECT_EQ(data.getBells() - bells, spin.bells);
        EXPECT_EQ(std::atoll(counter("uCoins").c_str()) - freeCoins, spin.freeCoins);
    }
}

TEST_F(WheelTest, StopsWithThePaidSegmentUnderItsPointer)
{
    const std::string set = "wheelData.MainWheel.";
    int total = 0;
    for (int i = 0; i < 12; ++i)
        total += hud.getConfig()->getInt(set + std::to_string(i) + ".weight");
    int before = 0;
    for (int stop = 0; stop < 12; ++stop) {
        SCOPED_TRACE(stop);
        const std::string key = set + std::to_string(stop);
        const int weight = hud.getConfig()->getInt(key + ".weight");
        setRandomReal([=] { return (static_cast<float>(before + weight) - 0.5f) / static_cast<float>(total); });
        before += weight;
        const auto wheel = SAB_Wheel::create({.config = hud.getConfig(), .dataSection = "wheelData"});
        run(wheel);
        stage.run(0.2f); // It is still coming in.
        stage.tap("button_1x");
        const auto segment = wheel->getSegment(stop);
        const auto turning = segment->parent();
        const float own = segment->rotation();
        const int64_t coins = data.getCredits();
        for (int frame = 0; frame < 800 && segment->parent() == turning; ++frame) // It flips out once it has stopped.
            stage.step(0.04f); // A slow device.
        EXPECT_NEAR(std::remainder(turning->rotation() + own, 360.0f), 0, 0.01f);
        if (wheel->getWinType() == WheelSegmentType::Numeric)
            play(*wheel);
        EXPECT_EQ(data.getCredits() - coins, hud.getConfig()->getInt(key + ".value"));
        wheel->StopBonus();
    }
}

TEST_F(WheelTest, RefusesWhatWouldFailInTheMiddleOfASpin)
{
    const std::string good = twoSets(R"("type": "SuperWheel")");
    EXPECT_TRUE(SAB_Wheel::create(setup(good)));
    EXPECT_FALSE(SAB_Wheel::create(setup(good, 7))); // No button.
    const std::pair<const char*, const char*> faults[] = {
        {R"(["a", "b"])", R"(["a", "b", "a"])"},
        {R"(["a", "b"])", R"(["b", "a"])"}, // The last set leads to a further one.
        {R"(["a", "b"])", "[]"},
        {R"("segmentCount": 2)", R"("segmentCount": 0)"},
        {R"("Numeric")", R"("numeric")"},
        {R"(7}, "1": {"image": "hudwheel_2500.png")", R"(7}, "1": {"image": "none.png")"}, // Of the second set.
        {"wheel.csb", "none.csb"},
    };
    for (const auto& [right, wrong] : faults) {
        std::string section = good;
        const size_t at = section.find(right);
        ASSERT_NE(at, std::string::npos) << right;
        takeLog();
        EXPECT_FALSE(SAB_Wheel::create(setup(section.replace(at, std::strlen(right), wrong)))) << wrong;
        EXPECT_FALSE(takeLog().empty()) << wrong;
    }
}

TEST_F(WheelTest, ComesForEveryProductAndOneAfterTheOther)
{
    setRandomReal([] { return 0.5f; });
    hud.showWheel(100, 1, -1);
    hud.showMoonWheel(10, 1, -1); // Bought while the first still spins.
    stage.run(1);
    EXPECT_FALSE(stage.canTap("button_10x"));
    stage.tap("button_100x");
    stage.run(5);
    hud.detachHUD(); // The player leaves for another scene.
    stage.run(1);
    hud.attachTo(stage.scene(), true);
    const int64_t coins = data.getCredits();
    EXPECT_TRUE(stage.runUntil([&] { return stage.canTap("button_10x"); }));
    EXPECT_GT(data.getCredits(), coins);

    const std::pair<const char*, std::vector<int>> sold[] = {{"wheelData", {100, 250, 500, 1000}},
        {"moonWheelData", {1, 10, 50}}, {"zivazarWheelData", {1, 10}}, {"vivizorWheelData", {1, 10}}};
    for (const auto& [section, multipliers] : sold)
        for (const int multiplier : multipliers)
            EXPECT_TRUE(
                SAB_Wheel::create({.multiplier = multiplier, .config = hud.getConfig(), .dataSection = section}))
                << section << multiplier;
}

TEST_F(WheelTest, IsHisUntilItsStopIsDrawnAndThenWhatItPays)
{
    const int64_t prize = 100 * int64_t {hud.getConfig()->getInt("wheelData.SuperWheel.0.value")};
    const auto startApp = [this] {
        HUDManager::deleteInstance();
        startAnew();
        EXPECT_TRUE(HUDManager::getInstance()->attachTo(stage.scene(), true));
        takeLog();
    };
    readCounters();
    const int64_t before = data.getCredits() + 500;
    LocalCloud::current()->fail("Invoke", "saveBellData", "cut");
    hud.awardPurchase(0, 0, 500, 0, 100, true); // The app ends before the thanks for this pack.
    hud.showMoonWheel(10, 1, -1);
    startApp();
    EXPECT_EQ(data.getCredits(), before);
    EXPECT_FALSE(stage.canTap("button_10x"));
    setRandomReal([] { return 0.0f; }); // The super wheel, and there the first segment.
    stage.run(1);
    stage.tap("button_100x");
    stage.run(0.1f);
    EXPECT_EQ(data.getCredits(), before) << "it still turns";
    startApp();
    EXPECT_EQ(data.getCredits(), before + prize);
    EXPECT_TRUE(stage.runUntil([&] { return stage.canTap("button_10x"); }));
    EXPECT_FALSE(stage.canTap("button_100x"));
}

TEST_F(WheelTest, OfAnotherPlayerWaitsForHim)
{
    hud.showMoonWheel(10, 1, -1);
    stage.run(1);
    signIn("player-2");
    stage.run(0.1f);
    EXPECT_FALSE(stage.canTap("button_10x"));
    signIn("player-1");
    hud.attachTo(stage.scene(), true);
    EXPECT_TRUE(stage.runUntil([&] { return stage.canTap("button_10x"); }));
}

TEST_F(WheelTest, ThatCantBeLoadedEndsOneStartAndNoFurther)
{
    hud.showWheel(7, 1, -1); // No button.
    stage.run(1);
    EXPECT_NE(sceneOnStage(), stage.scene());
    hud.showMoonWheel(10, 1, -1);
    startAnew();
    hud.attachTo(stage.scene(), true);
    EXPECT_TRUE(stage.runUntil([&] { return stage.canTap("button_10x"); }));
    EXPECT_EQ(sceneOnStage(), stage.scene());
    EXPECT_EQ(UnconfirmedFile::get().entries("player-1", "wheels").size(), 2) << "it may be repaired";
    takeLog();
}

namespace {
// A nested bonus that uses three stops.
class NestedBonus : public SlotBonus {
public:
    using SlotBonus::SlotBonus;
    void reset(const bonusevent*, int, int startStop) override { m_stopIndex = startStop + 3, m_frames = 90; }
    bool update(float) override { return --m_frames > 0; }

private:
    int m_frames = 0;
};

class WheelScene : public RulesScene {
public:
    WheelScene()
        : RulesScene(smallTitle())
    {
    }
    SlotBonus* getBonusTemplate(const std::string& name) const override
    {
        return name == "nested" ? &m_nested : nullptr;
    }

private:
    mutable NestedBonus m_nested {*const_cast<WheelScene*>(this)};
};
}

TEST_F(WheelTest, ShowsWhatASlotHasDrawnAndStepsThroughItsStops)
{
    struct Spin {
        const char* segment;
        const char* bonus; // Of the wheel's stop.
        int64_t win;
        int stop; // After the wheel, which starts at 1.
        const char* text;
    };
    const Spin spins[] = {
        {R"("type": "Numeric", "value": 20)", "", 100, 2, "You Won 20 x 5 = 100"},
        {R"("type": "Numeric", "value": 1000000000)", "", 5'000'000'000, 2, "You Won 1.000B x 5 = 5.000B"},
        {R"("type": "SuperWheel")", "", 35, 3, "You Won 7 x 5 = 35"},
        {R"("type": "Bonus")", "nested", 0, 5, ""},
        {R"("type": "Bonus")", "unknown", 0, 2, ""},
    };
    data.setBetMultiple("Slot", 5);
    WheelScene scene;
    for (const Spin& spin : spins) {
        SCOPED_TRACE(spin.segment);
        SlotResultSet result(nullptr, nullptr, nullptr, nullptr);
        result.addStop();
        if (*spin.bonus != 0)
            result.addBonus(spin.bonus, 1, {}, 0, 0, {});
        int stop = 1;
        const auto wheel = SAB_GameWheel::create("", scene, setup(twoSets(spin.segment)));
        ASSERT_TRUE(wheel);
        wheel->RunBonus(stage.scene()->getModalLayer(), {960, 530}, 100, result, stop);
        const int64_t coins = data.getCredits();
        EXPECT_EQ(play(*wheel), spin.text);
        EXPECT_EQ(wheel->getWinAmount(), spin.win);
        EXPECT_EQ(stop, spin.stop);
        EXPECT_EQ(data.getCredits(), coins); // The slot pays.
        wheel->EndBonus();
    }
}
