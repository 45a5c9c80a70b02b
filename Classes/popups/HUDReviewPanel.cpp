#include "popups/HUDReviewPanel.h"

#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"

namespace {
constexpr int kReviewTag = HUDTabMain;
constexpr float kClosingSeconds = 0.3f;
}

std::shared_ptr<HUDReviewPanel> HUDReviewPanel::create(int tabId) { return initialised(new HUDReviewPanel(tabId)); }

bool HUDReviewPanel::loadButtons(const std::shared_ptr<Node>& node)
{
    return HUDPanel::loadButtons(node) && configureButton(kReviewTag, findButton(node, "button_review"));
}

void HUDReviewPanel::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing() || sender.tag() != kReviewTag)
        return HUDPanel::buttonListener(sender, event);
    DataManager::getInstance()->reviewApp();
    slideIn();
    PlatformLink::rateUs();
}

void HUDReviewPanel::slideIn() { beginClosing(kClosingSeconds); }
