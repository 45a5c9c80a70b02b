#include "desktop/DataFolder.h"

#include <gtest/gtest.h>

#include "engine/TestFolder.h"

TEST(DataFolderTest, IsForOneGameOnly)
{
    const TestFolder folder, other;
    EXPECT_TRUE(lockFolder(folder.path()));
    EXPECT_FALSE(lockFolder(folder.path()));
    EXPECT_TRUE(lockFolder(other.path()));
}
