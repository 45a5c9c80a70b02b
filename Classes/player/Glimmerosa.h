#pragma once

#include <string>
#include <vector>

// One slot's settings of the ZodevUvira bank.
struct Glimmerosa {
    bool playZodevUviraBonus = false;
    std::vector<std::string> symbols {}; // The symbols to collect.
    std::vector<std::string> symbolDescriptions {};
    int hitCountRequired = 0; // Sightings that mark a symbol found.
    double startAward = 0;
    int thresholdWager = 0; // The smallest wager that counts.
    int targetSpins = 0;
    std::vector<int> wagerTiers {};
    std::vector<double> zoneBase {};
    std::vector<double> zonePercent {};
    std::vector<double> zoneDecrementFactor {};
};
