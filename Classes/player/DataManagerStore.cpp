#include "player/DataManager.h"

#include <chrono>

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "base/TimeHelpers.h"
#include "engine/Log.h"
#include "platform/PlatformLink.h"

namespace {
constexpr int kFirstIceBreakerProduct = 6; // These positions pay the ice-breaker coins, whatever the file says.
constexpr int kLastIceBreakerProduct = 10;

int localMonthAndDay()
{
    const std::chrono::year_month_day date {std::chrono::sys_days {std::chrono::days {getEpochDay()}}};
    return static_cast<int>(static_cast<unsigned>(date.month()) * 100 + static_cast<unsigned>(date.day()));
}

}

void DataManager::loadStoreData(const std::string& fileName)
{
    const ConfigManager config(fileName, "Config", kBrand);
    if (config.getStatus() != ConfigStatus::Ready)
        return log(LogLevel::Warning, "", "store: no \"%s\", keeping the products held", fileName.c_str());
    m_store = std::make_shared<const StoreCatalogue>(readStoreCatalogue(config, localMonthAndDay()));
    runCallsWhenReady();
}

PopupTable DataManager::loadHPData(const std::string& tableName, const ConfigManager& config) const
{
    return readOffers(config, tableName);
}

PurchaseData DataManager::getPurchaseData(int index) const { return m_store.load()->at(index); }

PurchaseData DataManager::getPurchaseData(const std::string& productID) const
{
    const auto store = m_store.load(); // One table for both steps: a restart may publish the next meanwhile.
    return store->at(store->indexOf(productID));
}

int DataManager::getProductIndex(const std::string& productID) const { return m_store.load()->indexOf(productID); }
int64_t DataManager::getProductCoins(int index) const { return coinsOf(index, getPurchaseData(index)); }

int64_t DataManager::getProductCoins(const std::string& productID) const
{
    const auto store = m_store.load();
    const int index = store->indexOf(productID);
    return index < 0 ? 0 : coinsOf(index, store->at(index));
}

int64_t DataManager::coinsOf(int index, const PurchaseData& product) const
{
    if (index >= kFirstIceBreakerProduct && index <= kLastIceBreakerProduct)
        return PlatformLink::getIceBreakerCoins();
    const int64_t percent = product.bonusPercent + getPlayerVIPCoinBonus(product.productID);
    return static_cast<int64_t>(static_cast<double>(product.coins) * (1 + static_cast<double>(percent) / 100));
}

int64_t DataManager::getProductPrice(int index) const
{
    const int64_t price = getPurchaseData(index).price;
    log("Datamanager::getProductPrice(%d): %lld", index, static_cast<long long>(price));
    return price;
}

int64_t DataManager::getProductPrice(const std::string& productID) const
{
    const int64_t price = getPurchaseData(productID).price;
    log("Datamanager::getProductPrice(%s): %lld", productID.c_str(), static_cast<long long>(price));
    return price;
}

std::string DataManager::getProductTypeName(const std::string& productID) const
{
    return getPurchaseData(productID).productTypeName;
}

std::string DataManager::getCoinAdName(int64_t price) const
{
    return valueAt(m_store.load()->coinOffers, price).adName;
}

std::string DataManager::getWheelAdName(int64_t price) const
{
    return valueAt(m_store.load()->wheelOffers, price).adName;
}
