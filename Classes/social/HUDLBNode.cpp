#include "social/HUDLBNode.h"

#include <algorithm>
#include <cstdio>

#include "base/ColorHelpers.h"
#include "base/NumberFormat.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/Widget.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "social/SocialPicture.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kNameWidth = 475;
constexpr float kTierDelay = 0.02f;
constexpr float kCardScale = 0.12f;
constexpr int kPlainTiers = 6; // The cards of higher ones change their colour.
constexpr Size kBadgeBox {240, 64};

std::string multiple(int hundredths)
{
    char text[32];
    std::snprintf(text, sizeof text, "%.2fx", hundredths / 100.0);
    return text;
}
}

std::shared_ptr<HUDLBNode> HUDLBNode::create(const LBLevel& leader)
{
    return create(leader,
        {.layout = "leader_level_node.csb",
            .valueLabel = "label_level",
            .value = std::to_string(leader.Level),
            .keepsColors = true});
}

std::shared_ptr<HUDLBNode> HUDLBNode::create(const LBTrivia& leader)
{
    return create(leader,
        {.layout = "leader_trivia_node.csb",
            .valueLabel = "label_trivia",
            .value = std::to_string(leader.TriviaFirstCount)});
}

std::shared_ptr<HUDLBNode> HUDLBNode::create(const LBTrophy& leader)
{
    return create(leader,
        {.layout = "leader_trophy_node.csb",
            .valueLabel = "label_trophy",
            .value = commaString(leader.TrophySize, true),
            .game = leader.SlotName});
}

std::shared_ptr<HUDLBNode> HUDLBNode::create(const LBWin& leader)
{
    return create(leader,
        {.layout = "leader_win_node.csb",
            .valueLabel = "label_win",
            .value = commaString(leader.WinAmount, true),
            .game = leader.SlotName});
}

std::shared_ptr<HUDLBNode> HUDLBNode::create(const LBWinX& leader)
{
    return create(leader,
        {.layout = "leader_win_node.csb",
            .valueLabel = "label_win",
            .value = multiple(leader.WinMultiple),
            .game = leader.SlotName});
}

std::shared_ptr<HUDLBNode> HUDLBNode::create(const LBPlayer& leader, const Look& look)
{
    const std::shared_ptr<HUDLBNode> row(new HUDLBNode);
    return row->configPanel(leader, look) ? row : nullptr;
}

bool HUDLBNode::configPanel(const LBPlayer& leader, const Look& look)
{
    const auto layout = loadLayout(look.layout);
    m_bar = layout ? layout->getChildByName("bar_panel") : nullptr;
    if (!m_bar) {
        log(LogLevel::Error, "", "HUDLBNode: configPanel: unable to load panel");
        return false;
    }
    layout->setName("HUDLBNode");
    layout->setAnchor({0, 0.5f});
    addChild(layout);
    m_keepsColors = look.keepsColors;
    const auto face = m_bar->getChildByName("panel_face");
    for (const auto& widget : {m_bar, face}) // The list is scrolled by finger.
        if (const auto touched = std::dynamic_pointer_cast<Widget>(widget))
            touched->setTouchEnabled(false);

    m_name = addText("label_name", nameToShow(completeGuestName(leader.Name, leader.UUID)));
    if (m_name)
        resizeLabel(*m_name, kNameWidth);
    m_rank = addText("label_rank", std::to_string(leader.LeaderPlace));
    m_value = addText(look.valueLabel, look.value);
    for (const auto& label : {m_name, m_rank, m_value})
        setVIPColor(label, 0);
    m_vipNode = deepGetChildByName(m_bar, "vip_node");
    addBadge(look.game);

    const auto ask = [this, uuid = leader.UUID] {
        PlatformLink::loadVIPTier(uuid, std::static_pointer_cast<HUDLBNode>(shared_from_this()));
    };
    callAfter(kTierDelay, ask);
    showSocialPicture(leader.FacebookID, face);
    return true;
}

Size HUDLBNode::rowSize() const { return m_bar->contentSize(); }

std::shared_ptr<Text> HUDLBNode::addText(const std::string& name, const std::string& text) const
{
    const auto label = m_bar->getChildByName<Text>(name);
    if (!label)
        return nullptr;
    label->setText(text);
    label->setShadow();
    return label;
}

void HUDLBNode::addBadge(const std::string& game) const
{
    const auto holder = m_bar->getChildByName("badge_node");
    if (game.empty() || !holder)
        return;
    const HUDManager& hud = *HUDManager::getInstance();
    const auto badge = hud.getBadgeForSlot(hud.getIndexForSlot(game));
    if (!badge)
        return;
    const Size size = badge->contentSize();
    badge->setScale(std::min(kBadgeBox.height / size.height, kBadgeBox.width / size.width));
    badge->setAnchor({0.5f, 0.5f});
    holder->addChild(badge);
}

void HUDLBNode::configureVIP(int tier)
{
    const auto card = m_vipNode && tier > 0 ? HUDManager::getInstance()->getVIPCard(tier) : nullptr;
    if (card) {
        card->setScale(kCardScale);
        if (tier > kPlainTiers)
            hueCycleScene(card, 1);
        m_vipNode->addChild(card);
    }
    if (tier > 0)
        setVIPColor(m_name, tier);
    if (m_keepsColors)
        return;
    setVIPColor(m_rank, tier);
    setVIPColor(m_value, tier);
}

void HUDLBNode::setVIPColor(const std::shared_ptr<Text>& label, int tier)
{
    if (!label)
        return;
    const std::string color = DataManager::getInstance()->getVIPColor(tier);
    if (color == "HUE")
        hueCycle(label, 1);
    else
        label->setTextColor(color4BFromHex(color));
}
