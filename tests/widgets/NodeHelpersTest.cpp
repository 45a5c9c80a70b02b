#include "widgets/NodeHelpers.h"

#include <cmath>

#include <gmock/gmock.h>

#include "base/ColorHelpers.h"
#include "engine/Clock.h"
#include "engine/TestFolder.h"
#include "engine/Text.h"
#include "support/Stage.h"

using testing::ElementsAre;

namespace {
class NodeHelpersTest : public testing::Test {
protected:
    std::shared_ptr<Node> add(const std::shared_ptr<Node>& parent, const std::string& name)
    {
        const auto node = Node::create();
        node->setName(name);
        parent->addChild(node);
        return node;
    }

    Stage m_stage;
    std::shared_ptr<Node> m_root = m_stage.add(Node::create());
};
}

TEST_F(NodeHelpersTest, FindsNodesByName)
{
    const auto first = add(m_root, "card_1");
    const auto inner = add(first, "card_2");
    const auto deep = add(inner, "target");
    const auto second = add(m_root, "card_3");
    const auto shallow = add(second, "target");
    EXPECT_THAT(deepSearch(m_root, "card"), ElementsAre(first, inner, second));
    EXPECT_EQ(deepSearch(m_root, "").size(), 5u);
    EXPECT_EQ(deepGetChildByName(m_root, "target"), deep); // The first child's whole subtree comes first ...
    const auto direct = add(m_root, "target");
    EXPECT_EQ(deepGetChildByName(m_root, "target"), direct); // ... but a direct child before all.
    EXPECT_FALSE(deepGetChildByName(m_root, "card"));
    EXPECT_FALSE(deepGetChildByName(nullptr, "card"));
}

TEST_F(NodeHelpersTest, PulsesAndStops)
{
    const auto node = add(m_root, "star");
    genericPulse(node, 2, 0.5f, 3);
    m_stage.run(0.25f);
    EXPECT_NEAR(node->scale(), 2, 0.1);
    m_stage.run(1.3f);
    EXPECT_EQ(node->scale(), 1);
    EXPECT_EQ(node->runningActionCount(), 0);
    genericPulseLoop(node, 2, 0.5f);
    genericRotate(node, 4, 2);
    m_stage.run(1.2f);
    EXPECT_NEAR(node->rotation(), 216, 4);
    cancelPulse(node);
    EXPECT_EQ(node->runningActionCount(), 0);
    EXPECT_EQ(node->scale(), 1);
}

TEST_F(NodeHelpersTest, NeverWrapsAHue)
{
    const auto node = add(m_root, "hueCycle_text");
    constexpr double kPeriod = static_cast<double>(0.35f);
    const double now = static_cast<double>(m_stage.clock()->steadyNanoseconds()) / 1e9;
    m_stage.clock()->advance((2 * std::ceil(now / kPeriod) + 0.5) * kPeriod - now); // The very crest of the red wave.
    setHueByClock(*node, 1);
    EXPECT_EQ(node->color().r, 255);
    hueCycleScene(m_root, 1);
    const Color3 before = node->color();
    m_stage.run(0.1f);
    EXPECT_NE(node->color(), before);
    node->stopAllActions();
    const Color3 last = node->color();
    m_stage.run(0.1f);
    EXPECT_EQ(node->color(), last);
}

TEST(FittingTest, FitsTextsAndPictures)
{
    const TestFolder folder;
    const auto label = Text::create("1,234,567,890", "Main.ttf", 40);
    const float width = label->renderedWidth();
    label->setScale(3);
    resizeLabel(*label, width + 1);
    EXPECT_EQ(label->fontSize(), 40);
    EXPECT_EQ(label->scale(), 1);
    resizeLabel(*label, width / 2);
    EXPECT_NEAR(label->renderedWidth(), width / 2, 3);
    EXPECT_EQ(scaleToFill({200, 100}, {100, 100}), 1);
    EXPECT_EQ(scaleToFill({50, 50}, {100, 200}), 4);
    EXPECT_EQ(scaleToFill({50, 0}, {100, 200}), 1);
}

TEST(ColorHelpersTest, ReadsHexTexts)
{
    EXPECT_EQ(color3BFromHex("00ff7F"), (Color3 {0, 255, 127}));
    EXPECT_EQ(color4BFromHex("FF000080"), (Color4 {255, 0, 0, 128}));
    for (const char* text : {"#FFCC00", "", "00GG00", "0x00 0"})
        EXPECT_EQ(color3BFromHex(text), (Color3 {255, 255, 255})) << text;
    EXPECT_EQ(color4BFromHex("FF0000"), (Color4 {255, 255, 255, 255}));
}
