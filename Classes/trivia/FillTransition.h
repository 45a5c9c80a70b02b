#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Geometry.h"

class ConfigManager;
class Node;

// Covers the screen with tilted pictures, one after another all over it, and takes them away again.
class FillTransition {
public:
    void loadSettings(const ConfigManager& config, const std::string& prefix);
    void setRowOffset(float share) { m_rowOffset = share; } // Of a tile's height, below the screen's lower edge.

    void start(const std::shared_ptr<Node>& layer, bool isCovering);
    bool update(float seconds); // False when done.

private:
    struct FillData_t {
        Vec2 position {};
        std::shared_ptr<Node> tile {}; // Null while it isn't shown.
    };
    void layTiles();
    void showFillImage(FillData_t& data);

    int m_width = 0; // Of the grid that the tiles stand on.
    int m_height = 0;
    float m_seconds = 0;
    float m_maxAngle = 0; // Degrees.
    float m_rowOffset = 0;
    std::vector<std::string> m_images;

    std::shared_ptr<Node> m_layer;
    std::vector<FillData_t> m_tiles;
    bool m_isCovering = false;
    float m_elapsed = 0;
    size_t m_placed = 0; // Or removed.
};
