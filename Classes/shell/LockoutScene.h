#pragma once

#include "shell/SystemScene.h"

// Shown to a version of the app that is locked out. Its only way leads to the store page.
class LockoutScene : public SystemScene {
public:
    static std::shared_ptr<LockoutScene> create() { return initialised(new LockoutScene); }
    bool init() override;

private:
    LockoutScene();
};
