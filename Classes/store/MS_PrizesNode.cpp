#include "store/MS_PrizesNode.h"

#include "engine/Log.h"
#include "store/MS_Item_Prize.h"

std::shared_ptr<MS_PrizesNode> MS_PrizesNode::create(const StorePage& page)
{
    return initialised(new MS_PrizesNode(page));
}

std::shared_ptr<MS_Item> MS_PrizesNode::getItemTemplate(
    const std::string& kind, const std::string& rowKey, const std::string& entry)
{
    if (kind == "shipment" || kind == "coins" || kind == "redeem")
        return MS_Item_Prize::create(*this, rowKey, entry);
    log(LogLevel::Error, "", "getItemTemplate: unknown template: %s", kind.c_str());
    return nullptr;
}
