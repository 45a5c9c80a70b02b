#include "store/MS_ComingSoonNode.h"

#include "widgets/NodeHelpers.h"

namespace {
constexpr const char* kWords[] = {"tab_store_coming", "tab_store_soon"};
}

std::shared_ptr<MS_ComingSoonNode> MS_ComingSoonNode::create(const StorePage& page)
{
    return initialised(new MS_ComingSoonNode(page));
}

void MS_ComingSoonNode::startScene()
{
    for (const char* word : kWords)
        if (const auto node = deepGetChildByName(scene(), word))
            genericPulseLoop(node, 1.05F, 1.0F);
}

void MS_ComingSoonNode::stopScene()
{
    for (const char* word : kWords)
        if (const auto node = deepGetChildByName(scene(), word))
            cancelPulse(node);
}
