// Wheels and picks that run over the HUD, one at a time.
#include "hud/HUDManager.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <string_view>
#include <utility>

#include "engine/Clock.h"
#include "engine/Log.h"
#include "minigames/SAB_Pick.h"
#include "minigames/SAB_Wheel.h"
#include "platform/PlatformLink.h"
#include "platform/UnconfirmedFile.h"
#include "player/DataManager.h"
#include "prizes/PrizeWheelFlow.h"
#include "rules/SeededRNG.h"
#include "shell/GameApplication.h"
#include "widgets/AssetFolder.h"

namespace {
constexpr int kBonusZ = 100;
constexpr float kPollSeconds = 0.1f;
constexpr const char* kWheels = "wheels"; // That the player has: section and multiplier.

struct WheelKind {
    std::string_view section;
    const char* item;
    float y;
};
constexpr WheelKind kWheelKinds[] = {{"wheelData", "LobbyWheel", 530}, {"zivazarWheelData", "ZivazarWheel", 525},
    {"moonWheelData", "MoonWheel", 525}, {"vivizorWheelData", "VivizorWheel", 525}};
}

void HUDManager::keepWheel(const std::string& section, int64_t multiplier)
{
    UnconfirmedFile::get().addEntry(
        DataManager::getInstance()->getPlayerUUID(), kWheels, {section, std::to_string(multiplier)});
}

bool HUDManager::startWheel(const std::vector<std::string>& wheel)
{
    if (wheel.size() != 2)
        return false;
    const auto kind = std::ranges::find(kWheelKinds, wheel.front(), &WheelKind::section);
    if (kind == std::end(kWheelKinds))
        return false;
    GameApplication::purgeTextures();
    m_wheel = SAB_Wheel::create({.multiplier = std::atoi(wheel[1].c_str()),
        .config = m_config,
        .dataSection = wheel.front(),
        .wheelName = "MainWheel",
        .analyticsCategory = "Wheel",
        .analyticsItem = kind->item,
        .onDrawn = [player = DataManager::getInstance()->getPlayerUUID(), wheel](
                       WheelSegmentType) { UnconfirmedFile::get().removeEntry(player, kWheels, wheel); }});
    if (!m_wheel)
        return false;
    m_wheel->RunBonus(m_root, {960, kind->y}, kBonusZ);
    waitForWheel();
    return true;
}

void HUDManager::launchWheel(const char* launcher, const char* section, int multiplier, const char* failure)
{
    keepWheel(section, multiplier);
    if (m_wheel || !m_root) // It comes when the one before is gone, or with the next scene's HUD.
        return;
    if (!startWheel({section, std::to_string(multiplier)}))
        GameApplication::showFatalError(launcher, 20004, failure, "");
}

// One that can't be loaded stays: a later start may have its files again.
void HUDManager::startNextWheel()
{
    if (m_wheel || m_isThankingForWheel)
        return;
    for (const auto& wheel : UnconfirmedFile::get().entries(DataManager::getInstance()->getPlayerUUID(), kWheels)) {
        if (startWheel(wheel))
            return;
        log(LogLevel::Error, "", "a wheel that the player has can't be loaded");
    }
}

void HUDManager::startAwardedWheel(int64_t wheelAward)
{
    if (wheelAward == 0)
        return;
    m_isThankingForWheel = false;
    startNextWheel();
}

void HUDManager::stopWheel()
{
    if (!m_wheel)
        return;
    std::exchange(m_wheel, nullptr)->StopBonus();
    PlatformLink::unMute();
}

void HUDManager::showWheel(int multiplier, int, int)
{
    launchWheel("showWheel", "wheelData", multiplier, "Configuration error, unable to load Lobby Wheel");
}

void HUDManager::showZivazarWheel(int multiplier, int, int)
{
    launchWheel(
        "showZivazarWheel", "zivazarWheelData", multiplier, "Configuration error, unable to load Halver's Wheel");
}

void HUDManager::showMoonWheel(int multiplier, int, int)
{
    launchWheel("showMoonWheel", "moonWheelData", multiplier, "Configuration error, unable to load Moon Wheel");
}

void HUDManager::showVivizorWheel(int multiplier, int, int)
{
    launchWheel(
        "showVivizorWheel", "vivizorWheelData", multiplier, "Configuration error, unable to load Vivizor Wheel");
}

void HUDManager::waitForWheel()
{
    if (!m_wheel)
        return;
    if (m_wheel->IsBonusDone()) {
        std::exchange(m_wheel, nullptr)->EndBonus();
        return startNextWheel();
    }
    m_root->callAfter(kPollSeconds, [this] { waitForWheel(); });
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
        m_root->callAfter(kPollSeconds, [this] { waitForPick(); });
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

void HUDManager::initPrizeWheelEngine(const std::shared_ptr<Node>& parent) { PrizeWheelFlow::get().start(parent); }
bool HUDManager::prizeWheelEngine() { return PrizeWheelFlow::get().update(); }
std::shared_ptr<SAB_Wheel> HUDManager::showPrizeWheel(const std::shared_ptr<Node>& parent, int)
{
    return PrizeWheelFlow::get().showWheel(parent);
}
void HUDManager::showThankYou() { PrizeWheelFlow::get().showThankYou(); }
void HUDManager::setSpecialPrize(const std::string& prize) { PrizeWheelFlow::get().setPrize(prize); }
void HUDManager::setSpecialContinue(bool isContinuing) { PrizeWheelFlow::get().setContinuing(isContinuing); }
