#include "platform/ValueHistory.h"

#include <gtest/gtest.h>

namespace {
using Values = std::vector<RowValue>;

// A player who had 100 and lost 20; the write of 80 got no answer; then he won 50.
ValueHistory unanswered()
{
    ValueHistory history;
    history.compare(int64_t {100}, Merge::Add);
    history.change(int64_t {80}, false);
    history.keep();
    history.send();
    history.refuse();
    history.change(int64_t {130}, false);
    history.keep();
    return history;
}
}

TEST(ValueHistoryTest, KnowsItsOwnWorkInARow)
{
    struct Case {
        int64_t row;
        Merge merge;
        int64_t expected;
    };
    const Case cases[] = {
        {100, Merge::Add, 130}, // Nothing has arrived,
        {80, Merge::Add, 130}, // what wasn't answered has,
        {130, Merge::Row, 130},
        {1080, Merge::Add, 1110}, // another device has played.
        {1080, Merge::Higher, 1080},
        {7, Merge::Higher, 130},
        {5, Merge::Both, 135},
        {7, Merge::Row, 7},
    };
    for (const Case& one : cases) {
        ValueHistory history(unanswered().kept()); // After a new start.
        history.compare(one.row, one.merge);
        EXPECT_EQ(history.newest(), RowValue(one.expected)) << one.row;
        EXPECT_EQ(history.isConfirmed(), one.row == one.expected) << one.row;
        EXPECT_EQ(history.send().increase, one.expected - one.row) << one.row;
    }
}

TEST(ValueHistoryTest, KnowsThatOthersHaveWonAsMuch)
{
    ValueHistory history;
    history.compare(int64_t {100}, Merge::Add);
    history.change(int64_t {150}, false);
    history.keep();
    history.compare(int64_t {150}, Merge::Add); // Nothing was sent yet: another device has won as much.
    EXPECT_EQ(history.newest(), RowValue(int64_t {200}));
}

TEST(ValueHistoryTest, SendsWholeAfterARefusal)
{
    ValueHistory history = unanswered();
    const auto write = history.send();
    EXPECT_TRUE(write.isWhole && write.isRepeated);
    EXPECT_EQ(write.value, RowValue(int64_t {130}));
    history.change(int64_t {131}, false); // While it is on its way.
    history.accept();
    history.keep();
    EXPECT_FALSE(history.send().isWhole);
    EXPECT_EQ(history.send().increase, 1);
}

TEST(ValueHistoryTest, HoldsOnlyWhatMayHaveBeenSent)
{
    ValueHistory history;
    history.compare(int64_t {1}, Merge::Add);
    for (const int64_t value : {2, 3, 4}) {
        history.change(value, false);
        history.change(value * 10, false); // In the same frame.
        history.keep();
    }
    history.change(int64_t {5}, false); // Not in the file yet.
    EXPECT_EQ(history.kept(), (Values {int64_t {1}, int64_t {40}})); // The file doesn't tell what was sent.
    EXPECT_EQ(history.send().value, RowValue(int64_t {40}));
    EXPECT_EQ(history.newest(), RowValue(int64_t {5}));
    history.compare(int64_t {5}, Merge::Add); // Another device has won the same.
    EXPECT_EQ(history.newest(), RowValue(int64_t {9}));
}
