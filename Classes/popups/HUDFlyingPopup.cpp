#include "popups/HUDFlyingPopup.h"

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
    const auto target = home();
    const auto space = parent();
    if (!target || !space)
        return HUDPanel::slideIn();
    if (!beginClosing())
        return;
    runAction(Action::moveTo(kFlightSeconds, space->toLocal(target->parent()->toWorld(target->position()))));
    HUDManager::getInstance()->getHUDNode()->callAfter(
        kLandingSeconds, [] { HUDManager::getInstance()->pulseTrophy(); });
}
