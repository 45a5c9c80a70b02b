#pragma once

#include <string>
#include <string_view>

#include <jni.h>

// Both sides of the border write text their own way, and differ in emojis.
std::string textFrom(JNIEnv* environment, jstring text); // "" for null.
jstring managedText(JNIEnv* environment, std::string_view text); // A local reference.
