#include "vip/GP_VIP_WelcomeTo.h"

#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kShownSeconds = 3;
constexpr int kLastStillTier = 6;

bool fail(const std::string& text)
{
    log(LogLevel::Error, "", "GP_VIP_WelcomeTo:Error: %s", text.c_str());
    return false;
}
}

std::shared_ptr<GP_VIP_WelcomeTo> GP_VIP_WelcomeTo::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_VIP_WelcomeTo(folder, position));
}

bool GP_VIP_WelcomeTo::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GenericPanel::configurePanel(layout))
        return false;
    const DataManager& data = *DataManager::getInstance();
    if (data.getPlayerVIPTierIndex() == 0)
        return fail("Player hasn't joined VIP system yet.");
    const auto badges = deepGetChildByName(panelRoot(), "badge_node");
    if (!badges)
        return fail("Missing badge_node");
    const std::string name = "badge_" + data.getPlayerVIPTier();
    const auto badge = deepGetChildByName(badges, name);
    if (!badge)
        return fail("Missing badge: " + name);
    badge->setVisible(true);
    if (data.getPlayerVIPTierIndex() > kLastStillTier)
        hueCycleScene(badge, 1);
    playAppSound("S_Level_Up.caf");
    return true;
}

void GP_VIP_WelcomeTo::panelPresented()
{
    GenericPanel::panelPresented();
    HUDManager::getInstance()->updateHUDRack();
    const DataManager& data = *DataManager::getInstance();
    PlatformLink::updateEmail(data.getPlayerUUID(), data.getVIPEmail(), data.getVIPLevel());
    callAfter(kShownSeconds, [this] { dismissPanel(); });
}
