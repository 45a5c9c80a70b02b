#include "popups/HUDPopup.h"

#include "hud/HUDManager.h"

void HUDPopup::slideOut()
{
    if (!loaded())
        return;
    swingOpen();
    playOpeningSound();
}

void HUDPopup::slideIn()
{
    if (beginClosing())
        HUDManager::getInstance()->popUpClosed();
}
