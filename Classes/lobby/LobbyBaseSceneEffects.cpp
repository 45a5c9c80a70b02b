// What a lobby sounds like, the sparks below a finger, and the downloads of its games.
#include "lobby/LobbyBaseScene.h"

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "engine/Particles.h"
#include "engine/Random.h"
#include "engine/Touch.h"
#include "lobby/GameContent.h"
#include "platform/PlatformLink.h"

namespace {
constexpr const char* kSoundGroup = "Lobby";
constexpr const char* kSparks = "TouchParticles";
}

bool LobbyBaseScene::loadSounds()
{
    PlatformLink::stopAllSounds();
    m_sounds = getLobbyConfig()->getSoundSet("sounds");
    m_randomEffects = getLobbyConfig()->getStringArray("randomEffects");
    const int least = getLobbyConfig()->getInt("randomMin");
    const int variance = getLobbyConfig()->getInt("randomVariance");
    m_randomMin = least == 0 ? 4 : least;
    m_randomVariance = variance == 0 ? 20 : variance;
    m_backgroundSound = 0;
    return true;
}

void LobbyBaseScene::startBackgroundSound()
{
    const SoundData_t& music = m_sounds["sound_background"];
    m_backgroundSound = PlatformLink::fadeInSoundFile(
        kSoundGroup, m_folderPath, music.lead, music.main, music.tail, music.volume, true, 0.5f);
}

void LobbyBaseScene::stopBackgroundSound() { PlatformLink::stopSoundWithIndex(m_backgroundSound); }
void LobbyBaseScene::stopRandomSounds() { stopAllActions(); }

void LobbyBaseScene::scheduleNextSound()
{
    const uint32_t seconds
        = static_cast<uint32_t>(m_randomMin) + randomBits() % static_cast<uint32_t>(m_randomVariance);
    callAfter(static_cast<float>(seconds), [this] { playNextSound(); });
}

void LobbyBaseScene::playNextSound()
{
    playRandomEffectSound();
    scheduleNextSound();
}

void LobbyBaseScene::playRandomEffectSound()
{
    if (m_randomEffects.empty())
        return;
    const size_t index = m_randomEffects.size() == 1 ? 0 : randomBits() % m_randomEffects.size();
    PlatformLink::playSoundFile(kSoundGroup, m_folderPath, m_sounds[m_randomEffects[index]], false);
}

void LobbyBaseScene::configureTouchParticles()
{
    const auto listener = TouchListener::create();
    listener->onBegan = [this](const Touch& touch) {
        startTouchParticle(toLocal(touch.location));
        return true;
    };
    listener->onMoved = [this](const Touch& touch) { moveTouchParticle(touch.location); };
    listener->onEnded = [this](const Touch&) { stopTouchParticle(); };
    addTouchListener(listener);
}

std::shared_ptr<Particles> LobbyBaseScene::getTouchParticle() const
{
    return getModalLayer()->getChildByName<Particles>(kSparks);
}

void LobbyBaseScene::startTouchParticle(Vec2 position)
{
    auto sparks = getTouchParticle();
    if (!sparks) {
        sparks = Particles::create("TouchParticles.plist");
        if (!sparks)
            return;
        sparks->setPositionType(Particles::PositionType::Free);
        sparks->setName(kSparks);
        getModalLayer()->addChild(sparks);
    }
    sparks->setPosition(position);
    sparks->restart();
}

void LobbyBaseScene::moveTouchParticle(Vec2 position)
{
    if (const auto sparks = getTouchParticle())
        sparks->setPosition(position);
}

void LobbyBaseScene::stopTouchParticle()
{
    if (const auto sparks = getTouchParticle())
        sparks->stop();
}

uint32_t LobbyBaseScene::downloadGame(const std::string& game)
{
    PlatformLink::analyticsDownload(game);
    const ContentFile art = GameContent::find(*getLobbyConfig(), game).art;
    log("downloadSlot: %s", art.name.c_str());
    return PlatformLink::downloadFile(kBrand, art.folder, art.name);
}

uint32_t LobbyBaseScene::downloadSound(const std::string& game)
{
    PlatformLink::analyticsDownload(game);
    const ContentFile sounds = GameContent::find(*getLobbyConfig(), game).sounds;
    log("downloadSounds: %s", sounds.name.c_str());
    return PlatformLink::downloadFile(kBrand, sounds.folder, sounds.name);
}

uint32_t LobbyBaseScene::downloadSpec(const std::string& game)
{
    const ContentFile specs = GameContent::find(*getLobbyConfig(), game).specs;
    log("downloadSpecs: %s", specs.name.c_str());
    return PlatformLink::downloadFile(kBrand, specs.folder, specs.name);
}
