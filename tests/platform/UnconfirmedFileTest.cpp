#include "platform/UnconfirmedFile.h"

#include <filesystem>
#include <fstream>

#include "engine/Files.h"
#include "player/PlayerTest.h"

namespace {
UnconfirmedFile& file() { return UnconfirmedFile::get(); }
std::string path() { return PlatformLink::getFilesPath() + "/unconfirmed.json"; }
}

TEST_F(PlayerTest, NewStartFindsWhatTheLastFrameLeft)
{
    file().compare("ann", "", {{"Credits", int64_t {100}}}, [](const std::string&) { return Merge::Add; });
    file().addToValue("ann", "Credits", -20);
    file().setValue("ann", "USync/name", std::string("\"Ann\"\n"));
    file().addEntry("ann", "wheels", {"moon", "50"});
    file().addEntry("ann", "wheels", {"moon", "50"});
    stage.settle();
    file().removeEntry("ann", "wheels", {"moon", "50"}); // In a frame that doesn't end.
    file().addToValue("ann", "Credits", 500);
    file().addEntryNow(UnconfirmedFile::kDevice, "purchases", {"coins", "id", "$1"});

    UnconfirmedFile::clearInstance();
    EXPECT_EQ(file().value("ann", "Credits"), RowValue(int64_t {80}));
    EXPECT_EQ(file().value("ann", "USync/name"), RowValue(std::string("\"Ann\"\n")));
    EXPECT_EQ(file().entries("ann", "wheels").size(), 2);
    EXPECT_EQ(file().entries(UnconfirmedFile::kDevice, "purchases").at(0).at(1), "id");
}

TEST_F(PlayerTest, DamagedFileCountsAsEmpty)
{
    const char* const texts[] = {"", "{\"ann\": {\"values\": {\"Credits\": [1,", "[]", R"({"ann": 5})",
        R"({"ann": {"values": [], "lists": {"wheels": 7}}})", "\xff"};
    for (const char* text : texts) {
        std::ofstream(path()) << text;
        UnconfirmedFile::clearInstance();
        EXPECT_TRUE(file().entries("ann", "wheels").empty()) << text;
        EXPECT_TRUE(file().unconfirmed("ann", "").empty()) << text;
        file().addEntry("ann", "wheels", {"moon"});
        stage.settle();
        EXPECT_NE(Files::readText(path()).find("moon"), std::string::npos) << text;
    }
}

TEST_F(PlayerTest, FullDiskStillTakesTheNewest)
{
    file().addEntry("ann", "wheels", {"moon"});
    stage.settle();
    std::filesystem::create_directory(path() + ".new"); // There is no second file.
    for (const size_t length : {10, 40'000, 10}) {
        file().setValue("ann", "name", std::string(length, 'a'));
        stage.settle();
        UnconfirmedFile::clearInstance();
        EXPECT_EQ(file().value("ann", "name"), RowValue(std::string(length, 'a')));
        EXPECT_EQ(file().entries("ann", "wheels").size(), 1);
    }
}
