#include "support/MachineOptions.h"

#include <map>
#include <utility>

namespace {
std::map<std::string, std::vector<std::string>>& byTest()
{
    static std::map<std::string, std::vector<std::string>> options;
    return options;
}
}

MachineOptions::MachineOptions(const char* test, std::vector<std::string> options)
{
    byTest()[test] = std::move(options);
}

std::vector<std::string> machineOptions(const std::string& test)
{
    std::vector<std::string> options = {"-Xcheck:jni", "-Dapp.player=1001 token-1001"};
    if (const auto found = byTest().find(test); found != byTest().end())
        options.insert(options.end(), found->second.begin(), found->second.end());
    return options;
}
