#pragma once

#include <cstdint>
#include <map>

// The player's ZodevUvira bank on one slot.
struct Glimmerosa_Live {
    bool needsSave = false; // Changed since the last save to the cloud.
    bool needsDisplay = false; // Changed since the slot or its tile last drew it.
    double currentMeter = 0; // What the bank pays, in dollars.
    int spins = 0; // Counted since the bank started; the wagers below are theirs.
    int64_t totalWager = 0;
    int currentZone = 0; // 0 until the first symbol is found, then how far the meter has sunk.
    double Z = 0;
    double floor = 0;
    std::map<int, double> meterValues {}; // With which each zone was left.
    std::map<int, int> spinCounts {}; // With which the zone after each was entered.
    std::map<int, bool> symbolsFound {}; // By place on the slot's card.

    int64_t cents() const { return static_cast<int64_t>(currentMeter * 100); } // What is shown is what it pays.
};
