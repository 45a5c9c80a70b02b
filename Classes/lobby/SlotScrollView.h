#pragma once

#include "lobby/GameScrollView.h"
#include "lobby/SlotPreviewNode.h"

// The row of games in a lobby that has nothing but slots.
class SlotScrollView : public GameScrollView {
public:
    void addPreviewNode(const std::shared_ptr<SlotPreviewNode>& tile) { GameScrollView::addPreviewNode(tile); }

protected:
    SlotScrollView() = default;
};
