#include "engine/Timeline.h"

#include <algorithm>
#include <cmath>

#include "engine/JsonFile.h"
#include "engine/LayoutRoot.h"

namespace {
constexpr double kRounding = 1e-3; // Frames; many small steps don't add up exactly.
}

std::shared_ptr<Timeline> Timeline::create(const std::string& name)
{
    JsonFile file("timeline", name);
    const auto* section = file.member(file.root(), "timeline");
    const auto* frames = section ? file.member(*section, "frames") : nullptr;
    const int count = frames ? std::max(file.integer(*frames), 0) : 0;
    if (!file.finish())
        return nullptr;
    const auto timeline = initialised(new Timeline);
    timeline->m_frameCount = count;
    timeline->m_last = std::max(count - 1, 0);
    return timeline;
}

void Timeline::play(int from, bool isLooping) { play(0, m_frameCount - 1, from, isLooping); }

void Timeline::play(int first, int last, int from, bool isLooping)
{
    m_first = first;
    m_last = std::max(first, last);
    m_frame = from;
    m_isLooping = isLooping;
    m_isPlaying = true;
    m_hasJumped = true;
}

void Timeline::pauseAt(int frame)
{
    m_frame = frame;
    m_isPlaying = false;
    m_hasJumped = true;
}

int Timeline::currentFrame() const { return static_cast<int>(std::floor(m_frame + kRounding)); }

// Or the layout as its file has it would flash up for one frame.
void Timeline::attach(Node& node)
{
    if (auto* root = dynamic_cast<LayoutRoot*>(&node))
        root->showFrame(static_cast<float>(m_frame));
}

void Timeline::begin(Node&) { m_hasJumped = true; }

std::optional<float> Timeline::advance(Node& node, float seconds)
{
    auto* root = dynamic_cast<LayoutRoot*>(&node);
    if (!m_isPlaying) {
        if (root && std::exchange(m_hasJumped, false))
            root->showFrame(static_cast<float>(m_frame));
        return {};
    }
    std::optional<float> left;
    const double end = m_last + 1;
    m_frame += static_cast<double>(seconds) * kFramesPerSecond;
    if (m_frame + kRounding >= end) {
        if (m_isLooping) {
            m_frame = m_first + std::max(0.0, std::fmod(m_frame + kRounding - m_first, end - m_first) - kRounding);
        } else {
            left = static_cast<float>(std::max(0.0, (m_frame - end) / kFramesPerSecond));
            m_frame = m_last;
            m_isPlaying = false;
        }
    }
    if (root)
        root->showFrame(static_cast<float>(std::min<double>(m_frame, m_last)));
    return left;
}
