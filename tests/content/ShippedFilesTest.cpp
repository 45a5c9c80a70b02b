#include <filesystem>

#include <gtest/gtest.h>

#include "engine/Audio.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/Particles.h"

// Everything that ships with the app can be shown and played: no unknown key, no missing picture or font.
TEST(ShippedFilesTest, AllLoadWithoutComplaint)
{
    std::string complaints;
    setLogListener([&](const LogLine& line) {
        if (line.level >= LogLevel::Warning)
            complaints += line.text + "\n";
    });
    int count = 0;
    const std::filesystem::path folder = std::filesystem::path(Files::fullPath("Main.ttf")).parent_path();
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        const std::string name = file.path().filename();
        if (name.ends_with(".csb"))
            EXPECT_NE(loadLayout(name), nullptr) << name;
        else if (name.ends_with("Particles.plist"))
            EXPECT_NE(Particles::create(name), nullptr) << name;
        else if (name.ends_with(".ogg"))
            EXPECT_NE(Audio::get().play(name, false, 1), -1) << name;
        else
            continue;
        ++count;
    }
    setLogListener(nullptr);
    EXPECT_EQ(complaints, "");
    EXPECT_GT(count, 20);
}
