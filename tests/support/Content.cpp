#include "support/Content.h"

#include <sstream>

#include "ContentFolder.h"
#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "shell/GameApplication.h"

namespace fs = std::filesystem;

namespace {
// Not links: a test may damage what it finds on its device.
void copyFiles(const fs::path& from, const fs::path& to)
{
    for (const auto& item : fs::recursive_directory_iterator(from)) {
        const fs::path target = to / fs::relative(item.path(), from);
        if (item.is_directory())
            fs::create_directories(target);
        else if (item.path().extension() != ".zip") // They are unpacked in the sets.
            fs::copy_file(item.path(), target, fs::copy_options::overwrite_existing);
    }
}

// The file behind whose name the build has put a version.
fs::path published(const std::string& folder, const std::string& name)
{
    for (const auto& file : fs::directory_iterator(CONTENT_FOLDER "/storage/qvd-lumevale/" + folder))
        if (file.path().filename().string().starts_with(name))
            return file.path();
    return {};
}

const ConfigManager& lobbyConfiguration()
{
    static const ConfigManager* const configuration = [] {
        std::ostringstream text;
        text << std::ifstream(published("Config", "ConfigLobby_")).rdbuf();
        auto* lobby = new ConfigManager;
        lobby->loadConfigString(text.str());
        return lobby;
    }();
    return *configuration;
}
}

void useContent()
{
    const fs::path device = PlatformLink::getFilesPath() + "/" + kBrand;
    fs::create_directories(device);
    copyFiles(CONTENT_FOLDER "/storage/qvd-lumevale", device);
    copyFiles(CONTENT_FOLDER "/sets", device);
    GameApplication::getConfigManager()->loadConfigFile(kBrand, "", "android_config_lumevale_1_1_3.json");
}

fs::path specificationOf(const std::string& title) { return published("Specs", "Specs" + title + "_"); }

std::vector<std::string> slotTitles() { return lobbyConfiguration().getKeys("slots"); }

std::string sceneTemplateOf(const std::string& title)
{
    return lobbyConfiguration().getString("slots." + title + ".sceneTemplate");
}
