#include "start/WelcomeGuestRUSure.h"

#include <utility>

#include "engine/Log.h"
#include "engine/Panel.h"
#include "hud/HUDTabID.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "start/WelcomeScene.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kSocialTag = 13002;
constexpr int kGuestTag = 13003;
constexpr float kClosedScale = 0.05f;
constexpr float kOpenScale = 1.1f;
constexpr Color4 kMaskFill {0, 0, 0, 128};
}

std::shared_ptr<WelcomeGuestRUSure> WelcomeGuestRUSure::create(const std::shared_ptr<WelcomeScene>& owner)
{
    return initialised(new WelcomeGuestRUSure(owner));
}

bool WelcomeGuestRUSure::loadPanel()
{
    setPosition({960, 540});
    return loadLayoutFile(getPanelFilename(), Binding::Optional);
}

bool WelcomeGuestRUSure::configurePanel(const std::shared_ptr<Node>& root)
{
    setName("panel_root");
    if (const auto panel = root->getChildByName("tab_panel"))
        return loadButtons(panel);
    log(LogLevel::Error, "", "configurePanel: unable to find panel.");
    return true;
}

bool WelcomeGuestRUSure::loadButtons(const std::shared_ptr<Node>& panel)
{
    const auto social = findButton(panel, "button_facebook");
    configureButton(kSocialTag, social);
    configureButton(kGuestTag, findButton(panel, "button_guest"));
    if (social)
        genericPulseLoop(social, 1.1f, 0.5f);
    return true;
}

void WelcomeGuestRUSure::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || !m_mask)
        return; // Closing: the choice is made.
    if (sender.tag() == kSocialTag) {
        slideIn();
        GameApplication::setForcedLogin(false);
        choose(loginStateFacebook);
    } else if (sender.tag() == kGuestTag) {
        slideIn();
        choose(loginStateGuest);
    } else {
        log(LogLevel::Error, "", "ERROR: unknown Tab touched.  Tag: %d", sender.tag());
    }
}

void WelcomeGuestRUSure::choose(int loginState)
{
    DataManager::getInstance()->setLoginState(loginState);
    if (const auto owner = m_owner.lock())
        owner->continueLogin();
}

void WelcomeGuestRUSure::slideOut()
{
    if (!loaded())
        return;
    showMask(z() - 1);
    popIn(kClosedScale, 0.3f, kOpenScale);
}

void WelcomeGuestRUSure::slideIn()
{
    if (!loaded())
        return;
    setScale(kOpenScale);
    shrinkAway(kClosedScale, 0.4f);
    if (const auto mask = std::exchange(m_mask, nullptr))
        mask->removeFromParent();
}

// Only blocks the menu beneath: touching it does nothing.
void WelcomeGuestRUSure::showMask(int z)
{
    const auto mask = Panel::create({1920, 1080});
    mask->setName("block_panel");
    mask->setTouchEnabled(true);
    mask->setSwallowing(true);
    mask->setFill(kMaskFill);
    mask->setTag(HUDTabMask);
    parent()->addChild(mask, z);
    m_mask = mask;
}
