#include "engine/StepsFile.h"

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "engine/Application.h"
#include "engine/Button.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/Log.h"

namespace {
// Shows four buttons of one name after a second: one in a panel, one beside it, one covered, one outside the screen.
class SmallGame : public Application {
public:
    bool onLaunched() override
    {
        const auto scene = Scene::create();
        scene->callAfter(1, [this, &root = *scene] { addAll(root); });
        Director::get().runScene(scene);
        return true;
    }
    std::string story;

private:
    void addAll(Node& root)
    {
        const auto panel = Node::create();
        panel->setName("panel");
        root.addChild(panel);
        addButton(*panel, "inner", {500, 500}, 0);
        addButton(root, "covered", {520, 520}, -1);
        addButton(root, "beside", {900, 500}, 1);
        addButton(root, "outside", {-200, 500}, 2);
    }
    void addButton(Node& parent, const char* word, Vec2 position, int z)
    {
        const auto button = Button::create();
        button->setName("go");
        button->setContentSize({200, 150});
        button->setPosition(position);
        button->setHandler([this, word](Widget&, WidgetEvent event) {
            if (event != WidgetEvent::Ended)
                return;
            const double days = (Clock::current()->wallSeconds() - SteppedClock::kWednesdayNoon) / (24 * 60 * 60);
            story += word + std::string(days < 1 ? " " : " tomorrow ");
        });
        parent.addChild(button, z);
    }
};
}

TEST(StepsFileTest, WaitsTapsAndTellsWhichStepFailed)
{
    const TestFolder folder;
    std::string error;
    setLogListener([&](const LogLine& line) { error = line.text; });
    const std::pair<const char*, const char*> cases[] = {
        {"until go\ntap panel/go\ntap go\n# by place\ntap 500 500\nquit\ntap nothing", "inner beside inner "},
        {"until go\r\ntap panel/go\r\nday\r\ndrag 20 20 500 500\r\ndrag 520 520 500 500\r\nquit\r\n",
            "inner inner tomorrow "},
        {"until panel/go\nshot picture.png\n\ntap panel/other", ""},
        {"until panel\nuntil nowhere", ""},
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
