#pragma once

#include "lobby/lobbydata.h"
#include "shell/LayeredScene.h"

// The lobby is not there yet: whoever routes to it is told so.
class LobbyCardVivizorScene : public LayeredScene {
public:
    static std::shared_ptr<LobbyCardVivizorScene> create(const lobbydata&) { return nullptr; }
};
