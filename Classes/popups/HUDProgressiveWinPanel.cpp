#include "popups/HUDProgressiveWinPanel.h"

#include "base/NumberFormat.h"
#include "engine/Text.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kClosingSeconds = 0.3f;
constexpr float kAmountWidth = 940;
}

HUDProgressiveWinPanel::HUDProgressiveWinPanel(int tabId, int64_t amount)
    : HUDPanel(tabId)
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
    if (!label)
        return false;
    label->setText(commaString(m_amount, false));
    resizeLabel(*label, kAmountWidth);
    return true;
}

void HUDProgressiveWinPanel::slideIn() { beginClosing(kClosingSeconds); }
