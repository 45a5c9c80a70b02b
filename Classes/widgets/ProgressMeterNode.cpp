#include "widgets/ProgressMeterNode.h"

#include <algorithm>

#include "engine/Layer.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kSliver = 0.02f; // What an empty bar still shows.
constexpr uint8_t kStartOpacity = 194;
}

std::shared_ptr<ProgressMeterNode> ProgressMeterNode::CreateMeter(const std::shared_ptr<Node>& meter, int axis)
{
    auto node = initialised(new ProgressMeterNode(axis));
    if (meter) {
        node->m_scaledNodes = deepSearch(meter, "progressScale");
        const auto labels = deepSearch(meter, "label_percent");
        node->m_percentLabel = labels.empty() ? nullptr : std::dynamic_pointer_cast<Text>(labels.front());
    } else {
        log(LogLevel::Error, "", "ProgressMeterNode: Error: meter is NULL");
    }
    node->UpdateMeter();
    return node;
}

std::shared_ptr<ProgressMeterNode> ProgressMeterNode::CreateMeter(Size size)
{
    auto node = initialised(new ProgressMeterNode(1));
    node->setContentSize(size);
    node->setAnchor({0.5f, 0.5f});
    node->m_gradient = GradientLayer::create(size);
    node->m_gradient->setStartOpacity(kStartOpacity);
    node->addChild(node->m_gradient);
    return node;
}

void ProgressMeterNode::setProgress(float progress)
{
    m_progress = progress;
    UpdateMeter();
}

void ProgressMeterNode::UpdateMeter()
{
    if (m_gradient)
        UpdateGradient();
    else
        UpdateScaleMeters();
    if (m_percentLabel)
        m_percentLabel->setText(std::to_string(static_cast<int>(m_progress * 100)) + "%");
}

void ProgressMeterNode::UpdateGradient()
{
    m_gradient->setContentSize({contentSize().width * m_progress, contentSize().height});
}

void ProgressMeterNode::UpdateScaleMeters()
{
    const float scale = std::max(m_progress, kSliver);
    for (const auto& node : m_scaledNodes) {
        if (m_axis == 0)
            node->setScale(1, scale);
        else if (m_axis == 1)
            node->setScale(scale, 1);
        else if (m_axis == 2)
            node->setScale(scale);
    }
}
