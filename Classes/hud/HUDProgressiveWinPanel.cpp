#include "hud/HUDProgressiveWinPanel.h"

#include "base/NumberFormat.h"
#include "engine/Text.h"

namespace {
constexpr float kClosingSeconds = 0.3f;
}

HUDProgressiveWinPanel::HUDProgressiveWinPanel(int tabId, int64_t amount)
    : HUDPopup(tabId)
    , m_amount(amount)
{
}

std::shared_ptr<HUDProgressiveWinPanel> HUDProgressiveWinPanel::create(int tabId, int64_t amount)
{
    return initialised(new HUDProgressiveWinPanel(tabId, amount));
}

bool HUDProgressiveWinPanel::loadLabels(const std::shared_ptr<Node>& node)
{
    const auto label = node->getChildByName<Text>("label_progressive");
    if (label)
        label->setText(commaString(m_amount, false));
    return label != nullptr;
}

void HUDProgressiveWinPanel::slideIn() { beginClosing(kClosingSeconds); }
