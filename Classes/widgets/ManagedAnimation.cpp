#include "widgets/ManagedAnimation.h"

#include "base/ConfigManager.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Timeline.h"

namespace {
constexpr int kAnimationTag = 10900;
}

std::shared_ptr<ManagedAnimation> ManagedAnimation::create(
    const ConfigManager& config, const std::string& folder, const std::string& prefix, const std::string& name)
{
    auto animation = initialised(new ManagedAnimation);
    return animation->loadSequences(config, folder, prefix, name) ? animation : nullptr;
}

bool ManagedAnimation::loadSequences(
    const ConfigManager& config, const std::string& folder, const std::string& prefix, const std::string& name)
{
    const std::string key = prefix + ".animations." + name;
    const std::string file = config.getString(key + ".filename");
    if (file.empty())
        return false;
    if (!Files::exists(file)) {
        log(LogLevel::Error, "", "ManagedAnimation: Cannot find file: %s", file.c_str());
        return false;
    }
    if (!loadNode(folder, file))
        return false;
    for (const std::string& sequence : config.getStringArray(key + ".sequences")) {
        const std::string part = key + "." + sequence;
        m_sequences[sequence]
            = {config.getInt(part + ".startFrame"), config.getInt(part + ".stopFrame"), config.getBool(part + ".loop")};
    }
    return true;
}

bool ManagedAnimation::loadNode(const std::string&, const std::string& fileName)
{
    m_fileName = fileName;
    const auto layout = loadLayout(fileName);
    if (!layout) {
        log(LogLevel::Warning, "", "=*=*= Warning: Unable to load animation: %s", fileName.c_str());
        return false;
    }
    layout->setAnchor({0.5f, 0.5f});
    layout->setPosition({0, 0});
    addChild(layout);
    m_animationNode = layout;
    return true;
}

bool ManagedAnimation::getSequence(AnimSequence_t& sequence, const std::string& name) const
{
    const auto found = m_sequences.find(name);
    if (found == m_sequences.end())
        return false;
    sequence = found->second;
    return true;
}

bool ManagedAnimation::animate1(const std::string& sequence, bool fromCurrentFrame, bool removeWhenDone)
{
    AnimSequence_t range;
    return getSequence(range, sequence) && play(range, range.startFrame, fromCurrentFrame, removeWhenDone);
}

bool ManagedAnimation::animate2(
    const std::string& intro, const std::string& loop, bool fromCurrentFrame, bool removeWhenDone)
{
    AnimSequence_t first, range;
    return getSequence(first, intro) && getSequence(range, loop)
        && play(range, first.startFrame, fromCurrentFrame, removeWhenDone);
}

std::shared_ptr<Timeline> ManagedAnimation::currentTimeline() const
{
    return m_animationNode ? std::dynamic_pointer_cast<Timeline>(m_animationNode->getActionByTag(kAnimationTag))
                           : nullptr;
}

bool ManagedAnimation::play(const AnimSequence_t& range, int from, bool fromCurrentFrame, bool removeWhenDone)
{
    const auto timeline = Timeline::create(m_fileName);
    if (!timeline || !m_animationNode)
        return false;
    if (fromCurrentFrame) {
        const auto current = currentTimeline();
        from = current ? current->currentFrame() : 0;
    }
    timeline->play(range.startFrame, range.stopFrame, from, range.loop);
    timeline->setTag(kAnimationTag);
    m_animationNode->stopAllActions();
    m_animationNode->setTag(kAnimationTag);
    m_animationNode->runAction(timeline);
    const float seconds = static_cast<float>(range.stopFrame - from + 1) / Timeline::kFramesPerSecond;
    if (removeWhenDone)
        m_animationNode->runAction(Action::sequence({Action::delay(seconds), Action::removeSelf()}));
    return true;
}

bool ManagedAnimation::isAnimating() const
{
    const auto timeline = currentTimeline();
    return timeline && m_animationNode->isOnStage() && !timeline->isDone()
        && timeline->currentFrame() < timeline->endFrame();
}
