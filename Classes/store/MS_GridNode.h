#pragma once

#include "store/MS_ContentNode.h"

class MS_Item;

// A page that lists goods in rows of a grid, in its middle, from the top.
class MS_GridNode : public MS_ContentNode {
protected:
    using MS_ContentNode::MS_ContentNode;
    bool configureScene() override;
    // Null for an unknown kind, or one that can't be built.
    virtual std::shared_ptr<MS_Item> getItemTemplate(
        const std::string& kind, const std::string& rowKey, const std::string& entry)
        = 0;

private:
    std::shared_ptr<MS_Item> makeRow(const std::string& entry);
};
