#include "player/DataManager.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "hud/HUDTabID.h"
#include "platform/PlatformLink.h"
#include "player/CounterName.h"
#include "shell/GameApplication.h"

namespace {
constexpr const char* kPaidJoin = "paidVIPJoin";

// The configuration may list fewer entries than there are tiers or levels.
template <class Value> Value entry(const std::vector<Value>& list, int index)
{
    return index >= 0 && index < static_cast<int>(list.size()) ? list[index] : Value {};
}

VIPProduct readProduct(const ConfigManager& config, const std::string& productID)
{
    const std::string prefix = "VIP.products." + productID + ".";
    return {
        .bonus = config.getString(prefix + "bonus"),
        .coinPackageBonus = config.getIntArray(prefix + "coinPackageBonus"),
        .purchaseAward = config.getInt(prefix + "purchaseAward"),
    };
}

void widenCoinBonusRange(VIPData& vip, const VIPProduct& product)
{
    for (int tier = 1; tier < static_cast<int>(vip.tiers.size()); ++tier) {
        const std::string& name = vip.tiers[tier];
        const int bonus = entry(product.coinPackageBonus, tier);
        int& lowest = vip.lowestCoinBonus.try_emplace(name, bonus).first->second;
        int& highest = vip.highestCoinBonus.try_emplace(name, bonus).first->second;
        lowest = std::min(lowest, bonus);
        highest = std::max(highest, bonus);
    }
}

VIPData readVIP(const ConfigManager& config)
{
    VIPData vip {
        .tiers = config.getStringArray("VIP.VIPTiers"),
        .benefits = config.getStringArray("VIP.VIPBenefits"),
        .colors = config.getStringArray("VIP.VIPColors"),
        .qodBonus = config.getInt64Array("VIP.QoDBonus"),
        .rarezeBonus = config.getInt64Array("VIP.RarezeBonus"),
        .trophyCollectBonus = config.getIntArray("VIP.trophyCollectBonus"),
        .vipMondays = config.getBoolArray("VIP.VIPMondays"),
        .lobbyBonusPercent = config.getDoubleArray("VIP.lobbyBonusPercent"),
        .triviaStats = config.getBoolArray("VIP.triviaStats"),
        .triviaEliminator = config.getBoolArray("VIP.triviaEliminator"),
        .mysteryGifts = config.getBoolArray("VIP.mysteryGifts"),
        .pointsRequired = config.getIntArray("VIP.VIPRequired"),
        .levelPoints = config.getIntArray("VIP.levelPoints"),
        .levelMax = config.getInt("VIP.levelMax"),
        .maxIncrement = config.getInt("VIP.maxIncrement"),
        .rarezeEnabled = config.getInt("VIP.RarezeEnabled") > 0,
        .emailTemplate = config.getString("VIP.emailTemplate"),
        .emailSource = config.getString("VIP.emailSource"),
        .emailSubject = config.getString("VIP.emailSubject"),
    };
    for (const std::string& productID : config.getKeys("VIP.products")) {
        const VIPProduct product = readProduct(config, productID);
        widenCoinBonusRange(vip, product);
        vip.products[productID] = product;
    }
    return vip;
}
}

void DataManager::loadVIP()
{
    const ConfigManager& config = *GameApplication::getConfigManager();
    const bool hasVIP = config.hasTarget("VIP");
    setVIPEnabled(hasVIP);
    m_vip = std::make_shared<const VIPData>(hasVIP ? readVIP(config) : VIPData {});
}

std::string DataManager::getVIPTier(int tier) const { return entry(m_vip.load()->tiers, tier); }
std::string DataManager::getVIPColor(int tier) const { return entry(m_vip.load()->colors, tier); }

int DataManager::getPlayerVIPPointsNext() const
{
    const auto vip = m_vip.load();
    const int next = m_vipLevel + 1;
    if (next >= static_cast<int>(std::min(vip->tiers.size(), vip->pointsRequired.size())))
        return 0;
    return entry(vip->pointsRequired, next) - entry(vip->pointsRequired, m_vipLevel);
}

int DataManager::getVIPPointsAwardedForLevel(int level) const
{
    const auto vip = m_vip.load();
    if (level <= vip->levelMax)
        return entry(vip->levelPoints, level);
    return entry(vip->levelPoints, vip->levelMax) + vip->maxIncrement * (level - vip->levelMax);
}

int DataManager::getVIPPointsAwardedForPurchase(const std::string& productID) const
{
    return valueAt(m_vip.load()->products, productID).purchaseAward;
}

int DataManager::getPlayerVIPTrophyCollectionBonus() const
{
    return entry(m_vip.load()->trophyCollectBonus, m_vipLevel);
}

int64_t DataManager::getPlayerVIPQoDBonus() const { return entry(m_vip.load()->qodBonus, m_vipLevel); }

int DataManager::getPlayerVIPCoinBonus(const std::string& productID) const
{
    const auto vip = m_vip.load();
    const auto found = vip->products.find(productID);
    if (found != vip->products.end())
        return entry(found->second.coinPackageBonus, m_vipLevel);
    log(LogLevel::Warning, "", "getPlayerVIPCoinBonus:Error: invalid product name: %s", productID.c_str());
    return 0;
}

void DataManager::addVIPPoints(int points)
{
    const int lastTier = static_cast<int>(m_vip.load()->tiers.size()) - 1;
    if (points < 0 || m_vipLevel == 0 || m_vipLevel >= lastTier)
        return;
    int& held = m_player.vipPoints;
    held += points;
    int next = getPlayerVIPPointsNext();
    if (next == 0)
        return;
    if (held < next)
        return PlatformLink::incrementCounter(m_uuid, CounterName::VIPPoints, points);

    while (held >= next && next >= 1) {
        held -= next;
        ++m_vipLevel;
        next = getPlayerVIPPointsNext();
    }
    setVIPLevel(m_vipLevel);
    PlatformLink::setCounter(m_uuid, CounterName::VIPPoints, held);
    PlatformLink::logPlayerEvent("VIP", "LevelUp: " + getPlayerVIPTier());
    HUDManager::getInstance()->queuePopup(HUDTabWelcomeToTier, "", "");
}

void DataManager::setVIPLevel(int level)
{
    m_vipLevel = level;
    PlatformLink::setCounter(m_uuid, CounterName::VIPLevel, level);
}

void DataManager::setVIPJoinFlag(int flag)
{
    m_vipJoinFlag = flag;
    m_vipJoinAccount = flag != 0 ? m_uuid : "disabled";
    PlatformLink::saveLocalIntForKey(m_vipJoinFlag, "VIPJoinFlag");
    PlatformLink::saveLocalStringForKey(m_vipJoinAccount, "VIPJoinAccount");
}

int DataManager::getVIPJoinFlag() const
{
    const bool isSet = m_vipJoinFlag > 0 && m_vipJoinAccount == m_uuid;
    return isSet && PlatformLink::getSyncIntForKey(kPaidJoin) == 0 ? m_vipJoinFlag : 0;
}

// The device's flag stays: cleared before the award is kept, it would take that along if the app ends in between.
void DataManager::paidVIPJoin()
{
    PlatformLink::saveSyncIntForKey(1, kPaidJoin);
    PlatformLink::syncDataNow(); // Another device may have the flag, too.
}
