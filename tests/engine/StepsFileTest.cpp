#include <gtest/gtest.h>

#include "TestFolder.h"
#include "engine/Application.h"
#include "engine/Button.h"
#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/StepsFile.h"

namespace {
// A panel with a button "go" that opens after a second and lies under another "go".
class SmallGame : public Application {
public:
    bool onLaunched() override
    {
        const auto scene = Scene::create();
        scene->runAction(Action::sequence({Action::delay(1), Action::call([this, weak = std::weak_ptr(scene)] {
                                               const auto panel = Node::create();
                                               panel->setName("panel");
                                               weak.lock()->addChild(panel);
                                               addButton(*panel, "inner", {500, 500});
                                               addButton(*weak.lock(), "outer", {900, 500});
                                               addButton(*weak.lock(), "covered", {520, 520});
                                               weak.lock()->children().back()->setZ(-1);
                                           })}));
        Director::get().runScene(scene);
        return true;
    }
    std::string story;

private:
    void addButton(Node& parent, const char* word, Vec2 position)
    {
        const auto button = Button::create();
        button->setName("go");
        button->setContentSize({200, 150});
        button->setPosition(position);
        button->setHandler([this, word](Widget&, WidgetEvent event) {
            if (event == WidgetEvent::Ended)
                story += word + std::string(" ");
        });
        parent.addChild(button);
    }
};
}

TEST(StepsFileTest, WaitsTapsAndTellsWhichStepFailed)
{
    const TestFolder folder;
    std::string error;
    setLogListener([&](const LogLine& line) { error = line.text; });
    const std::pair<const char*, const char*> cases[] = {
        {"until go\ntap panel/go\ntap go\n# by place\ntap 500 500\nquit\ntap nothing", "inner outer inner "},
        {"until panel/go\nshot picture.png\n\ntap panel/other", ""},
        {"until nowhere", ""},
        {"dance", ""},
    };
    for (const auto& [steps, story] : cases) {
        error.clear();
        SmallGame game;
        std::string text = steps;
        if (const size_t name = text.find("picture"); name != std::string::npos)
            text.insert(name, folder.path() + "/");
        folder.write("steps.txt", text);
        EXPECT_EQ(playSteps(folder.path() + "/steps.txt"), *story != '\0') << steps;
        EXPECT_EQ(game.story, story);
        const std::string last = text.substr(text.rfind('\n') + 1);
        EXPECT_EQ(error.ends_with("failed: " + last), *story == '\0') << error;
    }
    setLogListener(nullptr);
}
