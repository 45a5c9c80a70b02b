#pragma once

#include <memory>
#include <string>

#include "engine/Director.h"
#include "engine/Text.h"
#include "widgets/NodeHelpers.h"

// The scene that the player is or will be looking at.
inline std::shared_ptr<Scene> sceneOnStage() { return Director::get().shownScene(); }

// What a text of that scene says, "" without such a text.
inline std::string textOnStage(const std::string& name)
{
    const auto text = deepGetChildByName<Text>(sceneOnStage(), name);
    return text ? text->text() : "";
}
