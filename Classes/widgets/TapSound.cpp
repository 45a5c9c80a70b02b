#include "widgets/TapSound.h"

#include <utility>

#include "engine/Workers.h"
#include "platform/PlatformLink.h"

namespace {
bool isClickDue = false;
}

void expectTapSound()
{
    if (PlatformLink::soundsAreDisabled() || std::exchange(isClickDue, true))
        return; // One finger may reach several buttons.
    post([before = PlatformLink::lastSoundIndex()] {
        if (std::exchange(isClickDue, false) && PlatformLink::lastSoundIndex() == before)
            PlatformLink::playClick();
    });
}

void keepTapSilent() { isClickDue = false; }
