#pragma once

#include <map>
#include <string>

// How many clients of each kind were made, for tests: the bridge makes each once.
std::map<std::string, int>& clientCounts();
void countClient(const char* kind);
