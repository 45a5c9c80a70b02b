#pragma once

#include <string>
#include <vector>

// One lobby as the master configuration describes it.
struct lobbydata {
    std::string lobbyVersion {};
    std::string lobbySoundsVersion {};
    std::string lobbySpecVersion {};
    std::string lobbyTemplate {};
    std::string lobbyPath {};
    std::string lobbyConfigFile {};
    std::vector<std::string> popupTransitions {}; // Names of nodes in the transition scene's layout.
    std::string configKey {}; // Where the master configuration has it; its versions are recorded by their keys there.
};
