#include <thread>

#include <gtest/gtest.h>
#include <jni.h>

#include "desktop/JavaMachine.h"
#include "support/MachineOptions.h"

namespace {
// Whether a class can be found on this thread; clears what was thrown.
bool isFound(JNIEnv* environment, const char* name)
{
    const bool isFound = environment->FindClass(name) != nullptr;
    environment->ExceptionClear();
    return isFound;
}

const MachineOptions hidden(
    "ManagedSideTest.FindsAppClassesOnlyBelowAppFrames", {"-Dapp.hide=com.kavrel.manager.AdManager"});
}

TEST(ManagedSideTest, FindsAppClassesOnlyBelowAppFrames)
{
    EXPECT_TRUE(isFound(javaEnvironment(), "com/kavrel/manager/CognitoManager"));
    EXPECT_FALSE(isFound(javaEnvironment(), "com/kavrel/manager/AdManager"));
    JavaVM* machine = nullptr;
    javaEnvironment()->GetJavaVM(&machine);
    std::thread([machine] {
        JNIEnv* environment = nullptr;
        machine->AttachCurrentThread(reinterpret_cast<void**>(&environment), nullptr);
        EXPECT_TRUE(isFound(environment, "java/util/UUID"));
        EXPECT_FALSE(isFound(environment, "com/kavrel/manager/CognitoManager"));
        machine->DetachCurrentThread();
    }).join();
}
