#include "popups/HUDVideoPopup.h"

#include <utility>

#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "engine/Text.h"
#include "shell/GameApplication.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kDefaultReward = 100;
constexpr float kPulseSeconds = 0.5f;
}

int HUDVideoPopup::configuredReward()
{
    const int coins = GameApplication::getConfigManager()->getInt("VideoRewardCoins");
    return coins < 1 ? kDefaultReward : coins;
}

HUDVideoPopup::HUDVideoPopup(int tabId, std::string placement)
    : HUDPanel(tabId)
    , m_placement(std::move(placement))
    , m_reward(configuredReward())
{
}

bool HUDVideoPopup::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDPanel::configurePanel(layout) || !panel())
        return false;
    m_coins = panel()->getChildByName<Text>("label_coins");
    if (m_coins)
        m_coins->setText(commaString(m_reward, true));
    return true;
}

void HUDVideoPopup::pulseCoins(float scale)
{
    if (m_coins)
        genericPulseLoop(m_coins, scale, kPulseSeconds);
}
