#include "popups/HUDAchCompleted.h"

#include "hud/HUDManager.h"

HUDAchCompleted::HUDAchCompleted(int tabId, const std::string& description)
    : HUDNewsPopup(tabId, "HUDAchCompleted", description)
{
}

std::shared_ptr<HUDAchCompleted> HUDAchCompleted::create(int tabId, const std::string& description)
{
    return initialised(new HUDAchCompleted(tabId, description));
}

std::shared_ptr<Node> HUDAchCompleted::home() const { return HUDManager::getInstance()->getTrophyBadge(); }
