#include "engine/Files.h"

#include <filesystem>

#include <gtest/gtest.h>

#include "TestFolder.h"

TEST(FilesTest, ReadsWhatShipsWithAPhonesApp)
{
    const TestFolder folder;
    folder.write("menu/start.csb", "text");
    std::filesystem::current_path(folder.path()); // SDL looks here, and on a phone in the app's package.
    Files::setResourceRoot("");
    EXPECT_EQ(Files::readText("menu/start.csb"), "text");
    EXPECT_TRUE(Files::exists("menu/start.csb"));
    EXPECT_FALSE(Files::exists("menu/other.csb"));
}
