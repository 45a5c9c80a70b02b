// When the reels start and stop, what they sound like, and how the player lets the machine play on.
#include "slot/SlotBaseScene.h"

#include "base/MapValue.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "slot/ReelGroupNode.h"
#include "widgets/NodeHelpers.h"
#include "widgets/TapOutNode.h"

namespace {
enum SpinStyle { Fast = 1, Ultra = 2 };
constexpr float kFastDelay = 0.25f;
constexpr float kRestSeconds = 0.75f;
}

void SlotBaseScene::playReelSpin()
{
    if (m_nextReelSpinSound >= m_config.reelSpinSounds.size())
        m_nextReelSpinSound = 0;
    endIdleMode();
    const bool startsAnew = m_config.spinAudioStyle == 1;
    if (startsAnew)
        stopReelSpinSound();
    if (m_reelSpinSound != 0) {
        PlatformLink::resumeSoundWithIndex(m_reelSpinSound);
    } else if ((startsAnew || m_config.spinAudioStyle == 0) && !m_config.reelSpinSounds.empty()) {
        const SoundData_t sound = valueAt(m_config.sounds, m_config.reelSpinSounds[m_nextReelSpinSound]);
        if (!sound.main.empty())
            m_reelSpinSound = PlatformLink::playSoundFile(m_slotName, m_scenePath, sound, true);
    }
    ++m_nextReelSpinSound;
}

// It only pauses: a player who takes his time between two spins would hear nothing but the tune's first bars.
void SlotBaseScene::restReelSpinSound()
{
    m_isReelSpinSoundAtRest = true;
    PlatformLink::fadeOutSoundWithIndex(m_reelSpinSound, kRestSeconds, true);
    preloadSounds({"sound_background"}); // If he stays away, this comes next.
}

void SlotBaseScene::preloadSounds(const std::vector<std::string>& names) const
{
    for (const std::string& name : names)
        PlatformLink::preloadSound(m_scenePath, valueAt(m_config.sounds, name));
}

void SlotBaseScene::stopReelSpinSound() { PlatformLink::stopSoundWithIndex(std::exchange(m_reelSpinSound, 0)); }

void SlotBaseScene::setStopTimers(int stop, const SlotConfigData& spec)
{
    const int style = DataManager::getInstance()->getSpinStyle();
    if (style == Ultra)
        return tapOutReels(0, spec);
    float step = static_cast<float>(spec.reelStopInterval);
    float delay = static_cast<float>(spec.reelSpinTime) - step;
    if (style == Fast) {
        delay = kFastDelay;
        step /= 2;
    }
    m_reelGroup->stopReelsAfter(stop, m_reelGroup->stopTimes(spec, delay + step, step));
}

void SlotBaseScene::tapOutReels(int stop, const SlotConfigData&)
{
    m_reelGroup->stopAllActions();
    m_reelGroup->setTappedOut();
    m_reelGroup->clearHyperspins();
    for (int i = 0; i < static_cast<int>(m_reelGroup->getReels().size()); ++i)
        m_reelGroup->StopReel(i, stop);
}

bool SlotBaseScene::hasTappedOut() const { return m_reelsTapOut->hasTappedOut(); }
bool SlotBaseScene::playButtonHeld() const { return m_isAutoplayOn; }

void SlotBaseScene::signalAutoplayEnabled()
{
    const bool isIdle = m_spinState.current() == static_cast<uint32_t>(SlotSpinState::Idle);
    if (m_isLeaving || !isIdle || !HUDManager::getInstance()->mayWager() || getCredits() < getWager())
        return;
    SoundData_t ding;
    ding.main = "S_Hold_Ding.caf";
    ding.volume = 1;
    ding.useAppResource = 1;
    PlatformLink::playSoundFile(m_slotName, "", ding, false);
    if (const auto button = getButton(SlotSpinButton))
        genericPulse(button, 1.1f, 0.25f, 1);
    setButtonsEnabled(false);
    m_isAutoplayOn = true;
    updateAutoButton(true);
    setNext(SlotSpinState::PrepGame);
    m_autoplayTapOut->enable();
    playReelSpin();
}

void SlotBaseScene::clearHoldToPlay()
{
    m_isAutoplayOn = false;
    updateAutoButton(false);
    m_autoplayTapOut->disable();
}

void SlotBaseScene::updateAutoButton(bool isAutoplayOn)
{
    show(m_autoText, isAutoplayOn);
    show(m_playText, !isAutoplayOn);
    show(m_autoButton, isAutoplayOn);
}

// What the play was paid for comes back, not what the specification lists.
void SlotBaseScene::restoreReels()
{
    m_reelGroup->setConfigData(m_config);
    m_reelGroup->setPaylines(m_config.getPaylineSet());
    m_reelGroup->setSymbols(m_config.getSymbolSet());
    const auto& strips = m_result ? m_result->getReelStripSet(0) : nullptr;
    m_reelGroup->setReelstrips(strips ? *strips : *m_config.getStripSet(&m_playRNG));
    if (m_result) {
        swapMysteryReels(*m_result, 0, m_config);
        m_reelGroup->setReelsToStop(m_result->getStops(0));
    }
    m_reelGroup->setReelsZOrder(m_config.reelZValues);
    m_reelGroup->resetReels();
    reloadBurstingSymbols(m_config);
    reloadReplicatedSymbols(m_config);
    m_reelGroup->setReelStopSound(valueAt(m_config.sounds, "sound_reelstop"));
    m_reelGroup->loadReelSettings();
}
