/*
 * Spins the bonus wheel and compares what it pays with what its popup says and with the segment it
 * stops at. One test uses small configurations written as JSON, the other the game's own wheel
 * with the random number set for each segment in turn. A wheel is created, run on the HUD's node
 * and started by tapping its bet button; it then turns by itself while the stage runs. The random
 * source is shared by the whole process, so the fixture puts it back at the end.
 */
#include <cmath>

#include "engine/Random.h"
#include "engine/Sprite.h"
#include "hud/PopupTest.h"
#include "standalone/SAB_Wheel.h"
#include "support/ErrorLog.h"
#include "support/Managed.h"

namespace {
constexpr float kSpinSeconds = 30;

class WheelTest : public PopupTest {
protected:
    // A constructor can't use ASSERT_TRUE, which returns from the function, so a failure here is
    // only noted.
    WheelTest() { EXPECT_TRUE(hud.loadSpecs()); }
    ~WheelTest() override { setRandomReal(nullptr); }

    // The section is wrapped under the key "wheel", which has to be the same as dataSection below.
    static std::shared_ptr<SAB_Wheel> create(const std::string& section, int multiplier = 1)
    {
        const auto config = std::make_shared<ConfigManager>();
        EXPECT_TRUE(config->loadConfigString("{\"wheel\": " + section + "}"));
        return SAB_Wheel::create({.multiplier = multiplier,
            .config = config,
            .dataSection = "wheel",
            .analyticsCategory = "Wheel",
            .analyticsItem = "TestWheel"});
    }

    void run(const std::shared_ptr<SAB_Wheel>& wheel)
    {
        ASSERT_TRUE(wheel);
        wheel->RunBonus(hud.getHUDNode(), {960, 530}, 100);
    }

    void waitForEnd(const SAB_Wheel& wheel)
    {
        EXPECT_TRUE(stage.runUntil([&] { return wheel.IsBonusDone(); }, kSpinSeconds));
    }
};

// Two sets of two segments; the first set's second one is never drawn.
std::string twoSets(const std::string& first, const std::string& second = R"("type": "Numeric", "value": 7)")
{
    // Only the first segment has a weight, so every draw within a set falls on it.
    const auto set = [](const std::string& members) {
        return R"({"0": {"image": "hudwheel_1000.png", "weight": 3, )" + members
            + R"(}, "1": {"image": "hudwheel_2500.png", "type": "Prize"}})";
    };
    // The set named "a" is spun first. The set "b" only comes into play when a segment of the type
    // SuperWheel sends the player on to it.
    return R"({"wheelNode": "wheel.csb", "wheelSheet": "hudwheel.plist", "segmentCount": 2, "wheelSet": ["a", "b"], "a": )"
        + set(first) + R"(, "b": )" + set(second) + "}";
}
}

TEST_F(WheelTest, PaysWhatItTells)
{
    // The amounts are what a spin adds, not balances, since all spins share one player.
    struct Spin {
        const char* segment;
        int multiplier;
        bool isLobbyWheel;
        int64_t coins, freeCoins, bells;
        const char* text; // Of the popup.
    };
    // The multiplier applies to coins and bells, but the free coins counted for a lobby wheel stay
    // at the plain 500. The fourth win, 9,000,000 x 1,000, goes beyond 32 bits. Prize and the
    // unknown Bonus pay nothing and show no text.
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
        const auto wheel = create(twoSets(spin.segment), spin.multiplier);
        run(wheel);
        // Has to be set before the tap below, as the payment depends on it.
        wheel->setIsLobbyWheel(spin.isLobbyWheel);
        const std::string button = "button_" + std::to_string(spin.multiplier) + "x";
        stage.tap(button);
        std::string text;
        stage.runUntil(
            [&] {
                // A SuperWheel segment brings a second wheel that waits for a tap of its own, so
                // the button is pressed whenever it can be. That is also why the time limit is
                // doubled.
                if (stage.canTap(button))
                    stage.tap(button);
                // Keeps the first text that appears, because the popup may be gone by the time the
                // bonus is done.
                text = text.empty() ? stage.text("label_win") : text;
                return wheel->IsBonusDone();
            },
            2 * kSpinSeconds);
        EXPECT_TRUE(wheel->IsBonusDone());
        wheel->EndBonus();
        EXPECT_EQ(text, spin.text);
        EXPECT_EQ(data.getCredits() - coins, spin.coins);
        EXPECT_EQ(data.getBells() - bells, spin.bells);
        EXPECT_EQ(std::atoll(counter("uCoins").c_str()) - freeCoins, spin.freeCoins);
    }
}

TEST_F(WheelTest, StopsWithThePaidSegmentUnderItsPointer)
{
    const std::string set = "wheelData.MainWheel.";
    // The sum of all weights, by which the draws below are scaled to lie between 0 and 1.
    int total = 0;
    for (int i = 0; i < 12; ++i)
        total += hud.getConfig()->getInt(set + std::to_string(i) + ".weight");
    int before = 0;
    for (int stop = 0; stop < 12; ++stop) {
        SCOPED_TRACE(stop);
        const std::string key = set + std::to_string(stop);
        const int weight = hud.getConfig()->getInt(key + ".weight");
        // Aims half a unit below the upper end of the segment's share. With weights 3 and 5, the
        // second segment gets (3 + 5 - 0.5) / 8 = 0.9375, within its range from 0.375 to 1. The
        // values are captured by copy, because the next line already moves on to the following
        // segment.
        setRandomReal([=] { return (static_cast<float>(before + weight) - 0.5f) / static_cast<float>(total); });
        before += weight;
        const auto wheel = SAB_Wheel::create({.config = hud.getConfig(), .dataSection = "wheelData"});
        run(wheel);
        stage.run(1);
        stage.tap("button_1x");
        const auto segment = wheel->getSegment(stop);
        // Both are taken before the segment leaves the turning node: the node to read the final
        // angle from, and the segment's own angle on it.
        const auto turning = segment->parent();
        const float own = segment->rotation();
        const int64_t coins = data.getCredits();
        // A change of parent is the sign that the wheel has stopped. The 800 frames of 0.04
        // seconds are a limit of 32 seconds, in case it never does.
        for (int frame = 0; frame < 800 && segment->parent() == turning; ++frame) // It flips out once it has stopped.
            stage.step(0.04f); // A slow device.
        // The two angles must add up to full turns. The remainder lies between -180 and 180, so
        // 359.995 becomes -0.005 and passes just as 0.005 does.
        EXPECT_NEAR(std::remainder(turning->rotation() + own, 360.0f), 0, 0.01f);
        // Only coins have to be waited for; a wheel that stopped at another type is ended below
        // without playing on.
        if (wheel->getWinType() == WheelSegmentType::Numeric)
            waitForEnd(*wheel);
        EXPECT_EQ(data.getCredits() - coins, hud.getConfig()->getInt(key + ".value"));
        wheel->StopBonus();
    }
}
