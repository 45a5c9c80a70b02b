#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Node.h"

class ConfigManager;
class Sprite;

// One card on the table, with its front and its back. The card games' common configuration says what it is and looks
// like: an entry of the deck is named by the card and its suit, "Aspades".
class PlayingCard : public Node {
public:
    // All answer null, with a log line, when front or back can't be loaded.
    static std::shared_ptr<PlayingCard> create(
        const std::shared_ptr<const ConfigManager>& config, const std::string& name, int suit);
    static std::shared_ptr<PlayingCard> create(
        const std::shared_ptr<const ConfigManager>& config, const std::string& name, const std::string& suitWord);
    static std::shared_ptr<PlayingCard> createBlank(const std::shared_ptr<const ConfigManager>& config); // Face down.

    static constexpr int kSuitCount = 4;
    static int getSuitForString(const std::string& word); // kSuitCount for an unknown one.

    // Another card, with the same side up.
    void changeCard(const std::string& name, int suit);
    void changeCard(const std::string& value, const std::string& deckName); // As the deck's member of that name.

    void showCardFront(bool isFront);
    bool isShown() const; // Its front.
    void pulse();

    const std::string& getCardValue() const { return m_value; } // Its name in the deck.
    int getCardSuit() const { return m_suit; }
    bool isCardWild() const { return m_isWild; }
    int cardRank() const { return m_ranks.empty() ? 0 : m_ranks.front(); }
    const std::vector<int>& cardRanks() const { return m_ranks; } // An ace has two.

protected:
    PlayingCard(std::shared_ptr<const ConfigManager> config, std::string name, int suit);
    bool init() override { return Node::init() && loadCard(); }

private:
    bool loadCard();
    void configureCard();
    static std::shared_ptr<Sprite> getSpriteFromSheet(const std::string& frameName); // Null when unknown.

    std::shared_ptr<const ConfigManager> m_config;
    std::string m_name;
    std::string m_value;
    std::string m_deckName = "deck";
    int m_suit = 0;
    bool m_isWild = false;
    std::vector<int> m_ranks;
    std::shared_ptr<Node> m_front;
    std::shared_ptr<Node> m_back;
};
