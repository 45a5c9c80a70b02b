#include "player/StoreData.h"

#include <algorithm>
#include <charconv>

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "platform/ContentPath.h"

namespace {
PurchaseData readProduct(const ConfigManager& config, const std::string& productID)
{
    const std::string prefix = "purchaseData." + productID + ".";
    return {
        .coins = config.getInt(prefix + "startCoins"),
        .bonusPercent = config.getInt(prefix + "targetCoinBonusPercent"),
        .price = config.getInt(prefix + "price"),
        .productType = config.getInt(prefix + "productType"),
        .productTypeName = config.getString(prefix + "productTypeName"),
        .awardMultiple = config.getInt(prefix + "awardMultiple"),
        .awardQuantity = config.getInt(prefix + "awardQuantity"),
        .wheelAward = config.getInt(prefix + "wheelAward"),
        .bells = config.getInt(prefix + "bellsAwarded"),
        .productID = productID,
    };
}

// The first holiday in the file that is on today; there is no wrap over the year's end.
void applyHoliday(StoreCatalogue& store, const ConfigManager& config, int monthAndDay)
{
    for (const std::string& name : config.getKeys("holidays")) {
        const std::string prefix = "holidays." + name + ".";
        if (monthAndDay < config.getInt(prefix + "startDate") || monthAndDay > config.getInt(prefix + "endDate"))
            continue;
        const std::string storeFile = config.getString(prefix + "storeFile");
        if (staysInFolder(storeFile))
            store.storeFile = storeFile;
        else
            log(LogLevel::Error, "", "store: the layout of %s leads out of its folder", name.c_str());
        store.insertFile = config.getString(prefix + "insertFile");
        log("New Store File: %s with insert: %s", store.storeFile.c_str(), store.insertFile.c_str());
        store.alwaysShow = config.getInt(prefix + "alwaysShow") != 0;
        const std::vector<int> percents = config.getIntArray(prefix + "coinBonusPercent");
        for (size_t i = 0; i < std::min(percents.size(), store.products.size()); ++i)
            store.products[i].bonusPercent = percents[i];
        return;
    }
}
}

int StoreCatalogue::indexOf(const std::string& productID) const
{
    const std::string searched = productID.substr(productID.rfind('.') + 1); // The whole id when there is no dot.
    const auto found = std::ranges::find(products, searched, &PurchaseData::productID);
    if (found != products.end())
        return static_cast<int>(found - products.begin());
    log(LogLevel::Error, "", "getProductIndex: Failed to find index for given product: %s, searched for as %s",
        productID.c_str(), searched.c_str());
    return -1;
}

PurchaseData StoreCatalogue::at(int index) const
{
    return index >= 0 && index < static_cast<int>(products.size()) ? products[index] : PurchaseData {};
}

StoreCatalogue readStoreCatalogue(const ConfigManager& config, int monthAndDay)
{
    StoreCatalogue store;
    store.productPrefix = config.getString("productPrefix");
    log("-0-0-0-0- Product Prefix: %s", store.productPrefix.c_str());
    for (const std::string& productID : config.getKeys("purchaseData"))
        store.products.push_back(readProduct(config, productID));
    store.coinOffers = readOffers(config, "HPCData");
    store.wheelOffers = readOffers(config, "HPWData");
    applyHoliday(store, config, monthAndDay);
    return store;
}

PopupTable readOffers(const ConfigManager& config, const std::string& tableName)
{
    PopupTable offers;
    for (const std::string& key : config.getKeys(tableName)) {
        int64_t price = 0;
        if (std::from_chars(key.data(), key.data() + key.size(), price).ec != std::errc {})
            continue; // No price, no offer.
        const std::string prefix = tableName + "." + key + ".";
        offers[price] = {
            .adName = config.getString(prefix + "adName"),
            .category = config.getInt(prefix + "category"),
            .productID = config.getString(prefix + "productID"),
        };
    }
    return offers;
}
