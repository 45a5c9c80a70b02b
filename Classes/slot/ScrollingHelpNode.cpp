#include "slot/ScrollingHelpNode.h"

#include "engine/Layout.h"
#include "engine/ScrollView.h"

std::shared_ptr<ScrollingHelpNode> ScrollingHelpNode::create(
    const std::string& page, const std::string& scrollPage, Vec2 offset, const SlotConfigData& config)
{
    const std::shared_ptr<ScrollingHelpNode> help(new ScrollingHelpNode(config, ""));
    return help->setup(page, scrollPage, offset) ? help : nullptr;
}

bool ScrollingHelpNode::setup(const std::string& page, const std::string& scrollPage, Vec2 offset)
{
    const auto frame = loadLayout(page);
    if (!frame || !loadButtons(frame))
        return false;
    frame->setAnchor({0, 0});
    frame->setPosition({960, 540});
    addChild(frame);
    const auto view = frame->getChildByName<ScrollView>("scroll_view");
    const auto content = view ? loadLayout(scrollPage) : nullptr;
    if (!content)
        return false;
    content->setAnchor({0, 0});
    content->setPosition(offset);
    view->addChild(content);
    populatePaytable(*content);
    return true;
}

bool ScrollingHelpNode::loadButtons(const std::shared_ptr<Node>& page)
{
    return configureButton(*page, "button_close", 10000);
}
