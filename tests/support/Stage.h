#pragma once

#include <memory>
#include <string>

#include "engine/Director.h"
#include "engine/Driver.h"
#include "shell/LayeredScene.h"

// The scene that the player is or will be looking at.
inline std::shared_ptr<Scene> sceneOnStage() { return Director::get().shownScene(); }

// What the text or field of that name says, "" without one that can be seen. "A/B" is B somewhere below A; of several
// the front one counts.
std::string textOnStage(const std::string& path);

// An empty screen to show things on, and the player before it: taps by name, reads texts, lets time pass.
class Stage : public Driver {
public:
    Stage();

    const std::shared_ptr<LayeredScene>& scene() const { return m_scene; }
    template <class Type>
    std::shared_ptr<Type> add(std::shared_ptr<Type> node, const std::string& name = "", Vec2 position = {})
    {
        if (!name.empty())
            node->setName(name);
        node->setPosition(position);
        m_scene->addChild(node);
        return node;
    }

    using Driver::tap;
    bool tap(const std::string& path); // Waits until it can be reached. The test fails when that takes too long.
    std::string text(const std::string& path) const { return textOnStage(path); }
    bool canTap(const std::string& path) const { return reachable(path) != nullptr; }

private:
    std::shared_ptr<LayeredScene> m_scene;
};
