#pragma once

#include <string>

// How one game shows its progressive jackpot.
struct Progressive {
    bool Progressives = false; // The slot scene shows a meter.
    std::string nodeName {}; // The layout node around the "label_progressive" text; empty without a jackpot.
    double maxWidthLobby = 0;
    double maxWidthTitle = 0;
};
