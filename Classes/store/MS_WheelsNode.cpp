#include "store/MS_WheelsNode.h"

#include "engine/Log.h"
#include "store/MS_Item_Wheel.h"

std::shared_ptr<MS_WheelsNode> MS_WheelsNode::create(const StorePage& page)
{
    return initialised(new MS_WheelsNode(page));
}

std::shared_ptr<MS_Item> MS_WheelsNode::getItemTemplate(
    const std::string& kind, const std::string& rowKey, const std::string&)
{
    if (kind == "wheelSpin" || kind == "wheelSpinZivazar" || kind == "wheelSpinMoon")
        return MS_Item_Wheel::create(*this, rowKey);
    log(LogLevel::Error, "", "getItemTemplate: unknown template: %s", kind.c_str());
    return nullptr;
}
