#include "hud/VIPCard.h"

#include "hud/HUDManager.h"
#include "player/DataManager.h"
#include "shell/LayeredScene.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kMemberScale = 0.2f; // A guest's card is drawn small.
constexpr Size kTapSize {200, 150};
constexpr int kTapZ = 2;
}

std::shared_ptr<Button> makeTapArea(Size size)
{
    const auto button = Button::create();
    button->setContentSize(size);
    return button;
}

void showPlayerVIPCard(LayeredScene& scene, const std::shared_ptr<Node>& holder, int buttonTag, float guestScale)
{
    if (!holder)
        return;
    if (const auto old = deepGetChildByName(holder, "VIPCard"))
        old->removeFromParent();
    const auto card = HUDManager::getInstance()->getPlayerVIPCard();
    if (!card)
        return;
    card->setScale(DataManager::getInstance()->getPlayerVIPTierIndex() > 0 ? kMemberScale : guestScale);
    holder->addChild(card);
    hueCycleScene(card, 1);
    if (deepGetChildByName(holder, "VIPButton"))
        return;
    const auto button = makeTapArea(kTapSize);
    button->setName("VIPButton");
    scene.addButton(holder, {0, 0}, "VIPButton", buttonTag, button, kTapZ);
}
