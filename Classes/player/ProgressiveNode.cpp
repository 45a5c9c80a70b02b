#include "player/ProgressiveNode.h"

#include <algorithm>

#include "base/NumberFormat.h"
#include "engine/Text.h"
#include "engine/Workers.h"
#include "player/DataManager.h"
#include "player/ProgressiveManager.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kRampSeconds = 20;
}

std::shared_ptr<ProgressiveNode> ProgressiveNode::create(
    const std::string& jackpot, const std::shared_ptr<Node>& parent, float maxWidth)
{
    return initialised(new ProgressiveNode(jackpot, parent, maxWidth));
}

ProgressiveNode::ProgressiveNode(std::string jackpot, const std::shared_ptr<Node>& parent, float maxWidth)
    : m_jackpotName(std::move(jackpot))
    , m_parentNode(parent)
    , m_maxWidth(maxWidth)
{
}

bool ProgressiveNode::init()
{
    const auto parent = m_parentNode.lock();
    m_label = parent ? deepGetChildByName<Text>(parent, "label_progressive") : nullptr;
    if (!Node::init() || !m_label)
        return false;
    m_fontSize = m_label->fontSize();
    parent->addChild(std::static_pointer_cast<Node>(shared_from_this()));
    ProgressiveManager::getInstance()->registerProgressive(m_jackpotName);
    scheduleUpdate();
    return true;
}

void ProgressiveNode::update(float)
{
    updateTarget();
    incrementProgressive();
    updateLabel();
}

void ProgressiveNode::updateTarget()
{
    const int64_t target = ProgressiveManager::getInstance()->getProgressiveValue(m_jackpotName);
    if (target == m_targetValue)
        return;
    if (target < m_targetValue && DataManager::getInstance()->isJackpotOwed())
        return; // The player has won it, which the reels are still to show.
    m_targetValue = target;
    if (m_shownValue == 0)
        m_shownValue = m_targetValue; // The first value shows at once.
    m_startValue = m_shownValue;
    m_rampTimer.mark();
}

void ProgressiveNode::incrementProgressive()
{
    const float fraction = std::min(m_rampTimer.elapsed() / kRampSeconds, 1.0F);
    m_shownValue = m_startValue + static_cast<int64_t>(static_cast<double>(m_targetValue - m_startValue) * fraction);
    m_shownValue = std::min(m_shownValue, m_targetValue); // A fall, after a win, shows at once.
}

void ProgressiveNode::updateLabel()
{
    if (!needToUpdateLabel())
        return;
    m_labelValue = m_shownValue;
    post([self = std::static_pointer_cast<ProgressiveNode>(shared_from_this())] {
        Text& label = *self->m_label;
        label.setFontSize(self->m_fontSize); // resizeLabel only shrinks.
        label.setText(self->m_shownValue == 0 ? "" : commaString(self->m_shownValue, false));
        if (self->m_shownValue != 0)
            resizeLabel(label, self->m_maxWidth);
    });
}
