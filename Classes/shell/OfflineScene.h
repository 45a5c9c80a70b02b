#pragma once

#include "shell/SystemScene.h"

// Shown when the start finds no connection: the player's id as a QR code for the support, and a way back.
class OfflineScene : public SystemScene {
public:
    static std::shared_ptr<OfflineScene> create() { return initialised(new OfflineScene); }
    bool init() override;

    void showBarcode();

private:
    OfflineScene();
};
