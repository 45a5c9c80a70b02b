#include "engine/Director.h"
#include "popups/PopupTest.h"
#include "slot/SlotBaseScene.h"
#include "support/Content.h"

// Two fingers enlarge the reels as far as the title lets them and back; one finger leaves them alone.
TEST_F(PopupTest, TwoFingersEnlargeTheReels)
{
    data.receiveCoins(0, 0, 1000, 0);
    const auto slot
        = SlotBaseScene::creates("NeonDancers", "NeonDancers", specificationOf("NeonDancers").filename(), "");
    ASSERT_TRUE(slot);
    Director::get().runScene(slot);
    ASSERT_TRUE(stage.runUntil([this] { return stage.canTap("button_spin"); }));

    stage.drag({800, 540}, {700, 540});
    EXPECT_FLOAT_EQ(slot->getReelZoom(), 1);

    stage.touchDown({900, 540}, 0);
    stage.touchDown({1000, 540}, 1);
    stage.touchMove({1010, 540}, 1);
    EXPECT_FLOAT_EQ(slot->getReelZoom(), 1.1f);
    stage.touchMove({1300, 540}, 1);
    EXPECT_FLOAT_EQ(slot->getReelZoom(), 1.12f);
    EXPECT_TRUE(slot->reelsAreZoomed());
    stage.touchMove({910, 540}, 1);
    EXPECT_FLOAT_EQ(slot->getReelZoom(), 1);
    stage.touchUp({900, 540}, 0);
    stage.touchUp({910, 540}, 1);
    EXPECT_TRUE(stage.canTap("button_spin"));
}
