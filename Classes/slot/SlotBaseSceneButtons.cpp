// The buttons below the reels, the bet, and what the bet is high enough for.
#include "slot/SlotBaseScene.h"

#include "bank/GP_ZIDDetail.h"
#include "base/MapValue.h"
#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "vip/GP_VIPDetail.h"
#include "vip/VIPPopups.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kHoldSeconds = 1; // Until a held spin button plays on by itself.
}

bool SlotBaseScene::loadButtons(const std::shared_ptr<Node>& root)
{
    if (!root || !configureButton(m_dashboard, "button_spin", SlotSpinButton)
        || !configureButton(m_dashboard, "button_help", SlotHelp)
        || !configureButton(m_dashboard, "button_bet_l", SlotBetDown)
        || !configureButton(m_dashboard, "button_bet_r", SlotBetUp))
        return false;
    m_vipNode = deepGetChildByName(root, "vip_node");
    updateVIP();
    return true;
}

void SlotBaseScene::buttonListener(Widget& sender, WidgetEvent event)
{
    const int tag = sender.tag();
    const bool isReleased = event == WidgetEvent::Ended || event == WidgetEvent::Cancelled;
    if (tag == SlotSpinButton && isReleased)
        sender.stopAllActions(); // Also for a finger that slid off: nobody holds it any longer.
    const auto button = getButton(tag);
    if (m_isLeaving || (button && !button->isEnabled()))
        return;
    if (event == WidgetEvent::Began && tag == SlotSpinButton)
        return prepareAutoplay();
    if (event != WidgetEvent::Ended)
        return;
    switch (tag) {
    case SlotLobbyButton:
        playButtonSound();
        if (!DataManager::getInstance()->hasLobby())
            DataManager::getInstance()->setHasLobby();
        return returnToLobby();
    case SlotSpinButton: return startSpinFromButton();
    case SlotBetUp: {
        const int multiple = m_config.getNextBetMultiple(getBetMultiple());
        const bool isHighest = multiple == DataManager::getInstance()->getBetMultipleMax();
        return changeBet(multiple, isHighest ? "S_BetMult_Max.caf" : "S_BetMult_Up.caf");
    }
    case SlotBetDown: return changeBet(m_config.getPrevBetMultiple(getBetMultiple()), "S_BetMult_Down.caf");
    case SlotHelp:
        hideBetBadges();
        playButtonSound();
        PlatformLink::analyticsUI("Help", m_slotName);
        return showHelp();
    case SlotBankDetails:
        hideBetBadges();
        presentOn(getModalLayer(), GP_ZIDDetail::create(m_sceneFolder, {960, 540}, m_slotName, m_config, m_baseBet));
        return;
    case SlotVIPDetails:
        if (presentOn(getModalLayer(), GP_VIPDetail::create("HUD", {960, 540})))
            PlatformLink::analyticsUI("VIPDetail", m_slotName);
        return;
    default: log(LogLevel::Error, "", "ERROR: unknown button tag: %d", tag);
    }
}

void SlotBaseScene::playButtonSound() const
{
    PlatformLink::playSoundFile(m_slotName, m_scenePath, valueAt(m_config.sounds, "sound_button"), false);
}

void SlotBaseScene::prepareAutoplay()
{
    if (!DataManager::getInstance()->hasPlayed())
        DataManager::getInstance()->setHasPlayed();
    const auto button = getButton(SlotSpinButton);
    if (button && getCredits() >= getWager())
        button->callAfter(kHoldSeconds, [this] { signalAutoplayEnabled(); });
}

void SlotBaseScene::startSpinFromButton()
{
    if (getCredits() < getWager())
        return checkWagerRV();
    if (const auto button = getButton(SlotSpinButton))
        button->setScale(1);
    if (m_isAutoplayOn || !HUDManager::getInstance()->mayWager()) // A popup may open while the finger rests.
        return;
    setButtonsEnabled(false); // A second finger could still raise the bet beyond the credits just checked.
    setNext(SlotSpinState::PrepGame);
    playButtonSound();
    playReelSpin();
}

void SlotBaseScene::changeBet(int multiple, const char* sound)
{
    DataManager::getInstance()->setBetMultiple(m_slotName, multiple);
    setMeterValue(SlotBetMeter, int64_t {multiple} * m_baseBet, false);
    PlatformLink::playSoundFile(m_slotName, "", "", sound, "", 1, false);
    setButtonsEnabled(true);
    showEligibility(multiple, true);
}

void SlotBaseScene::hideBetBadges() const { HUDManager::getInstance()->closeActiveTab(); }

void SlotBaseScene::setButtonsEnabled(bool isEnabled)
{
    HUDManager::getInstance()->sceneBusy(!isEnabled);
    for (const int tag : {SlotBetUp, SlotBetDown, SlotHelp, SlotSpinButton})
        enableButton(tag, isEnabled);
}

void SlotBaseScene::showEligibility(int betMultiple, bool showHUD)
{
    const int64_t wager = int64_t {betMultiple} * m_baseBet;
    const int count = m_config.isEnabledTsm() + m_config.isEnabledZID() + m_config.isEnabledPJB();
    const bool hasTsm = m_config.isEligibleTsm(betMultiple);
    const bool hasBank = m_config.isEligibleZID(wager);
    const bool hasJackpot = m_config.isEligiblePJB(wager);
    if (showHUD) {
        HUDManager& hud = *HUDManager::getInstance();
        if (m_config.isEnabledTsm())
            hud.showEligibleTsM(hasTsm, int64_t {m_config.eligibleTsm} * m_baseBet, m_config.isEnabledZID(), count);
        if (m_config.isEnabledZID())
            hud.showEligibleZID(hasBank, m_config.eligibleZID, m_config.isEnabledTsm(), count);
        if (m_config.isEnabledPJB())
            hud.showEligiblePJB(hasJackpot, m_config.eligiblePJB, true, count);
    }
    showTSMBadge(hasTsm);
    showZIDBadge(hasBank);
    showPJBBadge(hasJackpot);
}
