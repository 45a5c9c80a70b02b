// Wheels and picks that run over the HUD, one at a time.
#include "hud/HUDManager.h"

#include <algorithm>
#include <utility>

#include "base/ConfigManager.h"
#include "engine/Clock.h"
#include "minigames/SAB_Pick.h"
#include "minigames/SAB_Wheel.h"
#include "platform/PlatformLink.h"
#include "rules/SeededRNG.h"
#include "shell/GameApplication.h"
#include "widgets/AssetFolder.h"

namespace {
constexpr int kBonusZ = 100;
constexpr float kPollSeconds = 0.1f;
}

struct HUDManager::WheelKind {
    const char* launcher;
    const char* section;
    const char* item;
    float y;
    const char* failure;
};

void HUDManager::runWheel(const WheelKind& kind, int multiplier)
{
    const auto start = [=](HUDManager& hud) { hud.runWheel(kind, multiplier); };
    if (m_wheel || !m_root) { // Bought, so it comes: when the one before is gone, or with the next scene's HUD.
        m_wheelsToCome.emplace_back(start);
        return;
    }
    GameApplication::purgeTextures();
    m_wheel = SAB_Wheel::create({.multiplier = multiplier,
        .config = m_config,
        .dataSection = kind.section,
        .wheelName = "MainWheel",
        .analyticsCategory = "Wheel",
        .analyticsItem = kind.item});
    if (!m_wheel)
        return GameApplication::showFatalError(kind.launcher, 20004, kind.failure, "");
    m_restartWheel = start;
    m_wheel->RunBonus(m_root, {960, kind.y}, kBonusZ);
    waitForWheel();
}

void HUDManager::startNextWheel()
{
    if (m_wheel || m_wheelsToCome.empty())
        return;
    const auto next = std::move(m_wheelsToCome.front());
    m_wheelsToCome.pop_front();
    next(*this);
}

void HUDManager::startAwardedWheel(int64_t wheelAward)
{
    if (wheelAward == 0)
        return;
    if (const auto awarded = std::ranges::find(m_awardedWheels, wheelAward); awarded != m_awardedWheels.end())
        m_awardedWheels.erase(awarded);
    showWheel(static_cast<int>(wheelAward), 1, -1);
}

// A new start must not cost the player what hasn't paid yet.
std::deque<std::function<void(HUDManager& hud)>> HUDManager::owedWheels() const
{
    auto wheels = m_wheelsToCome;
    if (m_wheel && !m_wheel->hasPaid() && m_restartWheel)
        wheels.push_front(m_restartWheel);
    for (const int64_t award : m_awardedWheels)
        wheels.emplace_back([award](HUDManager& hud) { hud.startAwardedWheel(award); });
    return wheels;
}

void HUDManager::showWheel(int multiplier, int, int)
{
    runWheel(
        {"showWheel", "wheelData", "LobbyWheel", 530, "Configuration error, unable to load Lobby Wheel"}, multiplier);
}

void HUDManager::showZivazarWheel(int multiplier, int, int)
{
    runWheel({"showZivazarWheel", "zivazarWheelData", "ZivazarWheel", 525,
                 "Configuration error, unable to load Halver's Wheel"},
        multiplier);
}

void HUDManager::showMoonWheel(int multiplier, int, int)
{
    runWheel({"showMoonWheel", "moonWheelData", "MoonWheel", 525, "Configuration error, unable to load Moon Wheel"},
        multiplier);
}

void HUDManager::showVivizorWheel(int multiplier, int, int)
{
    runWheel({"showVivizorWheel", "vivizorWheelData", "VivizorWheel", 525,
                 "Configuration error, unable to load Vivizor Wheel"},
        multiplier);
}

void HUDManager::waitForWheel()
{
    if (!m_wheel)
        return;
    if (m_wheel->IsBonusDone()) {
        std::exchange(m_wheel, nullptr)->EndBonus();
        return startNextWheel();
    }
    m_root->runAction(Action::sequence({Action::delay(kPollSeconds), Action::call([this] { waitForWheel(); })}));
}

void HUDManager::showPick(int, int)
{
    GameApplication::purgeTextures();
    const auto milliseconds = Clock::current()->steadyNanoseconds() / 1'000'000;
    m_pick = SAB_Pick::create(
        assetFolder("HUD"), m_config, "pick", std::make_shared<SeededRNG>(static_cast<uint32_t>(milliseconds)));
    if (!m_pick)
        return GameApplication::showFatalError("showPick", 20005, "Configuration error, unable to load pick", "");
    m_pick->buildPickSequence();
    m_pickSequence = m_pick->getPickSequence();
    m_pick->RunBonus(m_root, {960, 530}, kBonusZ, 0);
    waitForPick();
}

void HUDManager::waitForPick()
{
    if (!m_pick)
        return;
    if (!m_pick->IsBonusDone()) {
        m_root->runAction(Action::sequence({Action::delay(kPollSeconds), Action::call([this] { waitForPick(); })}));
        return;
    }
    const PickPrize prize = m_pick->getPrize(m_pickSequence.front());
    std::exchange(m_pick, nullptr)->EndBonus();
    if (prize.type != PickAwardType::Bonus)
        return;
    if (prize.bonusAward == "pick")
        showPick(100, 5);
    else if (prize.bonusAward == "wheel")
        showMoonWheel(50, 1, 0);
}
