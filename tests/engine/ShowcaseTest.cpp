#include <algorithm>
#include <cmath>
#include <cstdlib>

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "engine/Clipping.h"
#include "engine/Layer.h"
#include "engine/Layout.h"
#include "engine/Panel.h"
#include "engine/Particles.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/Timeline.h"

namespace {
constexpr const char* kPopup = R"({"size": [0, 0], "nodes": [
    {"type": "panel", "name": "tab_panel", "size": [700, 460], "anchor": [0.5, 0.5], "touch": true, "fill": "103050FF",
     "children": [
        {"type": "panel", "size": [680, 440], "position": [10, 10], "fill": "18507AFF"},
        {"type": "sprite", "name": "coin", "image": "#coin.png", "position": [350, 330],
         "keys": {"scale": [[0, 1.0], [15, 1.5], [29, 1.0]]}},
        {"type": "text", "position": [350, 210], "colour": "FFE080", "text": "You won 1,250,000", "fontSize": 60},
        {"type": "text", "position": [350, 110], "size": [600, 100], "align": "centre", "fontSize": 32,
         "text": "A longer text from the layout file that wraps at its words"},
        {"type": "button", "name": "close", "position": [660, 420], "images": ["#star.png"]}]}],
    "timeline": {"frames": 30}})";

uint8_t shade(double value) { return static_cast<uint8_t>(std::clamp(value, 0.0, 255.0)); }

// Soft-edged discs and stars, as art has them.
Color4 sheetPixel(int x, int y)
{
    const double dx = x % 128 - 63.5;
    const double dy = y - 63.5;
    const double radius = std::hypot(dx, dy);
    const double edge = x < 128 ? 60 : 38 + 22 * std::cos(5 * std::atan2(dx, -dy));
    const uint8_t alpha = shade((edge - radius) * 255);
    const bool isRim = x < 128 && radius > 50;
    return {shade(isRim ? 200 : 255 - dy), shade(isRim ? 140 : 200 - dy), shade(x < 128 ? 40 : 200), alpha};
}

class ShowcaseTest : public testing::Test {
protected:
    ShowcaseTest()
    {
        m_folder.picture("art.png", 256, 128, sheetPixel);
        m_folder.write("art.plist", R"({"image": "art.png", "frames":
            {"coin.png": [0, 0, 128, 128], "star.png": [128, 0, 128, 128]}})");
        m_folder.picture("portrait.png", 240, 300, [](int x, int y) {
            const bool isFace = std::hypot(x - 120, y - 140) < 70;
            return isFace ? Color4 {240, 190, 150, 255} : Color4 {shade(y), 90, shade(255 - x), 255};
        });
        m_folder.write("sparks.plist", R"({"image": "#star.png", "total": 300, "rate": 150, "life": [1.5, 0.5],
            "speed": [420, 120], "angle": [90, 35], "size": [50, 20], "endSize": 5, "gravity": [0, -300],
            "startColour": "FFD040FF", "endColour": "FF200000", "additive": true})");
        m_folder.write("popup.csb", kPopup);
        EXPECT_TRUE(SpriteFrames::addSheet("art.plist"));
        EXPECT_TRUE(Renderer::get().open({}, true));
    }
    void addSprites();
    void addTexts();
    void addClips();
    void addParticles();
    void addPopup();
    static Color4 pixel(Vec2 point) { return Renderer::get().readPixel(point); }

    TestFolder m_folder;
    std::shared_ptr<Node> m_root = Node::create();
};

void ShowcaseTest::addSprites()
{
    for (int i = 0; i < 8; ++i) {
        const auto sprite = Sprite::createWithFrameName(i % 2 ? "star.png" : "coin.png");
        sprite->setPosition({130.f + 150 * static_cast<float>(i), 950});
        sprite->setRotation(20.f * static_cast<float>(i));
        sprite->setColor({255, static_cast<uint8_t>(255 - 30 * i), static_cast<uint8_t>(255 - 15 * i)});
        sprite->setOpacity(static_cast<uint8_t>(255 - 20 * i));
        m_root->addChild(sprite);
    }
}

void ShowcaseTest::addTexts()
{
    const auto title = Text::create("Outline & shadow, ÄÖÜ €", "Main.ttf", 90);
    title->setPosition({700, 790});
    title->setTextColor({255, 220, 90, 255});
    title->setOutline({90, 20, 20, 255}, 4);
    title->setShadow({0, 0, 0, 160}, {6, -6});
    m_root->addChild(title);
    const auto turned = Text::create("turned\ntext", "Main.ttf", 48);
    turned->setAlign(TextAlign::Center);
    turned->setPosition({1500, 790});
    turned->setRotation(-20);
    turned->setShadow();
    m_root->addChild(turned);
}

void ShowcaseTest::addClips()
{
    const auto panel = Panel::create({400, 220});
    panel->setFill({40, 120, 60, 255});
    panel->setClipping(true);
    panel->setPosition({80, 420});
    const auto coin = Sprite::createWithFrameName("coin.png");
    coin->setScale(2.5f);
    panel->addChild(coin);
    m_root->addChild(panel);

    const auto portrait = ClipStencil::create(Sprite::createWithFrameName("coin.png"));
    portrait->stencil()->setScale(2);
    portrait->setPosition({250, 220});
    portrait->addChild(Sprite::create("portrait.png"));
    m_root->addChild(portrait);
}

void ShowcaseTest::addParticles()
{
    const auto sparks = Particles::create("sparks.plist");
    ASSERT_TRUE(sparks);
    sparks->setPosition({1650, 150});
    m_root->addChild(sparks);
    for (int i = 0; i < 120; ++i)
        sparks->update(1.f / 60);
    EXPECT_GT(sparks->livingCount(), 150);
}

void ShowcaseTest::addPopup()
{
    const auto popup = loadLayout("popup.csb");
    ASSERT_TRUE(popup);
    popup->setPosition({960, 400});
    m_root->addChild(popup);
    const auto timeline = Timeline::create("popup.csb");
    timeline->play(15);
    timeline->advance(*popup, 0);
    EXPECT_EQ(popup->getChildByName("tab_panel")->getChildByName("coin")->scale(), 1.5f);
}

// SHOWCASE=picture.png keeps the picture, to be looked at.
TEST_F(ShowcaseTest, DrawsEveryKindOfPictureInOneFrame)
{
    m_root->addChild(ColorLayer::create({30, 34, 60, 255}));
    const auto bar = GradientLayer::create({1920, 60});
    bar->setStartOpacity(194);
    m_root->addChild(bar);
    addSprites();
    addTexts();
    addClips();
    addParticles();
    addPopup();
    Renderer::get().beginFrame();
    m_root->drawTree(Renderer::get(), {}, {});
    Renderer::get().endFrame();

    constexpr Color4 kBackground {30, 34, 60, 255};
    EXPECT_EQ(pixel({1800, 700}), kBackground);
    EXPECT_EQ(pixel({470, 630}), (Color4 {40, 120, 60, 255})); // The panel, and ...
    EXPECT_EQ(pixel({70, 400}), kBackground); // ... no coin outside it.
    EXPECT_EQ(pixel({250, 230}), (Color4 {240, 190, 150, 255})); // The face.
    EXPECT_EQ(pixel({140, 345}), kBackground); // The portrait's corner.
    EXPECT_EQ(pixel({615, 175}), (Color4 {16, 48, 80, 255})); // The popup's frame.
    const std::string file = m_folder.path() + "/shot.png";
    const char* kept = std::getenv("SHOWCASE");
    EXPECT_TRUE(Renderer::get().savePicture(kept ? kept : file));
}
}
