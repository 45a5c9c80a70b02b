#include <cmath>

#include <SDL.h>
#include <SDL_opengles2.h>
#include <gtest/gtest.h>

#include "TestFolder.h"
#include "engine/Clipping.h"
#include "engine/Panel.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/Texture.h"
#include "engine/View.h"

namespace {
constexpr Color4 kRed {255, 0, 0, 255};
constexpr Color4 kGreen {0, 255, 0, 255};
constexpr Color4 kBlue {0, 0, 255, 255};
constexpr Color4 kNothing {0, 0, 0, 255};

class DrawingTest : public testing::Test {
protected:
    DrawingTest()
    {
        m_folder.picture("white.png", 100, 100, Color4 {});
        m_folder.picture("disc.png", 100, 100, [](int x, int y) {
            return Color4 {255, 255, 255, static_cast<uint8_t>(std::hypot(x - 49.5, y - 49.5) < 50 ? 255 : 0)};
        });
        EXPECT_TRUE(Renderer::get().open({}, true));
    }
    static Color4 pixel(Vec2 point) { return Renderer::get().readPixel(point); }
    static std::shared_ptr<FillRect> fill(Color4 color) { return FillRect::create({0, 0}, {1920, 1080}, color); }
    std::shared_ptr<Sprite> square(Color4 color, Vec2 position) const
    {
        const auto sprite = Sprite::create("white.png");
        sprite->setColor(color.rgb());
        sprite->setOpacity(color.a);
        sprite->setPosition(position);
        return sprite;
    }
    void draw() const
    {
        Renderer::get().beginFrame();
        m_root->drawTree(Renderer::get(), {}, {});
        Renderer::get().endFrame();
    }

    TestFolder m_folder;
    std::shared_ptr<Node> m_root = Node::create();
};

TEST_F(DrawingTest, ClipsNestWhetherUprightOrTurned)
{
    const auto panel = Panel::create({400, 400});
    panel->setClipping(true);
    panel->setPosition({100, 100});
    const auto turned = ClipRect::create({{-100, -100}, {200, 200}}); // A diamond round (300, 500).
    turned->setPosition({200, 400});
    turned->setRotation(45);
    const auto stencil = ClipStencil::create(Sprite::create("disc.png"));
    stencil->stencil()->setScale(2);
    m_root->addChild(panel);
    panel->addChild(turned);
    turned->addChild(stencil);
    const auto all = FillRect::create({-2000, -2000}, {2000, 2000}, kRed);
    stencil->addChild(all);
    m_root->addChild(square(kGreen, {300, 700}));
    draw();
    EXPECT_EQ(pixel({300, 480}), kRed);
    EXPECT_EQ(pixel({300, 520}), kNothing); // Above the panel.
    EXPECT_EQ(pixel({300, 390}), kNothing); // In the diamond, outside the disc.
    EXPECT_EQ(pixel({210, 410}), kNothing);
    EXPECT_EQ(pixel({300, 700}), kGreen); // The clips have ended.
    glClearStencil(7);
    glClear(GL_STENCIL_BUFFER_BIT); // What a phone may leave of the last frame.
    stencil->setStencil(FillRect::create({-10, -10}, {10, 10}, kBlue));
    draw();
    EXPECT_EQ(pixel({300, 490}), kRed);
    EXPECT_EQ(pixel({300, 480}), kNothing);
}

TEST_F(DrawingTest, ShowsAllAgainOnceThePhoneHasLostItsGraphicsMemory)
{
    const auto clip = ClipStencil::create(Sprite::create("disc.png"));
    clip->setPosition({100, 100});
    clip->addChild(square(kRed, {0, 0}));
    const auto text = Text::create("I", "", 600);
    text->setPosition({500, 540});
    const auto made = Sprite::create(Texture::createFromIntensities(std::vector<uint8_t>(16 * 16, 255), 16));
    made->setPosition({900, 540});
    for (const auto& node : std::initializer_list<std::shared_ptr<Node>> {clip, text, made})
        m_root->addChild(node);
    for (int time = 0; time < 3; ++time) {
        draw();
        EXPECT_EQ(pixel({100, 100}), kRed);
        EXPECT_EQ(pixel({55, 55}), kNothing);
        EXPECT_EQ(pixel({500, 540}), (Color4 {}));
        EXPECT_EQ(pixel({900, 540}), (Color4 {}));
        SDL_Window* window = SDL_GL_GetCurrentWindow();
        SDL_GL_MakeCurrent(window, SDL_GL_CreateContext(window)); // As SDL does before it reports the loss.
        ASSERT_TRUE(Renderer::get().recover());
    }
}

// The light that sweeps over a sprite: the first blend cuts a hole into the opacity, the second fills only that.
TEST_F(DrawingTest, BlendsByTheOpacityOnTheScreen)
{
    m_root->addChild(square(kGreen, {100, 100}));
    const auto light = square({255, 255, 255, 255}, {120, 100});
    light->setBlend({BlendFactor::Zero, BlendFactor::OneMinusSourceAlpha});
    m_root->addChild(light);
    const auto mask = square(kBlue, {100, 100});
    mask->setBlend({BlendFactor::OneMinusDestinationAlpha, BlendFactor::DestinationAlpha});
    m_root->addChild(mask);
    draw();
    EXPECT_EQ(pixel({60, 100}), kGreen);
    EXPECT_EQ(pixel({120, 100}), kBlue);
    EXPECT_EQ(pixel({1000, 100}), kNothing);
    m_root->removeAllChildren();
    m_root->addChild(light);
    for (int frame = 0; frame < 2; ++frame) { // Ends and begins with the same blending.
        draw();
        EXPECT_EQ(pixel({120, 100}), kNothing);
    }
}

TEST_F(DrawingTest, DrawsTheNewestTextOverAFilledShadow)
{
    const auto text = Text::create("I", "", 600); // A stem of some 50 units.
    text->setTextColor(kRed);
    text->setOutline(kGreen, 4);
    text->setShadow(kBlue, {400, 0});
    text->setPosition({500, 540});
    m_root->addChild(text);
    for (const float share : {0.f, 1.f}) { // From beyond the edge its shadow is still seen.
        text->setPosition({share * 500, 540});
        draw();
        EXPECT_EQ(pixel({share * 500 + 400, 540}), kBlue);
    }
    EXPECT_EQ(pixel({500, 540}), kRed);
    text->setText("J"); // As high: only the width differs.
    text->setText("-");
    draw();
    EXPECT_EQ(pixel({500, 700}), kNothing);
}

TEST_F(DrawingTest, MultipliesOpacityAndColourDown)
{
    const auto parent = Node::create();
    parent->setOpacity(128);
    parent->setColor({255, 128, 0});
    parent->addChild(square({255, 255, 255, 255}, {100, 100}));
    m_root->addChild(parent);
    draw();
    const Color4 seen = pixel({100, 100});
    EXPECT_NEAR(seen.r, 128, 2);
    EXPECT_NEAR(seen.g, 64, 2);
    EXPECT_EQ(seen.b, 0);
    EXPECT_EQ(seen.a, 255);
    parent->setCascading(false);
    draw();
    EXPECT_EQ(pixel({100, 100}), (Color4 {255, 255, 255, 255}));
}

TEST_F(DrawingTest, FillsAScreenOfAnotherShapeAndCutsTheRest)
{
    View::get().setScreenSize({960, 720}); // Sees x from 240 to 1680, at two thirds of the size.
    m_root->addChild(square(kRed, {290, 540}));
    draw();
    EXPECT_EQ(pixel({245, 540}), kRed);
    EXPECT_EQ(pixel({345, 540}), kNothing);
    ASSERT_TRUE(Renderer::get().savePicture(m_folder.path() + "/shot.png"));
    EXPECT_EQ(Texture::create("shot.png")->size(), (Size {960, 720}));
}
}
