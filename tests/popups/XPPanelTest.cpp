/*
 * Fills the economy table by hand, opens the XP panel and reads what it promises for level 2. The
 * first test replaces the row of level 2 for every case, while the XP and the row of level 1 stay.
 * The second test leaves that row out.
 */
#include "popups/PopupTest.h"
#include "widgets/NodeHelpers.h"

TEST_F(PopupTest, ShowsWhatTheNextLevelBrings)
{
    // Coins show BonusCredits times 100: 75'000 gives 7,500,000. With six prizes, the VIP level
    // and the better bonus find no place behind coins, game, limit and worth. 1250 against 500 is
    // 2.5 and reads 2x.
    const struct {
        const char* what;
        LevelMapData next; // As the economy table gives it; the level before is {10, 1, 0, 0, 0, 100, 500}.
        int vipLevel;
        const char* prizes[4];
    } cases[] = {
        {"coins only", {20, 1, 1'500'000, 0, 0, 100, 500}, 0, {"150.000M", "", "", ""}},
        {"a VIP", {20, 1, 75'000, 0, 0, 100, 500}, 2, {"7,500,000", "5", "", ""}},
        {"the first four of six", {20, 1, 75'000, 0, 3, 2'500, 1250}, 2,
            {"7,500,000", "NEW GAME!", "MAX 20,000", "WORTH 250,000"}},
        {"a better bonus", {20, 1, 75'000, 0, 0, 100, 1250}, 0, {"7,500,000", "PAYS 2x", "", ""}},
    };
    const auto addLevel = [&](int level, const LevelMapData& row) {
        data.addEconomyData(
            level, row.XPReq, row.BetMultMax, row.BonusCredits, row.Gems, row.Unlock, row.QoD, row.BonusQ);
    };
    data.loadVIP();
    addLevel(1, {10, 1, 0, 0, 0, 100, 500});
    data.configureForLevel(1);
    // Level 1 asks for 10 x 100 = 1,000 XP, so 600 are left.
    data.addXP(400);
    for (const auto& [what, next, vipLevel, prizes] : cases) {
        addLevel(2, next);
        // Pairs of a level and its limit; a higher limit at level 2 is a prize of its own.
        data.setMaxBetMultiples({1, 100, 2, next.Unlock ? 20'000 : 100});
        data.setVIPLevel(vipLevel);
        open(HUDTabXP);
        EXPECT_EQ(stage.text("label_level"), "2");
        EXPECT_EQ(stage.text("label_xp"), "600");
        for (int place = 0; place < 4; ++place) {
            const std::string number = std::to_string(place + 1);
            EXPECT_EQ(stage.text("label_prize_" + number), prizes[place]) << what << place;
            const auto holder = deepGetChildByName(hud.getHUDNode(), "prize_" + number);
            ASSERT_TRUE(holder) << number;
            EXPECT_EQ(holder->isVisible(), *prizes[place] != 0) << what << place;
        }
        stage.tap("panel_root/button_close");
        stage.run(0.6f);
    }
}

// Right after a level-up the next row is still on its way.
TEST_F(PopupTest, OpensTheLevelPanelBeforeTheNextLevelIsKnown)
{
    data.addEconomyData(1, 10, 1, 0, 0, 0, 0, 0);
    data.configureForLevel(1);
    // Far more than the 1,000 asked for; the panel must stop at 0 and not go below.
    data.addXP(5000);
    open(HUDTabXP);
    EXPECT_EQ(stage.text("panel_root/label_xp"), "0");
    EXPECT_EQ(stage.text("panel_root/label_prize_1"), "");
}
