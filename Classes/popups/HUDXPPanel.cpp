#include "popups/HUDXPPanel.h"

#include <algorithm>

#include "base/NumberFormat.h"
#include "hud/HUDTabID.h"
#include "player/DataManager.h"
#include "popups/LevelPrizes.h"

namespace {
constexpr int kLevelTag = HUDTabMain;
constexpr int kMissingTag = HUDTabMain + 1;
constexpr int kFirstPrizeTag = HUDTabMain + 2;
constexpr int kMissingWidth = 340;
constexpr int kPrizeWidth = 275;
}

std::shared_ptr<HUDXPPanel> HUDXPPanel::create(int tabId) { return initialised(new HUDXPPanel(tabId)); }

bool HUDXPPanel::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDPanel::configurePanel(layout))
        return false;
    const DataManager& data = *DataManager::getInstance();
    const int next = data.getLevel() + 1;
    const int64_t missing = std::max<int64_t>(data.getLevelData(data.getLevel()).XPReq - data.getXP(), 0);
    setLabelString(kLevelTag, std::to_string(next), 0);
    setLabelString(kMissingTag, commaString(missing, false), kMissingWidth);
    showLevelPrizes(*this, panel(), next, kFirstPrizeTag, kPrizeWidth);
    return true;
}

bool HUDXPPanel::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_level", kLevelTag);
    configureLabel(node, "label_xp", kMissingTag);
    return bindLevelPrizes(*this, node, kFirstPrizeTag);
}
