#include "poker/CardPreviewNode.h"

#include <gtest/gtest.h>

#include "poker/CardScrollView.h"
#include "shell/SceneFactories.h"
#include "support/Stage.h"

namespace {
class Tile : public CardPreviewNode {
public:
    void show(const std::string& game)
    {
        m_gameName = game;
        m_sceneTemplate = "poker";
        m_sceneFolder = "CardCommon";
        m_specsFile = "Specs" + game + "_7.json";
    }
};
}

TEST(CardPreviewNodeTest, LaunchesTheGameThatWasPicked)
{
    Stage stage;
    std::string launched;
    auto& factory = SceneFactories::get().cards["poker"];
    const auto original = std::exchange(factory, [&](auto& game, auto& folder, auto& specs, auto&) {
        launched = game + " " + folder + " " + specs;
        return Scene::create();
    });
    const auto tile = std::make_shared<Tile>();
    stage.add(CardScrollView::create())->addPreviewNode(tile);
    tile->show("DeucesWild");
    tile->launchGame();
    tile->show("BonusPoker");
    stage.run(3.5f);
    EXPECT_EQ(launched, "") << "the splash is seen first";
    stage.run(0.3f);
    EXPECT_EQ(launched, "DeucesWild CardCommon SpecsDeucesWild_7.json");
    factory = original;
}
