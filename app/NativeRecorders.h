#pragma once

#include <jni.h>

// Answers the managed side's calls into the library with a log line each, until the bridge does.
bool registerNativeRecorders(JNIEnv* environment);
