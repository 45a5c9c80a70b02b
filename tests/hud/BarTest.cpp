/*
 * Changes balances through the player's data and reads what the HUD bar shows after its meters
 * have stopped rolling. A second test takes a bell coin in mid-animation and measures how near it
 * is to the bell icon.
 */
#include <cmath>

#include "popups/PopupTest.h"
#include "widgets/NodeHelpers.h"

// What the bar shows once the meters have come to rest.
TEST_F(PopupTest, BarShowsEachBalance)
{
    const struct {
        const char* what;
        std::function<void()> change;
        const char* label;
        const char* text;
    } cases[] = {
        {"coins", [&] { data.addCredits(2'500, 0, 0, 0, "gift", false); }, "label_credits", "2,500"},
        {"coins above 32 bits", [&] { data.addCredits(5'000'000'000, 0, 0, 0, "gift", false); }, "label_credits",
            "5,000,002,500"},
        {"coins without a sound", [&] { data.addCredits(500, 0, 0, 0, "gift", true); }, "label_credits",
            "5,000,003,000"},
        {"bells", [&] { data.addBells(4'000'000'000, "gift", false); }, "label_bells", "4,000,000,000"},
        {"real money", [&] { data.addZodevUvira(300'000'050, "bank", false); }, "label_zid", "3000000.50"},
    };
    // Balances carry over from row to row: 2,500 and 5,000,000,000 coins make 5,000,002,500, and
    // 500 more make 5,000,003,000. A row that is moved or removed changes the texts expected after
    // it.
    for (const auto& [what, change, label, text] : cases) {
        change();
        stage.run(1);
        stage.tap("button_gear"); // The player does something else meanwhile.
        stage.runUntil([&] { return !hud.isRollingUp(); });
        stage.tap("panel_root/button_close");
        stage.run(1);
        EXPECT_EQ(stage.text(label), text) << what;
    }
}

TEST_F(PopupTest, BarSendsANewMembersBellCoinToTheBells)
{
    data.setVIPLevel(1);
    hud.updateHUDRack();
    hud.HUDXPAnimation();
    stage.run(0.48f);
    const auto place = [this](const char* name) {
        const auto node = deepGetChildByName(hud.getHUDNode(), name);
        // A position is relative to its parent, so both nodes are converted to world coordinates
        // before they are compared.
        return node->parent()->toWorld(node->position());
    };
    const Vec2 coin = place("coin_bell"), bells = place("bell_icon");
    EXPECT_LT(std::hypot(coin.x - bells.x, coin.y - bells.y), 60);
}
