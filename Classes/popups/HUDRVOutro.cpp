#include "popups/HUDRVOutro.h"

#include <utility>

#include "platform/PlatformLink.h"
#include "player/DataManager.h"

namespace {
constexpr float kPaySeconds = 0.3f; // When it has opened.
constexpr float kShownSeconds = 3.0f;
}

std::shared_ptr<HUDRVOutro> HUDRVOutro::create(int tabId, const std::string& placement)
{
    return initialised(new HUDRVOutro(tabId, placement));
}

bool HUDRVOutro::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDVideoPopup::configurePanel(layout))
        return false;
    pulseCoins(1.4f);
    callAfter(kShownSeconds, [this] { slideIn(); });
    return true;
}

void HUDRVOutro::slideOut()
{
    if (!loaded())
        return;
    swingOpen();
    callAfter(kPaySeconds, [this] { payReward(); });
    PlatformLink::unMute();
}

void HUDRVOutro::slideIn()
{
    payReward(); // A tap may come before it has opened.
    HUDVideoPopup::slideIn();
}

void HUDRVOutro::payReward()
{
    if (std::exchange(m_isPaid, true))
        return;
    PlatformLink::rewardCoins(
        static_cast<int32_t>(DataManager::getInstance()->takeOwedCredits(reward())), "RewardedVideo");
    PlatformLink::analyticsRewardVideo(placement(), reward());
    PlatformLink::analyticsUseItem("RewardedVideo", "GRIND", "Video", 1, reward());
}
