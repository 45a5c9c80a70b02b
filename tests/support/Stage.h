#pragma once

#include <memory>
#include <string>

#include "engine/Director.h"
#include "engine/Text.h"
#include "shell/NodeHelpers.h"

// The scene that the player is or will be looking at: during a fade the one that it leads to.
inline std::shared_ptr<Scene> sceneOnStage()
{
    const auto scene = Director::get().runningScene();
    const auto fade = std::dynamic_pointer_cast<FadeTransition>(scene);
    return fade ? fade->incoming() : scene;
}

// What a text of that scene says, "" without such a text.
inline std::string textOnStage(const std::string& name)
{
    const auto text = deepGetChildByName<Text>(sceneOnStage(), name);
    return text ? text->text() : "";
}
