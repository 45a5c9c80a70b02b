#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <vector>

#include "rules/SeededRNG.h"

class ConfigManager;

// Shuffles the cards from a place on, decided by one random number: the same on every device.
void shuffleCards(std::vector<std::string>& cards, std::size_t first, uint32_t random);

// The cards of one deck, by their names, in the order in which they are dealt. Each shuffle takes one output of the
// generator, also when there is nothing to shuffle: the next one depends on it.
class CardDeck {
public:
    CardDeck(const ConfigManager& config, const std::string& deckName); // Seeded by the clock, not shuffled.
    CardDeck(std::vector<std::string> cardNames, uint32_t seed);

    void shuffle(); // The whole deck.
    void shuffleRemaining() { shuffleCards(m_cardNames, m_popIndex, m_rng->rand_u32()); } // What has not been dealt.
    std::string popCard(); // Empty when all are dealt.
    CardDeck duplicate() const { return *this; } // Shuffles with the same generator.
    void moveCardHere(const std::string& value, std::size_t position); // Changes places with the card there.
    std::size_t cardCount() const { return m_cardNames.size(); }

private:
    std::vector<std::string> m_cardNames; // In dealing order.
    std::size_t m_popIndex = 0;
    std::shared_ptr<SeededRNG> m_rng; // Shared with every duplicate.
};
