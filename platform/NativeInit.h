#pragma once

#include <jni.h>

// Prepares the bridge. Called once, on the thread that loads the library, before the engine starts drawing.
void appNativeInit(JNIEnv* environment);
