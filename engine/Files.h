#pragma once

#include <string>
#include <vector>

// Finds the files that the game reads by bare name. The first search path that has one wins; the folder with what
// ships with the app is always the last.
namespace Files {
void setResourceRoot(const std::string& folder); // At start-up, on a desktop.
std::vector<std::string> searchPaths();
void setSearchPaths(std::vector<std::string> folders);
void addSearchPath(const std::string& folder); // At the end; one that is listed already changes nothing.

bool exists(const std::string& name); // Bare or absolute; false for "".
std::string fullPath(const std::string& name); // "" when missing.
std::string readText(const std::string& name); // "" when missing. Absolute paths from any thread.
bool replaceText(const std::string& path, const std::string& text); // False leaves the old file as it was.
}
