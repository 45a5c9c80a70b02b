#pragma once

#include "lobby/LobbyBrandSlotScene.h"

// The slot lobby of the "zivazar_slots" template.
class LobbySlotZivazarScene : public LobbyBrandSlotScene {
public:
    static std::shared_ptr<LobbySlotZivazarScene> create(const lobbydata& data);
    bool init() override;
    bool setupSceneRootNode(const std::shared_ptr<Node>& root) override;

protected:
    using LobbyBrandSlotScene::LobbyBrandSlotScene;
    std::span<const Check> arrivalChecks() const override;
    void sendReminders() const override;
};
