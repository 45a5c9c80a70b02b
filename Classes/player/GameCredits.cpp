#include "player/GameCredits.h"

#include <algorithm>
#include <limits>

#include "platform/PlatformLink.h"
#include "player/DataManager.h"

namespace {
int32_t storedCredits() // The device's store holds 32 bits.
{
    constexpr int64_t kMost = std::numeric_limits<int32_t>::max();
    return static_cast<int32_t>(std::clamp<int64_t>(DataManager::getInstance()->getCredits(), 0, kMost));
}
}

void markCreditsAtStart()
{
    PlatformLink::saveLocalIntForKey(storedCredits(), "startCredits");
    PlatformLink::saveLocalIntForKey(0, "endCredits");
}

void markCreditsAtEnd() { PlatformLink::saveLocalIntForKey(storedCredits(), "endCredits"); }
