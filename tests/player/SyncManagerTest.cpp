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
