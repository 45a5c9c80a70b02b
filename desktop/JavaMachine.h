#pragma once

#include <functional>
#include <string>
#include <vector>

#include <jni.h>

// Starts the Java machine in this process and the app in it. The app loads the game's library and calls `run` on this
// thread, below frames of its own. Answers what `run` does. The machine lives as long as the process, which has to end
// by std::_Exit.
// `root` is the app's private folder; `options` are further ones for the machine, such as "-Dapp.version=1.2".
int runInApp(const std::string& root, std::vector<std::string> options, std::function<int()> run);

// The machine's, for the thread that runs the app; null before.
JNIEnv* javaEnvironment();
