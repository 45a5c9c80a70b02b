#include "engine/ScrollView.h"
#include "engine/View.h"
#include "lobby/LobbyTest.h"
#include "lobby/ParallaxBackground.h"
#include "support/TestLog.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kLength = 20'000; // Of the list.

// The place where the layer's pictures leave a gap on the screen, or -1.
float gapOf(const std::shared_ptr<Node>& scene)
{
    const float left = View::get().visibleOrigin().x;
    const float right = left + View::get().visibleSize().width;
    std::vector<std::pair<float, float>> pieces;
    for (const auto& picture : deepSearch(scene, "background_image")) {
        const float middle = picture->parent()->toWorld(picture->position()).x;
        pieces.emplace_back(middle - 960, middle + 960);
        for (const auto& copy : picture->parent()->children()) // A copied picture has no name.
            if (copy->name().empty())
                pieces.emplace_back(copy->parent()->toWorld(copy->position()).x - 960,
                    copy->parent()->toWorld(copy->position()).x + 960);
    }
    std::ranges::sort(pieces);
    float covered = left;
    for (const auto& [from, to] : pieces)
        if (from <= covered + 0.5f)
            covered = std::max(covered, to);
    return covered + 0.5f >= right ? -1 : covered;
}
}

class ParallaxTest : public LobbyTest {
protected:
    ParallaxTest() { addAssetFolder("Lobby"); }
    ~ParallaxTest() override { View::get().setScreenSize({1920, 1080}); }
};

TEST_F(ParallaxTest, FillsTheScreenWhereverTheListIs)
{
    const std::pair<const char*, Size> cases[] = {
        {"\"allowAnimated\": 1", {1920, 1080}},
        {"\"allowAnimated\": 1", {1440, 1080}},
        {"\"allowAnimated\": 1", {2400, 1080}},
        {"\"allowAnimated\": 0", {1440, 1080}},
    };
    for (const auto& [variant, screen] : cases)
        for (const auto place : {ParallaxBackground::CopyPlace::Scene, ParallaxBackground::CopyPlace::Layer}) {
            View::get().setScreenSize(screen);
            ConfigManager config;
            ASSERT_TRUE(config.loadConfigString("{" + std::string(variant) + R"(,
                "backgroundLayerCount": 1, "backgroundLayers": ["layer_far.csb"], "backgroundZValues": [1],
                "backgroundXValues": [0.0], "backgroundYValues": [0.0], "backgroundWidths": [1920.0],
                "backgroundMoveOffSet": [0.5], "backgroundSegments": [1]})"));
            const auto scene = Scene::create();
            const auto list = ScrollView::create(View::get().visibleSize(), ScrollDirection::Horizontal);
            scene->addChild(list);
            list->setInnerSize({kLength, 600});
            ParallaxBackground background;
            ASSERT_TRUE(background.setMultiLayerBackground(config, "Lobby", scene, list, place));
            Director::get().runScene(scene);
            for (const float step : {-37.0f, 53.0f, -211.0f, 640.0f})
                for (float x = step < 0 ? 0 : -kLength; x <= 0 && x >= -kLength; x += step) {
                    list->setInnerPosition({x, 0});
                    background.scrollEvent();
                    ASSERT_EQ(gapOf(scene), -1) << variant << " " << screen.width << ", list at " << x;
                }
            float height = -1; // A copy stands no lower than its layer, also where the screen's edge is not at 0.
            for (const auto& picture : deepSearch(scene, "background_panel")) {
                const float y = picture->toWorld({0, 0}).y;
                EXPECT_TRUE(height == -1 || height == y) << screen.width;
                height = y;
            }
        }
}

TEST_F(ParallaxTest, LeavesOutWhatTheArtLacks)
{
    const auto scene = Scene::create();
    const auto list = ScrollView::create({1920, 600}, ScrollDirection::Horizontal);
    ParallaxBackground background;
    ConfigManager config;
    ASSERT_TRUE(
        config.loadConfigString(R"({"backgroundLayerCount": 3, "backgroundLayers": ["Lobby.csb", "layer_far.csb"],
        "backgroundZValues": [1, 2, 3], "backgroundXValues": [0.0, 0.0], "backgroundYValues": [0.0, 0.0],
        "backgroundWidths": [1920.0, 1920.0], "backgroundMoveOffSet": [0.5, 0.5], "backgroundSegments": [1, 1]})"));
    EXPECT_TRUE(background.setMultiLayerBackground(config, "Lobby", scene, list, ParallaxBackground::CopyPlace::Scene));
    EXPECT_EQ(deepSearch(scene, "background_image").size(), 1);
    EXPECT_EQ(takeLog(), std::vector<std::string> {"lobby background: layer Lobby.csb can't be shown"});
    background.scrollEvent();
}
