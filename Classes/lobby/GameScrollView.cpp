#include "lobby/GameScrollView.h"

#include "lobby/GamePreviewNode.h"

std::shared_ptr<GameScrollView> GameScrollView::create()
{
    const auto view = initialised(new GameScrollView);
    view->setDirection(ScrollDirection::Horizontal);
    view->unscheduleUpdate(); // Stepped by hand: twice a frame otherwise.
    view->setClipping(false);
    view->setSwallowing(false); // The tiles are asked last.
    return view;
}

void GameScrollView::addPreviewNode(const std::shared_ptr<GamePreviewNode>& tile)
{
    m_tiles.push_back(tile);
    addChild(tile);
}

void GameScrollView::update(float seconds)
{
    ScrollView::update(seconds);
    for (const auto& tile : m_tiles)
        tile->update(seconds);
}
