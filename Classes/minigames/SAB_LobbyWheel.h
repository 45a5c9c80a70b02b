#pragma once

#include "engine/Log.h"
#include "minigames/SAB_Wheel.h"

// The free wheel of the lobby. Whoever runs it says setIsLobbyWheel(true).
class SAB_LobbyWheel : public SAB_Wheel {
public:
    static std::shared_ptr<SAB_LobbyWheel> create(WheelSetup setup)
    {
        return initialised(new SAB_LobbyWheel(std::move(setup)));
    }
    ~SAB_LobbyWheel() override { log("SAB_LobbyWheel deleted"); }

protected:
    using SAB_Wheel::SAB_Wheel;
};
