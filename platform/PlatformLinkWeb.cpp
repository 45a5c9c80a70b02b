#include "platform/PlatformLink.h"

#include <cstdlib>

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/ManagedSide.h"
#include "platform/UnconfirmedFile.h"
#include "player/DataManager.h"
#include "popups/HUDVideoPopup.h"
#include "shell/GameApplication.h"

namespace {
constexpr const char* kRewards = "rewards"; // The text of a watched video's popup, or a source and its coins.
}

void PlatformLink::exitToURL(const std::string& url)
{
    static ManagedMethod method(kHostActivity, "openWebPage", "(Ljava/lang/String;)V");
    method.call({url});
}

void PlatformLink::rateUs()
{
    const std::string url = GameApplication::getConfigManager()->getString("URLRateUs");
    if (!url.empty())
        exitToURL(url);
}

void PlatformLink::shareFBLink(const std::string& link)
{
    static ManagedMethod method(kHostActivity, "shareFBLink", "(Ljava/lang/String;)V");
    log(LogLevel::Debug, "PlatformLink", "shareFBLink: %s", link.c_str());
    method.call({link});
}

void PlatformLink::useAdSource(const std::string& source)
{
    static ManagedMethod method(kAdManager, "useAdSource", "(Ljava/lang/String;)V");
    method.call({source});
}

bool PlatformLink::showRV(const std::string& source, bool monetized)
{
    static ManagedMethod method(kAdManager, "showRV", "(Ljava/lang/String;Z)Z");
    mute(); // Until the outro popup closes, which every road ends with.
    return method.ask<bool>({source, monetized});
}

void PlatformLink::rewardCoins(int32_t coins, const std::string& source)
{
    DataManager::getInstance()->addCredits(coins, 0, 0, 0, source, false);
}

void PlatformLink::showRVOutro(const std::string& text)
{
    DataManager::getInstance()->oweCredits(HUDVideoPopup::configuredReward());
    HUDManager::getInstance()->queuePopup(HUDTabVideoReward, text, "");
}

void PlatformLink::keepReward(const std::vector<std::string>& reward)
{
    UnconfirmedFile::get().addEntryNow(UnconfirmedFile::kDevice, kRewards, reward);
}

// The store comes after the configuration, which tells how many coins a video is worth.
void PlatformLink::deliverRewards()
{
    DataManager::getInstance()->whenStoreReady([] {
        for (const auto& reward : UnconfirmedFile::get().takeEntries(UnconfirmedFile::kDevice, kRewards))
            if (reward.size() == 2)
                rewardCoins(std::atoi(reward[1].c_str()), reward[0]);
            else if (!reward.empty())
                showRVOutro(reward[0]);
    });
}
