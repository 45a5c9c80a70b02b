#include "popups/HUDEpicWin.h"

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"
#include "shell/GameApplication.h"

std::shared_ptr<HUDEpicWin> HUDEpicWin::create(int tabId) { return initialised(new HUDEpicWin(tabId)); }

void HUDEpicWin::share() const
{
    const std::string link = GameApplication::getConfigManager()->getString("URLFBShareLink");
    if (link.empty())
        log(LogLevel::Warning, "", "Missing URL Configuration for URLFBShareLink");
    else
        PlatformLink::shareFBLink(link);
}
