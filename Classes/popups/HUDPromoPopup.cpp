#include "popups/HUDPromoPopup.h"

#include <utility>

#include "base/NumberFormat.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/ContentPath.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kCollectTag = HUDTabMain + 1;
constexpr int kCoinsTag = HUDTabMain + 2;
constexpr const char* kCoins = "coins";
constexpr float kPulseScale = 1.1f;
constexpr float kPulseSeconds = 0.5f;
}

HUDPromoPopup::HUDPromoPopup(int tabId, std::string promotion, int64_t coins)
    : HUDGenericPopup(tabId)
    , m_promotion(std::move(promotion))
    , m_coins(coins)
{
}

std::shared_ptr<HUDPromoPopup> HUDPromoPopup::create(int tabId, const std::string& promotion, int64_t coins)
{
    return initialised(new HUDPromoPopup(tabId, promotion, coins));
}

bool HUDPromoPopup::configurePanel(const std::shared_ptr<Node>& layout)
{
    HUDGenericPopup::configurePanel(layout);
    const auto coins = deepGetChildByName(panel(), "badge_coins");
    const auto holder = deepGetChildByName(panel(), "badge_node");
    if (!coins || !holder)
        return false;
    coins->setVisible(m_promotion == kCoins);
    if (m_promotion != kCoins)
        return showBadge(holder);
    showCoins();
    return true;
}

void HUDPromoPopup::showCoins()
{
    configureLabel(panel(), "label_coins", kCoinsTag);
    setLabelString(kCoinsTag, commaString(m_coins, true), 0);
    if (const auto coin = deepGetChildByName(panel(), "coin"))
        genericPulseLoop(coin, kPulseScale, kPulseSeconds);
}

bool HUDPromoPopup::showBadge(const std::shared_ptr<Node>& holder) const
{
    const std::string image = "promo/badge_" + m_promotion + ".png";
    log("HUDPromoPopup:configurePanel loading badge: %s", image.c_str());
    const auto badge = staysInFolder(m_promotion) ? Sprite::create(image) : nullptr; // The name comes from a coupon.
    if (!badge)
        return false;
    holder->addChild(badge);
    genericPulseLoop(badge, kPulseScale, kPulseSeconds);
    return true;
}

bool HUDPromoPopup::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDGenericPopup::loadButtons(node) && configureButton(kCollectTag, findButton(node, "button_collect"));
}

void HUDPromoPopup::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing() || sender.tag() != kCollectTag)
        return HUDGenericPopup::buttonListener(sender, event);
    slideIn();
    HUDManager::getInstance()->awardPromo(m_promotion, m_coins);
}
