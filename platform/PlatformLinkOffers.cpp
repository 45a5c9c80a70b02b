#include "platform/PlatformLink.h"

#include <algorithm>

#include "base/TimeHelpers.h"
#include "hud/HUDManager.h"
#include "player/DataManager.h"

namespace {
constexpr const char* kIceBreaker = "iceBreaker";
constexpr const char* kIceBreakerDay = "iceBreakerDay"; // The offer's first day, less the days before it counts.
constexpr int kIceBreakerDays = 13;
constexpr int kIceBreakerCoins = 5'000'000;
constexpr int kIceBreakerCoinsPerDay = 100'000;

struct Offer {
    const char* name;
    int popup;
    const char* product;
};
constexpr Offer kOffers[] = {
    {kIceBreaker, 13055, ""},
    {"wheel25", 13042, "wheelspin100"},
    {"wheel100", 13042, "wheelspin100"},
    {"wheel250", 13043, "wheelspin250"},
    {"wheel500", 13044, "wheelspin500"},
    {"wheel1000", 13045, "wheelspin1000"},
    {"moon", 13039, "wheelspinmoon"},
    {"moon10", 13040, "wheelspinmoon10"},
    {"coin5", 13046, "coinpack0"},
    {"coin10", 13047, "coinpack1"},
    {"coin20", 13048, "coinpack2"},
    {"coin40", 13049, "coinpack3"},
    {"coin60", 13050, "coinpack4"},
    {"coin100", 13051, "coinpack5"},
};

int today() { return static_cast<int>(getEpochDay()); }
}

void PlatformLink::showPopupAd(const std::string& offerName)
{
    for (const Offer& offer : kOffers)
        if (offerName == offer.name && (offerName != kIceBreaker || iceBreakerActive()))
            HUDManager::getInstance()->queuePopup(offer.popup, offer.product, "");
}

bool PlatformLink::iceBreakerActive()
{
    if (DataManager::getInstance()->hasMonetized())
        return false;
    const int day = getSyncIntForKey(kIceBreakerDay);
    if (!day)
        saveSyncIntForKey(today() - kIceBreakerDays, kIceBreakerDay);
    return !day || today() - day >= kIceBreakerDays;
}

int PlatformLink::getIceBreakerPrice() { return 99; }
int PlatformLink::getIceBreakerProductIndex() { return 6; }

int PlatformLink::getIceBreakerCoins()
{
    const int firstDay = getSyncIntForKey(kIceBreakerDay);
    if (firstDay == 0)
        return kIceBreakerCoins; // The offer has never been shown: its first day.
    const int days = today() - firstDay - kIceBreakerDays;
    return std::max(kIceBreakerCoins, kIceBreakerCoins + kIceBreakerCoinsPerDay * days);
}

bool PlatformLink::haveCouponCode() { return !getCouponCode().empty(); }
std::string PlatformLink::getCouponCode() { return getLocalStringForKey("deepCoupon"); }
void PlatformLink::clearCouponCode() { saveLocalStringForKey("", "deepCoupon"); }
bool PlatformLink::haveCouponCodeEntry() { return !getLocalStringForKey("couponEntry").empty(); }
void PlatformLink::saveCouponCodeEntry() { saveLocalStringForKey("coupon", "couponEntry"); }
void PlatformLink::clearCouponCodeEntry() { saveLocalStringForKey("", "couponEntry"); }
