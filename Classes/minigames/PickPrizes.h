#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

class SeededRNG;
class SpecKeys;

enum class PickAwardType { Spins, Picks, Coins, Bonus, Stop, All, Parameters };

// One prize of a pick game, as its configuration describes it. It may hold several awards; its type is the first's.
struct PickPrize {
    PickAwardType type = PickAwardType::Coins;
    int spinAward = 0;
    int pickAward = 0;
    int coinAward = 0; // Before the bet multiple.
    std::string bonusAward {};
    std::vector<std::string> bonusParameters {};
    int stopAward = 0; // Above 0 it ends the game, as `allAward` does.
    int allAward = 0;
    std::string hitMusic {};
    int weight = 0;
    std::string spriteName {};
    std::string animation {};
    bool isRequired = false; // In every game.

    int64_t coins() const; // At the player's bet.
    bool endsGame() const
    {
        return type == PickAwardType::Bonus || type == PickAwardType::Stop || type == PickAwardType::All;
    }
};

// The prizes of a pick game, and the draw that puts them into boxes. Needs no pictures: slots decide a whole pick while
// the reels still spin.
class PickPrizes {
public:
    // False, with a log line, when the boxes could not be filled.
    bool load(const SpecKeys& keys);

    // For each pick, in order, the place of its prize. Further entries than boxes are never shown.
    std::vector<int> drawSequence(SeededRNG& random) const;

    int boxCount() const { return m_boxCount; }
    int startingPicks() const { return m_startingPicks; } // One at least.
    int count() const { return static_cast<int>(m_prizes.size()); }
    const PickPrize& at(int index) const { return m_prizes.at(index); }

private:
    int m_boxCount = 0;
    int m_startingPicks = 1;
    int m_totalWeight = 0; // Of those that are not required.
    bool m_isLimited = false; // Each of those once at most, while there are others.
    std::vector<PickPrize> m_prizes;
};

// Shuffles prizes and boxes, with a generator of its own that is seeded once.
uint32_t drawPickShuffle(uint32_t below);
template <class Item> void shufflePicks(std::vector<Item>& items)
{
    for (size_t i = items.size(); i > 1; --i)
        std::swap(items[i - 1], items[drawPickShuffle(static_cast<uint32_t>(i))]);
}
