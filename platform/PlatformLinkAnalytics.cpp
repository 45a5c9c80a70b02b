#include "platform/PlatformLink.h"

#include "platform/ManagedSide.h"
#include "player/DataManager.h"

void PlatformLink::analyticsPlayGame(
    const std::string& game, int64_t wager, int64_t win, int64_t betMultiple, int64_t balanceBefore)
{
    static ManagedMethod method(kDDNAManager, "analyticsPlayGame", "(Ljava/lang/String;JJJJ)V");
    method.call({game, wager, win, betMultiple, balanceBefore});
}

void PlatformLink::analyticsPlayPoker(
    const std::string& game, int64_t wager, int64_t bet, int64_t win, int32_t hand, int64_t balanceBefore)
{
    static ManagedMethod method(kDDNAManager, "analyticsPlayPoker", "(Ljava/lang/String;JJJIJLjava/lang/String;IJ)V");
    const DataManager& player = *DataManager::getInstance();
    method.call({game, wager, bet, win, hand, balanceBefore, player.getPlayerUUID(), int32_t {player.getLevel()},
        player.getXP()});
}

void PlatformLink::analyticsLevelUp(int64_t level)
{
    static ManagedMethod method(kDDNAManager, "analyticsLevelUp", "(I)V");
    method.call({static_cast<int32_t>(level)});
}

void PlatformLink::analyticsUseItem(
    const std::string& source, const std::string& kind, const std::string& item, int64_t count, int64_t amount)
{
    static ManagedMethod method(
        kDDNAManager, "analyticsUseItem", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;IJ)V");
    method.call({source, kind, item, static_cast<int32_t>(count), amount});
}

void PlatformLink::analyticsSource(const std::string& source, int64_t amount)
{
    static ManagedMethod method(kDDNAManager, "analyticsSource", "(Ljava/lang/String;J)V");
    method.call({source, amount});
}

void PlatformLink::analyticsZIDSource(const std::string& source, int64_t amount)
{
    static ManagedMethod method(kDDNAManager, "analyticsZIDSource", "(Ljava/lang/String;J)V");
    method.call({source, amount});
}

void PlatformLink::analyticsZIDPurchase(int64_t productIndex, int64_t price, int64_t balance)
{
    static ManagedMethod method(kDDNAManager, "analyticsZIDPurchase", "(Ljava/lang/String;Ljava/lang/String;JJJ)V");
    const PurchaseData product = DataManager::getInstance()->getPurchaseData(static_cast<int>(productIndex));
    method.call({product.productID, product.productTypeName, int64_t {product.awardQuantity}, price, balance});
}

void PlatformLink::analyticsUI(const std::string& element, const std::string& screen)
{
    static ManagedMethod method(
        kDDNAManager, "analyticsUI", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;JI)V");
    const DataManager& player = *DataManager::getInstance();
    method.call({element, screen, player.getPlayerUUID(), player.getCredits(), int32_t {player.getLevel()}});
}
