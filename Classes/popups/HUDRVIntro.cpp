#include "popups/HUDRVIntro.h"

#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"

namespace {
constexpr int kWatchTag = HUDTabMain;
constexpr float kEffectsDelay = 0.4f;
}

std::shared_ptr<HUDRVIntro> HUDRVIntro::create(int tabId, const std::string& placement)
{
    return initialised(new HUDRVIntro(tabId, placement));
}

bool HUDRVIntro::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDVideoPopup::loadButtons(node) && configureButton(kWatchTag, findButton(node, "button_watch"));
}

void HUDRVIntro::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing())
        return;
    if (sender.tag() == kWatchTag)
        return watch();
    PlatformLink::analyticsRewardVideoChoice(false);
    HUDVideoPopup::buttonListener(sender, event);
}

void HUDRVIntro::watch()
{
    PlatformLink::analyticsRewardVideoChoice(true);
    // A video that can't be shown is paid all the same.
    if (!PlatformLink::showRV(placement(), DataManager::getInstance()->hasMonetized()))
        PlatformLink::showRVOutro(placement() + "Void");
    slideIn();
}

void HUDRVIntro::slideOut()
{
    HUDVideoPopup::slideOut();
    if (loaded())
        callAfter(kEffectsDelay, [this] { addEffects(); });
}

void HUDRVIntro::addEffects() { pulseCoins(1.3f); }
