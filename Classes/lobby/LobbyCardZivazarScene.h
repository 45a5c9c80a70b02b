#pragma once

#include "lobby/LobbyCardScene.h"

// The card lobby of the "zivazar_poker" template.
class LobbyCardZivazarScene : public LobbyCardScene {
public:
    static std::shared_ptr<LobbyCardZivazarScene> create(const lobbydata& data)
    {
        return initialised(new LobbyCardZivazarScene(data));
    }
    bool init() override
    {
        setName("LobbyCardZivazarScene");
        return LobbyCardScene::init();
    }

protected:
    using LobbyCardScene::LobbyCardScene;
};
