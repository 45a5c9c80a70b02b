#include <gtest/gtest.h>

#include "hud/ScreenCover.h"
#include "rules/SmallTitle.h"
#include "support/RulesScene.h"
#include "support/Stage.h"

namespace {
// Its scene and its game cover the screen.
class CoveringBonus : public SlotBonus {
public:
    using SlotBonus::SlotBonus;
    bool slotbonus_present(bool) override { return cover(); }
    bool slotbonus_ready(bool) override { return ScreenCover::isAnyOpen(); }
    bool slotbonus_play(bool) override { return cover(); }
    int covers = 0;

private:
    bool cover()
    {
        EXPECT_FALSE(ScreenCover::isAnyOpen());
        ++covers;
        return false;
    }
};
}

// A quick player opens and closes something with every frame.
TEST(BonusStatesTest, CoversNothingThatHasJustOpened)
{
    Stage stage;
    RulesScene scene(smallTitle());
    CoveringBonus bonus(scene);
    bonus.reset(nullptr, 0, 1);
    for (int frame = 0; frame < 40 && bonus.covers < 2; ++frame) {
        const auto open = frame % 2 == 0 ? stage.add(initialised(new CoverMark)) : nullptr;
        bonus.update(Driver::kFrame);
        if (open)
            open->removeFromParent();
    }
    EXPECT_EQ(bonus.covers, 2);
}
