// How a round of free spins comes up and leaves again.
#include "bonus/SlotBonusFreespin.h"

#include "engine/Button.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"
#include "slot/SlotBaseScene.h"
#include "widgets/NodeHelpers.h"

namespace {
enum Tag {
    StartButton = 11001,
    SpinsMeter,
    TotalSpinsMeter,
    CreditsMeter,
    WinMeter,
    YouWonMeter,
    MultiplierMeter,
};
constexpr Vec2 kMiddle {960, 540};
constexpr float kMessageSeconds = 3;
constexpr float kMessageAfterPickSeconds = 2.8f;
constexpr float kSwapSeconds = 1;

bool isLayout(const std::string& file) { return file.ends_with("csb"); }
}

void SlotBonusFreespin::refreshHeader()
{
    if (m_freespinLabel)
        updateHeader(scene().getReelZoom());
}

bool SlotBonusFreespin::loadLabels(const std::shared_ptr<Node>& root)
{
    if (!root)
        return false;
    configureLabel(root, "label_spins", SpinsMeter);
    configureLabel(root, "label_spins_total", TotalSpinsMeter);
    configureLabel(root, "label_credits_fs", CreditsMeter);
    configureLabel(root, "label_win_fs", WinMeter);
    configureLabel(root, "label_multiplier", MultiplierMeter);
    m_freespinLabel = root->getChildByName("freespin_label");
    log("%s", m_freespinLabel ? "Found freespin label" : "Did not find freespin label.");
    return true;
}

bool SlotBonusFreespin::slotbonus_trigger(bool entered)
{
    m_messageInSeconds = m_config.initiateFromPick ? kMessageAfterPickSeconds : kMessageSeconds;
    return !m_config.initiateFromPick && SlotBonus::slotbonus_trigger(entered);
}

// What the paid spin's features laid over them is back after the round.
void SlotBonusFreespin::takeOverReels()
{
    scene().hideMysterySymbols(scene().getSCD());
    scene().clearReplicatorSymbols(scene().getSCD());
    swapReels(*getBonusReelStrips());
}

bool SlotBonusFreespin::slotbonus_present(bool entered)
{
    refreshHeader();
    if (entered) {
        m_spinsPlayed = 0;
        m_startingMultiplier = 1;
        showMessageIn();
        if (m_hasAlternateFrame)
            swapFrame();
        const auto cover = m_backgroundFile.empty() ? nullptr : loadPicture(m_backgroundFile);
        if (cover) {
            cover->setAnchor({0.5f, 0.5f});
            scene().addBackgroundCover(cover);
        }
        m_timer.mark();
        m_playState.resetToState(0);
        return true;
    }
    if (m_playState.current() == 0 && m_timer.waitFor(kSwapSeconds)) {
        takeOverReels();
        m_playState.resetToState(1);
    }
    if (!m_timer.waitFor(m_messageInSeconds))
        return true;
    removeMessageIn();
    showBonusScene();
    setMeterValue(CreditsMeter, scene().getCredits());
    m_shownTotalSpins = 0;
    m_shownMultiplier = 0;
    updateSpinsMeter();
    updateMultiplierMeter(false);
    return false;
}

bool SlotBonusFreespin::slotbonus_setup(bool entered)
{
    if (!entered)
        return !m_timer.waitFor(static_cast<float>(m_totalSpins + 1) * m_incrementDelay);
    refreshHeader();
    m_spinsPlayed = m_totalSpins = m_shownTotalSpins = m_shownMultiplier = 0;
    m_startingMultiplier = 1;
    m_reelRows = m_config.reelRows;
    m_wonEverySpin = true;
    m_stamper = {};
    updateSpinsMeter();
    updateMultiplierMeter(false);
    addTotalFreespins(getStartingSpins(), false);
    addTotalMultiplier(getStartingMultiplier());
    m_timer.mark();
    return true;
}

void SlotBonusFreespin::showStartButton()
{
    const auto button = addButton(getMessageLayer(), kMiddle, "button_start", StartButton, m_config.buttonStartUp,
        m_config.buttonStartDown, m_config.buttonStartDown, 150);
    if (button)
        genericPulseLoop(button, 1.1f, 0.5f);
    m_isWaitingForStart = button != nullptr; // Without a button the round starts by itself.
}

void SlotBonusFreespin::removeStartButton()
{
    if (const auto button = getMessageLayer()->getChildByTag(StartButton))
        button->removeFromParent();
}

void SlotBonusFreespin::handleButton(Widget& sender, WidgetEvent event)
{
    if (event != WidgetEvent::Ended)
        return;
    if (sender.tag() == StartButton)
        m_isWaitingForStart = false;
    else
        log(LogLevel::Error, "", "ERROR: Bonus Round: %s unknown button tag: %d", m_templateName.c_str(), sender.tag());
}

bool SlotBonusFreespin::slotbonus_ready(bool entered)
{
    if (entered) {
        refreshHeader();
        showStartButton();
        m_waitSound = playBonusSound("sound_BonusWait", true);
        m_extraWaitSound = playBonusSound("sound_BonusWait_extra", true);
        return true;
    }
    if (m_isWaitingForStart)
        return true;
    removeStartButton();
    PlatformLink::stopSoundWithIndex(std::exchange(m_waitSound, 0));
    PlatformLink::stopSoundWithIndex(std::exchange(m_extraWaitSound, 0));
    return false;
}

void SlotBonusFreespin::startReelSpinSound() { m_reelSpinSound = playBonusSound("sound_reelspin", true); }

void SlotBonusFreespin::endReelSpinSound() { PlatformLink::stopSoundWithIndex(std::exchange(m_reelSpinSound, 0)); }

bool SlotBonusFreespin::slotbonus_play(bool entered)
{
    if (!entered)
        return playFreespin();
    showBubbles();
    m_spinsPlayed = 0;
    m_bonusWin = 0;
    m_playState.resetToState(static_cast<uint32_t>(FreespinState::Init));
    m_shownTotalSpins = m_totalSpins;
    m_shownMultiplier = m_startingMultiplier;
    updateSpinsMeter();
    startReelSpinSound();
    return true;
}

bool SlotBonusFreespin::showMessageOut()
{
    if (!SlotBonus::showMessageOut())
        return false;
    if (isLayout(m_config.messageOut)) {
        configureLabel(m_messageNode, "label_youwon", YouWonMeter);
        setMeterValue(YouWonMeter, m_bonusWin);
        for (const auto& [name, isShown] : {std::pair {"won", m_bonusWin > 0}, {"nothing", m_bonusWin == 0}})
            show(deepGetChildByName(m_messageNode, name), isShown);
    }
    playBonusSound("sound_depart", false);
    return true;
}

void SlotBonusFreespin::removeMessageOut()
{
    if (isLayout(m_config.messageOut))
        forgetLabel(YouWonMeter);
    SlotBonus::removeMessageOut();
}

// They count since the play was decided. Only the prize of a question within the spins can add one now.
void SlotBonusFreespin::checkFSAchievements()
{
    scene().rewardFreespins({.win = m_bonusWin, .spins = m_totalSpins, .isEverySpinWon = m_wonEverySpin});
}

bool SlotBonusFreespin::slotbonus_depart(bool entered)
{
    SlotBaseScene& slot = scene();
    if (entered) {
        if (m_usesShark)
            removeShark();
        showMessageOut();
        m_timer.mark();
        checkFSAchievements();
        PlatformLink::fadeOutSoundWithIndex(std::exchange(m_reelSpinSound, 0), 0.5f, false);
        m_playState.resetToState(0);
        if (m_hasAlternateFrame)
            restoreFrame();
        return true;
    }
    const bool isOver = m_timer.waitFor(static_cast<float>(m_config.exitTimer));
    if (m_playState.current() == 0 && (isOver || m_timer.waitFor(kSwapSeconds))) {
        slot.restoreReels();
        m_playState.resetToState(1);
    }
    if (!isOver)
        return true;
    slot.clearMysterySymbols(m_config);
    slot.clearReplicatorSymbols(m_config);
    slot.clearStickyWilds(m_config);
    removeMessageOut();
    slot.clearBackgroundCover();
    removeBonusScene();
    slot.reloadMysterySymbols(slot.getSCD());
    slot.reloadReplicatedSymbols(slot.getSCD());
    slot.reloadBurstingSymbols(slot.getSCD());
    return false;
}
