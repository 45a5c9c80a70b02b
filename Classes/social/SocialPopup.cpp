#include "social/SocialPopup.h"

#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int64_t kLoginCoins = 1'000'000;
constexpr int64_t kFriendCoins = 2'000'000;
constexpr float kNameWidth = 780; // Within the popup.

void pay(int64_t coins, const char* source, int rollupRow)
{
    DataManager::getInstance()->addCreditsIndexed(coins, 0, 0, 0, rollupRow, source, false);
    PlatformLink::analyticsSource(source, coins);
}
}

bool SocialPopup::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDPanel::loadButtons(node) && configureButton(kActionTag, findButton(node, m_button));
}

void SocialPopup::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing() || sender.tag() != kActionTag)
        return HUDPanel::buttonListener(sender, event);
    sender.setEnabled(false);
    act();
}

void SocialPopup::slideOut()
{
    if (m_opening == Opening::Slide)
        return HUDPanel::slideOut();
    if (!loaded())
        return;
    playAppSound("S_Level_Up.caf");
    swingOpen();
}

void SocialPopup::closeAfter(float seconds)
{
    callAfter(seconds, [this] { slideIn(); });
}

std::shared_ptr<HUDFBCollect> HUDFBCollect::create(int tabId)
{
    return DataManager::getInstance()->wasPaidFB() ? nullptr : initialised(new HUDFBCollect(tabId));
}

void HUDFBCollect::act()
{
    closeAfter(1.5f);
    pay(kLoginCoins, "FBLoginReward", 4);
    DataManager::getInstance()->paidFB();
}

HUDFBFriendBonus::HUDFBFriendBonus(int tabId, std::string name, std::string socialID)
    : SocialPopup(tabId, "button_collect", Opening::Fanfare)
    , m_friendName(std::move(name))
    , m_friendID(std::move(socialID))
{
}

std::shared_ptr<HUDFBFriendBonus> HUDFBFriendBonus::create(
    int tabId, const std::string& name, const std::string& socialID)
{
    if (DataManager::getInstance()->hasPaidFriend(socialID)) // The cloud tells the friend as unpaid for a while.
        return nullptr;
    return initialised(new HUDFBFriendBonus(tabId, name, socialID));
}

bool HUDFBFriendBonus::configurePanel(const std::shared_ptr<Node>& layout)
{
    const bool isConfigured = SocialPopup::configurePanel(layout);
    if (const auto label = panel() ? panel()->getChildByName<Text>("label_name") : nullptr) {
        label->setText(nameToShow(m_friendName));
        resizeLabel(*label, kNameWidth);
    }
    return isConfigured;
}

void HUDFBFriendBonus::act()
{
    closeAfter(2.5f);
    pay(kFriendCoins, "NewFBFriend", 3);
    DataManager::getInstance()->paidNewFBFriend(m_friendID);
}

bool HUDFBInvite::configurePanel(const std::shared_ptr<Node>& layout)
{
    DataManager::getInstance()->setHasShownLoginFB();
    return SocialPopup::configurePanel(layout);
}

void HUDFBInvite::act()
{
    closeAfter(2.5f);
    const std::string url = GameApplication::getConfigManager()->getString("URLFBInvite");
    if (url.empty())
        log(LogLevel::Warning, "", "Missing URL Configuration for URLFBInvite");
    else
        PlatformLink::inviteFriends(url);
}

void HUDFBLikePanel::act()
{
    DataManager::getInstance()->fbLike();
    slideIn();
    const std::string url = GameApplication::getConfigManager()->getString("URLFBLike");
    if (!url.empty())
        PlatformLink::exitToURL(url);
}
