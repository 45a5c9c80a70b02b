#pragma once

#include "lobby/GamePreviewNode.h"
#include "shell/GameApplication.h"

// The tile of a card game, for lobbies that show their games in a row.
class CardPreviewNode : public GamePreviewNode {
public:
    static std::shared_ptr<CardPreviewNode> create() { return initialised(new CardPreviewNode); }
    void launchGame() override { launchAfterSplash(GameApplication::transitionToCardGameNamed); }

protected:
    CardPreviewNode() = default;
};
