#include "widgets/ManagedAnimation.h"

#include <gtest/gtest.h>

#include "base/ConfigManager.h"
#include "engine/TestFolder.h"
#include "support/Stage.h"
#include "support/TestLog.h"

namespace {
class ManagedAnimationTest : public testing::Test {
protected:
    ManagedAnimationTest()
    {
        m_folder.write("win.csb", R"({"nodes": [{"type": "node", "name": "star", "keys": {
            "position": [[0, [0, 0]], [100, [100, 0]]]}}], "timeline": {"frames": 101}})");
        m_config.loadConfigString(R"({"basegame": {"animations": {
            "W": {"filename": "win.csb", "sequences": ["win", "intro", "loop"],
                "win": {"startFrame": 10, "stopFrame": 39}, "intro": {"startFrame": 0, "stopFrame": 29},
                "loop": {"startFrame": 30, "stopFrame": 59, "loop": 1}},
            "lost": {"filename": "lost.csb"}, "plain": {"filename": "win.csb"}, "none": {}}}})");
    }
    std::shared_ptr<ManagedAnimation> create(const std::string& name)
    {
        auto animation = ManagedAnimation::create(m_config, "", "basegame", name);
        if (animation)
            m_stage.scene()->addChild(animation);
        return animation;
    }
    // Where the star of the layout is: its x is the frame.
    static float frameOf(const ManagedAnimation& animation)
    {
        return animation.children().front()->getChildByName("star")->position().x;
    }

    Stage m_stage;
    TestFolder m_folder;
    ConfigManager m_config;
};
}

TEST_F(ManagedAnimationTest, NeedsAFile)
{
    EXPECT_FALSE(create("none"));
    EXPECT_FALSE(create("lost"));
    EXPECT_EQ(takeLog().size(), 1);
    const auto plain = create("plain");
    ASSERT_TRUE(plain);
    EXPECT_FALSE(plain->animate1("win", false, false));
    EXPECT_FALSE(plain->isAnimating());
}

TEST_F(ManagedAnimationTest, PlaysARangeGoesOnFromAFrameAndRemovesItsLayout)
{
    const auto animation = create("W");
    ASSERT_TRUE(animation->animate1("win", false, false));
    m_stage.run(0.52f);
    EXPECT_NEAR(frameOf(*animation), 25, 1);
    EXPECT_TRUE(animation->isAnimating());
    ASSERT_TRUE(animation->animate1("win", true, true));
    m_stage.run(0.4f);
    EXPECT_NEAR(frameOf(*animation), 37, 1);
    m_stage.run(0.2f);
    EXPECT_EQ(animation->childCount(), 0);
    EXPECT_FALSE(animation->isAnimating());
    animation->animate1("win", true, true); // Plays for nobody.
    m_stage.run(0.1f);
    EXPECT_FALSE(animation->isAnimating());
}

TEST_F(ManagedAnimationTest, PlaysAnIntroOnceBeforeTheLoop)
{
    const auto animation = create("W");
    EXPECT_FALSE(animation->animate2("intro", "missing", false, false));
    ASSERT_TRUE(animation->animate2("intro", "loop", false, false));
    const std::pair<float, float> frames[] = {{0.52f, 15}, {1, 45}, {1, 45}, {1, 45}};
    for (const auto& [seconds, frame] : frames) {
        m_stage.run(seconds);
        EXPECT_NEAR(frameOf(*animation), frame, 1.5);
    }
}
