#include "platform/PlatformLink.h"

#include "BuildSettings.h"
#include "engine/Action.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "hud/HUDManager.h"
#include "platform/ManagedSide.h"
#include "platform/PlayerWrites.h"
#include "platform/TableCalls.h"
#include "platform/UnconfirmedFile.h"
#include "player/DataManager.h"

namespace {
constexpr const char* kTag = "PlatformLink";
constexpr float kPurchaseDelaySeconds = 0.35F;
constexpr int kPurchaseTag = 12403; // Of the wait before a purchase.
constexpr const char* kReported = "purchases"; // By the shop: product, transaction and price.
constexpr const char* kDelivered = "deliveredTransactions";
constexpr size_t kDeliveredCount = 50;

// Shops report a purchase again until they know that it has arrived. One without a name is always new.
bool isDelivered(const std::string& transaction)
{
    const auto delivered = UnconfirmedFile::get().entries(UnconfirmedFile::kDevice, kDelivered);
    return !transaction.empty()
        && std::ranges::find(delivered, UnconfirmedFile::Entry {transaction}) != delivered.end();
}

void markDelivered(const std::string& transaction)
{
    if (transaction.empty())
        return;
    UnconfirmedFile& file = UnconfirmedFile::get();
    file.addEntry(UnconfirmedFile::kDevice, kDelivered, {transaction});
    const auto delivered = file.entries(UnconfirmedFile::kDevice, kDelivered);
    if (delivered.size() > kDeliveredCount)
        file.removeEntry(UnconfirmedFile::kDevice, kDelivered, delivered.front());
}

void deliverPurchase(const std::string& product, const std::string& transaction, const std::string& price)
{
    DataManager& player = *DataManager::getInstance();
    const int index = player.getProductIndex(product);
    if (index == -1) {
        const std::string message
            = "Error: unknown product purchased (" + product + ").\nPlease contact support at " + kSupportEmail;
        log(LogLevel::Debug, kTag, "purchasedProduct: %s", message.c_str());
        return PlatformLink::fatalError("operator()", 11203, message, "");
    }
    if (isDelivered(transaction)) {
        log(LogLevel::Warning, kTag, "purchasedProduct: %s came twice", transaction.c_str());
        return HUDManager::getInstance()->unlockScreen();
    }
    log(LogLevel::Debug, kTag, "purchasedProduct: %d: %s", index, product.c_str());
    markDelivered(transaction);
    PlatformLink::awardPurchase(index, true);
    PlatformLink::addSaleLog(
        player.getPlayerUUID(), PlatformLink::getISO8601DateStampString(), price, product, transaction);
    PlatformLink::saveTransactionID(transaction);
    player.addPurchase();
    PlatformLink::trackHighestPurchase(index, player.getProductPrice(index));
}

// Cash counts as paid coins only for members of the VIP programme.
void awardCoins(int index, const PurchaseData& product, bool cash)
{
    DataManager& player = *DataManager::getInstance();
    const int64_t coins = player.getProductCoins(index);
    player.addVIPPoints(player.getVIPPointsAwardedForPurchase(product.productID));
    if (coins == 0) {
        log(LogLevel::Error, kTag, "awardPurchase: %s holds no coins", product.productID.c_str());
        return HUDManager::getInstance()->unlockScreen();
    }
    if (cash && player.getVIPLevel() >= 1)
        HUDManager::getInstance()->awardPurchase(
            0, coins, 0, static_cast<int>(product.price), product.wheelAward, true);
    else
        HUDManager::getInstance()->awardPurchase(0, 0, coins, 0, product.wheelAward, true);
}
}

void PlatformLink::buyProduct(const std::string& productId)
{
    const DataManager& player = *DataManager::getInstance();
    if (player.getProductIndex(productId) < 0)
        return; // The look-up has logged it.
    if (player.getZodevUvira() < player.getProductPrice(productId))
        return buyProductIAP(productId);
    HUDManager::getInstance()->showPayChoice(productId);
}

void PlatformLink::buyProductIAP(const std::string& productId)
{
    const auto hud = HUDManager::getInstance()->getHUDNode();
    if (!hud)
        return buyProductIAPNow(productId);
    if (hud->getActionByTag(kPurchaseTag))
        return; // Another finger's.
    HUDManager::getInstance()->lockScreen(); // Until the managed side answers.
    const auto purchase = Action::sequence(
        {Action::delay(kPurchaseDelaySeconds), Action::call([productId] { buyProductIAPNow(productId); })});
    purchase->setTag(kPurchaseTag);
    hud->runAction(purchase);
}

void PlatformLink::buyProductIAPNow(const std::string& productId)
{
    static ManagedMethod method(kHostActivity, "PurchaseProductLink", "(Ljava/lang/String;)V");
    const bool isFull = productId.find('.') != std::string::npos;
    const std::string fullId = isFull ? productId : DataManager::getInstance()->getProductPrefix() + productId;
    logPlayerEvent("IAP", "Begin Purchase Process for: " + fullId);
    HUDManager::getInstance()->lockScreen();
    if (!method.call({fullId}))
        HUDManager::getInstance()->unlockScreen();
}

void PlatformLink::awardPurchase(int productIndex, bool cash)
{
    const PurchaseData product = DataManager::getInstance()->getPurchaseData(productIndex);
    const std::string event = "Delivering Purchase: " + product.productID + (cash ? " (Cash)" : " (Not Cash)");
    log(LogLevel::Debug, kTag, "awardPurchase: %d %s", productIndex, cash ? "Cash" : "Not Cash");
    log(LogLevel::Debug, kTag, "awardPurchase: %s", event.c_str());
    logPlayerEvent("IAP", event);

    HUDManager& hud = *HUDManager::getInstance();
    switch (static_cast<ProductType>(product.productType)) {
    case ProductType::CoinPack: return awardCoins(productIndex, product, cash);
    case ProductType::LobbyWheel:
        hud.unlockScreen();
        return hud.showWheel(product.awardMultiple, product.awardQuantity, -1);
    case ProductType::BrandWheel:
        hud.unlockScreen();
        return hud.showZivazarWheel(product.awardMultiple, product.awardQuantity, -1);
    case ProductType::MoonWheel:
        hud.unlockScreen();
        return hud.showMoonWheel(product.awardMultiple, product.awardQuantity, -1);
    }
    fatalError("awardPurchase", 20023, "Purchase error: unknown productType: " + std::to_string(product.productType),
        std::string("Error, unable to complete purchase.\nPlease contact us at ") + kSupportEmail + " for assistance.");
}

void PlatformLink::keepPurchase(
    const std::string& productId, const std::string& transactionId, const std::string& price)
{
    UnconfirmedFile::get().addEntryNow(UnconfirmedFile::kDevice, kReported, {productId, transactionId, price});
}

void PlatformLink::deliverPurchases()
{
    DataManager::getInstance()->whenStoreReady([] {
        for (const auto& purchase : UnconfirmedFile::get().takeEntries(UnconfirmedFile::kDevice, kReported))
            if (purchase.size() == 3)
                deliverPurchase(purchase[0], purchase[1], purchase[2]);
    });
}

void PlatformLink::saveTransactionID(const std::string& transactionId)
{
    const std::string uuid = DataManager::getInstance()->getPlayerUUID();
    PlayerWrites::get().add(uuid, [uuid, date = getISO8601DateStampString(), transactionId] {
        if (writeTableRow("Purchases",
                {{"playerUUID", cloudText(uuid)}, {"creationDate", cloudText(date)},
                    {"transactionID", cloudText(transactionId)}},
                {.headline = "saveTransactionID call NOT successful",
                    .errorName = "saveTransactionID: DynamoDB error"}))
            log(LogLevel::Debug, kTag, "saveTransactionID: %s", transactionId.c_str());
    });
}

void PlatformLink::addSaleLog(const std::string& uuid, const std::string& purchaseDate, const std::string& price,
    const std::string& productId, const std::string& transactionId)
{
    const JsonValue payload
        = jsonObject({{"UUID", uuid}, {"tablePrefix", getTablePrefix()}, {"PurchaseDate", purchaseDate},
            {"price", price}, {"productIdentifier", productId}, {"transactionID", transactionId}});
    log(LogLevel::Debug, kTag, "addSaleLog: Price: %s", price.c_str());
    sendToFunction("addSale", payload, {.line = 20024, .displayMessage = "Unable to save Sale log."});
}

void PlatformLink::trackHighestPurchase(int productIndex, int64_t price)
{
    DataManager& player = *DataManager::getInstance();
    const bool isCoinPack = player.getProductType(productIndex) == static_cast<int>(ProductType::CoinPack);
    if (isCoinPack && player.getHPC() < price)
        player.setHPC(price);
    if (!isCoinPack && player.getHPW() < price)
        player.setHPW(price);
}

int64_t PlatformLink::getProductPrice(int productIndex)
{
    return DataManager::getInstance()->getProductPrice(productIndex);
}
