#include "desktop/DataFolder.h"

#include <cerrno>
#include <cstring>

#include <gtest/gtest.h>

#include "engine/TestFolder.h"

TEST(DataFolderTest, IsForOneGameOnly)
{
    const TestFolder folder, other;
    EXPECT_TRUE(lockFolder(folder.path()));
    EXPECT_FALSE(lockFolder(folder.path()));
    EXPECT_TRUE(lockFolder(other.path()));
}

TEST(DataFolderTest, TellsWhatHinders)
{
    const TestFolder folder;
    EXPECT_EQ(prepareFolder(folder.path() + "/new/player"), "");
    EXPECT_EQ(prepareFolder("/proc/player"), std::strerror(ENOENT)); // In the user's language.
    EXPECT_NE(prepareFolder("/proc"), ""); // No room there.
}
