/*
 * Checks how symbol names become sprites, from single pictures or from the frames of a sheet.
 * Adding a symbol just records its picture, which is looked for when a sprite is made. A missing
 * picture therefore gives a logged placeholder instead of a failure, and can still turn up later.
 */
#include "rules/SymbolSet.h"

#include <gtest/gtest.h>

#include "engine/TestFolder.h"
#include "engine/Text.h"
#include "slot/ReelSymbol.h"
#include "support/TestLog.h"

TEST(SymbolSetTest, MakesASpriteForEveryName)
{
    const TestFolder folder;
    folder.picture("bell.png", 60, 40, Color4 {});
    const auto symbols = SymbolSet::create(false);
    symbols->addSymbol("BELL", "bell.png", true);
    symbols->addSymbol("GONE", "gone.png", false);
    EXPECT_EQ(symbols->getSymbolNames(), std::vector<std::string> {"BELL"});

    const auto bell = symbols->createSymbol(-3, "BELL");
    EXPECT_EQ(bell->getStop(), -3);
    EXPECT_TRUE(bell->isAnimated());
    EXPECT_EQ(bell->contentSize(), (Size {60, 40}));

    // The caller gets a node even so, empty and with the problem logged, and need not check for
    // null.
    const auto blank = symbols->createSymbol(1, "GONE"); // Not even the placeholder's picture is there.
    ASSERT_TRUE(blank);
    EXPECT_EQ(blank->childCount(), 0);
    EXPECT_FALSE(takeLog().empty());

    // The same symbol is tried again after the placeholder's picture has appeared, and now carries
    // its name as text.
    folder.picture("missing.png", 50, 50, Color4 {});
    const auto placeholder = symbols->createSymbol(1, "GONE");
    ASSERT_EQ(placeholder->childCount(), 1);
    EXPECT_EQ(std::dynamic_pointer_cast<Text>(placeholder->children()[0])->text(), "GONE");
}

TEST(SymbolSetTest, TakesFramesOfASheet)
{
    const TestFolder folder;
    folder.picture("missing.png", 50, 50, Color4 {});
    const auto symbols = SymbolSet::create(true);
    symbols->addSymbol("BELL", "bell.png", false); // The sheet comes later.
    EXPECT_EQ(symbols->createSymbol(0, "BELL")->childCount(), 1);
    // Asking for the bare sprite gives null where createSymbol would give a placeholder.
    EXPECT_EQ(symbols->getSymbolSprite("BELL"), nullptr);

    folder.picture("sheet.png", 100, 100, Color4 {});
    folder.write("sheet.plist", R"({"image": "sheet.png", "frames": {"bell.png": [0, 0, 30, 20]}})");
    // BELL was added before its frame existed and is found now without being added again.
    ASSERT_TRUE(SpriteFrames::addSheet("sheet.plist"));
    EXPECT_EQ(symbols->createSymbol(0, "BELL")->contentSize(), (Size {30, 20}));
    EXPECT_EQ(symbols->getSymbolSprite("BELL")->contentSize(), (Size {30, 20}));
    EXPECT_EQ(symbols->getSymbolTextureName("BELL"), "bell.png");
    // Loaded sheets are shared by all tests of the process, so this one is taken out again.
    SpriteFrames::removeSheet("sheet.plist");
}
