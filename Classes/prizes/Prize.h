#pragma once

#include <cstdint>
#include <string>

// A prize of the store that is paid with bells, as the store's configuration tells it.
struct Prize {
    std::string id {};
    std::string kind {}; // "shipment" to the player's address, "coins", or "redeem" in person.
    std::string name {};
    std::string detailFile {}; // The layout of its popup.
    std::string shippingEmail {}; // Of whoever sends it.
    int cost = 0; // In bells.
    int64_t coins = 0;

    // Not without a price, nor coins without an amount.
    bool canBeHad() const { return cost > 0 && (kind != "coins" || coins > 0); }
};
