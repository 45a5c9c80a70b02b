#include "platform/NativeInit.h"

#include <cstdlib>

#include <aws/core/Aws.h>
#include <aws/core/Version.h>

#include "engine/Log.h"
#include "platform/ManagedSide.h"
#include "platform/PlatformLink.h"
#include "shell/GameApplication.h"

void appNativeInit(JNIEnv* environment)
{
    constexpr const char* kTag = "main";
    log(LogLevel::Debug, kTag, "appNativeInit");
    JavaVM* vm = nullptr;
    environment->GetJavaVM(&vm);
    setenv("AWS_EC2_METADATA_DISABLED", "true", 1); // Else the first client asks the network for its region,
    setenv("AWS_ENABLE_ENDPOINT_DISCOVERY", "false", 1); // and the tables' client for its address, before it calls.
    Aws::InitAPI(Aws::SDKOptions());
    log(LogLevel::Debug, "PlatformLink", "AWS C++ SDK version: %s", Aws::Version::GetVersionString());
    ManagedSide::get().setJavaVM(vm);
    PlatformLink::initFileFolders();
    ManagedSide::get().initLocalDataManager();
    log(LogLevel::Debug, kTag, "Harrowden Game Engine version: %s", PlatformLink::getAppVersion().c_str());
    new GameApplication; // The engine finds it by itself; it lives as long as the process.
}
