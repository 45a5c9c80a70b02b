#include "player/DataManager.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"

// Single precision and the order of the steps matter throughout: every device and the cloud must come to the same
// bells.
namespace {
constexpr float kInt64Limit = 9.2e18F;

float ratio(int64_t part, int64_t whole)
{
    return whole > 0 ? static_cast<float>(static_cast<double>(part) / static_cast<double>(whole)) : 0;
}

// A missing setting reads as 0 and takes its share away instead of dividing by it.
float quotient(float amount, int divisor) { return divisor > 0 ? amount / static_cast<float>(divisor) : 0; }

int64_t truncated(float amount) { return static_cast<int64_t>(std::clamp(amount, -kInt64Limit, kInt64Limit)); }

// One spin's part of a pool that is spread evenly over the spins left.
float takeShare(float& pool, int& spins)
{
    if (spins <= 0)
        return 0;
    const float share = std::max(pool / static_cast<float>(spins), 0.0F);
    pool -= share;
    --spins;
    return share;
}
}

void DataManager::loadBellData(const ConfigManager& config)
{
    m_bellSettings = {
        .method = static_cast<BellMethod>(config.getInt("bellMethod")),
        .penniesPerBell = config.getInt("penniesPerBell"),
        .UWRetention = static_cast<float>(config.getDouble("UWRetention")),
        .RU = config.getInt("RU"),
        .spinsPerPurchase = config.getInt("spinsPerPurchase"),
        .spinsPerXBellU = config.getInt("spinsPerXBellU"),
        .bellsXU = static_cast<float>(config.getDouble("bellsXU")),
    };
}

void DataManager::receiveCoins(int64_t free, int64_t purchased, int64_t neutral, int priceCents)
{
    BellPools& pools = m_player.pools;
    const float priceBells = quotient(static_cast<float>(priceCents + 1), m_bellSettings.penniesPerBell); // 99 is 100.

    if (m_bellSettings.method == BellMethod::CoinPools) {
        pools.uCoins += free;
        pools.eUBells += quotient(static_cast<float>(free), m_bellSettings.RU);
        pools.sCoins += purchased;
        if (priceCents > 0)
            pools.eSBells += priceBells;
    } else if (m_bellSettings.method == BellMethod::SpinPools) {
        if (purchased >= 1) {
            pools.spinsP += m_bellSettings.spinsPerPurchase;
            pools.eBellsP += priceBells;
        }
        if (free >= 1) {
            pools.spinsU += m_bellSettings.spinsPerXBellU;
            pools.eBellsU += m_bellSettings.bellsXU;
        }
    }
    m_player.credits += free + purchased + neutral;
    saveBellData();
}

void DataManager::playerWagered(const std::string& game, const std::string&, int64_t wager)
{
    if (m_vipLevel > 0) {
        if (m_bellSettings.method == BellMethod::CoinPools)
            accrueFromCoinPools(game, wager);
        else if (m_bellSettings.method == BellMethod::SpinPools)
            accrueFromSpinPools(game);
    }
    m_player.credits -= wager;
    m_player.wager += wager;
    HUDManager::getInstance()->updateCredits();
    saveBellData();
}

void DataManager::accrueFromCoinPools(const std::string& game, int64_t wager)
{
    bellSanityCheck();
    BellPools& pools = m_player.pools;
    const float bet = static_cast<float>(wager);
    const float uShare = std::min(ratio(pools.uCoins, m_player.credits), 1.0F);
    const float sShare = std::min(ratio(pools.sCoins, m_player.credits), 1.0F);
    const float coinsPerBell
        = pools.sCoins >= 1 && pools.eSBells > 0 ? static_cast<float>(pools.sCoins) / pools.eSBells : 0;

    const float uBells = std::min(quotient(bet * uShare, m_bellSettings.RU), pools.eUBells);
    const float sBells = std::min(coinsPerBell > 0 ? bet * sShare / coinsPerBell : 0, pools.eSBells);
    pools.eUBells = std::max(pools.eUBells - uBells, 0.0F);
    pools.eSBells = std::max(pools.eSBells - sBells, 0.0F);
    pools.uCoins = std::max<int64_t>(pools.uCoins - truncated(bet * uShare), 0);
    pools.sCoins = std::max<int64_t>(pools.sCoins - truncated(bet * sShare), 0);
    pools.bellAccumulator += uBells + sBells;
    payWholeBells(game);
}

void DataManager::accrueFromSpinPools(const std::string& game)
{
    BellPools& pools = m_player.pools;
    const float boughtShare = takeShare(pools.eBellsP, pools.spinsP);
    const float freeShare = takeShare(pools.eBellsU, pools.spinsU);
    pools.bellAccumulator += boughtShare + freeShare;
    payWholeBells(game);
}

void DataManager::payWholeBells(const std::string& game)
{
    float& accumulator = m_player.pools.bellAccumulator;
    const int64_t whole = truncated(accumulator);
    if (whole > 0) {
        accumulator = std::max(accumulator - static_cast<float>(whole), 0.0F);
        addBells(whole, game, true);
    }
    HUDManager::getInstance()->updatePBells();
}

int64_t DataManager::getDCU(int64_t win) const
{
    if (win <= 0 || m_player.pools.uCoins <= 0 || m_player.credits <= 0)
        return 0;
    const int64_t share = truncated(
        m_bellSettings.UWRetention * ratio(m_player.pools.uCoins, m_player.credits) * static_cast<float>(win));
    return share >= 1 && share <= win ? share : 0;
}

void DataManager::bellSanityCheck()
{
    BellPools& pools = m_player.pools;
    m_player.credits = std::max<int64_t>(m_player.credits, 0);
    pools.sCoins = std::max<int64_t>(pools.sCoins, 0);
    pools.uCoins = std::max<int64_t>(pools.uCoins, 0);
    pools.eSBells = std::max(pools.eSBells, 0.0F);
    pools.eUBells = std::max(pools.eUBells, 0.0F);
    pools.bellAccumulator = std::max(pools.bellAccumulator, 0.0F);

    if (m_player.credits < pools.sCoins + pools.uCoins) {
        pools.uCoins = 0;
        pools.eUBells = 0;
        pools.sCoins = std::min(pools.sCoins, m_player.credits);
    }
    if (pools.sCoins == 0)
        pools.eSBells = 0;
    if (pools.uCoins == 0)
        pools.eUBells = 0;
}

void DataManager::saveBellData()
{
    const BellPools& pools = m_player.pools;
    PlatformLink::saveBellData(pools.uCoins, pools.sCoins, m_player.credits + getOwedCredits(), pools.eUBells,
        pools.eSBells, pools.spinsU, pools.spinsP, pools.eBellsU, pools.eBellsP, pools.bellAccumulator);
}
