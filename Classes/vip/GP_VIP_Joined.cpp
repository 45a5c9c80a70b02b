#include "vip/GP_VIP_Joined.h"

#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"

namespace {
enum Tag { CollectTag = 10433, ZodevUviraTag, BellsTag, CoinsTag };
constexpr int kRollupRow = 4;
constexpr const char* kSource = "VIPJoined";
}

std::shared_ptr<GP_VIP_Joined> GP_VIP_Joined::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_VIP_Joined(folder, position));
}

bool GP_VIP_Joined::loadButtons(const std::shared_ptr<Node>& node)
{
    JoinAwardPanel::loadButtons(node);
    return configureButton(CollectTag, findButton(node, "button_collect"));
}

bool GP_VIP_Joined::loadLabels(const std::shared_ptr<Node>& node)
{
    return loadAwards(node, {.zodevUvira = ZodevUviraTag, .coins = CoinsTag, .bells = BellsTag});
}

void GP_VIP_Joined::buttonListener(Widget& sender, WidgetEvent event)
{
    if (isClosing() || event != WidgetEvent::Ended)
        return;
    const int tag = sender.tag();
    if (tag == kCloseTag || tag == CollectTag || tag == HUDTabMask)
        return collect();
    log(LogLevel::Error, "", "ERROR: unknown Button touched.  Tag: %d", tag);
}

void GP_VIP_Joined::collect()
{
    DataManager& data = *DataManager::getInstance();
    data.paidVIPJoin();
    data.addCreditsIndexed(m_coins, 0, 0, 0, kRollupRow, kSource, false);
    data.addBellsIndexed(m_bells, kRollupRow, kSource, true);
    data.addZodevUvira(m_zodevUvira, kSource, true);
    PlatformLink::logPlayerEvent("VIP",
        "Joined and paid: " + std::to_string(m_coins) + " coins, " + std::to_string(m_bells) + " bells, and "
            + std::to_string(m_zodevUvira) + " Bucks");
    PlatformLink::reloadVIPLevel();
    HUDManager::getInstance()->queuePopup(HUDTabWelcomeToTier, "", "");
    dismissPanel();
}
