#pragma once

#include <string>

// A real prize that the player has redeemed.
struct MyPrize {
    std::string prizeName {};
    std::string receivedDate {}; // "none" until it is handed over, then a text that begins with the date.
};
