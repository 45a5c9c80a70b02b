#include "poker/CardDeck.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
std::vector<std::string> dealAll(CardDeck& deck)
{
    std::vector<std::string> cards;
    for (std::string card = deck.popCard(); !card.empty(); card = deck.popCard())
        cards.push_back(card);
    return cards;
}
}

TEST(CardDeckTest, ShufflesAlikeOnEveryDevice)
{
    const auto shuffled = [](uint32_t random) {
        std::vector<std::string> cards {"0", "1", "2", "3", "4"};
        shuffleCards(cards, 0, random);
        return cards;
    };
    EXPECT_THAT(shuffled(1), ElementsAre("1", "2", "0", "3", "4"));
    EXPECT_THAT(shuffled(12345), ElementsAre("2", "1", "4", "0", "3"));
    EXPECT_EQ(shuffled(0), shuffled(1));
    EXPECT_EQ(shuffled(2147483647U + 12345), shuffled(12345));
}

TEST(CardDeckTest, EachHandDrawsFromTheSameUndealtCards)
{
    std::vector<std::string> names;
    for (int card = 0; card < 52; ++card)
        names.push_back(std::to_string(card));
    CardDeck deck(names, 7);
    deck.shuffle();
    for (int dealt = 0; dealt < 5; ++dealt)
        std::erase(names, deck.popCard());
    EXPECT_EQ(names.size(), 47U);

    CardDeck first = deck.duplicate(), second = deck.duplicate();
    first.shuffleRemaining();
    second.shuffleRemaining();
    const std::vector<std::string> firstCards = dealAll(first), secondCards = dealAll(second), rest = dealAll(deck);
    EXPECT_NE(firstCards, secondCards) << "each hand has a shuffle of its own";
    EXPECT_NE(firstCards, rest) << "the deck itself stays as it was dealt";
    for (const auto& cards : {firstCards, secondCards, rest})
        EXPECT_THAT(cards, testing::UnorderedElementsAreArray(names));
}
