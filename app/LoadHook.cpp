#include <jni.h>

#include "platform/NativeInit.h"

// Called by the managed side's machine when it has loaded this library.
extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*)
{
    JNIEnv* environment = nullptr;
    if (machine->GetEnv(reinterpret_cast<void**>(&environment), JNI_VERSION_1_6) != JNI_OK)
        return JNI_ERR;
    appNativeInit(environment);
    return JNI_VERSION_1_6;
}
