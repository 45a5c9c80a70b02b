#include "platform/SignIn.h"

#include <atomic>
#include <utility>

#include "engine/Workers.h"
#include "player/DataManager.h"

namespace {
std::atomic<int> s_current = 1;
thread_local int t_served = 0; // By this thread; 0: none.

int served() { return t_served ? t_served : s_current.load(); }
}

void SignIn::start()
{
    ++s_current;
    DataManager::getInstance()->startSignIn();
}

void SignIn::startThread(const std::string& name, std::function<void()> work)
{
    ::startThread(name, [number = served(), work = std::move(work)] {
        t_served = number;
        work();
    });
}

void SignIn::post(std::function<void()> call)
{
    ::post([number = served(), call = std::move(call)] {
        if (number == s_current)
            call();
    });
}

bool SignIn::isGivenUp() { return served() != s_current; }
