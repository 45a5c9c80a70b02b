#pragma once

#include "engine/Scene.h"

// Stands between two screens while the next one is built. May show one popup of the active lobby's list.
class RTransitionScene : public Scene {
public:
    static std::shared_ptr<RTransitionScene> create() { return initialised(new RTransitionScene); }
    ~RTransitionScene() override;
    bool init() override;

private:
    RTransitionScene() = default;
};
