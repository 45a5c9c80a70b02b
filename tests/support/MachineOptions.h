#pragma once

#include <string>
#include <vector>

// What one test wants its managed side to be started with:
// `const MachineOptions noFiles("BridgeTest.BearsMissingClass", {"-Dapp.hide=com.kavrel.manager.LocalFileManager"});`
class MachineOptions {
public:
    MachineOptions(const char* test, std::vector<std::string> options);
};

// The ones for a process that runs only this test.
std::vector<std::string> machineOptions(const std::string& test);
