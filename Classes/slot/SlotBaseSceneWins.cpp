// How a win is celebrated and counted up.
#include "slot/SlotBaseScene.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Particles.h"
#include "engine/Random.h"
#include "engine/Timeline.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "widgets/ManagedAnimation.h"

namespace {
constexpr int kCelebrationZ = 200;
constexpr const char* kCelebration = "BigWin"; // The node's name for all three levels.
constexpr int64_t kReminderSeconds = 82800;
constexpr double kDucked = 0.7;

void remind(const char* id, const std::string& text, const std::string& textAfterName)
{
    const std::string name = DataManager::getInstance()->getPlayerFirstName();
    const bool isNamed = !name.empty() && name != "Guest";
    PlatformLink::addOneTimeNotification(id, isNamed ? name + textAfterName : text, kReminderSeconds);
}
}

SlotBaseScene::CelebrationLevel SlotBaseScene::celebrationLevel(int64_t win) const
{
    const auto reaches = [&](int multiple) { return multiple != 0 && win >= multiple * getWager(); };
    if (reaches(m_gigaWinMultiple))
        return CelebrationLevel::Giga;
    if (reaches(m_megaWinMultiple))
        return CelebrationLevel::Mega;
    return reaches(m_bigWinMultiple) ? CelebrationLevel::Big : CelebrationLevel::None;
}

const char* SlotBaseScene::celebrationSound(CelebrationLevel level)
{
    switch (level) {
    case CelebrationLevel::Giga: return "sound_credit_giga";
    case CelebrationLevel::Mega: return "sound_credit_mega";
    case CelebrationLevel::Big: return "sound_credit_big";
    case CelebrationLevel::None: return "";
    }
    return "";
}

void SlotBaseScene::playCreditUp()
{
    setMeterValue(SlotWinMeter, 0, false);
    const int64_t win = m_result->getTotalWin();
    const CelebrationLevel level = celebrationLevel(win);
    const SoundData_t sound = valueAt(m_config.sounds, celebrationSound(level));
    switch (level) {
    case CelebrationLevel::Giga: showGigaWin(); break;
    case CelebrationLevel::Mega: showMegaWin(); break;
    case CelebrationLevel::Big: showBigWin(); break;
    case CelebrationLevel::None:
        if (m_config.exclamMultiple > 0 && win >= m_config.exclamMultiple * getWager())
            playRandomExclam(m_config, m_scenePath);
        break;
    }
    const bool isCelebrated = level != CelebrationLevel::None;
    if (isCelebrated)
        stopReelSpinSound();
    const int ducked = static_cast<int>(m_reelSpinSound);
    if (sound.main.empty()) {
        rollupMeterValue(SlotWinMeter, win, 0, ducked, false, isCelebrated);
    } else {
        const bool isLooping = sound.playTime == 0;
        const int index = static_cast<int>(PlatformLink::playSoundFile(m_slotName, m_scenePath, sound, isLooping));
        if (isLooping)
            rollupMeterValue(SlotWinMeter, win, index, ducked, true, isCelebrated);
        else
            rollupTimedMeterValue(SlotWinMeter, static_cast<float>(sound.playTime), win, index, ducked, isCelebrated);
    }
    PlatformLink::duckSound(m_reelSpinSound, kDucked);
}

bool SlotBaseScene::showCelebration(const char* animation)
{
    const auto node = ManagedAnimation::create(*m_spec, "", m_config.keyPrefix, animation);
    if (!node)
        return false;
    node->setPosition({960, 540});
    node->setName(kCelebration);
    getActionLayer()->addChild(node, kCelebrationZ);
    node->animate2("intro", "loop", false, false);
    return true;
}

bool SlotBaseScene::showBigWin() { return showCelebration("BigWin"); }

bool SlotBaseScene::showMegaWin()
{
    if (!showCelebration("MegaWin"))
        return false;
    const std::string rest = " Mega Win yesterday in " + PlatformLink::slotDisplayName(m_slotName) + "!  Cha-ching!";
    remind("MegaWinNote", "Awesome" + rest, ", awesome" + rest);
    return true;
}

bool SlotBaseScene::showGigaWin()
{
    if (!showCelebration("GigaWin"))
        return false;
    const std::string rest = " Giga Win yesterday in " + PlatformLink::slotDisplayName(m_slotName) + "! Cha-ching!";
    remind("GigaWinNote", "Amazing" + rest, ", congrats on the" + rest);
    return true;
}

bool SlotBaseScene::hideBigWin()
{
    const auto celebration = getActionLayer()->getChildByName<ManagedAnimation>(kCelebration);
    if (celebration)
        celebration->animate2("loop", "outro", true, true);
    return celebration != nullptr;
}

bool SlotBaseScene::removeBigWin()
{
    const auto celebration = getActionLayer()->getChildByName(kCelebration);
    if (celebration)
        celebration->removeFromParent();
    return celebration != nullptr;
}

void SlotBaseScene::startSceneAnimation()
{
    if (m_sceneRoot && m_sceneTimeline)
        m_sceneRoot->runAction(m_sceneTimeline);
}

void SlotBaseScene::stopSceneAnimation()
{
    if (m_sceneRoot && m_sceneTimeline)
        m_sceneRoot->stopAction(m_sceneTimeline);
}

void SlotBaseScene::playRandomExclam(const SlotConfigData& spec, const std::string& path)
{
    playRandomSound(spec, spec.exclamSounds, path);
}

void SlotBaseScene::playRandomAww(const SlotConfigData& spec, const std::string& path)
{
    playRandomSound(spec, spec.awwSounds, path);
}

void SlotBaseScene::playRandomSound(
    const SlotConfigData& spec, const std::vector<std::string>& names, const std::string& path)
{
    if (names.empty())
        return;
    const std::string& name = names[names.size() == 1 ? 0 : randomBits() % names.size()];
    PlatformLink::playSoundFile(m_slotName, path, valueAt(spec.sounds, name), false);
}

void SlotBaseScene::coinBurst(float intensity)
{
    constexpr float kSeconds = 5;
    const auto coins = Particles::create("particles_coinburst.plist");
    if (!coins)
        return log(LogLevel::Warning, "", "coinBurst: failed to create emitter");
    const float scale = std::min(intensity > 1 ? intensity / 10 + 1 : intensity, 5.0f);
    coins->setPosition({960, 0});
    getActionLayer()->addChild(coins, kCelebrationZ);
    coins->setTotalCount(static_cast<int>(scale * 200));
    coins->restart();
    coins->runAction(Action::sequence({Action::delay(kSeconds), Action::removeSelf()}));
}

bool SlotBaseScene::preLoadAnimation(const std::string& name, const SlotConfigData& spec)
{
    const std::string key = spec.keyPrefix + ".animations." + name + ".filename";
    const std::string file = m_spec->getString(key);
    if (file.empty())
        log(LogLevel::Warning, "", "preLoadAnimation: failed to find animation in configuration: %s using key: %s",
            name.c_str(), key.c_str());
    else if (!Files::exists(file))
        log(LogLevel::Warning, "", "preLoadAnimation: failed to find animation file: %s", file.c_str());
    else
        return loadLayout(file) != nullptr;
    return false;
}

void SlotBaseScene::rollupBonusWin(int64_t amount, int loopSound, int duckedSound, bool isQuiet)
{
    rollupMeterValue(SlotWinMeter, amount, loopSound, duckedSound, isQuiet, false);
}

void SlotBaseScene::setBonusWin(int64_t amount, bool isInstant) { setMeterValue(SlotWinMeter, amount, isInstant); }
