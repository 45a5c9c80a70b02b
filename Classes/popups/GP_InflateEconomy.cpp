#include "popups/GP_InflateEconomy.h"

#include <algorithm>
#include <limits>

#include "base/NumberFormat.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/CounterName.h"
#include "player/DataManager.h"

namespace {
constexpr int kCoinsTag = 10432;
constexpr int64_t kFactor = 100;
}

std::shared_ptr<GP_InflateEconomy> GP_InflateEconomy::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_InflateEconomy(folder, position, "economy_node.csb"));
}

bool GP_InflateEconomy::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GP_GenericPopup::configurePanel(layout))
        return false;
    playAppSound("S_Level_Up.caf");

    DataManager& data = *DataManager::getInstance();
    data.payOwedCredits(); // They are his as well, and the new balance would forget them.
    const int64_t most = std::numeric_limits<int64_t>::max() / kFactor;
    const int64_t coins = std::clamp<int64_t>(data.getCredits(), 0, most) * kFactor;
    setLabelString(kCoinsTag, commaString(coins, false), 500);
    data.setCounter(data.getPlayerUUID(), CounterName::Credits, coins);
    HUDManager::getInstance()->rollupCredits(false);
    PlatformLink::setCounter(data.getPlayerUUID(), CounterName::Credits, coins);
    data.setEconomyVersion(1);
    return true;
}

bool GP_InflateEconomy::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_coins", kCoinsTag);
    return node != nullptr;
}
