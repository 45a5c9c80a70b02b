#include "social/HUDFriendsPanel.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "player/SocialNetwork.h"
#include "shell/GameApplication.h"
#include "social/SocialPicture.h"
#include "widgets/NodeHelpers.h"

namespace {
enum Tag { NameLabel = 13062, LevelLabel, CoinsLabel, InviteButton };
constexpr float kGap = 20;
constexpr int kNameWidth = 590; // Up to the button.
}

bool HUDFriendsPanel::configurePanel(const std::shared_ptr<Node>& layout)
{
    HUDPanel::configurePanel(layout);
    m_scrollView = panel() ? panel()->getChildByName<ScrollView>("scroll_friends") : nullptr;
    if (!m_scrollView)
        return false;
    m_scrollView->setSwallowing(false);
    showPlayer();
    requestFriendsList();
    return true;
}

void HUDFriendsPanel::showPlayer()
{
    const auto frame = panel()->getChildByName("panel_player");
    const auto picture = HUDManager::getInstance()->getPlayerImage();
    if (frame && picture)
        fillFrame(Sprite::create(picture->frame()), frame);
    const DataManager& data = *DataManager::getInstance();
    setLabelString(NameLabel, nameToShow(data.getName()), kNameWidth);
    setLabelString(CoinsLabel, commaString(data.getCredits(), true), 0);
    setLabelString(LevelLabel, std::to_string(data.getLevel()), 0);
}

bool HUDFriendsPanel::loadLabels(const std::shared_ptr<Node>& node)
{
    if (!node)
        return false;
    configureLabel(node, "label_name", NameLabel);
    configureLabel(node, "label_coins", CoinsLabel);
    configureLabel(node, "label_level", LevelLabel);
    return true;
}

bool HUDFriendsPanel::loadButtons(const std::shared_ptr<Node>& node)
{
    const auto invite = findButton(node, "button_invite");
    show(invite, PlatformLink::canInviteFriends());
    return HUDPanel::loadButtons(node) && configureButton(InviteButton, invite);
}

void HUDFriendsPanel::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing() || sender.tag() != InviteButton)
        return HUDPanel::buttonListener(sender, event);
    const std::string url = GameApplication::getConfigManager()->getString("URLFBInvite");
    if (url.empty())
        log(LogLevel::Warning, "", "Missing URL Configuration for URLFBInvite");
    else
        PlatformLink::inviteFriends(url);
}

void HUDFriendsPanel::requestFriendsList()
{
    if (DataManager::getInstance()->getFBUserID().empty())
        return;
    Http::get(socialNetworkAddress("me", "friends", {{"fields", "id"}}), "friends",
        whileAlive([this](const std::shared_ptr<const HttpResponse>& response) { resultFriendsList(response); }));
}

void HUDFriendsPanel::resultFriendsList(const std::shared_ptr<const HttpResponse>& response)
{
    for (const FBFriend& one : readFriends(response, "onHttpRequestCompleted").value_or(std::vector<FBFriend> {}))
        PlatformLink::getFriendFromFBID(one.FriendFBID, std::static_pointer_cast<HUDFriendsPanel>(shared_from_this()));
}

void HUDFriendsPanel::addFriend(const FriendPlayer& player)
{
    const auto row = HUDFriendNode::create(player);
    if (!row || !m_scrollView)
        return;
    const auto place = std::upper_bound(m_rows.begin(), m_rows.end(), row,
        [](const auto& one, const auto& other) { return one->level() < other->level(); });
    m_rows.insert(place, row);
    refreshFriendsList();
}

void HUDFriendsPanel::refreshFriendsList()
{
    const Size row = m_rows.front()->rowSize();
    const float total = (row.height + kGap) * static_cast<float>(m_rows.size()) - kGap;
    const float offset = std::max(m_scrollView->contentSize().height - total, 0.0f);
    m_scrollView->setInnerSize({row.width, total + offset});
    float y = offset;
    for (const auto& each : m_rows) {
        each->detach();
        each->setPosition({0, y});
        m_scrollView->addChild(each);
        y += row.height + kGap;
    }
    m_scrollView->jumpToTop();
}
