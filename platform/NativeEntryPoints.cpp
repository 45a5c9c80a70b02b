// What the app's managed side calls in the library, on threads of its own. Whatever belongs to the engine thread is
// posted there, in the order of the calls.

#include <jni.h>

#ifdef __ANDROID__
#include <aws/core/platform/Android.h>
#endif

#include "BuildSettings.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "hud/HUDManager.h"
#include "platform/ManagedSide.h"
#include "platform/ManagedText.h"
#include "platform/PlatformLink.h"
#include "platform/S3DownloadManager.h"
#include "player/DataManager.h"

#define NATIVE(Result, name) extern "C" JNIEXPORT Result JNICALL Java_com_kavrel_manager_NativeLinkManager_##name

namespace {
constexpr const char* kTag = "PlatformLink";

// The social network's answers don't say which login they are for. After a guest's, it is one that was given up.
void postNetworkAnswer(std::function<void()> call)
{
    post([call = std::move(call)] {
        if (!PlatformLink::isGuestLogin())
            call();
    });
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
    if (!player.isNewTransaction(transaction)) { // Shops report a purchase again until they know that it has arrived.
        log(LogLevel::Warning, kTag, "purchasedProduct: %s came twice", transaction.c_str());
        return HUDManager::getInstance()->unlockScreen();
    }
    log(LogLevel::Debug, kTag, "purchasedProduct: %d: %s", index, product.c_str());
    PlatformLink::awardPurchase(index, true);
    PlatformLink::addSaleLog(
        player.getPlayerUUID(), PlatformLink::getISO8601DateStampString(), price, product, transaction);
    PlatformLink::saveTransactionID(transaction);
    player.addPurchase();
    PlatformLink::trackHighestPurchase(index, player.getProductPrice(index));
}

void joinVIP(const std::string& email)
{
    const DataManager& player = *DataManager::getInstance();
    const VIPData programme = player.getVIPData();
    PlatformLink::sendVIPEmail_P(
        player.getPlayerUUID(), email, programme.emailTemplate, programme.emailSource, programme.emailSubject);
    PlatformLink::saveVIPEmail(player.getPlayerUUID(), email);
    PlatformLink::logPlayerEvent("VIP", "Join Request: Email Sent to " + email);
}
}

NATIVE(void, fatalError)(JNIEnv* environment, jclass, jstring where, jint line, jstring message, jstring displayMessage)
{
    log(LogLevel::Debug, kTag, "JNIEXPORT fatalError");
    PlatformLink::fatalError(
        textFrom(environment, where), line, textFrom(environment, message), textFrom(environment, displayMessage));
}

NATIVE(void, logPlayerEvent)(JNIEnv* environment, jclass, jstring eventType, jstring eventDetail)
{
    post([type = textFrom(environment, eventType), detail = textFrom(environment, eventDetail)] {
        PlatformLink::logPlayerEvent(type, detail);
    });
}

NATIVE(void, initForAndroid)([[maybe_unused]] JNIEnv* environment, jclass, [[maybe_unused]] jobject context)
{
    PlatformLink::getFilesPath();
#ifdef __ANDROID__
    Aws::Platform::InitAndroid(environment, context);
#endif
}

NATIVE(void, completeUnZip)(JNIEnv*, jclass, jint index)
{
    log(LogLevel::Debug, kTag, "JNIEXPORT completeUnZip index: %d", index);
    S3DownloadManager::getInstance()->clearDownload(static_cast<uint32_t>(index));
}

NATIVE(void, rewardCoins)(JNIEnv* environment, jclass, jlong coins, jstring source)
{
    log(LogLevel::Debug, kTag, "JNI REWARD COINS");
    post([coins = static_cast<int32_t>(coins), source = textFrom(environment, source)] {
        DataManager::getInstance()->whenReady([=] { PlatformLink::rewardCoins(coins, source); });
    });
}

NATIVE(void, showRVOutro)(JNIEnv* environment, jclass, jstring text)
{
    post([text = textFrom(environment, text)] { PlatformLink::showRVOutro(text); });
}

NATIVE(void, setFBID)(JNIEnv* environment, jclass, jstring fbid, jstring accessToken)
{
    postNetworkAnswer([fbid = textFrom(environment, fbid), token = textFrom(environment, accessToken)] {
        PlatformLink::setFBID(fbid);
        log(LogLevel::Debug, kTag, "JNIEXPORT saveFBID %s", fbid.c_str());
        PlatformLink::setFBAccessToken(token);
    });
}

NATIVE(void, failedFBLogin)(JNIEnv*, jclass)
{
    postNetworkAnswer([] {
        log(LogLevel::Debug, kTag, "JNIEXPORT =================================== Failed FB Login");
        PlatformLink::setFBID("");
        PlatformLink::setFBLoginFailed(true);
    });
}

NATIVE(void, setFBLoginSuccess)(JNIEnv*, jclass)
{
    postNetworkAnswer([] {
        log(LogLevel::Debug, kTag, "JNIEXPORT =================================== FB Login Successful");
        PlatformLink::setFBLoginSuccess();
    });
}

NATIVE(void, purchasedProduct)(JNIEnv* environment, jclass, jstring productId, jstring transactionId, jstring price)
{
    post([product = textFrom(environment, productId), transaction = textFrom(environment, transactionId),
             price = textFrom(environment, price)] {
        // Shops repeat unfinished purchases as the game starts, long before it knows its products.
        DataManager::getInstance()->whenStoreReady([=] { deliverPurchase(product, transaction, price); });
    });
}

NATIVE(void, failedPurchasedProduct)(JNIEnv* environment, jclass, jstring error)
{
    post([error = textFrom(environment, error)] {
        log(LogLevel::Error, kTag, "Purchase Error: %s", error.c_str());
        HUDManager::getInstance()->unlockScreen();
    });
}

NATIVE(void, joiningVIP)(JNIEnv* environment, jclass, jstring email)
{
    post([email = textFrom(environment, email)] {
        log(LogLevel::Debug, kTag, "Joining VIP");
        joinVIP(email);
    });
}

NATIVE(jlong, getProductPrice)(JNIEnv* environment, jclass, jstring productId)
{
    return DataManager::getInstance()->getProductPrice(textFrom(environment, productId));
}

NATIVE(jlong, getProductCoins)(JNIEnv* environment, jclass, jstring productId)
{
    return DataManager::getInstance()->getProductCoins(textFrom(environment, productId));
}

NATIVE(jstring, getProductTypeName)(JNIEnv* environment, jclass, jstring productId)
{
    return managedText(environment, DataManager::getInstance()->getProductTypeName(textFrom(environment, productId)));
}

NATIVE(jint, getProductIndex)(JNIEnv* environment, jclass, jstring productId)
{
    return DataManager::getInstance()->getProductIndex(textFrom(environment, productId));
}
