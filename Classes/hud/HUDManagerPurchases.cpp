// Pays what was bought or given, and thanks for it.
#include "hud/HUDManager.h"

#include "engine/Log.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "hud/ScreenCover.h"
#include "hud/WhenShown.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"

namespace {
constexpr int kPurchaseRollup = 3;
constexpr float kThanksDelay = 0.3f;
constexpr float kThanksSeconds = 2.0f;
constexpr float kRetrySeconds = 0.2f;
constexpr int kThanksZ = 10;
}

void HUDManager::awardPurchase(int64_t freeCoins, int64_t purchasedCoins, int64_t neutralCoins, int priceCents,
    int64_t wheelAward, bool showThanks)
{
    log("awardPurchase");
    if (freeCoins + purchasedCoins + neutralCoins == 0)
        return;
    unlockScreen();
    if (showThanks) {
        log("awardPurchase: showThankYou");
        if (wheelAward != 0)
            keepWheel("wheelData", wheelAward);
        whenHUDIsShown([wheelAward](HUDManager& hud) {
            hud.m_isThankingForWheel = hud.m_isThankingForWheel || wheelAward != 0;
            hud.lockScreen(); // Until the thanks have gone: they would lie over what a quick tap opens.
            hud.getHUDNode()->callAfter(kThanksDelay, [&hud, wheelAward] { hud.testShowThankYou(wheelAward); });
        });
    }
    log("awardPurchase: addCredits");
    DataManager::getInstance()->addCreditsIndexed(
        freeCoins, purchasedCoins, neutralCoins, priceCents, kPurchaseRollup, "Purchase", false);
    log("awardPurchase: done");
}

void HUDManager::delayAwardPurchase(int64_t freeCoins, int64_t purchasedCoins, int64_t neutralCoins, int priceCents,
    int64_t wheelAward, float delaySeconds, bool showThanks)
{
    m_root->callAfter(delaySeconds,
        [=, this] { awardPurchase(freeCoins, purchasedCoins, neutralCoins, priceCents, wheelAward, showThanks); });
}

std::shared_ptr<Node> HUDManager::showThankYou(int64_t wheelAward)
{
    log("showThankYou: %lld", static_cast<long long>(wheelAward));
    const auto plaque = Sprite::create(PlatformLink::fullPathToResourceFile("pop_up_thank_you_plaque.png"));
    if (!plaque) {
        unlockScreen();
        log(LogLevel::Warning, "", "Warning: missing Thank You panel.");
        startAwardedWheel(wheelAward); // Bought, with or without thanks.
        return nullptr;
    }
    plaque->setPosition({960, 540});
    plaque->setName("thankyou");
    const auto mask = getMaskPanel();
    mask->setName("thanks_panel"); // Panels that close remove the mask of panels.
    mask->addChild(plaque, 1);
    mask->addChild(initialised(new CoverMark));
    m_root->addChild(mask, kThanksZ);
    plaque->callAfter(kThanksSeconds, [this, weak = std::weak_ptr<Node>(mask), wheelAward] {
        if (const auto living = weak.lock())
            removeThankYou(living, wheelAward);
    });
    return mask;
}

void HUDManager::removeThankYou(const std::shared_ptr<Node>& mask, int64_t wheelAward)
{
    if (isRollingUp()) {
        mask->callAfter(kRetrySeconds, [this, weak = std::weak_ptr<Node>(mask), wheelAward] {
            if (const auto living = weak.lock())
                removeThankYou(living, wheelAward);
        });
        return;
    }
    mask->removeFromParent();
    unlockScreen();
    startAwardedWheel(wheelAward);
}

void HUDManager::awardPromo(const std::string& code, int64_t coins)
{
    log("HUDManager::awardPromo: %s, %lld", code.c_str(), static_cast<long long>(coins));
    if (code == "coins") {
        PlatformLink::analyticsUseItem("PromoCode", "GRIND", "Coins", 1, coins);
        awardPurchase(0, 0, coins, 0, 0, true);
    } else {
        const int index = DataManager::getInstance()->getProductIndex(code);
        PlatformLink::analyticsUseItem("PromoCode", "GRIND", code, 1, 0);
        if (index >= 0)
            PlatformLink::awardPurchase(index, false);
    }
    PlatformLink::playerUsedCoupon(PlatformLink::getCouponCode(), code, std::to_string(coins), 0);
}
