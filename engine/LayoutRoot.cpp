#include "engine/LayoutRoot.h"

#include <algorithm>
#include <cmath>

namespace {
// Linear between two keys; the first and last values hold outside.
std::array<float, 3> valuesAt(const LayoutRoot::Track& track, float frame)
{
    const auto& keys = track.keys;
    const auto next = std::upper_bound(
        keys.begin(), keys.end(), frame, [](float wanted, const auto& key) { return wanted < key.frame; });
    if (next == keys.begin())
        return next->values;
    const auto previous = next - 1;
    if (next == keys.end() || track.property == LayoutRoot::Property::Visible)
        return previous->values;
    const float share = (frame - previous->frame) / static_cast<float>(next->frame - previous->frame);
    std::array<float, 3> values {};
    for (size_t i = 0; i < values.size(); ++i)
        values[i] = previous->values[i] + (next->values[i] - previous->values[i]) * share;
    return values;
}

void apply(Node& node, LayoutRoot::Property property, const std::array<float, 3>& values)
{
    const auto channel = [&](size_t i) { return static_cast<uint8_t>(std::clamp(std::round(values[i]), 0.f, 255.f)); };
    switch (property) {
    case LayoutRoot::Property::Position: return node.setPosition({values[0], values[1]});
    case LayoutRoot::Property::Scale: return node.setScale(values[0], values[1]);
    case LayoutRoot::Property::Rotation: return node.setRotation(values[0]);
    case LayoutRoot::Property::Opacity: return node.setOpacity(channel(0));
    case LayoutRoot::Property::Color: return node.setColor({channel(0), channel(1), channel(2)});
    case LayoutRoot::Property::Visible: return node.setVisible(values[0] != 0);
    }
}
}

std::shared_ptr<LayoutRoot> LayoutRoot::create() { return initialised(new LayoutRoot); }

void LayoutRoot::showFrame(float frame)
{
    for (const auto& track : m_tracks) {
        if (const auto node = track.node.lock())
            apply(*node, track.property, valuesAt(track, frame));
    }
}
