#include "engine/Layout.h"

#include <gmock/gmock.h>

#include "TestFolder.h"
#include "engine/Log.h"
#include "engine/Particles.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/Timeline.h"

namespace {
using testing::HasSubstr;

class LayoutTest : public testing::Test {
protected:
    LayoutTest()
    {
        setLogListener([this](const LogLine& line) { m_log.push_back(line.text); });
    }
    ~LayoutTest() override { setLogListener(nullptr); }

    TestFolder m_folder;
    std::vector<std::string> m_log;
};

TEST_F(LayoutTest, BuildsEachElementWithItsProperties)
{
    m_folder.picture("coin.png", 40, 30, {255, 0, 0, 255});
    m_folder.write("inner.csb", R"({"nodes": [{"type": "sprite", "name": "coin", "image": "coin.png"}]})");
    m_folder.write("popup.csb", R"({"size": [1920, 1080], "nodes": [
        {"type": "panel", "name": "tab_panel", "size": [900, 600], "touch": true, "fill": "103050FF", "children": [
            {"type": "text", "name": "label", "text": "Two words", "fontSize": 40, "colour": "FFE080", "z": -1},
            {"type": "layout", "name": "nested", "file": "inner.csb", "scale": [2, 3]}]},
        {"type": "scroll", "name": "list", "size": [300, 200], "inner": [300, 500], "children": [{"type": "node"}]},
        {"type": "button", "name": "close", "images": ["coin.png", "", "coin.png"], "swallow": false},
        {"type": "slider", "name": "volume", "images": ["coin.png", "coin.png"], "percent": 50},
        {"type": "field", "name": "name", "text": "Your name", "size": [200, 50]},
        {"type": "bitmapText", "name": "win", "text": "100"}]})");
    const auto root = loadLayout("popup.csb");
    ASSERT_TRUE(root);
    EXPECT_EQ(root->contentSize(), (Size {1920, 1080}));
    EXPECT_EQ(root->childCount(), 6);
    const auto panel = root->getChildByName<Panel>("tab_panel");
    EXPECT_TRUE(panel->isTouchEnabled());
    EXPECT_EQ(panel->children()[0]->name(), "label");
    EXPECT_EQ(panel->getChildByName<Text>("label")->textColor(), (Color4 {255, 224, 128, 255}));
    EXPECT_EQ(panel->getChildByName("nested")->getChildByName("coin")->contentSize(), (Size {40, 30}));
    const auto list = root->getChildByName<ScrollView>("list");
    EXPECT_EQ(list->childCount(), 1);
    EXPECT_EQ(list->innerPosition(), (Vec2 {0, -300})); // At the top.
    EXPECT_EQ(root->getChildByName("close")->contentSize(), (Size {40, 30}));
    EXPECT_TRUE(m_log.empty()) << m_log.front();
}

TEST_F(LayoutTest, NamesFileAndPlaceOfAFault)
{
    const std::pair<const char*, const char*> cases[] = {
        {R"({"nodes": [{"type": "node"}, {"type": "node", "positoin": [0, 0]}]})", "nodes[1].positoin"},
        {R"({"nodes": [{"type": "node", "children": [{"type": "lamp"}]}]})", "nodes[0].children[0]"},
        {R"({"nodes": [{"type": "node", "position": [1]}]})", "nodes[0].position"},
        {R"({"nodes": [{"type": "node", "fill": "000000FF"}]})", "nodes[0].fill"},
        {R"({"nodes": [{"type": "node", "colour": "red"}]})", "nodes[0].colour"},
        {R"({"nodes": [{"type": "node", "keys": {"scale": [[9, 1], [3, 2]]}}]})", "nodes[0].keys.scale[1]"},
        {R"({"nodes": [{"type": "node", "keys": {"scale": [[-2147483648, 1], [2147483647, 2]]}}]})",
            "nodes[0].keys.scale[0]"},
        {R"({"nodes": {}})", "nodes"},
        {R"({"nodes": [)", "byte"},
        {"[]", "object"},
        {"", "byte"},
    };
    for (const auto& [text, place] : cases) {
        m_log.clear();
        m_folder.write("bad.csb", text);
        EXPECT_FALSE(loadLayout("bad.csb")) << text;
        EXPECT_THAT(m_log, testing::ElementsAre(testing::AllOf(HasSubstr("bad.csb"), HasSubstr(place)))) << text;
    }
    EXPECT_FALSE(loadLayout("missing.csb"));
    m_log.clear();
    m_folder.write("loop.csb", R"({"nodes": [{"type": "layout", "file": "twice.csb"}]})");
    m_folder.write(
        "twice.csb", R"({"nodes": [{"type": "layout", "file": "loop.csb"}, {"type": "layout", "file": "loop.csb"}]})");
    loadLayout("loop.csb");
    EXPECT_EQ(m_log.size(), 2u);
    m_folder.picture("spark.png", 8, 8, Color4 {});
    m_folder.write("endless.plist", R"({"image": "spark.png", "total": 1000000000, "rate": 1000000000})");
    EXPECT_FALSE(Particles::create("endless.plist"));
}

class TimelineTest : public LayoutTest {
protected:
    TimelineTest()
    {
        m_folder.write("win.csb", R"({"nodes": [{"type": "node", "name": "star", "keys": {
            "position": [[0, [0, 0]], [100, [100, 50]]], "visible": [[0, false], [40, true]]}}],
            "timeline": {"frames": 101}})");
        m_root = loadLayout("win.csb");
        m_star = m_root->getChildByName("star");
        m_timeline = Timeline::create("win.csb");
    }
    std::optional<float> run(int ticks)
    {
        std::optional<float> left;
        for (int i = 0; i < ticks && !left; ++i)
            left = m_timeline->advance(*m_root, 1.f / 60);
        return left;
    }

    std::shared_ptr<Node> m_root;
    std::shared_ptr<Node> m_star;
    std::shared_ptr<Timeline> m_timeline;
};

TEST_F(TimelineTest, PlaysAnIntroBeforeTheRangeOnceThenRepeatsTheRange)
{
    m_timeline->play(30, 59, 10, true);
    const std::pair<int, int> framesAfterTicks[] = {{1, 10}, {59, 40}, {39, 59}, {1, 30}, {59, 59}, {1, 30}};
    for (const auto& [ticks, frame] : framesAfterTicks) {
        EXPECT_FALSE(run(ticks));
        EXPECT_EQ(m_timeline->currentFrame(), frame);
    }
}

TEST_F(TimelineTest, ShowsWhereItBeginsBeforeTheNextFrame)
{
    m_timeline->play(30, 59, 10, true);
    m_root->runAction(m_timeline);
    EXPECT_FALSE(m_star->isVisible()); // It would flash up.
    EXPECT_EQ(m_star->position(), (Vec2 {10, 5}));
}

TEST_F(TimelineTest, PlaysARangeOnceAndKeepsItsLastFrame)
{
    m_timeline->play(10, 39, 10, false);
    EXPECT_FALSE(run(59));
    EXPECT_TRUE(run(1)); // 30 frames take one second.
    EXPECT_EQ(m_timeline->currentFrame(), 39);
    EXPECT_FLOAT_EQ(m_star->position().x, 39);
    EXPECT_FALSE(m_star->isVisible());
}

TEST_F(TimelineTest, DrivesNodesThatMovedAwayAndForgetsDeadOnes)
{
    const auto elsewhere = Node::create();
    m_star->detach();
    elsewhere->addChild(m_star);
    m_timeline->play();
    run(3);
    EXPECT_FLOAT_EQ(m_star->position().x, 1.5f); // Between frames too.
    m_timeline->pauseAt(50);
    run(1);
    EXPECT_EQ(m_star->position(), (Vec2 {50, 25}));
    m_star->setPosition({7, 7}); // Paused, the node is the game's.
    run(1);
    EXPECT_EQ(m_star->position(), (Vec2 {7, 7}));
    elsewhere->removeAllChildren();
    m_star = nullptr;
    m_timeline->play();
    run(1);
}

TEST_F(TimelineTest, IsEmptyWithoutASectionAndNullWithoutAFile)
{
    for (const char* text : {R"({"nodes": []})", R"({"nodes": [], "timeline": {"frames": -2147483648}})"}) {
        m_folder.write("still.csb", text);
        const auto timeline = Timeline::create("still.csb");
        ASSERT_TRUE(timeline);
        timeline->play();
        EXPECT_FALSE(timeline->advance(*m_root, 1));
        EXPECT_EQ(timeline->endFrame(), 0);
    }
    EXPECT_FALSE(Timeline::create("missing.csb"));
}
}
