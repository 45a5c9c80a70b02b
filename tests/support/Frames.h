#pragma once

#include <thread>

#include "engine/Director.h"
#include "engine/Workers.h"

// Frames pass, but no time, until every worker has ended or sleeps and what it posted has run.
inline void runUntilRest()
{
    for (int quietFrames = 0; quietFrames < 3; ++quietFrames) {
        if (!busyWorkers().empty()) {
            quietFrames = 0;
            std::this_thread::yield();
        }
        Director::get().step(0);
    }
}
