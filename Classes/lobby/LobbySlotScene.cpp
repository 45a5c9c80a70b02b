#include "lobby/LobbySlotScene.h"

#include "base/ConfigManager.h"
#include "lobby/GameScrollView.h"
#include "lobby/SlotPreviewNode.h"

namespace {
constexpr float kListHeight = 600;
constexpr int kTileGap = 60;
}

bool LobbySlotScene::setupSceneRootNode(const std::shared_ptr<Node>& root)
{
    if (!LobbyBaseScene::setupSceneRootNode(root))
        return false;
    const ConfigManager& config = *getLobbyConfig();
    const std::vector<std::string> games = config.getKeys("slots");
    const int spacing = config.getInt("slotPosXSpacing") + kTileGap;
    const int start = config.getInt("useSlotPosXStart") == 0 ? spacing / 2 : config.getInt("slotPosXStart");
    m_scrollView->setInnerSize({static_cast<float>(spacing * static_cast<int>(games.size())), kListHeight});
    m_scrollView->setPosition({960, 540 + static_cast<float>(config.getDouble("scrollPosYSpacing"))});
    int x = start;
    for (const std::string& game : games) {
        const auto tile = SlotPreviewNode::create();
        tile->setLobby(std::static_pointer_cast<LobbyBaseScene>(shared_from_this()));
        tile->setSceneConfig(getLobbyConfig());
        tile->configureForGame(game);
        tile->setPosition({static_cast<float>(x), kListHeight / 2});
        m_scrollView->addPreviewNode(tile);
        x += spacing;
    }
    m_scrollView->jumpToTopLeft();
    restoreScrollPosition();
    return true;
}
