#pragma once

#include "lobby/lobbydata.h"
#include "shell/LayeredScene.h"

// The lobby is not there yet: whoever routes to it is told so.
class LobbySlotLumevaleScene : public LayeredScene {
public:
    static std::shared_ptr<LobbySlotLumevaleScene> create(const lobbydata&) { return nullptr; }
};
