#pragma once

#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "base/Base64.h"
#include "cloud/LocalCloud.h"
#include "platform/PlatformLink.h"

// Puts all content where a start's downloads would, and reads the master configuration.
void useContent();

// The file of a title's specification, as players download it.
std::filesystem::path specificationOf(const std::string& title);

// Every slot that the lobby offers, and which kind of scene one has.
std::vector<std::string> slotTitles();
std::string sceneTemplateOf(const std::string& title);

// Puts a configuration file where a download would.
inline void writeConfig(const std::string& fileName, const std::string& json)
{
    const std::filesystem::path folder = PlatformLink::getFilesPath() + "/lumevale/Config";
    std::filesystem::create_directories(folder);
    std::ofstream(folder / fileName) << json;
}

// A jackpot as all players share it in the cloud.
inline void putJackpot(const std::string& name, int64_t value, const std::string& config)
{
    const std::string json64 = base64_encode(reinterpret_cast<const uint8_t*>(config.data()), config.size());
    LocalCloud::current()->put(
        "ProgressiveData", {{"PName", textValue(name)}, {"PValue", numberValue(value)}, {"json64", textValue(json64)}});
}
