#include "lobby/LobbyCardVivizorScene.h"

#include "engine/Particles.h"
#include "engine/ScrollView.h"
#include "engine/View.h"
#include "widgets/NodeHelpers.h"

std::shared_ptr<LobbyCardVivizorScene> LobbyCardVivizorScene::create(const lobbydata& data)
{
    return initialised(new LobbyCardVivizorScene(data));
}

bool LobbyCardVivizorScene::init()
{
    setName("LobbyCardVivizorScene");
    return LobbyCardScene::init();
}

bool LobbyCardVivizorScene::loadButtons(const std::shared_ptr<Node>& root)
{
    if (!LobbyCardScene::loadButtons(root))
        return false;
    const auto next = root->getChildByName("button_lobby_next");
    if (!next)
        return true;
    genericPulseLoop(next, 1.1f, 0.5f);
    if (const auto sparks = deepGetChildByName<Particles>(root, "Particle_1")) {
        sparks->restart();
        sparks->setPosition(next->position() + Vec2 {next->contentSize().width / 2, next->contentSize().height / 2});
    }
    return true;
}

bool LobbyCardVivizorScene::setupSceneRootNode(const std::shared_ptr<Node>& root)
{
    if (!LobbyCardScene::setupSceneRootNode(root))
        return false;
    if (const auto panel = deepGetChildByName(root, "panel_lobby")) {
        panel->setAnchor({0, 0});
        panel->setPosition(View::get().visibleOrigin());
    }
    const auto list = deepGetChildByName<ScrollView>(root, "scroll_button");
    if (!list)
        return true; // The background stands still.
    list->setContentSize(View::get().visibleSize());
    list->setInnerSize(list->contentSize());
    for (const auto& card : list->children()) // The sides that the screen cuts off are no part of the list.
        card->setX(card->position().x - View::get().visibleOrigin().x);
    if (m_layers.setMultiLayerBackground(*getLobbyConfig(), "LobbyPoker",
            std::static_pointer_cast<Node>(shared_from_this()), list, ParallaxBackground::CopyPlace::Layer))
        list->setHandler(whileAlive([this](Widget&, WidgetEvent event) {
            if (event == WidgetEvent::Scrolling || event == WidgetEvent::ContainerMoved)
                m_layers.scrollEvent();
        }));
    return true;
}
