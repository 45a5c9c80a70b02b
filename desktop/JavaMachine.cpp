#include "desktop/JavaMachine.h"

#include <clocale>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <iterator>
#include <utility>

#include <langinfo.h>

#include "ContentFolder.h"
#include "cloud/LocalCloud.h"
#include "engine/Files.h"
#include "engine/Workers.h"
#include "platform/ManagedSide.h"
#include "platform/ManagedText.h"

// The machine handles signals and keeps memory in its own ways. Freed memory is watched in little room: a test runs on
// every core.
extern "C" const char* __asan_default_options()
{
    return "handle_segv=0:handle_sigbus=0:handle_sigfpe=0:allow_user_segv_handler=1:detect_leaks=0"
           ":quarantine_size_mb=64";
}

namespace {
constexpr const char* kMachineOptions[] = {
    "-Djava.class.path=" LOADER_JAR, "-Djava.library.path=" LIBRARY_FOLDER, "-Xshare:auto", "-XX:TieredStopAtLevel=1",
    "-XX:+UseSerialGC", "-XX:-UsePerfData", "-XX:-CreateCoredumpOnCrash", "-XX:+ErrorFileToStderr", "-Xmx128m",
    "-Xrs", // Ctrl+C ends the program at once.
    "-XX:+DisableAttachMechanism", // Else "-Xrs" opens a socket in /tmp, which stays there for ever.
};

JNIEnv* theEnvironment = nullptr;
std::function<int()> theRun;
int theResult = EXIT_FAILURE;

// The managed side's own work counts when the engine asks who is busy.
void watchManagedThread(JNIEnv* environment)
{
    const jclass found = environment->FindClass("com/kavrel/manager/Probe");
    const auto probe = static_cast<jclass>(environment->NewGlobalRef(found));
    const jmethodID idle = environment->GetStaticMethodID(probe, "idle", "()Z");
    addBusyQuestion("managed side", [environment, probe, idle] {
        const bool isIdle = environment->CallStaticBooleanMethod(probe, idle);
        return !clearManagedException(environment) && !isIdle;
    });
}

void JNICALL run(JNIEnv* environment, jclass)
{
    watchManagedThread(environment);
    theResult = theRun();
}

// The machine reads and writes file names in the user's encoding: a plain "C" knows no letter outside ASCII.
void chooseEncoding()
{
    std::setlocale(LC_CTYPE, "");
    if (std::strcmp(nl_langinfo(CODESET), "UTF-8") != 0)
        setenv("LC_ALL", "C.UTF-8", 1);
}

JNIEnv* startMachine(const std::vector<std::string>& texts)
{
    std::vector<JavaVMOption> options;
    for (const char* text : kMachineOptions)
        options.push_back({.optionString = const_cast<char*>(text), .extraInfo = nullptr});
    for (const std::string& text : texts)
        options.push_back({.optionString = const_cast<char*>(text.c_str()), .extraInfo = nullptr});
    JavaVMInitArgs arguments {.version = JNI_VERSION_10,
        .nOptions = static_cast<jint>(options.size()),
        .options = options.data(),
        .ignoreUnrecognized = JNI_FALSE};
    JavaVM* machine = nullptr;
    JNIEnv* environment = nullptr;
    chooseEncoding();
    const jint result = JNI_CreateJavaVM(&machine, reinterpret_cast<void**>(&environment), &arguments);
    std::setlocale(LC_NUMERIC, "C"); // It has taken the user's: texts for the cloud would hold "0,5".
    return result == JNI_OK ? environment : nullptr;
}

jclass loadAppClass(JNIEnv* environment, const char* name)
{
    const jclass loader = environment->FindClass("com/kavrel/loader/AppLoader");
    if (clearManagedException(environment))
        return nullptr;
    const jmethodID load
        = environment->GetStaticMethodID(loader, "load", "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/Class;");
    if (clearManagedException(environment))
        return nullptr;
    const jstring jar = managedText(environment, APP_JAR);
    const jstring className = managedText(environment, name);
    const jobject result = environment->CallStaticObjectMethod(loader, load, jar, className);
    return clearManagedException(environment) ? nullptr : static_cast<jclass>(result);
}
}

int runInApp(const std::string& root, std::vector<std::string> options, std::function<int()> run)
{
    Files::setResourceRoot(CONTENT_FOLDER "/app");
    try {
        LocalCloud::open(root + "/cloud.sqlite", CONTENT_FOLDER "/storage", CONTENT_FOLDER "/seed");
    } catch (const CloudError& error) {
        std::fprintf(stderr, "%s/cloud.sqlite: %s\n", root.c_str(), error.what());
        return EXIT_FAILURE;
    }
    options.push_back("-Dapp.root=" + root);
    JNIEnv* environment = startMachine(options);
    if (!environment) {
        std::fputs("The Java machine does not start.\n", stderr);
        return EXIT_FAILURE;
    }
    const jclass activity = loadAppClass(environment, "com.kavrel.manager.HostActivity");
    if (!activity)
        return EXIT_FAILURE;
    const JNINativeMethod natives[] = {{.name = const_cast<char*>("run"),
        .signature = const_cast<char*>("()V"),
        .fnPtr = reinterpret_cast<void*>(::run)}};
    environment->RegisterNatives(activity, natives, std::size(natives));
    theEnvironment = environment;
    theRun = std::move(run);
    const jmethodID start = environment->GetStaticMethodID(activity, "start", "()V");
    if (clearManagedException(environment))
        return EXIT_FAILURE;
    environment->CallStaticVoidMethod(activity, start);
    return clearManagedException(environment) ? EXIT_FAILURE : theResult;
}

JNIEnv* javaEnvironment() { return theEnvironment; }
