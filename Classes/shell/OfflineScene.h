#pragma once

#include "shell/LayeredScene.h"

// Shown when the start finds no connection: the player's id as a QR code for the support, and a way back.
class OfflineScene : public LayeredScene {
public:
    static std::shared_ptr<OfflineScene> create() { return initialised(new OfflineScene); }
    bool init() override;

    bool loadButtons(const std::shared_ptr<Node>& layout) override;
    void buttonListener(Widget& sender, WidgetEvent event) override;
    void showBarcode();

private:
    OfflineScene() = default;
};
