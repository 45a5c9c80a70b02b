#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"

class ReelGroupNode;
class Sprite;
class Timeline;

// What one feature lays over cells of the reels: tiles with a symbol on them. Positions are reel x rows + row.
class ReelTiles {
public:
    struct Tile {
        int position = 0;
        std::shared_ptr<Node> node {};
        std::shared_ptr<Sprite> background {}; // Null without a picture.
        std::shared_ptr<Node> face {};
        std::shared_ptr<Timeline> animation {}; // Of the face, or null.
    };

    // At rest in its cell.
    Tile& add(
        const ReelGroupNode& reels, int position, const std::string& background, std::shared_ptr<Node> face, int z);
    bool covers(int position) const;
    bool isEmpty() const { return m_tiles.empty(); }
    bool areMoving() const; // On their way to the cells.
    std::vector<Tile>& all() { return m_tiles; }
    void setVisible(bool isVisible);
    void clear();

private:
    std::vector<Tile> m_tiles;
};
