// What a machine does to be noticed: music when nobody plays, and in some titles a small thing that flies by and pays
// whoever taps it.
#include "slot/SlotBaseScene.h"

#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "base/NumberFormat.h"
#include "engine/Log.h"
#include "engine/Particles.h"
#include "engine/Text.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kMusicInSeconds = 1;
constexpr float kMusicOutSeconds = 0.5f;
constexpr float kRewardSeconds = 1.5f;
constexpr float kCoinRate = 500;
constexpr float kBelow = -50;
constexpr float kAbove = 1500;

int drawBelow(SeededRNG& random, int count) { return static_cast<int>(random.randMod(static_cast<uint32_t>(count))); }
int drawSign(SeededRNG& random, int sign) { return drawBelow(random, 2) == 1 ? -1 : sign; }

float drawScale(SeededRNG& random, int minScale, int maxScale)
{
    return static_cast<float>(drawBelow(random, maxScale - minScale) + minScale) / 100;
}

Vec2 point(int x, float y) { return {static_cast<float>(x), y}; }
}

void SlotBaseScene::startIdleMode()
{
    if (std::exchange(m_isIdleMode, true))
        return;
    PlatformLink::fadeOutSoundWithIndex(std::exchange(m_reelSpinSound, 0), kMusicOutSeconds, false);
    const SoundData_t music = valueAt(m_config.sounds, "sound_background");
    m_idleMusic = PlatformLink::fadeInSoundFile(
        m_slotName, m_scenePath, music.lead, music.main, music.tail, music.volume, true, kMusicInSeconds);
}

void SlotBaseScene::endIdleMode()
{
    if (!std::exchange(m_isIdleMode, false))
        return;
    PlatformLink::fadeOutSoundWithIndex(std::exchange(m_idleMusic, 0), kMusicOutSeconds, false);
}

void SlotBaseScene::configureEasterEgg()
{
    if (!m_spec->hasTarget("easterEggFlight"))
        return;
    if (m_spec->getInt("easterEggFlight.isColored") == 1)
        loadColorButtonEasterEgg();
    else
        loadSingleButtonEasterEgg();
}

void SlotBaseScene::loadSingleButtonEasterEgg()
{
    const std::string picture = m_spec->getString("easterEgg");
    m_easterEggWin = m_spec->getInt("easterEggWin");
    m_eggButton = picture.empty() ? nullptr : Button::create(picture, picture);
    m_areEasterEggsOn = m_eggButton != nullptr;
    if (!m_areEasterEggsOn)
        return;
    m_eggEmitter = Particles::create("coin_burst_particle.plist");
    if (m_eggEmitter) {
        m_eggEmitter->stop();
        m_eggEmitter->setEmissionRate(kCoinRate);
        getModalLayer()->addChild(m_eggEmitter);
    }
    m_eggText = Text::create("+" + commaString(m_easterEggWin, false), "Arial Bob.ttf", 36);
    m_eggText->setVisible(false);
    getModalLayer()->addChild(m_eggText);
    m_eggButton->setHandler([this](Widget&, WidgetEvent event) {
        if (event == WidgetEvent::Ended)
            takeEasterEgg();
    });
    resetBubble();
    getModalLayer()->addChild(m_eggButton);
}

void SlotBaseScene::loadColorButtonEasterEgg()
{
    loadSingleButtonEasterEgg();
    if (m_eggButton)
        m_eggButton->setColor({255, 255, 0});
}

void SlotBaseScene::runEasterEgg()
{
    if (!m_eggButton || m_isLeaving)
        return;
    log("%s Easter Egg", PlatformLink::slotDisplayName(m_slotName).c_str());
    const std::string kind = m_spec->getString("easterEggFlight.kind");
    const int minScale = m_spec->getInt("easterEggFlight.minScale");
    const int maxScale = m_spec->getInt("easterEggFlight.maxScale");
    if (kind == "tumbleweed")
        return generateTumbleweed(minScale, maxScale, m_spec->getInt("easterEggFlight.heightRange"));
    const auto pulse = static_cast<float>(m_spec->getDouble("easterEggFlight.pulse"));
    if (kind == "bubble")
        generateBubble(minScale, maxScale, pulse);
    else if (kind == "balloon")
        generateBalloon(minScale, maxScale, pulse);
    else if (kind == "fall")
        generateFallingEgg(minScale, maxScale, pulse);
}

// A flight takes the button from the one before, if that still lasts.
void SlotBaseScene::prepareEggFlight()
{
    m_eggButton->stopAllActions();
    m_eggButton->setRotation(0);
    m_eggButton->setVisible(true);
    m_eggButton->setTouchEnabled(true);
    m_presentationRNG.seed(m_masterRNG.rand_u32());
}

void SlotBaseScene::startEggFlight(Vec2 from, float scale, int seconds, ActionPtr flight)
{
    m_eggButton->setPosition(from);
    m_eggButton->setScale(scale);
    m_eggButton->runAction(std::move(flight));
    m_eggButton->callAfter(static_cast<float>(seconds + 1), [this] { resetBubble(); });
}

void SlotBaseScene::generateBubble(int minScale, int maxScale, float pulse)
{
    log("Generating Bubble");
    prepareEggFlight();
    const int from = drawBelow(m_presentationRNG, 1151) + 500;
    const int to = drawBelow(m_presentationRNG, 1251) + 400;
    const float scale = drawScale(m_presentationRNG, minScale, maxScale);
    const int seconds = drawBelow(m_presentationRNG, 5) + 8;
    flyEggCurve(point(from, kBelow), point(to, kAbove), scale, pulse, seconds);
}

void SlotBaseScene::generateBalloon(int minScale, int maxScale, float pulse)
{
    log("Generating Balloon");
    prepareEggFlight();
    const int from = drawBelow(m_presentationRNG, 900) + 500;
    const int to = from + drawBelow(m_presentationRNG, 200);
    const float scale = drawScale(m_presentationRNG, minScale, maxScale);
    const int seconds = drawBelow(m_presentationRNG, 3) + 8;
    flyEggCurve(point(from, kBelow), point(to, kAbove), scale, pulse, seconds);
}

void SlotBaseScene::generateFallingEgg(int minScale, int maxScale, float pulse)
{
    log("Generating Balloon");
    prepareEggFlight();
    const int from = drawBelow(m_presentationRNG, 900) + 500;
    const int to = from + drawBelow(m_presentationRNG, 200);
    const float scale = drawScale(m_presentationRNG, minScale, maxScale);
    const int seconds = drawBelow(m_presentationRNG, 3) + 6;
    flyEggCurve(point(from, kAbove), point(to, kBelow), scale, pulse, seconds);
}

void SlotBaseScene::flyEggCurve(Vec2 from, Vec2 to, float scale, float pulse, int seconds)
{
    SeededRNG& random = m_presentationRNG;
    const int distance = static_cast<int>(from.x - to.x) * drawSign(random, 1);
    const int curve = drawBelow(random, distance + 1400) - 800;
    log("xVal: %i, xVal2: %i, scale: %f, speed: %f, curve: %i", static_cast<int>(from.x), static_cast<int>(to.x),
        static_cast<double>(scale), static_cast<double>(seconds), curve);
    int signX = drawSign(random, 1);
    int signY = drawSign(random, 1);
    const Vec2 second {from.x + static_cast<float>(curve * signX), static_cast<float>(curve * signY)};
    signX = drawSign(random, signX);
    signY = drawSign(random, signY);
    const Vec2 first {to.x + static_cast<float>(curve * signX), kAbove + static_cast<float>(curve * signY)};
    genericPulseLoop2(m_eggButton, scale, scale + pulse, 0.5f);
    startEggFlight(from, scale, seconds, Action::bezierTo(static_cast<float>(seconds), first, second, to));
}

void SlotBaseScene::generateTumbleweed(int minScale, int maxScale, int heightRange)
{
    log("Generating Tumbleweed");
    prepareEggFlight();
    const int y = drawBelow(m_presentationRNG, heightRange) + 50;
    const int lastY = y + drawBelow(m_presentationRNG, 100);
    const float scale = drawScale(m_presentationRNG, minScale, maxScale);
    const int seconds = drawBelow(m_presentationRNG, 3) + 8;
    const bool isRightwards = drawBelow(m_presentationRNG, 2) == 1;
    log("yVal: %i, yVal2: %i, scale: %f, speed: %f", y, lastY, static_cast<double>(scale),
        static_cast<double>(seconds));
    const int from = isRightwards ? -50 : 2000;
    const int to = isRightwards ? 2000 : -50;
    genericRotate(m_eggButton, 1, isRightwards ? 1 : -1);
    startEggFlight(point(from, static_cast<float>(y)), scale, seconds,
        Action::moveTo(static_cast<float>(seconds), point(to, static_cast<float>(lastY))));
}

void SlotBaseScene::resetBubble()
{
    m_eggButton->stopAllActions();
    m_eggButton->setPosition({0, kBelow});
    m_eggButton->setTouchEnabled(false);
    m_eggButton->setVisible(false); // A large one would reach into the picture from there.
}

void SlotBaseScene::takeEasterEgg()
{
    const Vec2 place = m_eggButton->position();
    m_eggText->stopAllActions();
    m_eggText->setScale(1);
    m_eggText->setOpacity(255);
    m_eggText->setPosition(place);
    m_eggText->setVisible(true);
    hueCycle(m_eggText, 1);
    genericPulseLoop(m_eggText, 1.1f, 0.5f);
    m_eggText->runAction(Action::moveBy(kRewardSeconds, {0, 100}));
    m_eggText->runAction(Action::fadeOut(kRewardSeconds));
    if (m_eggEmitter) {
        m_eggEmitter->setPosition(place);
        m_eggEmitter->restart();
    }
    getModalLayer()->callAfter(kRewardSeconds, [this] { resetCoinBurst(); });
    setMeterValue(SlotWinMeter, 0, false);
    rollupMeterValue(SlotWinMeter, m_easterEggWin, 0, static_cast<int>(m_reelSpinSound), false, false);
    DataManager::getInstance()->receiveCoins(0, 0, m_easterEggWin, 0);
    HUDManager::getInstance()->rollupCredits(true);
    resetBubble();
}

void SlotBaseScene::resetCoinBurst()
{
    if (m_eggEmitter)
        m_eggEmitter->stop();
    m_eggText->stopAllActions();
    m_eggText->setVisible(false);
    m_eggText->setOpacity(255);
}
