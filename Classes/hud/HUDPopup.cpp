#include "hud/HUDPopup.h"

#include "hud/HUDManager.h"

void HUDPopup::slideOut()
{
    if (!loaded())
        return;
    popIn(0.05f, 0.3f);
    playOpeningSound();
}

void HUDPopup::slideIn()
{
    if (beginClosing())
        HUDManager::getInstance()->popUpClosed();
}
