#include "engine/Director.h"
#include "popups/PopupTest.h"

namespace {
class NextScene : public LayeredScene {
public:
    static std::shared_ptr<NextScene> create() { return initialised(new NextScene); }
};
}

// Between two games another scene is shown for a moment, which has no HUD.
TEST_F(PopupTest, HUDFinishesInTheNextSceneWhatItBegan)
{
    data.addCredits(25'000, 0, 0, 0, "gift", false);
    data.addZodevUvira(400, "bank", false);
    hud.pulseTrophy();
    hud.awardPurchase(500, 0, 0, 0, 0, true);
    stage.run(0.5f);
    ASSERT_TRUE(hud.isRollingUp());

    Director::get().replaceScene(Scene::create(), 0.5f);
    stage.run(1.2f);
    const auto next = NextScene::create();
    ASSERT_TRUE(hud.attachTo(next, false));
    Director::get().replaceScene(next, 0.5f);
    stage.run(10);

    EXPECT_FALSE(hud.isRollingUp());
    EXPECT_EQ(stage.text("label_credits"), "25,500");
    EXPECT_EQ(stage.text("label_zid"), "4.00");
    EXPECT_EQ(hud.getTrophyBadge()->scale(), 1);
    stage.tap("button_gear"); // Nothing covers the bar any more.
    stage.run(0.5f);
    EXPECT_TRUE(stage.canTap("panel_root/button_close"));
}
