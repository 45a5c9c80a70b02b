#pragma once

#include "engine/ScrollView.h"

// The row of card games in a lobby that shows them as tiles.
class CardScrollView : public ScrollView {
public:
    static std::shared_ptr<CardScrollView> create() { return initialised(new CardScrollView); }
    void addPreviewNode(const std::shared_ptr<Node>& tile) { addChild(tile); }

protected:
    CardScrollView() = default;
};
