#include "lobby/LobbyBrandSlotScene.h"

#include "engine/Text.h"
#include "engine/View.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "lobby/GameScrollView.h"
#include "lobby/VideoRewardTimer.h"
#include "lobby/WheelTimer.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "widgets/NodeHelpers.h"

namespace {
enum Tag { IceBreakerTag = 10001, VIPTag = 10002, OtherLobbyTag = 10012 };
constexpr int kCardLobby = 1;
constexpr float kTimerInset = 120;
constexpr float kTimerY = 90;
constexpr float kVIPInset = 350;
constexpr int64_t kDaySeconds = 86400;

std::shared_ptr<Text> offerLabel(const std::shared_ptr<Node>& button, const char* name)
{
    const auto label = button->getChildByName<Text>(name);
    if (label) {
        label->clearEffects();
        label->setShadow();
    }
    return label;
}
}

bool LobbyBrandSlotScene::loadButtons(const std::shared_ptr<Node>& root)
{
    if (!root)
        return false;
    configureButton(root, "button_icebreaker", IceBreakerTag);
    configureButton(root, "button_lobby_prev", OtherLobbyTag);
    m_iceBreakerButton = getButton(IceBreakerTag);
    if (m_iceBreakerButton) {
        m_iceBreakerCoins = offerLabel(m_iceBreakerButton, "label_coins_ice");
        m_iceBreakerPrice = offerLabel(m_iceBreakerButton, "label_price_ice");
    }
    return true;
}

void LobbyBrandSlotScene::buttonListener(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended)
        return;
    switch (sender.tag()) {
    case IceBreakerTag: return HUDManager::getInstance()->showTab(HUDTabCredits);
    case VIPTag: return openVIP();
    case OtherLobbyTag: return openOtherLobby(kCardLobby);
    default: return LobbySlotScene::buttonListener(sender, event);
    }
}

bool LobbyBrandSlotScene::loadScene()
{
    if (!LobbySlotScene::loadScene())
        return false;
    sendReminders();
    configureIceBreaker();
    return true;
}

bool LobbyBrandSlotScene::state_idle(bool entered)
{
    const DataManager& data = *DataManager::getInstance();
    if ((data.getVIPJoinFlag() != 0) != m_isJoiningVIP)
        checkJoinVIP();
    if (m_iceBreakerButton && data.hasMonetized())
        m_iceBreakerButton->setVisible(false);
    return LobbySlotScene::state_idle(entered);
}

void LobbyBrandSlotScene::remind(const char* id, int days, const std::string& text)
{
    const std::string name = DataManager::getInstance()->getPlayerFirstName();
    std::string message = text;
    if (!name.empty() && name != "Guest") {
        message.front() = static_cast<char>(std::tolower(message.front()));
        message = name + ", " + message;
    }
    PlatformLink::addOneTimeNotification(id, message, days * kDaySeconds);
}

bool LobbyBrandSlotScene::setupSceneRootNode(const std::shared_ptr<Node>& root)
{
    if (!LobbySlotScene::setupSceneRootNode(root))
        return false;
    const float left = View::get().visibleOrigin().x;
    const float right = left + View::get().visibleSize().width;
    const auto addTimer = [this](const std::shared_ptr<Node>& timer, float x) {
        timer->setPosition({x, kTimerY});
        getActionLayer()->addChild(timer, 1);
    };
    addTimer(WheelTimer::createName("LobbyWheel", getModalLayer(), getLobbyConfig()), right - kTimerInset);
    addTimer(VideoRewardTimer::createName("VideoReward"), left + kTimerInset);
    m_prevLobbyButton = getButton(OtherLobbyTag);
    if (m_prevLobbyButton) {
        m_prevLobbyButton->setX(right);
        m_prevLobbyButton->setVisible(true);
    }
    m_vipCardHolder = deepGetChildByName(root, "card_node");
    updateVIP(kVIPInset);
    m_scrollView->jumpToTopLeft();
    restoreScrollPosition();
    return true;
}
