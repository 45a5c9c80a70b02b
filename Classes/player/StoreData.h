#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

enum class ProductType { CoinPack = 0, LobbyWheel = 1, BrandWheel = 2, MoonWheel = 3 };

// One store product. The empty record stands for an unknown one.
struct PurchaseData {
    int64_t coins = 0;
    int64_t bonusPercent = 0;
    int64_t price = 0; // Cents.
    int productType = 0; // A ProductType.
    std::string productTypeName {};
    int awardMultiple = 0;
    int awardQuantity = 0;
    int64_t wheelAward = 0;
    int64_t bells = 0;
    std::string productID {};
};

// One offer to players who have bought before.
struct PopupData {
    std::string adName {};
    int category = 0;
    std::string productID {};
};

using PopupTable = std::map<int64_t, PopupData>; // By price in cents.

// All that the store's configuration file says. Never changed once published: a restart puts a new one in its place.
struct StoreCatalogue {
    std::vector<PurchaseData> products {}; // The position is the product index.
    std::string productPrefix {};
    PopupTable coinOffers {};
    PopupTable wheelOffers {};
    std::string storeFile = "panel_multistore.csb"; // These three are a holiday's while one lasts.
    std::string insertFile = "multistore_insert_default.csb";
    bool alwaysShow = false;

    int indexOf(const std::string& productID) const; // With or without the prefix; -1 when unknown.
    PurchaseData at(int index) const; // The empty record outside the table.
};

class ConfigManager;

StoreCatalogue readStoreCatalogue(const ConfigManager& config, int monthAndDay); // 1220 on December 20.
PopupTable readOffers(const ConfigManager& config, const std::string& tableName);
