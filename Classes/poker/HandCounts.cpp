#include "poker/HandCounts.h"

#include <algorithm>

void HandCounts::addCard(const std::vector<int>& ranks, int suit)
{
    for (const int rank : ranks) {
        if (rank >= 1 && rank <= kAceHigh)
            ++m_ranks[static_cast<size_t>(rank)];
    }
    if (suit >= 0 && static_cast<size_t>(suit) < m_suits.size())
        ++m_suits[static_cast<size_t>(suit)];
}

int HandCounts::missing(int rank, int wanted) const { return std::max(wanted - count(rank), 0); }

bool HandCounts::kind(int wanted, int lowest, int highest) const
{
    for (int rank = lowest; rank <= highest; ++rank) {
        if (missing(rank, wanted) <= m_wilds)
            return true;
    }
    return false;
}

// A wild card that the four don't need is any kicker.
bool HandCounts::fourWithKicker(int lowest, int highest, int lowestKicker, int highestKicker) const
{
    for (int four = lowest; four <= highest; ++four) {
        const int wildsLeft = m_wilds - missing(four, 4);
        for (int kicker = lowestKicker; kicker <= highestKicker && wildsLeft >= 0; ++kicker) {
            if (kicker != four && (count(kicker) > 0 || wildsLeft > 0))
                return true;
        }
    }
    return false;
}

bool HandCounts::run(int start) const
{
    int gaps = 0;
    for (int rank = start; rank < start + 5; ++rank)
        gaps += missing(rank, 1);
    return gaps <= m_wilds;
}

bool HandCounts::straight() const
{
    for (int start = 1; start <= 10; ++start) {
        if (run(start))
            return true;
    }
    return false;
}

bool HandCounts::flush() const
{
    return std::ranges::any_of(m_suits, [this](int cards) { return cards + m_wilds == 5; });
}

bool HandCounts::twoPair() const
{
    for (int first = 1; first <= 12; ++first) {
        const int wildsLeft = m_wilds - missing(first, 2);
        for (int second = first + 1; second <= 13 && wildsLeft >= 0; ++second) {
            if (missing(second, 2) <= wildsLeft)
                return true;
        }
    }
    return false;
}

bool HandCounts::fullHouse() const
{
    for (int three = 1; three <= 13; ++three) {
        if (count(three) > 3)
            return false;
        const int wildsLeft = m_wilds - missing(three, 3);
        for (int pair = 1; pair <= 13 && wildsLeft >= 0; ++pair) {
            if (pair == three)
                continue;
            if (count(pair) > 2)
                return false;
            if (missing(pair, 2) <= wildsLeft)
                return true;
        }
    }
    return false;
}
