#pragma once

#include "widgets/EventTimer.h"

// Pays the coins of the player's level. No lobby shows one at present.
class LobbyBonusTimer : public EventTimer {
public:
    LobbyBonusTimer() = default;
    int64_t getTimerDuration() const override { return 14400; }
    void doTask() override;
};
