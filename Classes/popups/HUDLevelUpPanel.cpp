#include "popups/HUDLevelUpPanel.h"

#include "engine/Text.h"
#include "hud/HUDTabID.h"
#include "player/DataManager.h"
#include "popups/LevelPrizes.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kLevelTag = HUDTabMain;
constexpr int kFirstPrizeTag = HUDTabMain + 1;
constexpr int kPulses = 99;
constexpr float kPulseScale = 1.5f;
constexpr float kPulseSeconds = 2.0f;
constexpr float kClosingSeconds = 0.3f;
}

std::shared_ptr<HUDLevelUpPanel> HUDLevelUpPanel::create(int tabId) { return initialised(new HUDLevelUpPanel(tabId)); }

bool HUDLevelUpPanel::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDPanel::configurePanel(layout))
        return false;
    const int level = DataManager::getInstance()->getLevel();
    if (const auto label = getLabel(kLevelTag))
        genericPulse(label, kPulseScale, kPulseSeconds, kPulses);
    setLabelString(kLevelTag, std::to_string(level), 0);
    showLevelPrizes(*this, panel(), level, kFirstPrizeTag, 0);
    return true;
}

bool HUDLevelUpPanel::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_level", kLevelTag);
    return bindLevelPrizes(*this, node, kFirstPrizeTag);
}

void HUDLevelUpPanel::slideOut()
{
    if (loaded())
        swingOpen();
}

void HUDLevelUpPanel::slideIn() { beginClosing(kClosingSeconds); }
