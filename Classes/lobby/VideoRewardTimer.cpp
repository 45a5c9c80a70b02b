#include "lobby/VideoRewardTimer.h"

#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"

std::shared_ptr<VideoRewardTimer> VideoRewardTimer::createName(const std::string& name)
{
    const auto timer = initialised(new VideoRewardTimer);
    timer->setConfiguredDuration(name);
    timer->setupTimer(name);
    return timer;
}

void VideoRewardTimer::doTask()
{
    EventTimer::doTask();
    HUDManager::getInstance()->queuePopup(HUDTabVideoOffer, "Lobby", "");
}
