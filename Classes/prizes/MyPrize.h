#pragma once

#include <string>

// A prize that the player has bought to collect it in person.
struct MyPrize {
    std::string name {};
    std::string receivedDate {}; // "none" until it is handed over; then a date, with or without a time.
};
