#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/Object.h"

class CardBaseScene;
class ConfigManager;
class Node;
class PlayingCard;

// One hand of cards on the table: which of them are held, how they turn up one after the other, and what they won.
// The player's own hand is the primary one; the others follow its holds, face down until they are drawn.
class CardHand : public Object {
public:
    static std::shared_ptr<CardHand> create(const std::shared_ptr<const ConfigManager>& config,
        const std::shared_ptr<CardBaseScene>& scene, const std::string& deckName);

    // Cards, by their places in the hand.
    void addCard(const std::shared_ptr<Node>& holder); // Face down.
    void setCard(int index, const std::string& value); // The same side stays up.
    void removeAllCards();
    int cardCount() const { return static_cast<int>(m_cards.size()); }
    void setPrimary() { m_isPrimary = true; }
    bool isPrimary() const { return m_isPrimary; }
    const std::string& getCard(int index) const;
    int getCardSuit(int index) const;
    int cardRank(int index) const;
    const std::vector<int>& cardRanks(int index) const;
    bool isCardWild(int index) const;

    // The same cards by rank, as of the last sorting.
    void sortCards();
    const std::string& getSortedCard(int index) const;
    int sortedCardRank(int index) const;
    const std::vector<int>& sortedCardRanks(int index) const;

    // Holds and faces.
    bool isHeld(int index) const { return m_holds[static_cast<size_t>(index)]; }
    void holdCard(int index); // Or releases it.
    void showCard(int index);
    void hideCard(int index); // And releases it.
    void hideAllCards();
    void discard(); // Turns down what is not held.
    void revealAllCards();

    // Turns up what is not held. Both times are milliseconds.
    void presentAllCards(int64_t cardDelay, int64_t startWait);
    void presentCard(int index, int64_t cardDelay);
    bool isPresenting() const { return m_isPresenting; }

    void showWinScene(const std::string& payName, int64_t amount);
    void hideWinScene();
    void pulseHand();

    void dumpHand() const; // To the standard output.
    void dumpSortedHand() const;

private:
    CardHand(std::shared_ptr<const ConfigManager> config, std::weak_ptr<CardBaseScene> scene, std::string deckName);
    PlayingCard& card(int index) const { return *m_cards[static_cast<size_t>(index)]; }
    PlayingCard& sortedCard(int index) const { return *m_sortedCards[static_cast<size_t>(index)]; }
    void presentCardLater(int index, int64_t cardDelay, int64_t wait);

    std::shared_ptr<const ConfigManager> m_config;
    std::weak_ptr<CardBaseScene> m_scene;
    std::string m_deckName;
    std::vector<std::shared_ptr<PlayingCard>> m_cards;
    std::vector<std::shared_ptr<PlayingCard>> m_sortedCards;
    std::vector<bool> m_holds;
    std::shared_ptr<Node> m_winScene; // Null without a win.
    bool m_isPresenting = false;
    bool m_isPrimary = false;
};
