#pragma once

#include <string>

// Makes the folder that keeps player and cloud. Answers what hinders, empty when nothing does.
std::string prepareFolder(const std::string& path);

// Keeps a folder for this process until it ends. False when another has it.
bool lockFolder(const std::string& path);
