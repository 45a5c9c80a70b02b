#include "hud/HUDManager.h"

#include <utility>

#include "hud/HUDTabID.h"
#include "player/DataManager.h"
#include "shell/GameApplication.h"

namespace {
std::unique_ptr<HUDManager>& instance()
{
    static std::unique_ptr<HUDManager> current;
    return current;
}
}

HUDManager* HUDManager::getInstance()
{
    if (!instance())
        instance().reset(new HUDManager);
    return instance().get();
}

void HUDManager::deleteInstance() { instance().reset(); }

void HUDManager::queuePopup(int id, const std::string& first, const std::string& second)
{
    m_popups.push_back({id, first, second});
}

bool HUDManager::checkMessages(bool)
{
    if (!std::exchange(m_needsLevelUp, false))
        return false;
    DataManager::getInstance()->levelUp();
    return true;
}

void HUDManager::updateCredits() { m_meters.setMeterValue(HUDMeterCredits, DataManager::getInstance()->getCredits()); }
void HUDManager::updateBells() { m_meters.setMeterValue(HUDMeterBells, DataManager::getInstance()->getBells()); }

void HUDManager::updateZodevUvira(const std::string&)
{
    m_meters.setMeterValue(HUDMeterZodevUvira, DataManager::getInstance()->getZodevUvira());
}

void HUDManager::rollupCredits(bool isSilent)
{
    m_meters.rollupMeterValue(HUDMeterCredits, DataManager::getInstance()->getCredits(), 0, 0, isSilent, false);
}

void HUDManager::rollupCreditsIndexed(int row, bool isSilent)
{
    m_meters.rollupMeterValueIndexed(HUDMeterCredits, DataManager::getInstance()->getCredits(), row, 0, 0, isSilent);
}

void HUDManager::rollupCreditsTimed(float seconds, int loopSoundIndex, int duckedIndex)
{
    m_meters.rollupTimedMeterValue(
        HUDMeterCredits, DataManager::getInstance()->getCredits(), seconds, loopSoundIndex, duckedIndex);
}

void HUDManager::rollupBells(bool isSilent)
{
    m_meters.rollupMeterValue(HUDMeterBells, DataManager::getInstance()->getBells(), 0, 0, isSilent, false);
}

void HUDManager::rollupBellsIndexed(int row, bool isSilent)
{
    m_meters.rollupMeterValueIndexed(HUDMeterBells, DataManager::getInstance()->getBells(), row, 0, 0, isSilent);
}

void HUDManager::rollupBellsTimed(float seconds, int loopSoundIndex, int duckedIndex)
{
    m_meters.rollupTimedMeterValue(
        HUDMeterBells, DataManager::getInstance()->getBells(), seconds, loopSoundIndex, duckedIndex);
}

void HUDManager::rollupZodevUvira(bool isSilent)
{
    m_meters.rollupMeterValue(HUDMeterZodevUvira, DataManager::getInstance()->getZodevUvira(), 0, 0, isSilent, false);
}

void HUDManager::setGems(int64_t gems) { m_meters.setMeterValue(HUDMeterGems, gems); }
void HUDManager::setLevel(int64_t level) { m_meters.setMeterValue(HUDMeterLevel, level); }

void HUDManager::awardPurchase(
    int64_t freeCoins, int64_t purchasedCoins, int64_t neutralCoins, int priceCents, int64_t, bool)
{
    constexpr int kPurchaseRollup = 3;
    if (freeCoins + purchasedCoins + neutralCoins == 0)
        return;
    unlockScreen();
    DataManager::getInstance()->addCreditsIndexed(
        freeCoins, purchasedCoins, neutralCoins, priceCents, kPurchaseRollup, "Purchase", false);
}

// There is no wheel to run over the HUD yet: each launcher ends as when its wheel can't be loaded.
void HUDManager::showWheel(int, int, int)
{
    GameApplication::showFatalError("showWheel", 0, "Configuration error, unable to load Lobby Wheel", "");
}

void HUDManager::showZivazarWheel(int, int, int)
{
    GameApplication::showFatalError("showZivazarWheel", 0, "Configuration error, unable to load Halver's Wheel", "");
}

void HUDManager::showMoonWheel(int, int, int)
{
    GameApplication::showFatalError("showMoonWheel", 0, "Configuration error, unable to load Moon Wheel", "");
}
