#include "engine/SpriteFrames.h"

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "engine/Files.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"

namespace {
TEST(SpriteFramesTest, ReplacesASheetFoundElsewhereAndKeepsLivingSprites)
{
    const TestFolder folder;
    folder.picture("red/cards.png", 20, 10, {255, 0, 0, 255});
    folder.picture("blue/cards.png", 40, 10, {0, 0, 255, 255});
    folder.write("red/cards.plist",
        R"({"image": "cards.png", "frames": {"a/king.png": [0, 0, 10, 10], "ace": [10, 0, 10, 10]}})");
    folder.write("blue/cards.plist", R"({"image": "cards.png", "frames": {"a/king.png": [0, 0, 40, 10]}})");
    folder.write("more.plist", R"({"image": "blue/cards.png", "frames": {"a/king.png": [0, 0, 5, 5]}})");

    Files::setSearchPaths({folder.path() + "/red"});
    ASSERT_TRUE(SpriteFrames::addSheet("cards.plist"));
    const auto king = Sprite::createWithFrameName("a/king.png");
    Files::setSearchPaths({folder.path() + "/blue"});
    ASSERT_TRUE(SpriteFrames::addSheet("cards.plist"));
    EXPECT_EQ(SpriteFrames::get("a/king.png").rect.size, (Size {40, 10}));
    EXPECT_FALSE(SpriteFrames::has("ace"));
    EXPECT_EQ(king->frame().texture->size(), (Size {20, 10}));

    ASSERT_TRUE(SpriteFrames::addSheet("more.plist")); // Takes the frame over ...
    Files::setSearchPaths({});
    SpriteFrames::removeSheet("cards.plist"); // ... so it stays.
    EXPECT_EQ(SpriteFrames::get("a/king.png").rect.size, (Size {5, 5}));

    folder.write("same.plist", R"({"image": "blue/cards.png", "frames": {"queen": [0, 0, 5, 5]}})");
    ASSERT_TRUE(SpriteFrames::addSheet("same.plist"));
    SpriteFrames::dropUnused();
    EXPECT_FALSE(SpriteFrames::has("queen"));
    EXPECT_FALSE(SpriteFrames::has("a/king.png"));
    EXPECT_TRUE(SpriteFrames::addSheet("more.plist"));
}

TEST(SpriteFramesTest, RefusesBrokenFiles)
{
    const TestFolder folder;
    folder.picture("small.png", 4, 4, Color4 {});
    folder.write("noise.png", "not a picture");
    folder.write("outside.plist", R"({"image": "small.png", "frames": {"a": [0, 0, 5, 4]}})");
    folder.write("noise.plist", R"({"image": "noise.png", "frames": {"a": [0, 0, 1, 1]}})");
    folder.write("empty.plist", "{}");
    for (const char* name : {"outside.plist", "noise.plist", "empty.plist", "missing.plist"})
        EXPECT_FALSE(SpriteFrames::addSheet(name)) << name;
    EXPECT_FALSE(SpriteFrames::has("a"));
    EXPECT_FALSE(Sprite::create("noise.png"));
    EXPECT_FALSE(Sprite::create("#a"));
    const uint8_t noise[] = {0x89, 'P', 'N', 'G', 0, 0};
    EXPECT_FALSE(Texture::createFromBytes(noise));
    const uint8_t cut[] = {0x89, 'P', 'N', 'G', 13, 10, 26, 10, // Ends inside a text before the picture.
        0, 0, 0, 13, 'I', 'H', 'D', 'R', 0, 0, 0, 1, 0, 0, 0, 1, 8, 6, 0, 0, 0, 0x1F, 0x15, 0xC4, 0x89, //
        0, 0, 0, 99, 't', 'E', 'X', 't', 'A'};
    EXPECT_FALSE(Texture::createFromBytes(cut));
    folder.write("cut.png", std::string(std::begin(cut), std::end(cut)));
    EXPECT_FALSE(Sprite::create("cut.png"));
}
}
