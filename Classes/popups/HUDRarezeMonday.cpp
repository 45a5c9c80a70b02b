#include "popups/HUDRarezeMonday.h"

#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "base/TimeHelpers.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "vip/GP_VIP_Join.h"
#include "vip/VIPPopups.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kCollectTag = HUDTabMain;
constexpr int kJoinTag = HUDTabMain + 1;
constexpr int kCoinsTag = HUDTabMain + 2;
constexpr int kCoinsWidth = 260;
constexpr int64_t kBaseCoins = 250'000;
constexpr Vec2 kMiddle {960, 540};
constexpr int kOfferZ = 10;
constexpr float kPulseScale = 1.1f;
constexpr float kPulseSeconds = 0.5f;
constexpr const char* kLastDay = "Rareze"; // The day on which the player last used the gift or passed it by.

bool isMember() { return DataManager::getInstance()->getVIPLevel() > 0; }

int64_t giftOfPlayer()
{
    const int64_t configured = GameApplication::getConfigManager()->getInt("RarezeBaseCoins");
    const int64_t base = configured == 0 ? kBaseCoins : configured;
    const auto percent = DataManager::getInstance()->getVIPData().rarezeBonus;
    const auto level = static_cast<size_t>(DataManager::getInstance()->getVIPLevel());
    return level < percent.size() ? base + base * percent[level] / 100 : base;
}

void setLastDay(int64_t day) // At once: another device would offer the gift again.
{
    PlatformLink::saveSyncIntForKey(static_cast<int32_t>(day), kLastDay);
    PlatformLink::syncDataNow(PlatformLink::kMainDataSet, false);
}

bool isUsed() { return PlatformLink::getSyncIntForKey(kLastDay) >= getEpochDay(); }

void pulse(const std::shared_ptr<Node>& node)
{
    if (node)
        genericPulseLoop(node, kPulseScale, kPulseSeconds);
}
}

std::shared_ptr<HUDRarezeMonday> HUDRarezeMonday::create(int tabId)
{
    return isUsed() ? nullptr : initialised(new HUDRarezeMonday(tabId)); // It may have waited for its turn.
}

bool HUDRarezeMonday::configurePanel(const std::shared_ptr<Node>& layout)
{
    if (!HUDPanel::configurePanel(layout) || !panel())
        return false;
    show(getButton(kCollectTag), isMember());
    if (const auto join = getButton(kJoinTag)) {
        join->setVisible(!isMember());
        pulse(join);
    }
    const auto badge = deepGetChildByName(panel(), "badge_coins");
    if (!badge || !deepGetChildByName(panel(), "gift_node"))
        return false;
    m_coins = giftOfPlayer();
    badge->setVisible(true);
    configureLabel(panel(), "label_coins", kCoinsTag);
    setLabelString(kCoinsTag, commaString(m_coins, true), kCoinsWidth);
    pulse(deepGetChildByName(panel(), "coin"));
    return true;
}

bool HUDRarezeMonday::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDPanel::loadButtons(node) && configureButton(kCollectTag, findButton(node, "button_collect"))
        && configureButton(kJoinTag, findButton(node, "button_join"));
}

void HUDRarezeMonday::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing())
        return;
    if (sender.tag() == kCollectTag)
        collect();
    else if (sender.tag() == kJoinTag)
        join();
    else
        HUDPanel::buttonListener(sender, event);
}

void HUDRarezeMonday::collect()
{
    slideIn();
    PlatformLink::analyticsUseItem("Rareze", "GRIND", "Coins", 1, m_coins);
    HUDManager::getInstance()->awardPurchase(m_coins, 0, 0, 0, 0, false);
    setLastDay(getEpochDay());
}

void HUDRarezeMonday::join()
{
    slideIn();
    const auto offer = GP_VIP_Join::create("HUD", kMiddle);
    if (!presentOn(HUDManager::getInstance()->getModalLayer(), offer, kOfferZ))
        return;
    PlatformLink::analyticsUI("VIPJoin", "Rareze");
    DataManager::getInstance()->setHasShownVIP();
    setLastDay(0); // Who has joined may still collect today.
}

void HUDRarezeMonday::slideOut()
{
    if (!loaded())
        return;
    if (DataManager::getInstance()->isLoggedIntoFacebook())
        playAppSound("S_Level_Up.caf");
    else
        playOpeningSound();
    swingOpen();
}

void HUDRarezeMonday::slideIn()
{
    if (beginClosing() && !isMember()) // A member who didn't collect is offered it again.
        setLastDay(getEpochDay());
}
