// What shows the player's VIP tier: the card that scenes put into their layouts, and the backdrop of the bar.
#include "hud/HUDManager.h"

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "player/DataManager.h"
#include "shell/LayeredScene.h"
#include "widgets/AssetFolder.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kCyclingTier = 7; // Its rack changes colour all the time.

// A still picture if there is one, else an animated layout.
std::shared_ptr<Node> makePicture(const char* place, const std::string& name)
{
    const std::string base = addAssetFolder("HUD") + name;
    if (Files::exists(base + ".png"))
        return Sprite::create(base + ".png");
    if (!Files::exists(base + ".csb")) {
        log(LogLevel::Warning, "", "%s: Error: can't find file: %s%s", place, base.c_str(), ".csb");
        return nullptr;
    }
    auto layout = loadAnimatedLayout(base + ".csb");
    if (!layout)
        log(LogLevel::Error, "", "%s: unable to load: %s%s", place, base.c_str(), ".csb");
    return layout;
}
}

std::shared_ptr<Node> HUDManager::getVIPCard(int tierIndex)
{
    auto card
        = makePicture("getPlayerVIPCard", "/VIPCard/vip_card_" + DataManager::getInstance()->getVIPTier(tierIndex));
    if (card)
        card->setName("VIPCard");
    return card;
}

std::shared_ptr<Node> HUDManager::getPlayerVIPCard()
{
    return getVIPCard(DataManager::getInstance()->getPlayerVIPTierIndex());
}

std::shared_ptr<Node> HUDManager::getPlayerVIPRack()
{
    return makePicture("getPlayerVIPRack", "/racks/hud_rack_" + DataManager::getInstance()->getPlayerVIPTier());
}

void HUDManager::updateHUDRack()
{
    if (const auto old = m_bar ? deepGetChildByName(m_bar, "rack") : nullptr) {
        old->removeFromParent();
        if (const auto rack = getPlayerVIPRack()) {
            rack->setAnchor({0, 0});
            rack->setPosition({0, 0});
            rack->setName("rack");
            m_bar->addChild(rack, -1);
        }
        if (DataManager::getInstance()->getPlayerVIPTierIndex() == kCyclingTier)
            hueCycleRack();
    }
    bindSparks(); // A new member's first bell coin comes with the rack.
    if (const auto scene = m_scene.lock())
        scene->updateVIP();
}

void HUDManager::hueCycleRack()
{
    const auto rack = m_bar ? deepGetChildByName(m_bar, "rack") : nullptr;
    if (!rack)
        return;
    rack->stopAllActions();
    hueCycle(rack, 0.25f);
}
