#include <algorithm>

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "engine/Button.h"
#include "engine/Director.h"
#include "engine/Driver.h"
#include "engine/Slider.h"
#include "engine/TextField.h"

namespace {
class WidgetTest : public testing::Test {
protected:
    WidgetTest() { Director::get().runScene(m_scene); }
    void add(const std::shared_ptr<Widget>& widget, Vec2 position)
    {
        widget->setPosition(position);
        widget->setHandler([this](Widget&, WidgetEvent event) { m_events.push_back(event); });
        m_scene->addChild(widget);
    }

    TestFolder m_folder;
    Driver m_driver;
    std::shared_ptr<Scene> m_scene = Scene::create();
    std::vector<WidgetEvent> m_events;
};

TEST_F(WidgetTest, TypesIntoTheFieldThatWasTouchedLast)
{
    const auto first = TextField::create("Name", "", 40);
    const auto second = TextField::create("City", "", 40);
    add(first, {500, 500});
    add(second, {500, 300});
    m_driver.tap(Vec2 {500, 500});
    m_driver.type("Änn\b");
    m_driver.tap(Vec2 {500, 300});
    m_driver.type("Rome");
    m_driver.tap(Vec2 {1500, 900}); // Beside both.
    m_driver.type("x");
    EXPECT_EQ(first->text(), "Än");
    EXPECT_EQ(second->text(), "Rome");
    first->attachKeyboard();
    first->removeFromParent();
    m_driver.type("x");
    EXPECT_EQ(first->text(), "Än");
}

TEST_F(WidgetTest, IsNotHitWhileFlattened)
{
    m_folder.picture("button.png", 100, 100, Color4 {});
    const auto button = Button::create("button.png");
    add(button, {500, 500});
    button->setScale(1, 0);
    m_driver.tap(Vec2 {500, 500});
    button->setScale(1);
    m_scene->setScale(0);
    m_driver.tap(Vec2 {0, 0});
    EXPECT_TRUE(m_events.empty());
    m_scene->setScale(1);
    m_driver.tap(Vec2 {500, 500});
    EXPECT_EQ(m_events.size(), 2u);
}

TEST_F(WidgetTest, SlidesWithTheFingerAndTellsOnlyChanges)
{
    m_folder.picture("bar.png", 200, 20, Color4 {});
    const auto slider = Slider::create("bar.png", "bar.png");
    add(slider, {500, 500}); // From x 400 to 600.
    m_driver.touchDown({450, 500});
    EXPECT_EQ(slider->percent(), 25);
    m_driver.touchMove({450, 505});
    m_driver.touchMove({900, 500});
    m_driver.touchUp({900, 500});
    EXPECT_EQ(slider->percent(), 100);
    EXPECT_EQ(std::ranges::count(m_events, WidgetEvent::PercentChanged), 2);
    slider->setEnabled(false);
    m_driver.tap(Vec2 {450, 500});
    EXPECT_EQ(slider->percent(), 100);
}
}
