#include "social/HUDFBFriday.h"

#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "base/TimeHelpers.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "widgets/NodeHelpers.h"

namespace {
enum Tag { CollectButton = 13062, LoginButton, CoinsLabel };
constexpr const char* kDayKey = "FBFriday";

// At once, or the player's other device would pay again.
void saveDay(int64_t day)
{
    PlatformLink::saveSyncIntForKey(static_cast<int32_t>(day), kDayKey);
    PlatformLink::syncDataNow(PlatformLink::kMainDataSet, false);
}
}

std::shared_ptr<HUDFBFriday> HUDFBFriday::create(int tabId)
{
    return PlatformLink::getSyncIntForKey(kDayKey) >= getEpochDay() ? nullptr : initialised(new HUDFBFriday(tabId));
}

bool HUDFBFriday::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDPanel::loadButtons(node) && configureButton(CollectButton, findButton(node, "button_collect"))
        && configureButton(LoginButton, findButton(node, "button_facebook"));
}

bool HUDFBFriday::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDPanel::configurePanel(layout) || !panel())
        return false;
    const bool isSocial = DataManager::getInstance()->isLoggedIntoFacebook();
    show(getButton(CollectButton), isSocial);
    show(getButton(LoginButton), !isSocial);
    const auto badge = deepGetChildByName(panel(), "badge_coins");
    if (!badge || !deepGetChildByName(panel(), "gift_node"))
        return false;
    if (const int coins = GameApplication::getConfigManager()->getInt("FacebookFridayCoins"); coins != 0)
        m_gift = coins;
    configureLabel(panel(), "label_coins", CoinsLabel);
    badge->setVisible(true);
    setLabelString(CoinsLabel, commaString(m_gift, true), 0);
    if (const auto coin = deepGetChildByName(panel(), "coin"))
        genericPulseLoop(coin, 1.1f, 0.5f);
    return true;
}

void HUDFBFriday::slideOut()
{
    if (!DataManager::getInstance()->isLoggedIntoFacebook())
        return HUDPanel::slideOut();
    if (!loaded())
        return;
    playAppSound("S_Level_Up.caf");
    swingOpen();
}

// A guest has seen the offer for this week.
void HUDFBFriday::slideIn()
{
    if (!isClosing() && !DataManager::getInstance()->isLoggedIntoFacebook())
        saveDay(getEpochDay());
    HUDPanel::slideIn();
}

void HUDFBFriday::buttonListener(Widget& sender, WidgetEvent event)
{
    const bool isOwn = sender.tag() == CollectButton || sender.tag() == LoginButton;
    if (event != WidgetEvent::Ended || isClosing() || !isOwn)
        return HUDPanel::buttonListener(sender, event);
    sender.setEnabled(false);
    slideIn();
    if (sender.tag() == CollectButton)
        collect();
    else
        signIn();
}

void HUDFBFriday::collect()
{
    PlatformLink::analyticsUseItem("FBFriday", "GRIND", "Coins", 1, m_gift);
    HUDManager::getInstance()->awardPurchase(m_gift, 0, 0, 0, 0, false);
    saveDay(getEpochDay());
}

// The gift waits behind the sign-in.
void HUDFBFriday::signIn()
{
    DataManager::getInstance()->setLoginState(loginStateFacebook);
    saveDay(0);
    PlatformLink::analyticsUI("LoginFBFriday", "Lobby");
    GameApplication::showWelcome();
}
