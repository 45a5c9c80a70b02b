#include "lobby/GameContent.h"

#include "base/ConfigManager.h"
#include "platform/PlatformLink.h"

GameContent GameContent::find(const ConfigManager& lobbyConfig, const std::string& game)
{
    const auto setting = [&](const char* name) { return lobbyConfig.getString("slots." + game + "." + name); };
    const std::string id = setting("masterID"), folder = setting("sceneFolder");
    const std::string art = setting("version"), specs = setting("specsVersion"), sounds = setting("soundsVersion");
    return {
        .art = {.versionKey = id, .version = art, .folder = folder, .name = id + "_" + art + ".zip"},
        .specs = {.versionKey = id + "Specs",
            .version = specs,
            .folder = "Specs",
            .name = setting("sceneSpecs") + specs + ".json"},
        .sounds = {.versionKey = id + "Sounds",
            .version = sounds,
            .folder = folder + "_A",
            .name = id + "_A_" + sounds + ".zip"},
    };
}

void GameContent::forgetVersions() const
{
    for (const ContentFile* file : {&art, &specs, &sounds})
        PlatformLink::setVersionForFile("", file->versionKey);
}
