#pragma once

#include "lobby/LobbyCardScene.h"

// The card lobby of the "vivizor_poker" template: its layers follow the layout's own scroll view.
class LobbyCardVivizorScene : public LobbyCardScene {
public:
    static std::shared_ptr<LobbyCardVivizorScene> create(const lobbydata& data);
    bool init() override;
    bool loadButtons(const std::shared_ptr<Node>& root) override;
    bool setupSceneRootNode(const std::shared_ptr<Node>& root) override;

protected:
    using LobbyCardScene::LobbyCardScene;

private:
    ParallaxBackground m_layers;
};
