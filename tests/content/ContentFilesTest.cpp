#include "support/Content.h"

#include <filesystem>
#include <set>

#include <gmock/gmock.h>

#include "ContentFolder.h"
#include "base/ConfigManager.h"
#include "desktop/ShownLayout.h"
#include "engine/Audio.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Node.h"
#include "engine/Particles.h"
#include "engine/SpriteFrames.h"
#include "engine/Texture.h"
#include "support/TestLog.h"

namespace {
namespace fs = std::filesystem;

bool canLoad(const fs::path& file)
{
    if (file.extension() == ".csb")
        return loadLayout(file) != nullptr;
    if (file.extension() == ".plist")
        return Particles::create(file) != nullptr;
    if (file.extension() != ".ogg" && file.extension() != ".mp3")
        return true;
    const int sound = Audio::get().play(file, false, 1);
    Audio::get().stop(sound);
    return sound != -1;
}

// Loads a folder's files with those at hand that the game has there too.
void loadFolder(const fs::path& folder, const std::vector<std::string>& searchPaths)
{
    Files::setSearchPaths(searchPaths);
    std::set<std::string> sheets;
    for (const std::string& path : searchPaths)
        std::ranges::copy(sheetsIn(path), std::inserter(sheets, sheets.end()));
    for (const std::string& sheet : sheets)
        EXPECT_TRUE(SpriteFrames::addSheet(sheet)) << sheet;
    for (const auto& file : fs::directory_iterator(folder)) {
        EXPECT_TRUE(sheets.contains(file.path()) || canLoad(file.path())) << file.path();
        EXPECT_THAT(takeLog(LogLevel::Warning), testing::IsEmpty()) << file.path();
    }
    Texture::dropUnused(); // All pictures at once would take gigabytes.
    for (const std::string& sheet : sheets)
        SpriteFrames::removeSheet(sheet);
}
}

// Everything that ships with the app or is downloaded can be shown and played: no unknown key, no missing file.
TEST(ContentFilesTest, LoadWithoutComplaint)
{
    loadFolder(CONTENT_FOLDER "/app", {});
    for (const std::string sets : {CONTENT_FOLDER "/sets", CONTENT_FOLDER "/zivazar/sets"})
        for (const auto& item : fs::recursive_directory_iterator(sets)) {
            if (item.is_directory())
                loadFolder(item.path(), {item.path(), CONTENT_FOLDER "/sets/HUD"});
        }
}

// What a title pays and its help keeps to itself looks like a fault to players.
TEST(ContentFilesTest, HelpShowsAllThatLinesPay)
{
    for (const std::string& title : slotTitles()) {
        ConfigManager spec;
        std::ostringstream text;
        text << std::ifstream(specificationOf(title)).rdbuf();
        spec.loadConfigString(text.str());
        const std::string folder = std::string(CONTENT_FOLDER "/sets/") + title;
        Files::setSearchPaths({folder});
        const std::string page = spec.getString("helpScrollPage");
        const auto help = loadLayout(page.empty() ? spec.getStringArray("helpScreens").front() : page);
        ASSERT_TRUE(help) << title;
        for (const std::string& combination : spec.getKeys("basegame.paytable")) {
            const std::vector<int> pays = spec.getIntArray("basegame.paytable." + combination);
            for (size_t count = 1; count <= pays.size(); ++count)
                EXPECT_TRUE(pays[count - 1] == 0 || help->getChildByName(combination + "_" + std::to_string(count)))
                    << title << ": " << count << " x " << combination;
        }
    }
    takeLog(LogLevel::Warning); // The symbols' sheet is missing here.
}
