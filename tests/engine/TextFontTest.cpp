#include "engine/TextFont.h"

#include <algorithm>
#include <filesystem>

#include <gtest/gtest.h>

#include "TestFolder.h"

namespace {
class TextFontTest : public testing::Test {
protected:
    TextFontTest()
    {
        const std::filesystem::path fonts = "/usr/share/fonts/truetype";
        std::filesystem::create_symlink(fonts / "dejavu/DejaVuSans-Bold.ttf", folder.path() + "/Letters.ttf");
        std::filesystem::create_symlink(fonts / "wqy/wqy-microhei.ttc", folder.path() + "/Asian.ttc");
        std::filesystem::create_symlink(fonts / "noto/NotoSansDevanagari-Bold.ttf", folder.path() + "/Hindi.ttf");
        std::filesystem::create_symlink(fonts / "noto/NotoSansThai-Bold.ttf", folder.path() + "/Thai.ttf");
    }

    // The drawn columns from the left, without empty ones.
    static std::vector<std::vector<uint8_t>> inkOf(std::string_view line)
    {
        const Picture picture = TextFont("Main.ttf", 40).draw(line);
        std::vector<std::vector<uint8_t>> columns;
        for (int x = 0; picture && x < picture->w; ++x) {
            std::vector<uint8_t> column;
            for (int y = 0; y < picture->h; ++y)
                column.push_back(static_cast<uint8_t*>(picture->pixels)[y * picture->pitch + x * 4 + 3]);
            if (std::ranges::count(column, 0) < picture->h)
                columns.push_back(column);
        }
        return columns;
    }

    const TestFolder folder;
};

TEST_F(TextFontTest, TakesFurtherFontsAndLeavesOutWhatNoneHas)
{
    const TextFont font("Main.ttf", 40);
    for (const char* name :
        {"Zoë", "Иван", "Ελένη", "عمر", "דוד", "王小明", "はなこ", "민준", "प्रिया", "สมชาย", "two\nlines"})
        EXPECT_EQ(font.writable(name), name);
    EXPECT_EQ(font.writable("A\U0001F984nn\U0001F3FB"), "Ann");
    EXPECT_EQ(font.writable("\U0001F984"), "");
    EXPECT_EQ(font.writable("\U0001F984 Ann \U0001F984 Lee"), "Ann Lee");
    EXPECT_NE(inkOf("王"), inkOf("小")); // No boxes.
}

TEST_F(TextFontTest, SetsEachDirectionByItself)
{
    const std::pair<const char*, const char*> samePictures[] = {
        {"דוד 12", "12 דוד"}, // Numbers keep their direction, and follow the letters to the left.
        {"דוד 1,250", "1,250 דוד"},
    };
    for (const auto& [written, same] : samePictures)
        EXPECT_EQ(inkOf(written), inkOf(same)) << written;
    EXPECT_NE(inkOf("Ann דוד"), inkOf("דוד Ann"));

    const auto both = inkOf("אב");
    const auto second = inkOf("ב");
    ASSERT_GT(both.size(), second.size());
    EXPECT_TRUE(std::equal(second.begin(), second.end() - 1, both.begin())); // The second letter stands left.
}

TEST_F(TextFontTest, JoinsTheLettersOfScriptsThatDo)
{
    const TextFont font("Main.ttf", 40);
    const std::pair<const char*, std::vector<const char*>> words[]
        = {{"سلام", {"س", "ل", "ا", "م"}}, {"क्त", {"क", "्", "त"}}};
    for (const auto& [word, letters] : words) {
        int width = 0;
        for (const char* letter : letters)
            width += font.width(letter);
        EXPECT_LT(font.width(word), width - 10) << word;
    }
}

// The main font has one of these letters.
TEST_F(TextFontTest, WritesAWordInOneFont)
{
    const char* const name = "Παππάς";
    EXPECT_EQ(TextFont("Main.ttf", 40).width(name), TextFont("Letters.ttf", 40).width(name));
}

TEST_F(TextFontTest, WrapsTextsOfSeveralFonts)
{
    const TextFont font("Main.ttf", 40);
    const std::string text = "Иван gave Ελένη a gift";
    for (const char* line : {"Иван", "Иван gave", "Иван gave Ελένη", "Иван gave Ελένη a gift"})
        EXPECT_EQ(text.substr(0, font.fittingLength(text, font.width(line) + 3)), line);
    EXPECT_EQ(font.fittingLength("王小明", 1), 3u); // At least a letter.
}
}
