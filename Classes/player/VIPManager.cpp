#include "player/VIPManager.h"

#include <memory>

namespace {
std::unique_ptr<VIPManager> s_instance;
}

VIPManager* VIPManager::getInstance()
{
    if (!s_instance)
        s_instance.reset(new VIPManager);
    return s_instance.get();
}

void VIPManager::clearInstance() { s_instance.reset(); }
