#include "popups/HUDSettings.h"

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "engine/Slider.h"
#include "engine/Text.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"
#include "widgets/NodeHelpers.h"

namespace {
enum Tag : int {
    kSpinNormal = HUDTabMain + 1, // The three styles in their order.
    kSpinFast,
    kSpinUltra,
    kLogIn,
    kLogOut,
    kLike,
    kRate,
    kHelp,
    kSupport,
    kVersion,
    kPlayerID,
};

constexpr struct {
    Tag tag;
    const char* name;
} kButtons[] = {
    {kSpinNormal, "button_style_normal"},
    {kSpinFast, "button_style_fast"},
    {kSpinUltra, "button_style_ultra"},
    {kLogIn, "button_fblogin"},
    {kLogOut, "button_fblogout"},
    {kLike, "button_like"},
    {kRate, "button_rate"},
    {kHelp, "button_help"},
    {kSupport, "button_support"},
};

constexpr const char* kSpinStyleEvents[] = {"SpinNormal", "SpinFast", "SpinUltra"};
constexpr size_t kHiddenIDLength = 24; // Players are told apart by the rest.

void report(const std::string& element) { PlatformLink::analyticsUI(element, "Settings"); }

void openPage(const char* key, const char* event = nullptr)
{
    const std::string url = GameApplication::getConfigManager()->getString(key);
    if (url.empty())
        return log(LogLevel::Warning, "", "Missing URL Configuration for %s", key);
    if (event)
        report(event);
    PlatformLink::exitToURL(url);
}
}

std::shared_ptr<HUDSettings> HUDSettings::create(int tabId) { return initialised(new HUDSettings(tabId)); }

bool HUDSettings::loadButtons(const std::shared_ptr<Node>& node)
{
    HUDPanel::loadButtons(node);
    for (const auto& [tag, name] : kButtons)
        configureButton(tag, findButton(node, name));
    showSocialButtons(node);
    refreshSpinStyleButtons();
    if (const auto slider = node->getChildByName<Slider>("slider_volume")) {
        slider->setPercent(static_cast<int>(DataManager::getInstance()->getMasterVolume()));
        slider->setHandler(
            whileAlive([this](Widget& sender, WidgetEvent event) { percentChangedEvent(sender, event); }));
        showVolume(*slider);
    }
    return true;
}

void HUDSettings::percentChangedEvent(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::PercentChanged)
        return;
    const auto& slider = static_cast<Slider&>(sender);
    DataManager::getInstance()->setMasterVolume(slider.percent());
    showVolume(slider);
}

void HUDSettings::showVolume(const Slider& slider) const
{
    if (const auto fill = deepGetChildByName(panel(), "volume_fill"))
        fill->setContentSize(
            {slider.contentSize().width * static_cast<float>(slider.percent()) / 100, fill->contentSize().height});
}

void HUDSettings::showSocialButtons(const std::shared_ptr<Node>& node) const
{
    const bool isSocial = isSocialPlayer();
    for (const auto& [name, isShown] : {std::pair {"button_fblogin", !isSocial}, {"button_fblogout", isSocial}}) {
        if (const auto button = deepGetChildByName(node, name))
            button->setVisible(isShown);
        else
            log(LogLevel::Warning, "", "button not found: %s", name);
    }
}

bool HUDSettings::loadLabels(const std::shared_ptr<Node>& node)
{
    if (!node)
        return false;
    configureLabel(node, "label_version", kVersion);
    configureLabel(node, "label_id", kPlayerID);
    setLabelString(kVersion, PlatformLink::getAppVersion(), 0);
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    setLabelString(kPlayerID, uuid.substr(std::min(uuid.size(), kHiddenIDLength)), 0);
    return true;
}

void HUDSettings::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended || isClosing())
        return;
    const int tag = sender.tag();
    if (tag >= kSpinNormal && tag <= kSpinUltra)
        return chooseSpinStyle(tag - kSpinNormal);
    if (tag < kLogIn || tag > kSupport)
        return HUDPanel::buttonListener(sender, event);
    slideIn();
    switch (tag) {
    case kLogIn: return logIn();
    case kLogOut: return logOut();
    case kLike: report("FBLike"); return openPage("URLFBLike");
    case kRate: report("RateUs"); return PlatformLink::rateUs();
    case kHelp: return openPage("URLHelp", "AppHelp");
    case kSupport: return openPage("URLSupport", "AppSupport");
    default: break;
    }
}

void HUDSettings::chooseSpinStyle(int style)
{
    DataManager::getInstance()->setSpinStyle(style);
    report(kSpinStyleEvents[style]);
    refreshSpinStyleButtons();
}

// Both lead to the welcome scene, which starts later and by the login state.
void HUDSettings::logIn()
{
    PlatformLink::Logout();
    DataManager::getInstance()->setLoginState(loginStateFacebook);
    report("Login");
}

void HUDSettings::logOut()
{
    DataManager::getInstance()->setLoginState(loginStateNone);
    PlatformLink::clearKeychain();
    PlatformLink::Logout();
    report("Logout");
}

void HUDSettings::refreshSpinStyleButtons()
{
    const std::shared_ptr<Widget> buttons[] = {getButton(kSpinNormal), getButton(kSpinFast), getButton(kSpinUltra)};
    if (!buttons[0] || !buttons[1] || !buttons[2])
        return log(LogLevel::Warning, "", "refreshSpinStyleButtons: Error: Spin Style Button not found");
    const int chosen = DataManager::getInstance()->getSpinStyle();
    if (chosen < 0 || chosen > 2)
        return log(LogLevel::Warning, "", "Unknown spin style for settings panel: %d", chosen);
    for (int style = 0; style < 3; ++style) {
        buttons[style]->setEnabled(style != chosen);
        buttons[style]->setBright(style != chosen);
    }
}
