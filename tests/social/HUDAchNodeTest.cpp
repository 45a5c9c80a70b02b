/*
 * Writes node layouts into a test folder and checks that the node built from them starts with its
 * marks hidden, and isn't built at all if a mark is missing.
 */
#include "social/HUDAchNode.h"

#include <gtest/gtest.h>

#include "engine/TestFolder.h"
#include "support/Stage.h"
#include "support/TestLog.h"

TEST(HUDAchNodeTest, HidesEveryMarkAndDoesWithoutNone)
{
    const Stage stage;
    TestFolder folder;
    std::string marks;
    // Each mark lies inside an unnamed node, so looking through the direct children alone wouldn't
    // find it.
    for (int i = 1; i <= 9; ++i)
        marks += R"({"type": "node", "children": [{"type": "node", "name": "ach_)" + std::to_string(i) + R"("}]},)";
    folder.write("marks.csb", R"({"nodes": [)" + marks + R"({"type": "node", "name": "ach_complete"}]})");
    const auto node = HUDAchNode::create("marks.csb", "CoralDrift");
    ASSERT_TRUE(node);
    ASSERT_EQ(node->marks().size(), 9U);
    for (const auto& mark : node->marks())
        EXPECT_FALSE(mark->isVisible());

    folder.write("few.csb", R"({"nodes": [{"type": "node", "name": "ach_1"}]})");
    EXPECT_FALSE(HUDAchNode::create("few.csb", "CoralDrift"));
    EXPECT_EQ(takeLog().size(), 1U); // Names the first one that is missing.
}
