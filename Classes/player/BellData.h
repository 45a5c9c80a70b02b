#pragma once

#include <cstdint>

// How wagers earn bells. Any other value earns none.
enum class BellMethod { CoinPools = 1, SpinPools = 2 };

struct BellSettings {
    BellMethod method = BellMethod {};
    int penniesPerBell = 0;
    float UWRetention = 0; // The share of a win that counts as free coins.
    int RU = 0; // Free coins per bell.
    int spinsPerPurchase = 0;
    int spinsPerXBellU = 0; // Spins added by a grant of free coins.
    float bellsXU = 0; // Bells added by a grant of free coins.
};

// The bells still carried by the player's coins. Single precision throughout, as the cloud keeps it.
struct BellPools {
    float bellAccumulator = 0; // Earned and not yet paid.
    float eUBells = 0; // Coin pools: bells in the free and in the bought coins, and the coins.
    float eSBells = 0;
    int64_t uCoins = 0;
    int64_t sCoins = 0;
    int spinsU = 0; // Spin pools: spins left, and the bells to spread over them.
    int spinsP = 0;
    float eBellsU = 0;
    float eBellsP = 0;
};
