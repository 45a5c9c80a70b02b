// What the app's managed side calls in the library, on threads of its own. Whatever belongs to the engine thread is
// posted there, in the order of the calls.

#include <jni.h>

#ifdef __ANDROID__
#include <aws/core/platform/Android.h>
#endif

#include "engine/Log.h"
#include "engine/Workers.h"
#include "hud/HUDManager.h"
#include "platform/Certificates.h"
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
    gatherCertificates();
#ifdef __ANDROID__
    Aws::Platform::InitAndroid(environment, context);
#endif
}

NATIVE(void, completeUnZip)(JNIEnv*, jclass, jint index)
{
    log(LogLevel::Debug, kTag, "JNIEXPORT completeUnZip index: %d", index);
    S3DownloadManager::getInstance()->clearDownload(static_cast<uint32_t>(index));
}

// The app rests behind a video, and may be ended there: what is promised is kept at once.
NATIVE(void, rewardCoins)(JNIEnv* environment, jclass, jlong coins, jstring source)
{
    log(LogLevel::Debug, kTag, "JNI REWARD COINS");
    PlatformLink::keepReward({textFrom(environment, source), std::to_string(static_cast<int32_t>(coins))});
    post(PlatformLink::deliverRewards);
}

NATIVE(void, showRVOutro)(JNIEnv* environment, jclass, jstring text)
{
    PlatformLink::keepReward({textFrom(environment, text)});
    post(PlatformLink::deliverRewards);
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

// The shop is never told that a purchase was delivered. What it has reported once must outlive the app.
NATIVE(void, purchasedProduct)(JNIEnv* environment, jclass, jstring productId, jstring transactionId, jstring price)
{
    PlatformLink::keepPurchase(
        textFrom(environment, productId), textFrom(environment, transactionId), textFrom(environment, price));
    post(PlatformLink::deliverPurchases);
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
