#include "vip/GP_VIPDetail.h"

#include <algorithm>

#include "base/NumberFormat.h"
#include "engine/Button.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "widgets/NodeHelpers.h"

namespace {
enum Tag { NameTag = 10433, PointsTag, JoinTag };
constexpr int kNameWidth = 900; // Between the two badges.
constexpr int kPointsWidth = 326;
constexpr int kCellFont = 36;
constexpr int kSmallCellFont = 26;
constexpr int kCellWidth = 110;

template <class List> auto entryOf(const List& list, size_t index)
{
    return index < list.size() ? list[index] : typename List::value_type {};
}

std::string bonus(int64_t value, const char* unit) { return value == 0 ? "" : "+" + std::to_string(value) + unit; }
}

std::shared_ptr<GP_VIPDetail> GP_VIPDetail::create(const std::string& folder, Vec2 position)
{
    return initialised(new GP_VIPDetail(folder, position));
}

bool GP_VIPDetail::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!GenericPanel::configurePanel(layout))
        return false;
    if (const auto tab = getPlayerTab()) {
        tab->setAnchor({0, 0});
        place("tab_node", tab);
    }
    showStatusBadge();
    showNextBadge();
    place("status_tier_node", getPlayerStatusTier());
    place("next_tier_node", getPlayerNextTier());
    if (const auto diamond = deepGetChildByName(panelRoot(), "vip_popup_diamond_text_1"))
        hueCycle(diamond, 1);
    showPoints();

    const VIPData vip = DataManager::getInstance()->getVIPData();
    for (size_t i = 0; i < vip.tiers.size(); ++i) {
        const auto frame = deepGetChildByName(panelRoot(), vip.tiers[i] + "_active");
        if (!frame)
            continue;
        const bool isPlayers = static_cast<int>(i) == DataManager::getInstance()->getPlayerVIPTierIndex();
        frame->setVisible(isPlayers);
        if (isPlayers)
            genericFadeLoop(frame, 0, 1);
    }
    return configureMatrix(deepGetChildByName(panelRoot(), "scroll_view"), vip);
}

void GP_VIPDetail::place(const char* holder, const std::shared_ptr<Node>& picture)
{
    const auto node = deepGetChildByName(panelRoot(), holder);
    if (node && picture)
        node->addChild(picture, 1);
}

// For a player who has not joined yet the badge is the button that does it.
void GP_VIPDetail::showStatusBadge()
{
    const auto holder = deepGetChildByName(panelRoot(), "status_badge_node");
    const auto badge = holder ? getPlayerStatusBadge() : nullptr;
    if (!badge)
        return;
    genericPulseLoop(badge, 1.1f, 0.5f);
    holder->addChild(badge, 1);
    if (DataManager::getInstance()->getPlayerVIPTierIndex() != 0)
        return;
    const auto join = Button::create();
    join->setContentSize({160, 100});
    join->setAnchor({0.5f, 0.5f});
    holder->addChild(join, 2);
    configureButton(JoinTag, join);
}

void GP_VIPDetail::showNextBadge()
{
    const auto holder = deepGetChildByName(panelRoot(), "next_badge_node");
    if (!holder)
        return;
    const auto badge = getPlayerNextBadge();
    holder->setVisible(badge != nullptr);
    if (!badge)
        return;
    genericPulseLoop(badge, 1.1f, 0.5f);
    holder->addChild(badge, 1);
}

void GP_VIPDetail::showPoints()
{
    const int points = DataManager::getInstance()->getPlayerVIPPoints();
    const int next = DataManager::getInstance()->getPlayerVIPPointsNext();
    const bool isGuest = DataManager::getInstance()->getPlayerVIPTierIndex() == 0;
    show(deepGetChildByName(panelRoot(), "node_points"), !isGuest);
    show(deepGetChildByName(panelRoot(), "label_join"), isGuest);
    if (next == 0)
        return setLabelString(PointsTag, "", 0);
    if (const auto meter = deepGetChildByName(panelRoot(), "vipmeter")) {
        const float share = std::clamp(static_cast<float>(points) / static_cast<float>(next), 0.0f, 1.0f);
        meter->setContentSize({meter->contentSize().width * share, meter->contentSize().height});
    }
    setLabelString(PointsTag, commaString(points, true) + " / " + commaString(next, true), kPointsWidth);
}

bool GP_VIPDetail::loadLabels(const std::shared_ptr<Node>& node)
{
    configureLabel(node, "label_name", NameTag);
    setLabelString(NameTag, nameToShow(DataManager::getInstance()->getPlayerName()), kNameWidth);
    configureLabel(node, "label_vip", PointsTag);
    return node != nullptr;
}

void GP_VIPDetail::buttonListener(Widget& sender, WidgetEvent event)
{
    if (isClosing() || event != WidgetEvent::Ended || sender.tag() != JoinTag)
        return GenericPanel::buttonListener(sender, event);
    GameApplication::joinVIP();
    dismissPanel();
}

bool GP_VIPDetail::configureMatrix(const std::shared_ptr<Node>& root, const VIPData& vip)
{
    if (!root) {
        log(LogLevel::Error, "", "GP_VIPDetail::configureMatrix: Error: root is NULL");
        return false;
    }
    for (size_t i = 1; i < vip.tiers.size(); ++i) {
        const std::string& tier = vip.tiers[i];
        findAndSetLabel(root, tier + "_vip",
            commaString(entryOf(vip.pointsRequired, i) - entryOf(vip.pointsRequired, i - 1), true), kCellFont,
            kCellWidth);
        const auto least = vip.lowestCoinBonus.find(tier);
        const auto most = vip.highestCoinBonus.find(tier);
        if (least != vip.lowestCoinBonus.end() && most != vip.highestCoinBonus.end()) {
            const std::string low = "+" + std::to_string(least->second) + "%";
            if (least->second == most->second)
                findAndSetLabel(root, tier + "_cp", low, kCellFont, kCellWidth);
            else
                findAndSetLabel(
                    root, tier + "_cp", low + "\n-\n+" + std::to_string(most->second) + "%", kSmallCellFont, 0);
        }
        findAndSetLabel(root, tier + "_qod", bonus(entryOf(vip.qodBonus, i), "%"), kCellFont, kCellWidth);
        findAndSetLabel(root, tier + "_tc", bonus(entryOf(vip.trophyCollectBonus, i), ""), kCellFont, kCellWidth);
    }
    return true;
}

bool GP_VIPDetail::findAndSetLabel(
    const std::shared_ptr<Node>& root, const std::string& name, const std::string& text, int fontSize, int maxWidth)
{
    const auto label = deepGetChildByName<Text>(root, name);
    if (!label) {
        log(LogLevel::Warning, "", "GP_VIPDetail::findAndSetLabel: Error: cannot find label: %s", name.c_str());
        return false;
    }
    label->setText(text);
    label->setFontSize(static_cast<float>(fontSize));
    if (maxWidth > 0)
        resizeLabel(*label, static_cast<float>(maxWidth));
    return true;
}

std::shared_ptr<Node> GP_VIPDetail::getGenericBadge(
    const std::string& group, const std::string& prefix, const std::string& tier)
{
    const std::string path = assetPath() + "/VIPInfo/" + group + "/" + prefix + tier;
    if (Files::exists(path + ".png"))
        return Sprite::create(path + ".png");
    if (Files::exists(path + ".csb"))
        return loadLayout(path + ".csb");
    if (!tier.empty()) // There is nothing above the top tier.
        log(LogLevel::Warning, "", "GP_VIPDetail::getGenericBadge: Error, Unable to find badge: %s%s", path.c_str(),
            ".csb");
    return nullptr;
}

std::shared_ptr<Node> GP_VIPDetail::getPlayerTab()
{
    return getGenericBadge("VIPTabs", "vip_tab_", DataManager::getInstance()->getPlayerVIPTier());
}

std::shared_ptr<Node> GP_VIPDetail::getPlayerStatusBadge()
{
    return getGenericBadge("Badges", "badge_", DataManager::getInstance()->getPlayerVIPTier());
}

std::shared_ptr<Node> GP_VIPDetail::getPlayerStatusTier()
{
    return getGenericBadge("Tiers", "tier_", DataManager::getInstance()->getPlayerVIPTier());
}

std::shared_ptr<Node> GP_VIPDetail::getPlayerNextBadge()
{
    return getGenericBadge("Badges", "badge_", DataManager::getInstance()->getPlayerVIPNextTier());
}

std::shared_ptr<Node> GP_VIPDetail::getPlayerNextTier()
{
    return getGenericBadge("Tiers", "tier_", DataManager::getInstance()->getPlayerVIPNextTier());
}
