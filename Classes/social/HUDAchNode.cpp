#include "social/HUDAchNode.h"

#include "engine/Layout.h"
#include "engine/Log.h"
#include "player/AchievementInfo.h"
#include "widgets/NodeHelpers.h"

std::shared_ptr<HUDAchNode> HUDAchNode::create(const std::string& file, const std::string& slot)
{
    const auto layout = loadLayout(file);
    const std::shared_ptr<HUDAchNode> node(new HUDAchNode);
    if (!layout || !node->configureAch(layout, slot))
        return nullptr;
    node->addChild(layout);
    return node;
}

bool HUDAchNode::configureAch(const std::shared_ptr<Node>& layout, const std::string& slot)
{
    for (int i = 0; i < kAchievementsPerSlot; ++i) {
        const auto mark = deepGetChildByName(layout, "ach_" + std::to_string(i + 1));
        if (!mark) {
            log(LogLevel::Error, "", "configureAch: Error: Can't find achievement node #%d in Slot: %s", i,
                slot.c_str());
            return false;
        }
        mark->setVisible(false);
        m_marks.push_back(mark);
    }
    const auto complete = deepGetChildByName(layout, "ach_complete");
    if (!complete) {
        log(LogLevel::Error, "", "configureAch: Error: Can't find ach_complete for slot: %s", slot.c_str());
        return false;
    }
    complete->setVisible(false);
    return true;
}
