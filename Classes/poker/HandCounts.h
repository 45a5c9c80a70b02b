#pragma once

#include <array>
#include <cstddef>
#include <vector>

// What a hand of five cards holds, counted, and every combination that a pay table may name. An ace counts as 1 and as
// 14; a wild card counts for nothing and stands in for any card that a combination lacks. Better hands hold what is in
// them, too: a full house is also two pairs.
class HandCounts {
public:
    static constexpr int kAceHigh = 14;

    void addCard(const std::vector<int>& ranks, int suit);
    void addWildCard() { ++m_wilds; }

    bool jacksOrBetter() const { return kind(2, 11, kAceHigh); }
    bool twoPair() const;
    bool threeKind() const { return kind(3, 1, 13); }
    bool straight() const;
    bool flush() const;
    bool fullHouse() const;
    bool fourAces() const { return kind(4, 1, 1); }
    bool fourTwoFour() const { return kind(4, 2, 4); }
    bool fourFiveKing() const { return kind(4, 5, 13); }
    bool fourKind() const { return kind(4, 1, 13); }
    bool pay424wace4() const { return fourWithKicker(2, 4, 1, 4); }
    bool pay4acesw24() const { return fourWithKicker(kAceHigh, kAceHigh, 2, 4); }
    bool straightFlush() const { return straight() && flush(); }
    bool royalFlush() const { return run(10) && flush(); }
    bool fourDeuces() const { return kind(4, 2, 2); }
    bool wildroyalflush() const { return m_wilds > 0 && royalFlush(); }
    bool naturalroyalflush() const { return m_wilds == 0 && royalFlush(); }
    bool fourDWAce() const { return fourWithKicker(2, 2, 1, 1); }
    bool fiveKind() const { return kind(5, 1, kAceHigh); }
    bool fiveAces() const { return kind(5, 1, 1); }
    bool pay535() const { return kind(5, 3, 5); }
    bool five6King() const { return kind(5, 6, 13); }
    bool pay4jacksqa() const { return fourWithKicker(11, 11, 12, kAceHigh); }
    bool pay4qawja() const { return fourWithKicker(12, kAceHigh, 11, kAceHigh); }
    bool pay4jacks() const { return kind(4, 11, 11); }
    bool pay4qa() const { return kind(4, 12, kAceHigh); }
    bool pay4210() const { return kind(4, 2, 10); }

private:
    int count(int rank) const { return m_ranks[static_cast<size_t>(rank)]; }
    int missing(int rank, int wanted) const; // Of that many cards of a rank.
    bool kind(int wanted, int lowest, int highest) const; // So many of one rank.
    bool fourWithKicker(int lowest, int highest, int lowestKicker, int highestKicker) const;
    bool run(int start) const; // Five ranks in a row.

    std::array<int, kAceHigh + 1> m_ranks {}; // The first one is never used.
    std::array<int, 4> m_suits {};
    int m_wilds = 0;
};
