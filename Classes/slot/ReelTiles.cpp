#include "slot/ReelTiles.h"

#include <algorithm>

#include "engine/Sprite.h"
#include "slot/ReelGroupNode.h"

ReelTiles::Tile& ReelTiles::add(
    const ReelGroupNode& reels, int position, const std::string& background, std::shared_ptr<Node> face, int z)
{
    Tile tile {.position = position, .node = Node::create(), .face = std::move(face)};
    if (!background.empty())
        tile.background = Sprite::create(background);
    if (tile.background)
        tile.node->addChild(tile.background);
    tile.node->addChild(tile.face, 1);
    tile.node->setPosition(reels.getCellCenter(position));
    reels.getReels().front()->parent()->addChild(tile.node, z);
    return m_tiles.emplace_back(std::move(tile));
}

bool ReelTiles::covers(int position) const
{
    return std::ranges::find(m_tiles, position, &Tile::position) != m_tiles.end();
}

bool ReelTiles::areMoving() const
{
    return std::ranges::any_of(m_tiles, [](const Tile& tile) { return tile.node->runningActionCount() > 0; });
}

void ReelTiles::setVisible(bool isVisible)
{
    for (const Tile& tile : m_tiles)
        tile.node->setVisible(isVisible);
}

void ReelTiles::clear()
{
    for (const Tile& tile : m_tiles)
        tile.node->removeFromParent();
    m_tiles.clear();
}
