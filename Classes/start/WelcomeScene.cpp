#include "start/WelcomeScene.h"

#include <algorithm>

#include "engine/Director.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "shell/SystemScene.h"
#include "start/LoadingScene.h"
#include "start/WelcomeGuestRUSure.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr int kGuestTag = 10000;
constexpr int kSocialTag = 10001;
constexpr int kPopupZ = 10;
constexpr float kFirstWait = 0.1f;
constexpr float kLoginWait = 0.2f;
constexpr float kShortestShow = 1; // Seconds before the loading scene may follow.
}

bool WelcomeScene::init()
{
    if (!setupLayers())
        return false;
    setName("WelcomeScene");
    log("Welcome");
    const auto root = loadCentredLayout("WelcomeNode.csb");
    if (!loadButtons(root)) {
        log(LogLevel::Error, "", "Welcome scene failed to load buttons");
        return false;
    }
    enableMenu(false);
    getActionLayer()->addChild(root);
    m_step.resetToState(0);
    log("Welcome: stopping sounds");
    PlatformLink::stopAllSounds();
    PlatformLink::unMute(); // A video's end may never have been shown.
    log("Welcome: Scheduling update");
    scheduleUpdate();
    return true;
}

bool WelcomeScene::loadButtons(const std::shared_ptr<Node>& root)
{
    return root && configureButton(root, "button_guest", kGuestTag)
        && configureButton(root, "button_facebook", kSocialTag);
}

void WelcomeScene::update(float seconds)
{
    m_elapsed += seconds;
    stateEngine();
}

void WelcomeScene::stateEngine()
{
    m_step.next();
    const bool isEntered = m_step.stateChanged();
    if (isEntered)
        log("Welcome State: %d", static_cast<int>(m_step.current()));
    switch (static_cast<WelcomeStep>(m_step.current())) {
    case WelcomeStep::Start: m_stepTimer.mark(); return setNext(WelcomeStep::Wait);
    case WelcomeStep::Wait:
        if (m_stepTimer.waitFor(kFirstWait))
            setNext(DataManager::getInstance()->getLoginState() != loginStateNone ? WelcomeStep::AutomaticLogin
                                                                                  : WelcomeStep::Menu);
        return;
    case WelcomeStep::Menu:
        if (isEntered)
            enableMenu(true);
        return;
    case WelcomeStep::GuestConfirmation:
        if (isEntered)
            confirmGuest();
        return;
    case WelcomeStep::AutomaticLogin: return isEntered ? startLogin(false) : watchLogin(false);
    case WelcomeStep::ChosenLogin: return isEntered ? startLogin(true) : watchLogin(true);
    case WelcomeStep::LaunchLoading:
        if (isEntered)
            launchLoading();
        return;
    }
}

void WelcomeScene::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended)
        return;
    if (sender.tag() == kGuestTag) {
        enableMenu(false);
        DataManager::getInstance()->setLoginState(loginStateGuest);
        setNext(WelcomeStep::GuestConfirmation);
    } else if (sender.tag() == kSocialTag) {
        GameApplication::setForcedLogin(false);
        enableMenu(false);
        DataManager::getInstance()->setLoginState(loginStateFacebook);
        setNext(WelcomeStep::ChosenLogin);
    } else {
        log(LogLevel::Error, "", "ERROR: unknown button tag: %d", sender.tag());
    }
}

void WelcomeScene::setButtonsEnabled(bool isEnabled)
{
    for (const int tag : {kSocialTag, kGuestTag}) {
        enableButton(tag, isEnabled);
        getButton(tag)->setVisible(isEnabled); // A known player is signed in without them.
    }
    if (isEnabled)
        pulseButtons();
    else
        clearButtons();
}

void WelcomeScene::pulseButtons()
{
    if (const auto button = getButton(kSocialTag))
        genericPulseLoop(button, 1.1f, 0.5f);
}

void WelcomeScene::clearButtons()
{
    for (const int tag : {kSocialTag, kGuestTag})
        if (const auto button = getButton(tag))
            cancelPulse(button);
}

void WelcomeScene::refreshMenu()
{
    const bool isSignedIn = GameApplication::isLoggedIn() || GameApplication::isLoggingIn();
    const bool signsInByItself = DataManager::getInstance()->getLoginState() != loginStateNone
        && !GameApplication::isForcedLogin() && isSignedIn;
    enableMenu(!signsInByItself);
}

void WelcomeScene::confirmGuest()
{
    enableMenu(false);
    const auto popup = WelcomeGuestRUSure::create(std::static_pointer_cast<WelcomeScene>(shared_from_this()));
    popup->loadPanel();
    if (!popup->loaded())
        return setNext(WelcomeStep::ChosenLogin);
    getActionLayer()->addChild(popup, kPopupZ);
    popup->slideOut();
}

// The stored login is resumed, a chosen one always starts anew.
void WelcomeScene::startLogin(bool isChosen)
{
    enableMenu(false);
    if (DataManager::getInstance()->getLoginState() != loginStateFacebook)
        PlatformLink::LoginGuest();
    else if (isChosen || GameApplication::isForcedLogin())
        PlatformLink::LoginFB();
    else
        PlatformLink::resumeSession();
}

void WelcomeScene::watchLogin(bool isChosen)
{
    const WelcomeStep next = GameApplication::isLoggedIn() ? WelcomeStep::LaunchLoading : WelcomeStep::Menu;
    if (GameApplication::isLoggingIn())
        m_stepTimer.mark();
    else if (isChosen || m_stepTimer.waitFor(kLoginWait))
        setNext(next);
    if (PlatformLink::hasLoginFailed())
        setNext(WelcomeStep::Menu); // Last: it wins.
}

void WelcomeScene::launchLoading()
{
    if (m_elapsed >= kShortestShow)
        return showLoading();
    const float wait = std::clamp(kShortestShow - m_elapsed, 0.1f, 1.0f);
    log("----------- Delaying launch of loading screen: %0.2f", static_cast<double>(wait));
    callAfter(wait, whileAlive([this] { showLoading(); }));
}

void WelcomeScene::showLoading()
{
    if (Director::get().shownScene().get() != this)
        return; // An error has come up meanwhile.
    log("showLoading()");
    const bool isSocial = DataManager::getInstance()->getLoginState() == loginStateFacebook;
    PlatformLink::analyticsLogin(isSocial ? "Facebook" : "Guest");
    if (const auto scene = LoadingScene::create())
        GameApplication::transitionToScene(scene);
}
