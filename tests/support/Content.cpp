#include "support/Content.h"

#include "base/Brand.h"
#include "base/ConfigManager.h"
#include "shell/GameApplication.h"

namespace fs = std::filesystem;

namespace {
void linkFiles(const fs::path& from, const fs::path& to)
{
    for (const auto& item : fs::recursive_directory_iterator(from)) {
        const fs::path target = to / fs::relative(item.path(), from);
        if (item.is_directory())
            fs::create_directories(target);
        else
            fs::create_symlink(item.path(), target);
    }
}
}

void useContent()
{
    const fs::path device = PlatformLink::getFilesPath() + "/" + kBrand;
    fs::create_directories(device);
    linkFiles(CONTENT_FOLDER "/storage/qvd-lumevale", device);
    linkFiles(CONTENT_FOLDER "/sets", device);
    GameApplication::getConfigManager()->loadConfigFile(kBrand, "", "android_config_lumevale_1_1_3.json");
}

fs::path specificationOf(const std::string& title)
{
    for (const auto& file : fs::directory_iterator(CONTENT_FOLDER "/storage/qvd-lumevale/Specs"))
        if (file.path().filename().string().starts_with("Specs" + title + "_"))
            return file.path();
    return {};
}
