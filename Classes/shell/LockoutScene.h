#pragma once

#include "shell/LayeredScene.h"

// Shown to a version of the app that is locked out. Its only way leads to the store page.
class LockoutScene : public LayeredScene {
public:
    static std::shared_ptr<LockoutScene> create() { return initialised(new LockoutScene); }
    bool init() override;

    bool loadButtons(const std::shared_ptr<Node>& layout) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;

private:
    LockoutScene() = default;
};
