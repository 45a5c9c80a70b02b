#include "hud/HUDFlyingPopup.h"

#include "hud/HUDManager.h"

namespace {
constexpr float kFlightSeconds = 0.3f;
constexpr float kLandingSeconds = 0.4f; // When it has shrunk away.
}

void HUDFlyingPopup::slideOut()
{
    if (loaded())
        swingOpen();
}

void HUDFlyingPopup::slideIn()
{
    if (!beginClosing())
        return;
    HUDManager& hud = *HUDManager::getInstance();
    hud.popUpClosed();
    const auto target = home();
    if (const auto space = parent(); space && target)
        runAction(Action::moveTo(kFlightSeconds, space->toLocal(target->parent()->toWorld(target->position()))));
    hud.getHUDNode()->runAction(Action::sequence(
        {Action::delay(kLandingSeconds), Action::call([] { HUDManager::getInstance()->pulseTrophy(); })}));
}
