#pragma once

#include <functional>

class HUDManager;

// Runs a call now, or as soon as a scene shows the HUD, even after a new start: for what the player must see.
void whenHUDIsShown(std::function<void(HUDManager& hud)> call);

// For the HUD.
void runCallsForHUD(HUDManager& hud);
void forgetCallsForHUD(); // They were another player's.
