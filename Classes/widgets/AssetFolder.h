#pragma once

#include <string>

// Where the files of a content set ("HUD", "Lobby") lie on the device.
std::string assetFolder(const std::string& set);
std::string addAssetFolder(const std::string& set); // The same; its files are found by bare name from now on.
