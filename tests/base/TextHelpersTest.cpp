#include <gtest/gtest.h>

#include "base/Base64.h"
#include "base/NumberFormat.h"
#include "base/TimeHelpers.h"
#include "engine/Clock.h"

TEST(NumberFormatTest, AbbreviatesAmounts)
{
    struct Case {
        int64_t value;
        const char* comma;
        const char* plain;
        const char* tight;
    };
    const Case cases[] = {
        {0, "0", "0", "0"},
        {1000, "1,000", "1,000", "1,000"},
        {-123, "-123", "-123", "-123"},
        {-1234, "-1,234", "-1,234", "-1,234"},
        {999'999, "999,999", "999,999", "999,999"},
        {1'000'000, "1,000,000", "1,000,000", "1M"},
        {1'050'000, "1,050,000", "1,050,000", "1.05M"},
        {99'999'999, "99,999,999", "99,999,999", "99.999M"},
        {100'000'000, "100.000M", "100,000,000", "100M"},
        {999'999'999, "999.999M", "999,999,999", "999.999M"},
        {1'050'000'000, "1.050B", "1,050,000,000", "1.05B"},
        {1'005'000'000, "1.004B", "1,005,000,000", "1.004B"},
        {2'300'000'000, "2.299B", "2,300,000,000", "2.299B"},
        {1'234'567'000'000, "1,234.567B", "1,234,567,000,000", "1,234.567B"},
        {-5'000'000'000, "-5,000,000,000", "-5,000,000,000", "-5,000,000,000"},
    };
    for (const Case& amount : cases) {
        EXPECT_EQ(commaString(amount.value, true), amount.comma);
        EXPECT_EQ(commaString(amount.value, false), amount.plain);
        EXPECT_EQ(tightCommaString(amount.value, true), amount.tight);
    }
    EXPECT_EQ(priceString(199), "$1.99");
    EXPECT_EQ(decimalString(-150, 2), "-1.50");
    EXPECT_EQ(decimalString(5, 0), "5");
}

TEST(NumberFormatTest, PacksAndCutsLists)
{
    const int32_t days[] = {20001, 0, 19999, -3};
    EXPECT_EQ(packLongArray(days, 4), "20001,19999");
    int32_t read[3] = {9, 9, 9};
    extractLongArray("5,,x,99999999999,7", read, 3);
    EXPECT_EQ(std::vector<int32_t>(read, read + 3), (std::vector<int32_t> {5, 7, 9}));
    EXPECT_EQ(extractStrings(",a,,b,", ","), (std::vector<std::string> {"a", "b"}));
    EXPECT_EQ(completeGuestName("Guest", "01234567-89AB-CDEF-0123-456789ABCDEF"), "Guest_456789ABCDEF");
    EXPECT_EQ(completeGuestName("Guest", "short"), "Guest_");
    EXPECT_EQ(fileExtension("reel.sym.png") + fileExtension("README") + fileExtension("x."), "pngREADME");
}

TEST(Base64Test, EncodesAndDecodes)
{
    const std::pair<std::string, std::string> cases[]
        = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {"\xff\xfe", "//4="}};
    for (const auto& [plain, encoded] : cases) {
        EXPECT_EQ(base64_encode(reinterpret_cast<const uint8_t*>(plain.data()), plain.size()), encoded);
        const auto bytes = base64_decode(encoded);
        EXPECT_EQ(std::string(bytes.begin(), bytes.end()), plain);
    }
    EXPECT_EQ(base64_decode("Zm9v\nZm9v").size(), 3u);
    EXPECT_EQ(base64_decode("Zm9vY").size(), 3u);
}

TEST(TimeHelpersTest, CountsLocalDays)
{
    const auto clock = std::make_shared<SteppedClock>(82'800, 3600);
    Clock::replace(clock);
    EXPECT_EQ(getEpochDay(), 1);
    EXPECT_EQ(getDayOfWeek(), 5);
    clock->setWallSeconds(82'799);
    EXPECT_EQ(getEpochDay(), 0);
    EXPECT_EQ(getISOTimeString(), "1970-01-01T22:59:59Z");
    EXPECT_EQ(dayofweek(1, 1, 1970), 4);
    EXPECT_EQ(dayofweek(29, 2, 2024), 4);
    Clock::replace(nullptr);
}
