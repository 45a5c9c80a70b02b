#pragma once

#include <string>

// Keeps a folder for this process until it ends. False when another has it.
bool lockFolder(const std::string& path);
