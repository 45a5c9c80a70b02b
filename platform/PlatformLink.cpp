#include "platform/PlatformLink.h"

#include <array>
#include <cmath>
#include <ctime>
#include <utility>

#include <unistd.h>

#ifdef __ANDROID__
#include <aws/core/utils/logging/AWSLogging.h>
#include <aws/core/utils/logging/android/LogcatLogSystem.h>
#endif
#include <jni.h>

#include "base/ConfigManager.h"
#include "base/TimeHelpers.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "platform/ManagedSide.h"
#include "shell/GameApplication.h"

namespace {
constexpr const char* kTag = "PlatformLink";

std::string formatUTC(const char* format, double wallSeconds)
{
    const auto seconds = static_cast<time_t>(std::floor(wallSeconds));
    std::tm parts {};
    gmtime_r(&seconds, &parts);
    char text[32];
    return {text, std::strftime(text, sizeof text, format, &parts)};
}
}

// Never destroyed: workers may still use it while the process ends.
PlatformLink* PlatformLink::getInstance()
{
    static PlatformLink* const instance = new PlatformLink;
    return instance;
}

std::string PlatformLink::createUUID()
{
    JNIEnv* environment = ManagedSide::get().getJNIEnv();
    environment->PushLocalFrame(8);
    const jclass owner = environment->FindClass("java/util/UUID");
    const jobject fresh = environment->CallStaticObjectMethod(
        owner, environment->GetStaticMethodID(owner, "randomUUID", "()Ljava/util/UUID;"));
    clearManagedException(environment);
    std::array<uint64_t, 2> halves {};
    for (const auto& [half, name] : {std::pair(0, "getMostSignificantBits"), std::pair(1, "getLeastSignificantBits")}) {
        halves[half] = environment->CallLongMethod(fresh, environment->GetMethodID(owner, name, "()J"));
        clearManagedException(environment);
    }
    environment->PopLocalFrame(nullptr);

    std::string text;
    for (int digit = 0; digit < 32; ++digit) {
        if (digit == 8 || digit == 12 || digit == 16 || digit == 20)
            text += '-';
        text += "0123456789ABCDEF"[halves[digit / 16] >> (60 - digit % 16 * 4) & 0xF];
    }
    return text;
}

void PlatformLink::quickUUID() { createUUID(); }

std::string PlatformLink::getTablePrefix() { return "Lumevale_"; }

std::string PlatformLink::getAppVersion()
{
    static ManagedMethod method(kLocalDataManager, "GetAppVersion", "()Ljava/lang/String;");
    static std::string version;
    if (version.empty()) {
        const auto answer = method.call({});
        if (!answer)
            return "UNKNOWN";
        version = std::get<std::string>(*answer);
    }
    return version;
}

std::string PlatformLink::getDateStampString()
{
    return formatUTC("%Y/%m/%d %H:%M:%S", Clock::current()->wallSeconds());
}

std::string PlatformLink::getISO8601DateStampString()
{
    const auto milliseconds = static_cast<int64_t>(std::floor(Clock::current()->wallSeconds() * 1000));
    char fraction[8];
    std::snprintf(fraction, sizeof fraction, ".%03dZ", static_cast<int>(milliseconds % 1000));
    return formatUTC("%FT%T", static_cast<double>(milliseconds / 1000)) + fraction;
}

int64_t PlatformLink::getEpochDayCount() { return getEpochDay(); }
int64_t PlatformLink::getEpochSecondsCount() { return getEpochSeconds(); }

std::string PlatformLink::slotDisplayName(const std::string& key)
{
    const std::string title = GameApplication::getConfigManager()->getString("slotTitles." + key);
    return title.empty() ? key : title;
}

bool PlatformLink::IsMainThread() { return gettid() == getpid(); }

void PlatformLink::helloWorld()
{
    static ManagedMethod method(kCognitoManager, "HelloWorld", "()V");
    log(LogLevel::Debug, kTag, "PlatformLink::helloWorld");
    log(LogLevel::Debug, kTag, "Calling Cognito function");
    if (method.call({}))
        saveLocalIntForKey(123, "TestString");
}

void PlatformLink::resetApp()
{
    log(LogLevel::Debug, kTag, "------------------- resetApp");
    GameApplication::showWelcome();
}

#ifdef __ANDROID__
void PlatformLink::startAWSLogging(const std::string&, int level)
{
    namespace Logging = Aws::Utils::Logging;
    Logging::InitializeAWSLogging(
        Aws::MakeShared<Logging::LogcatLogSystem>(kTag, static_cast<Logging::LogLevel>(level)));
}

void PlatformLink::stopAWSLogging() { Aws::Utils::Logging::ShutdownAWSLogging(); }
#else
void PlatformLink::startAWSLogging(const std::string&, int) { } // Only the device has the log system for it.
void PlatformLink::stopAWSLogging() { }
#endif
