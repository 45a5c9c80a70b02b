#pragma once

#include "store/MS_GridNode.h"

// The store's page of prizes that are paid with bells.
class MS_PrizesNode : public MS_GridNode {
public:
    static std::shared_ptr<MS_PrizesNode> create(const StorePage& page);

protected:
    explicit MS_PrizesNode(const StorePage& page)
        : MS_GridNode("MS_PrizesNode", page)
    {
    }
    std::shared_ptr<MS_Item> getItemTemplate(
        const std::string& kind, const std::string& rowKey, const std::string& entry) override;
};
