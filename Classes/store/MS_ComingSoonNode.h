#pragma once

#include "store/MS_ContentNode.h"

// A page that is still to come.
class MS_ComingSoonNode : public MS_ContentNode {
public:
    static std::shared_ptr<MS_ComingSoonNode> create(const StorePage& page);

    void startScene() override;
    void stopScene() override;

protected:
    explicit MS_ComingSoonNode(const StorePage& page)
        : MS_ContentNode("MS_ComingSoonNode", page)
    {
    }
};
