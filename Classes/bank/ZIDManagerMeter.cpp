// How much a bank pays after each spin.
#include "bank/ZIDManager.h"

#include <algorithm>
#include <functional>

#include "engine/Log.h"
#include "player/DataManager.h"

namespace {
constexpr double kLowestFloor = 2.0;
constexpr int kZonesWithMeter = 5; // Beyond them the bank pays its floor.
constexpr int kTestSpinsPerFrame = 100;

bool canCompute(const Glimmerosa& settings)
{
    const auto& tiers = settings.wagerTiers;
    return !tiers.empty() && tiers.front() > 0
        && std::ranges::adjacent_find(tiers, std::greater_equal<>()) == tiers.end()
        && settings.zoneBase.size() >= tiers.size() && std::ranges::min(settings.zoneBase) > 0
        && settings.targetSpins > 0 && settings.zoneDecrementFactor.size() >= settings.zonePercent.size();
}
}

void ZIDManager::spinEvent(const std::string& slot, int64_t wager)
{
    const Glimmerosa settings = DataManager::getInstance()->getZIDData(slot);
    if (!settings.playZodevUviraBonus || wager < settings.thresholdWager || isWon(slot))
        return;
    addSpin(slot, wager);
    updateMeters(slot);
}

void ZIDManager::addSpin(const std::string& slot, int64_t wager)
{
    Glimmerosa_Live& bank = getZIDLiveData(slot);
    ++bank.spins;
    bank.totalWager += wager;
    bank.needsSave = true;
}

void ZIDManager::updateMeters(const std::string& slot)
{
    const Glimmerosa settings = DataManager::getInstance()->getZIDData(slot);
    if (!canCompute(settings))
        return log(LogLevel::Error, "", "ZIDManager: the bank of %s can't sink with these settings", slot.c_str());
    Glimmerosa_Live& bank = getZIDLiveData(slot);
    const double wager = static_cast<float>(bank.totalWager) / static_cast<float>(bank.spins);
    bank.Z = calcZ(wager, settings.zoneBase, settings.wagerTiers);
    // The lowest floor comes last: it holds even above a smaller start award.
    bank.floor = std::max(std::min(wager * 1.5 / settings.wagerTiers.front(), settings.startAward), kLowestFloor);

    int zone = 0;
    const double decay = findZone(settings, bank, zone);
    if (bank.currentZone != zone) {
        bank.meterValues[bank.currentZone] = bank.currentMeter;
        bank.currentZone = zone;
    }
    const double rate = (settings.startAward - bank.floor) / (settings.targetSpins * bank.Z);
    if (zone == 0)
        bank.currentMeter = settings.startAward;
    else if (zone <= kZonesWithMeter)
        bank.currentMeter = bank.meterValues[zone - 1] - (bank.spins - bank.spinCounts[zone - 1]) * decay * rate;
    else
        bank.currentMeter = bank.floor;
    bank.currentMeter = std::min(std::max(bank.currentMeter, bank.floor), settings.startAward);
    bank.needsSave = true;
}

double ZIDManager::findZone(const Glimmerosa& settings, Glimmerosa_Live& bank, int& zone) const
{
    if (std::ranges::none_of(bank.symbolsFound, [](const auto& symbol) { return symbol.second; }))
        return 0;
    bank.needsDisplay = true;
    double share = 0;
    zone = 1;
    for (const double percent : settings.zonePercent) {
        share += percent;
        int& entered = bank.spinCounts[zone - 1];
        if (entered == 0)
            entered = bank.spins;
        if (bank.spins - bank.spinCounts[0] <= static_cast<int>(share * bank.Z * settings.targetSpins))
            return settings.zoneDecrementFactor[zone - 1];
        ++zone;
    }
    return 0;
}

// The last segment isn't interpolated: from the second-to-last tier upward the last value holds.
double ZIDManager::calcZ(double wager, const std::vector<double>& values, const std::vector<int>& tiers)
{
    for (size_t i = 1; i + 1 < tiers.size(); ++i)
        if (wager < tiers[i])
            return values[i - 1]
                + (values[i] - values[i - 1]) * (wager - tiers[i - 1]) / static_cast<float>(tiers[i] - tiers[i - 1]);
    return values[tiers.size() - 1];
}

void ZIDManager::testMath(const std::string& slot, int64_t wager, int spins)
{
    m_test = {.slot = slot, .wager = wager, .spins = spins};
    reset(slot);
    m_state.setNext(static_cast<uint32_t>(ZIDState::Test));
}

bool ZIDManager::state_zid_test(bool entered)
{
    if (entered)
        return true;
    Glimmerosa_Live& bank = getZIDLiveData(m_test.slot);
    for (int spin = 0; spin < kTestSpinsPerFrame && bank.spins < m_test.spins; ++spin) {
        addSpin(m_test.slot, m_test.wager);
        updateMeters(m_test.slot);
        if (bank.currentZone != m_test.lastZone)
            m_test.zoneBySpin[bank.spins] = m_test.lastZone = bank.currentZone;
    }
    bank.symbolsFound[0] = true; // So that the zones begin.
    m_test.meterBySpin[bank.spins] = bank.currentMeter;
    if (bank.spins < m_test.spins)
        return true;
    log("Meter Values by spin");
    for (const auto& [spin, meter] : m_test.meterBySpin)
        log("%4d - %3.2f", spin, meter);
    log("\n\nZone changes by spin");
    for (const auto& [spin, zone] : m_test.zoneBySpin)
        log("Zone %d at spin %d", zone, spin);
    reset(m_test.slot);
    return false;
}
