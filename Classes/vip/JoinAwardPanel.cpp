#include "vip/JoinAwardPanel.h"

#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "hud/HUDManager.h"
#include "shell/GameApplication.h"

void JoinAwardPanel::presentPanel()
{
    constexpr float kSeconds = 0.3f;
    if (!loaded())
        return;
    HUDManager::getInstance()->openPopUpSound();
    popIn(0.01f, kSeconds, 1.5f);
    callAfter(kSeconds, [this] { panelPresented(); });
}

bool JoinAwardPanel::loadAwards(const std::shared_ptr<Node>& node, LabelTags tags)
{
    if (!GenericPanel::loadLabels(node))
        return false;
    const ConfigManager& config = *GameApplication::getConfigManager();
    m_bells = config.getInt("VIP.JoinAwardBells");
    m_coins = config.getInt("VIP.JoinAwardCoins");
    m_zodevUvira = config.getInt("VIP.JoinAwardVB");
    configureLabel(node, "label_prize_1", tags.zodevUvira);
    configureLabel(node, "label_prize_2", tags.coins);
    configureLabel(node, "label_prize_3", tags.bells);
    setLabelString(tags.zodevUvira, commaString(m_zodevUvira, true), 0);
    setLabelString(tags.coins, commaString(m_coins, true), 0);
    setLabelString(tags.bells, commaString(m_bells, true), 0);
    return true;
}
