#include "app/NativeRecorders.h"

#include <iterator>
#include <string>

#include "engine/Log.h"

namespace {
std::string describe(JNIEnv* environment, jstring text)
{
    if (!text)
        return "null";
    const char* characters = environment->GetStringUTFChars(text, nullptr);
    std::string copy = characters;
    environment->ReleaseStringUTFChars(text, characters);
    return copy;
}
std::string describe(JNIEnv*, jobject object) { return object ? "object" : "null"; }
std::string describe(JNIEnv*, jint number) { return std::to_string(number); }
std::string describe(JNIEnv*, jlong number) { return std::to_string(number); }

struct Name {
    char text[32] {};
    constexpr Name(const char* name)
    {
        for (int i = 0; name[i]; ++i)
            text[i] = name[i];
    }
};

// One entry point that logs its arguments and answers nothing.
template <Name name, class Result, class... Arguments>
Result JNICALL record([[maybe_unused]] JNIEnv* environment, jclass, Arguments... arguments)
{
    std::string line = name.text;
    ((line += " " + describe(environment, arguments)), ...);
    log(LogLevel::Debug, "managed", "%s", line.c_str());
    return Result();
}

template <Name name, class Result, class... Arguments> JNINativeMethod recorder(const char* signature)
{
    static char method[32];
    std::copy(std::begin(name.text), std::end(name.text), method);
    return {.name = method,
        .signature = const_cast<char*>(signature),
        .fnPtr = reinterpret_cast<void*>(&record<name, Result, Arguments...>)};
}
}

bool registerNativeRecorders(JNIEnv* environment)
{
    const jclass manager = environment->FindClass("com/kavrel/manager/NativeLinkManager");
    if (!manager)
        return false;
    const JNINativeMethod natives[] = {
        recorder<"initForAndroid", void, jobject>("(Ljava/lang/Object;)V"),
        recorder<"fatalError", void, jstring, jint, jstring, jstring>(
            "(Ljava/lang/String;ILjava/lang/String;Ljava/lang/String;)V"),
        recorder<"logPlayerEvent", void, jstring, jstring>("(Ljava/lang/String;Ljava/lang/String;)V"),
        recorder<"completeUnZip", void, jint>("(I)V"),
        recorder<"setFBID", void, jstring, jstring>("(Ljava/lang/String;Ljava/lang/String;)V"),
        recorder<"setFBLoginSuccess", void>("()V"),
        recorder<"failedFBLogin", void>("()V"),
        recorder<"purchasedProduct", void, jstring, jstring, jstring>(
            "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V"),
        recorder<"failedPurchasedProduct", void, jstring>("(Ljava/lang/String;)V"),
        recorder<"getProductPrice", jlong, jstring>("(Ljava/lang/String;)J"),
        recorder<"getProductCoins", jlong, jstring>("(Ljava/lang/String;)J"),
        recorder<"getProductTypeName", jstring, jstring>("(Ljava/lang/String;)Ljava/lang/String;"),
        recorder<"getProductIndex", jint, jstring>("(Ljava/lang/String;)I"),
        recorder<"joiningVIP", void, jstring>("(Ljava/lang/String;)V"),
        recorder<"showRVOutro", void, jstring>("(Ljava/lang/String;)V"),
        recorder<"rewardCoins", void, jlong, jstring>("(JLjava/lang/String;)V"),
    };
    return environment->RegisterNatives(manager, natives, std::size(natives)) == JNI_OK;
}
