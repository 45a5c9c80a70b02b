#include <gtest/gtest.h>

#include "engine/Random.h"
#include "engine/Sprite.h"
#include "engine/TestFolder.h"
#include "engine/Text.h"
#include "support/Stage.h"
#include "support/TestLog.h"
#include "widgets/ProgressMeterNode.h"
#include "widgets/PulseNode.h"
#include "widgets/SpriteHighlighter.h"

namespace {
class WidgetsTest : public testing::Test {
protected:
    template <class Type>
    std::shared_ptr<Type> add(const std::shared_ptr<Type>& node, const std::string& name, Size size = {})
    {
        if (size.width > 0)
            node->setContentSize(size);
        return m_stage.add(node, name);
    }

    Stage m_stage;
    TestFolder m_folder;
};
}

TEST_F(WidgetsTest, ScalesAMeterAndWritesItsPercents)
{
    const auto bar = add(Node::create(), "bar_progressScale_1");
    const auto label = add(Text::create("", "Main.ttf", 30), "label_percent");
    struct Case {
        float progress, scale;
        const char* text;
    };
    const Case cases[] = {{0, 0.02f, "0%"}, {0.5f, 0.5f, "50%"}, {0.999f, 0.999f, "99%"}, {1.2f, 1.2f, "120%"}};
    const auto meter = ProgressMeterNode::CreateMeter(m_stage.scene(), 1);
    for (const Case& one : cases) {
        meter->setProgress(one.progress);
        EXPECT_FLOAT_EQ(bar->scaleX(), one.scale);
        EXPECT_EQ(bar->scaleY(), 1);
        EXPECT_EQ(label->text(), one.text);
    }
    ProgressMeterNode::CreateMeter(nullptr, 1)->setProgress(0.5f); // A layout without a meter.
    EXPECT_EQ(takeLog().size(), 1);
    const auto gradient = ProgressMeterNode::CreateMeter({400, 20});
    gradient->setProgress(0.25f);
    EXPECT_EQ(gradient->children().front()->contentSize(), (Size {100, 20}));
}

TEST_F(WidgetsTest, PulsesAndLeaves)
{
    const auto target = add(Node::create(), "count");
    PulseNode::create(target, 3, 1.5f, 0.2f)->activate();
    m_stage.run(0.25f);
    EXPECT_NEAR(target->scale(), 1.2, 0.01);
    m_stage.run(0.25f);
    EXPECT_NEAR(target->scale(), 1, 0.03);
    m_stage.run(1.1f);
    EXPECT_EQ(target->scale(), 1);
    EXPECT_EQ(target->childCount(), 0);
}

TEST_F(WidgetsTest, SweepsALightUntilItsOwnerIsGone)
{
    const auto frame = add(Node::create(), "frame", {300, 50});
    const auto light = add(Node::create(), "light", {40, 50});
    frame->setPosition({500, 100});
    add(Node::create(), "mask", {300, 50});
    setRandomReal([] { return 0.537f; });
    auto highlighter = std::make_unique<SpriteHighlighter>(m_stage.scene(), "frame", "mask", "light");
    EXPECT_EQ(light->position(), (Vec2 {460, 100})); // Out of view.
    highlighter->startHighlight();
    m_stage.run(15.2f);
    EXPECT_EQ(light->position(), (Vec2 {460, 100}));
    m_stage.run(0.2f);
    EXPECT_GE(light->position().x, 520);
    m_stage.run(1.6f);
    EXPECT_EQ(light->position(), (Vec2 {460, 100}));
    highlighter.reset();
    EXPECT_EQ(light->runningActionCount(), 0);
    m_stage.run(20);
    setRandomReal(nullptr);
}

TEST_F(WidgetsTest, ShowsTheBrightPictureOnlyWhereTheLightIs)
{
    m_folder.picture("dark.png", 400, 100, {40, 80, 160, 255});
    m_folder.picture("light.png", 80, 100, {255, 255, 255, 255});
    m_folder.picture("bright.png", 400, 100, {255, 255, 160, 255});
    for (const std::string name : {"dark", "light", "bright"})
        add(Sprite::create(name + ".png"), name)->setPosition({600, 500});
    const SpriteHighlighter highlighter(m_stage.scene(), "dark", "bright", "light");
    m_stage.scene()->getChildByName("light")->setPosition({600, 500});
    EXPECT_EQ(m_stage.pixel({600, 500}), (Color4 {255, 255, 160, 255}));
    EXPECT_EQ(m_stage.pixel({700, 500}), (Color4 {40, 80, 160, 255}));
}
