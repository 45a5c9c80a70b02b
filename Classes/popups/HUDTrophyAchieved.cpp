#include "popups/HUDTrophyAchieved.h"

#include "base/ConfigManager.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "shell/GameApplication.h"

std::shared_ptr<HUDTrophyAchieved> HUDTrophyAchieved::create(int tabId)
{
    return initialised(new HUDTrophyAchieved(tabId));
}

std::shared_ptr<Node> HUDTrophyAchieved::home() const { return HUDManager::getInstance()->getTrophyBadge(); }

void HUDTrophyAchieved::share() const
{
    if (const std::string page = GameApplication::getConfigManager()->getString("URLFBLike"); !page.empty())
        PlatformLink::exitToURL(page);
}
