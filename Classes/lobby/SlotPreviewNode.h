#pragma once

#include "lobby/GamePreviewNode.h"

// The tile of a slot.
class SlotPreviewNode : public GamePreviewNode {
public:
    static std::shared_ptr<SlotPreviewNode> create() { return initialised(new SlotPreviewNode); }
    void launchGame() override; // After its splash has been seen.

protected:
    SlotPreviewNode() = default;
};
