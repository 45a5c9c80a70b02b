#pragma once

#include "lobby/LobbyBrandSlotScene.h"

// The slot lobby of the "lumevale_slots" template.
class LobbySlotLumevaleScene : public LobbyBrandSlotScene {
public:
    static std::shared_ptr<LobbySlotLumevaleScene> create(const lobbydata& data);
    bool init() override;

protected:
    using LobbyBrandSlotScene::LobbyBrandSlotScene;
    std::span<const Check> arrivalChecks() const override;
    void sendReminders() const override;
};
