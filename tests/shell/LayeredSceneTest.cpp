/*
 * Drives a scene made of stacked layers, and a panel with its own widgets, through simulated taps
 * and time. The fixture writes a small layout with two buttons and a label, runs the scene and
 * hangs the layout into its action layer. Tests then bind widgets to tags, tap by name or position
 * and read which tags arrived. Faulty calls are checked by their log lines, which takeLog hands
 * over.
 */
#include "shell/LayeredScene.h"

#include <filesystem>

#include <gmock/gmock.h>

#include "engine/Director.h"
#include "engine/Driver.h"
#include "engine/Layout.h"
#include "engine/TestFolder.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "support/TestLog.h"
#include "widgets/StandalonePanel.h"

using testing::Contains;
using testing::ElementsAre;

namespace {
class Board : public LayeredScene {
public:
    static std::shared_ptr<Board> create() { return initialised(new Board); }
    // A tap brings more than one event. Taking just the end gives one entry for each tap.
    void buttonListener(Widget& sender, WidgetEvent event) override
    {
        if (event == WidgetEvent::Ended)
            touched.push_back(sender.tag());
    }
    std::vector<int> touched;

private:
    // Pictures for addButton are looked up under this name, so it must match the folder that the
    // test fills.
    Board() { m_sceneFolder = "Board"; }
};

class Page : public StandalonePanel {
public:
    static std::shared_ptr<Page> create() { return initialised(new Page); }
    // A panel is told the tag alone, not the widget or the event.
    void buttonAction(int tag) override { touched.push_back(tag); }
    std::vector<int> touched;

private:
    Page()
        : StandalonePanel("Page")
    {
    }
};

class LayeredSceneTest : public testing::Test {
protected:
    // The members declared below are ready by now, so the pictures can be written before the
    // layout that uses them is loaded.
    LayeredSceneTest()
    {
        PlatformLink::disableSounds(); // A click's file isn't there.
        m_folder.picture("plate.png", 100, 100, {255, 255, 255, 255});
        m_folder.write("board.csb", R"({"nodes": [{"type": "node", "children": [
            {"type": "button", "name": "button_a", "images": ["plate.png"], "position": [200, 200]},
            {"type": "button", "name": "button_b", "images": ["plate.png"], "position": [400, 200]},
            {"type": "text", "name": "label_win", "text": "-", "fontSize": 30}]}]})");
        Director::get().runScene(m_board);
        m_layout = loadLayout("board.csb");
        m_board->getActionLayer()->addChild(m_layout);
    }

    // Members are destroyed in reverse order, so the driver and the folder outlast the scene and
    // its layout.
    Driver m_driver;
    TestFolder m_folder;
    std::shared_ptr<Board> m_board = Board::create();
    std::shared_ptr<Node> m_layout;
};
}

TEST_F(LayeredSceneTest, StacksItsLayers)
{
    // Children are listed from the back to the front, so this order decides what covers what.
    const auto& layers = m_board->children();
    EXPECT_THAT(layers,
        ElementsAre(m_board->getBackgroundLayer(), m_board->getActionLayer(), m_board->getUILayer(),
            m_board->getModalLayer(), m_board->getTransitionLayer()));
}

TEST_F(LayeredSceneTest, WiresButtonsByTag)
{
    // Both buttons share tag 7 on purpose: each still reports its taps, but the tag leads back to
    // the later one alone.
    EXPECT_TRUE(m_board->configureButton(m_layout, "button_a", 7));
    EXPECT_TRUE(m_board->configureButton(m_layout, "button_b", 7));
    EXPECT_FALSE(m_board->configureButton(m_layout, "button_c", 8));
    EXPECT_FALSE(m_board->configureButton(nullptr, "button_a", 8));
    EXPECT_THAT(takeLog(), Contains("Error: Button button_c not found"));
    // No button has tag 8, and the call must pass without effect.
    m_board->enableButton(8, false);
    m_driver.tap("button_a");
    m_driver.tap("button_b");
    EXPECT_THAT(m_board->touched, ElementsAre(7, 7));
    // This switches off button_b at 400, while button_a at 200 goes on reporting. That makes three
    // entries, not four.
    m_board->enableButton(7, false); // The one bound last.
    m_driver.tap(Vec2 {400, 200});
    m_driver.tap(Vec2 {200, 200});
    EXPECT_THAT(m_board->touched, ElementsAre(7, 7, 7));
}

TEST_F(LayeredSceneTest, MakesButtonsFromThePicturesOfItsFolder)
{
    const std::filesystem::path folder = PlatformLink::fullPathToFile("lumevale/Board");
    std::filesystem::create_directories(folder);
    std::filesystem::copy(m_folder.path() + "/plate.png", folder);
    const auto parent = m_board->getUILayer();
    const auto add = [&](const char* picture) {
        return m_board->addButton(parent, {800, 500}, "spin", 9, picture, "plate.png", "plate.png", 5);
    };
    // Without its normal picture no button is made, even though the other two exist.
    EXPECT_FALSE(add("lost.png"));
    EXPECT_THAT(takeLog(), Contains("Error: unable to create button: spin"));
    EXPECT_TRUE(add("plate.png"));
    // The plate is 100 wide and centred on (800, 500), so it reaches from 750 to 850 and from 450
    // to 550. This point lies just inside its corner and would miss a button placed by its lower
    // left.
    m_driver.tap(Vec2 {760, 460});
    EXPECT_THAT(m_board->touched, ElementsAre(9));
}

TEST_F(LayeredSceneTest, HidesAndDimsLayersOverTime)
{
    const auto layer = m_board->getModalLayer();
    // The layer stays visible until the whole half second is over. Revealing it with a duration of
    // 0 takes effect at once.
    m_board->hideLayer(layer, 0.5f);
    m_driver.run(0.4f);
    EXPECT_TRUE(layer->isVisible());
    m_driver.run(0.2f);
    EXPECT_FALSE(layer->isVisible());
    m_board->revealLayer(layer, 0);
    EXPECT_TRUE(layer->isVisible());

    m_board->revealLowerLayers(layer, 1); // Nothing to reveal.
    // The cover is a child of the given layer and fades in evenly: about 100 after half of the
    // second, exactly 200 once it is over. Revealing fades it out and removes it, so the layer
    // ends up empty.
    m_board->dimLowerLayers(layer, 200, 1);
    const auto cover = layer->getChildByName("dimLayerColor");
    m_driver.run(0.5f);
    EXPECT_NEAR(cover->opacity(), 100, 5);
    m_driver.run(0.6f);
    EXPECT_EQ(cover->opacity(), 200);
    m_board->revealLowerLayers(layer, 0.5f);
    m_driver.run(0.6f);
    EXPECT_EQ(layer->childCount(), 0);
}

TEST_F(LayeredSceneTest, ShowsAmountsOnItsMeters)
{
    EXPECT_TRUE(m_board->configureLabel(m_layout, "label_win", 3));
    EXPECT_FALSE(m_board->configureLabel(m_layout, "label_bet", 4));
    EXPECT_THAT(takeLog(), ElementsAre("Error: Label label_bet not found"));
    // No label was bound to tag 4, so this must do nothing.
    m_board->setMeterValue(4, 12, true);
    // Large amounts are shortened to millions with three decimals.
    m_board->setMeterValue(3, 250'000'000, true);
    const auto label = std::dynamic_pointer_cast<Text>(m_layout->children().front()->getChildByTag(3));
    EXPECT_EQ(label->text(), "250.000M");
    // The meter counts as rolling as soon as this returns, before any time has passed, and stops
    // by itself after its second.
    m_board->rollupTimedMeterValue(3, 1.0f, 250'000'100, 0, 0, false);
    EXPECT_TRUE(m_board->meterIsRollingUp());
    m_driver.run(1.1f);
    EXPECT_FALSE(m_board->meterIsRollingUp());
}

TEST_F(LayeredSceneTest, LetsAPanelHandleItsOwnButtonsAndLabels)
{
    const auto page = Page::create();
    // A panel takes the tag before the name, the other way round from the scene.
    EXPECT_TRUE(page->configureButton(m_layout, 5, "button_a"));
    EXPECT_TRUE(page->configureButton(m_layout, 6, "button_c")); // Only logged.
    EXPECT_TRUE(page->configureLabel(m_layout, 9, "label_win"));
    // Dimming changes the look alone; the tap below still arrives.
    page->getButton(5)->setBright(false);
    m_driver.tap("button_a");
    // The panel forgets the tag but leaves the widget and its listener as they are.
    page->removeButton(5);
    m_driver.tap("button_a"); // Still wired.
    EXPECT_THAT(page->touched, ElementsAre(5, 5));
    page->setLabelString(9, "Five stars");
    // With the label forgotten, the next text is logged as lost. The first text raised no message,
    // so the log holds two lines.
    page->removeLabel(9);
    page->setLabelString(9, "Four");
    EXPECT_THAT(takeLog(),
        ElementsAre("StandalonePanel::configureButton: button not found: button_c",
            "StandalonePanel::setLabelString: missing label tag: 9, unable to set label to string: Four"));
}
