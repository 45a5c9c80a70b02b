#pragma once

#include "lobby/LobbyBaseScene.h"

// The lobby of the slots: a tile for each.
class LobbySlotScene : public LobbyBaseScene {
public:
    bool setupSceneRootNode(const std::shared_ptr<Node>& root) override;

protected:
    using LobbyBaseScene::LobbyBaseScene;
};
