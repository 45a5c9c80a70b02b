#pragma once

#include <memory>
#include <vector>

#include "engine/ScrollView.h"

class GamePreviewNode;

// The row of games in a lobby. The lobby steps it, and it steps its tiles.
class GameScrollView : public ScrollView {
public:
    static std::shared_ptr<GameScrollView> create();

    void addPreviewNode(const std::shared_ptr<GamePreviewNode>& tile);
    void update(float seconds) override;

protected:
    GameScrollView() = default;

private:
    std::vector<std::shared_ptr<GamePreviewNode>> m_tiles;
};
