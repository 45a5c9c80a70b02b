#pragma once

#include "store/MS_GridNode.h"

// The store's page of wheel spins.
class MS_WheelsNode : public MS_GridNode {
public:
    static std::shared_ptr<MS_WheelsNode> create(const StorePage& page);

protected:
    explicit MS_WheelsNode(const StorePage& page)
        : MS_GridNode("MS_WheelsNode", page)
    {
    }
    std::shared_ptr<MS_Item> getItemTemplate(
        const std::string& kind, const std::string& rowKey, const std::string& entry) override;
};
