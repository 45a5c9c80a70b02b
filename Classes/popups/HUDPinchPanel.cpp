#include "popups/HUDPinchPanel.h"

#include "player/DataManager.h"

std::shared_ptr<HUDPinchPanel> HUDPinchPanel::create(int tabId) { return initialised(new HUDPinchPanel(tabId)); }

bool HUDPinchPanel::configurePanel(const std::shared_ptr<Node>& layout)
{
    HUDPanel::configurePanel(layout);
    if (!panel())
        return false;
    DataManager::getInstance()->setHasShownPinch();
    return true;
}
