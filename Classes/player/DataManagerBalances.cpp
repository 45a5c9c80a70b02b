#include "player/DataManager.h"

#include <algorithm>
#include <utility>

#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/CounterName.h"

namespace {
constexpr int64_t kFirstCoinOfferPrice = 499;
constexpr int64_t kFirstWheelOfferPrice = 99;
constexpr float kMillionths = 1'000'000; // The cloud keeps fractions of bells as whole millionths.

int64_t nextOfferPrice(int64_t highestPaid, int64_t firstPrice, const PopupTable& offers)
{
    if (highestPaid == 0)
        return firstPrice;
    const auto next = offers.upper_bound(highestPaid);
    return next == offers.end() ? highestPaid : next->first;
}

int64_t notNegative(int64_t value) { return std::max<int64_t>(value, 0); }
int intCounter(int64_t value, int lowest = 0) { return std::max(static_cast<int>(value), lowest); }
float bellCounter(int64_t value) { return std::max(static_cast<float>(value) / kMillionths, 0.0F); }
}

void DataManager::addCredits(
    int64_t free, int64_t purchased, int64_t neutral, int priceCents, const std::string&, bool isSilent)
{
    receiveCoins(free, purchased, neutral, priceCents);
    HUDManager::getInstance()->rollupCredits(isSilent);
}

void DataManager::addCreditsIndexed(int64_t free, int64_t purchased, int64_t neutral, int priceCents, int rollupIndex,
    const std::string&, bool isSilent)
{
    receiveCoins(free, purchased, neutral, priceCents);
    HUDManager::getInstance()->rollupCreditsIndexed(rollupIndex, isSilent);
}

void DataManager::addCreditsTimed(int64_t free, int64_t purchased, int64_t neutral, int priceCents, float seconds,
    const std::string&, int loopSoundIndex, int duckedIndex)
{
    receiveCoins(free, purchased, neutral, priceCents);
    HUDManager::getInstance()->rollupCreditsTimed(seconds, loopSoundIndex, duckedIndex);
}

void DataManager::spendCredits(int64_t amount, const std::string&)
{
    m_player.credits -= amount;
    HUDManager::getInstance()->updateCredits();
    PlatformLink::incrementCounter(m_uuid, CounterName::Credits, -amount);
}

// Without a wager the play was ended by a sign-in, whose balance has it.
void DataManager::settleWager(int64_t win, int64_t jackpot)
{
    if (std::exchange(m_player.wager, 0) == 0)
        return;
    m_player.owedJackpot += jackpot;
    oweWin(win);
}

void DataManager::oweWin(int64_t win)
{
    m_player.owedWin += win;
    saveBellData();
}

void DataManager::oweCredits(int64_t prize)
{
    m_player.owedCredits += prize;
    saveBellData();
}

int64_t DataManager::takeOwedCredits(int64_t prize)
{
    const int64_t taken = std::min(prize, m_player.owedCredits);
    m_player.owedCredits -= taken;
    return taken;
}

void DataManager::payWin() { payWinAnd(0); }
void DataManager::payOwedCredits() { payWinAnd(std::exchange(m_player.owedCredits, 0)); }

void DataManager::payWinAnd(int64_t others)
{
    others += std::exchange(m_player.wager, 0) + std::exchange(m_player.owedJackpot, 0);
    const int64_t win = std::exchange(m_player.owedWin, 0);
    const int64_t free = getDCU(win);
    if (win + others > 0)
        addCredits(free, 0, win - free + others, 0, "", true);
}

void DataManager::addBells(int64_t amount, const std::string&, bool isSilent)
{
    if (amount == 0)
        return;
    m_player.bells += amount;
    HUDManager::getInstance()->rollupBells(isSilent);
    PlatformLink::incrementCounter(m_uuid, CounterName::Bells, amount);
}

void DataManager::addBellsIndexed(int64_t amount, int rollupIndex, const std::string&, bool isSilent)
{
    m_player.bells += amount;
    HUDManager::getInstance()->rollupBellsIndexed(rollupIndex, isSilent);
    PlatformLink::incrementCounter(m_uuid, CounterName::Bells, amount);
}

void DataManager::addBellsTimed(int64_t amount, float seconds, const std::string&, int loopSoundIndex, int duckedIndex)
{
    m_player.bells += amount;
    HUDManager::getInstance()->rollupBellsTimed(seconds, loopSoundIndex, duckedIndex);
    PlatformLink::incrementCounter(m_uuid, CounterName::Bells, amount);
}

void DataManager::spendBells(int64_t amount, const std::string&)
{
    m_player.bells -= amount;
    HUDManager::getInstance()->updateBells();
    PlatformLink::incrementCounter(m_uuid, CounterName::Bells, -amount);
}

void DataManager::oweBells(int64_t amount)
{
    m_player.owedBells += amount;
    PlatformLink::incrementCounter(m_uuid, CounterName::Bells, amount);
}

void DataManager::payOwedBells()
{
    const int64_t owed = std::exchange(m_player.owedBells, 0);
    m_player.bells += owed;
    if (owed < 0) // Spent.
        HUDManager::getInstance()->updateBells();
    else
        HUDManager::getInstance()->rollupBells(true);
}

void DataManager::addZodevUvira(int64_t amount, const std::string& source, bool isSilent)
{
    m_player.zodevUvira += amount;
    HUDManager::getInstance()->rollupZodevUvira(isSilent);
    PlatformLink::incrementCounter(m_uuid, CounterName::ZodevUvira, amount);
    PlatformLink::analyticsZIDSource(source, amount);
}

void DataManager::spendZodevUvira(int64_t amount, const std::string& source)
{
    m_player.zodevUvira -= amount;
    HUDManager::getInstance()->updateZodevUvira(source);
    PlatformLink::incrementCounter(m_uuid, CounterName::ZodevUvira, -amount);
}

void DataManager::addGems(int64_t amount)
{
    if (amount == 0)
        return;
    m_player.gems += amount;
    HUDManager::getInstance()->setGems(m_player.gems);
    PlatformLink::incrementCounter(m_uuid, CounterName::Gems, amount);
}

void DataManager::spendGems(int64_t amount) { addGems(-amount); }

void DataManager::setCounter(const std::string& uuid, const std::string& name, int64_t value)
{
    if (uuid != m_uuid)
        return;

    if (name == CounterName::Credits) {
        m_player.credits = notNegative(value);
        // What is owed was saved with the credits, so it is among these.
        m_player.wager = m_player.owedWin = m_player.owedJackpot = m_player.owedCredits = 0;
        if (value < 0)
            PlatformLink::setCounter(m_uuid, name, 0);
        HUDManager::getInstance()->updateCredits();
    } else if (name == CounterName::Bells) {
        m_player.bells = notNegative(value);
        m_player.owedBells = 0;
        if (value < 0)
            PlatformLink::setCounter(m_uuid, name, 0);
        HUDManager::getInstance()->updateBells();
    } else if (name == CounterName::ZodevUvira) {
        m_player.zodevUvira = notNegative(value);
        HUDManager::getInstance()->updateZodevUvira("");
    } else if (name == CounterName::VIPLevel) {
        m_vipLevel = intCounter(value);
    } else {
        setQuietCounter(name, value);
    }
}

void DataManager::setQuietCounter(const std::string& name, int64_t value)
{
    struct Row {
        const char* name;
        void (*apply)(Player& player, int64_t value);
    };
    static constexpr Row kRows[] = {
        {CounterName::PurchaseCount,
            [](Player& player, int64_t value) { player.purchaseCount = static_cast<int>(value); }},
        {CounterName::bellAccumulator,
            [](Player& player, int64_t value) { player.pools.bellAccumulator = bellCounter(value); }},
        {CounterName::eUBells, [](Player& player, int64_t value) { player.pools.eUBells = bellCounter(value); }},
        {CounterName::eSBells, [](Player& player, int64_t value) { player.pools.eSBells = bellCounter(value); }},
        {CounterName::eBellsU, [](Player& player, int64_t value) { player.pools.eBellsU = bellCounter(value); }},
        {CounterName::eBellsP, [](Player& player, int64_t value) { player.pools.eBellsP = bellCounter(value); }},
        {CounterName::uCoins, [](Player& player, int64_t value) { player.pools.uCoins = notNegative(value); }},
        {CounterName::sCoins, [](Player& player, int64_t value) { player.pools.sCoins = notNegative(value); }},
        {CounterName::spinsU, [](Player& player, int64_t value) { player.pools.spinsU = intCounter(value); }},
        {CounterName::spinsP, [](Player& player, int64_t value) { player.pools.spinsP = intCounter(value); }},
        {CounterName::VIPPoints, [](Player& player, int64_t value) { player.vipPoints = intCounter(value); }},
        {CounterName::Gems, [](Player& player, int64_t value) { player.gems = value; }},
        {CounterName::XP, [](Player& player, int64_t value) { player.XP = notNegative(value); }},
        {CounterName::Level, [](Player& player, int64_t value) { player.level = intCounter(value, 1); }},
        {CounterName::TriviaFirstCount,
            [](Player& player, int64_t value) { player.triviaFirstCount = intCounter(value); }},
        {CounterName::economyV, [](Player& player, int64_t value) { player.economyVersion = value; }},
        {CounterName::HPC, [](Player& player, int64_t value) { player.HPC = notNegative(value); }},
        {CounterName::HPW, [](Player& player, int64_t value) { player.HPW = notNegative(value); }},
    };
    for (const Row& row : kRows)
        if (name == row.name)
            return row.apply(m_player, value);
}

void DataManager::addPurchase()
{
    ++m_player.purchaseCount;
    PlatformLink::incrementCounter(m_uuid, CounterName::PurchaseCount, 1);
}

void DataManager::incrementTriviaFirst()
{
    ++m_player.triviaFirstCount;
    PlatformLink::incrementCounter(m_uuid, CounterName::TriviaFirstCount, 1);
}

void DataManager::setHPC(int64_t price)
{
    if (price < 0)
        return;
    m_player.HPC = price;
    PlatformLink::setCounter(m_uuid, CounterName::HPC, price);
}

void DataManager::setHPW(int64_t price)
{
    if (price < 0)
        return;
    m_player.HPW = price;
    PlatformLink::setCounter(m_uuid, CounterName::HPW, price);
}

int64_t DataManager::getTPC() const
{
    return nextOfferPrice(m_player.HPC, kFirstCoinOfferPrice, m_store.load()->coinOffers);
}

int64_t DataManager::getTPW() const
{
    return nextOfferPrice(m_player.HPW, kFirstWheelOfferPrice, m_store.load()->wheelOffers);
}
