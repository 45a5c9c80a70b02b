#include "player/SyncManager.h"

#include <gtest/gtest.h>

namespace {
SyncManager& cache() { return *SyncManager::getInstance(); }
}

TEST(SyncManagerTest, EntryHoldsOneType)
{
    cache().keepLongValueForKey(5, "key", false);
    cache().keepStringValueForKey("text", "key", false);
    EXPECT_EQ(cache().getLongValueForKey("key"), 0);
    EXPECT_EQ(cache().getStringValueForKey("key"), "text");
    EXPECT_EQ(cache().getStringValueForKey("other"), "");
    EXPECT_FALSE(cache().haveSyncValueForKey("other"));
    EXPECT_FALSE(cache().isDirty());
}

TEST(SyncManagerTest, RefusedValueIsTriedAgainUnlessReplaced)
{
    cache().keepLongValueForKey(2, "day", false);
    cache().writeFailed("day", syncValue::of(int64_t {1}));
    EXPECT_FALSE(cache().isDirty());

    cache().writeFailed("day", syncValue::of(int64_t {2}));
    EXPECT_TRUE(cache().isDirty());
    cache().keepLongValueForKey(1, "day", false); // The cloud's, which is older.
    EXPECT_EQ(cache().getLongValueForKey("day"), 2);
    cache().keepLongValueForKey(3, "day", true);
    cache().keepLongValueForKey(1, "day", false);
    EXPECT_EQ(cache().getLongValueForKey("day"), 3);
}

TEST(SyncManagerTest, DevicesOwnValueOnlyFillsAGap)
{
    cache().keepLongValueForKey(20'000, "offerDay", false); // The row came while the device was asked.
    cache().keepIfMissing("offerDay", syncValue::of(int64_t {0}));
    EXPECT_EQ(cache().getLongValueForKey("offerDay"), 20'000);
    EXPECT_FALSE(cache().isDirty());
    cache().keepIfMissing("firstDay", syncValue::of(int64_t {7}));
    EXPECT_EQ(cache().getLongValueForKey("firstDay"), 7);
    EXPECT_TRUE(cache().isDirty());
}
