// Wheels that run over the HUD.
#include "hud/HUDManager.h"

#include "shell/GameApplication.h"

// There is no wheel to run over the HUD yet: each launcher ends as when its wheel can't be loaded.
void HUDManager::showWheel(int, int, int)
{
    GameApplication::showFatalError("showWheel", 0, "Configuration error, unable to load Lobby Wheel", "");
}

void HUDManager::showZivazarWheel(int, int, int)
{
    GameApplication::showFatalError("showZivazarWheel", 0, "Configuration error, unable to load Halver's Wheel", "");
}

void HUDManager::showMoonWheel(int, int, int)
{
    GameApplication::showFatalError("showMoonWheel", 0, "Configuration error, unable to load Moon Wheel", "");
}
