#pragma once

#include <string>

#include "start/ContentDownload.h"

class ConfigManager;

// The parts in which a game comes to the device, as the lobby's configuration wants them.
struct GameContent {
    static GameContent find(const ConfigManager& lobbyConfig, const std::string& game);
    void forgetVersions() const; // The next tap on the game's tile fetches all of it again.

    ContentFile art {};
    ContentFile specs {};
    ContentFile sounds {};
};
