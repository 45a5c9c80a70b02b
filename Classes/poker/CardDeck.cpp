#include "poker/CardDeck.h"

#include <algorithm>
#include <bit>
#include <utility>

#include "base/ConfigManager.h"
#include "engine/Clock.h"

namespace {
// The minimal standard generator. Written out, as is all of the shuffle: the standard library's differ.
class ShuffleRandom {
public:
    explicit ShuffleRandom(uint32_t seed)
        : m_state(std::max<uint32_t>(seed % kModulus, 1))
    {
    }

    uint32_t drawUpTo(uint32_t most) // Evenly, `most` included.
    {
        const int bits = std::bit_width(most);
        const uint32_t limit = (kModulus - 1) >> bits << bits;
        for (;;) {
            const uint32_t value = next() - 1;
            const uint32_t draw = value & ((1U << bits) - 1);
            if (value < limit && draw <= most)
                return draw;
        }
    }

private:
    static constexpr uint32_t kModulus = 2147483647;
    uint32_t next() { return m_state = static_cast<uint32_t>(uint64_t {m_state} * 48271 % kModulus); }

    uint32_t m_state;
};
}

void shuffleCards(std::vector<std::string>& cards, std::size_t first, uint32_t random)
{
    ShuffleRandom draws(random);
    for (std::size_t place = first; place + 1 < cards.size(); ++place) {
        const auto cardsBehind = static_cast<uint32_t>(cards.size() - place - 1);
        std::swap(cards[place], cards[place + draws.drawUpTo(cardsBehind)]);
    }
}

CardDeck::CardDeck(const ConfigManager& config, const std::string& deckName)
    : CardDeck(config.getKeys(deckName), static_cast<uint32_t>(Clock::current()->steadyNanoseconds() / 1'000'000))
{
}

CardDeck::CardDeck(std::vector<std::string> cardNames, uint32_t seed)
    : m_cardNames(std::move(cardNames))
    , m_rng(std::make_shared<SeededRNG>(seed))
{
}

void CardDeck::shuffle()
{
    m_popIndex = 0;
    shuffleRemaining();
}

std::string CardDeck::popCard() { return m_popIndex < m_cardNames.size() ? m_cardNames[m_popIndex++] : ""; }

void CardDeck::moveCardHere(const std::string& value, std::size_t position)
{
    const auto card = std::ranges::find(m_cardNames, value);
    if (card != m_cardNames.end())
        std::swap(m_cardNames[position], *card);
}
