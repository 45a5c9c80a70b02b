#include "shell/RTransitionScene.h"

#include "engine/Log.h"
#include "shell/GameApplication.h"
#include "shell/SystemScene.h"

RTransitionScene::~RTransitionScene() { log("\n\nTransitionScene deleted\n"); }

bool RTransitionScene::init()
{
    if (!Scene::init())
        return false;
    setName("RTransitionScene");
    log("Transition");
    const auto layout = loadCentredLayout("RTransitionNode.csb");
    if (!layout)
        return true; // A blank screen for a moment is no reason to stay where we are.
    addChild(layout);
    const std::string name = GameApplication::getTransitionPopups();
    if (name.empty())
        return true;
    log("Pop up transition: %s", name.c_str());
    if (const auto popup = layout->getChildByName(name)) {
        popup->setPosition({0, 0});
        popup->setVisible(true);
    }
    return true;
}
