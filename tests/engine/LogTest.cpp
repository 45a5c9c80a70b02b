#include "engine/Log.h"

#include <gtest/gtest.h>

TEST(LogTest, WritesALineOfAnyLengthWithItsArgumentsAsText)
{
    std::string seen;
    setLogListener([&](const LogLine& line) { seen = line.text; });
    const std::string outside(5000, '%');
    log("name: %s", outside.c_str());
    EXPECT_EQ(seen, "name: " + outside);
}
