#include "poker/CardHand.h"

#include <algorithm>
#include <iostream>

#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "engine/Files.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/Workers.h"
#include "poker/CardBaseScene.h"
#include "poker/PlayingCard.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr float kPayBarDrop = 45; // Below the cards' middle, for cards of full size.
constexpr int kPayBarZ = 10;

void dump(const std::vector<std::shared_ptr<PlayingCard>>& cards)
{
    for (const auto& card : cards)
        std::cout << card->getCardValue() << ' ';
    std::cout << std::endl;
}
}

CardHand::CardHand(
    std::shared_ptr<const ConfigManager> config, std::weak_ptr<CardBaseScene> scene, std::string deckName)
    : m_config(std::move(config))
    , m_scene(std::move(scene))
    , m_deckName(std::move(deckName))
{
}

std::shared_ptr<CardHand> CardHand::create(const std::shared_ptr<const ConfigManager>& config,
    const std::shared_ptr<CardBaseScene>& scene, const std::string& deckName)
{
    return initialised(new CardHand(config, scene, deckName));
}

void CardHand::addCard(const std::shared_ptr<Node>& holder)
{
    const auto card = holder ? PlayingCard::createBlank(m_config) : nullptr;
    if (!card)
        return;
    m_holds.push_back(false);
    m_cards.push_back(card);
    holder->addChild(card);
}

void CardHand::setCard(int index, const std::string& value)
{
    if (index < cardCount())
        card(index).changeCard(value, m_deckName);
}

void CardHand::removeAllCards()
{
    hideWinScene();
    for (const auto& card : m_cards)
        card->removeFromParent();
    m_cards.clear();
    m_sortedCards.clear();
    m_holds.clear();
}

const std::string& CardHand::getCard(int index) const { return card(index).getCardValue(); }
int CardHand::getCardSuit(int index) const { return card(index).getCardSuit(); }
int CardHand::cardRank(int index) const { return card(index).cardRank(); }
const std::vector<int>& CardHand::cardRanks(int index) const { return card(index).cardRanks(); }
bool CardHand::isCardWild(int index) const { return card(index).isCardWild(); }

void CardHand::sortCards()
{
    m_sortedCards = m_cards;
    std::ranges::stable_sort(m_sortedCards, {}, [](const auto& card) { return card->cardRank(); });
}

const std::string& CardHand::getSortedCard(int index) const { return sortedCard(index).getCardValue(); }
int CardHand::sortedCardRank(int index) const { return sortedCard(index).cardRank(); }
const std::vector<int>& CardHand::sortedCardRanks(int index) const { return sortedCard(index).cardRanks(); }

void CardHand::holdCard(int index)
{
    const bool isHeld = !this->isHeld(index);
    m_holds[static_cast<size_t>(index)] = isHeld;
    if (!m_isPrimary)
        card(index).showCardFront(isHeld);
}

void CardHand::showCard(int index) { card(index).showCardFront(true); }

void CardHand::hideCard(int index)
{
    m_holds[static_cast<size_t>(index)] = false;
    card(index).showCardFront(false);
}

void CardHand::hideAllCards()
{
    hideWinScene();
    for (int index = 0; index < cardCount(); ++index)
        hideCard(index);
}

void CardHand::discard()
{
    for (int index = 0; index < cardCount(); ++index) {
        if (!isHeld(index))
            card(index).showCardFront(false);
    }
}

void CardHand::revealAllCards()
{
    for (int index = 0; index < cardCount(); ++index)
        showCard(index);
}

void CardHand::presentAllCards(int64_t cardDelay, int64_t startWait)
{
    m_isPresenting = true;
    presentCardLater(0, cardDelay, startWait);
}

// Held cards keep their face and cost no time.
void CardHand::presentCard(int index, int64_t cardDelay)
{
    while (index < cardCount() && isHeld(index))
        ++index;
    m_isPresenting = index < cardCount();
    if (!m_isPresenting)
        return;
    if (const auto scene = m_scene.lock())
        scene->playSound("sound_deal_card");
    showCard(index++);
    m_isPresenting = index < cardCount();
    if (!m_isPresenting)
        return;
    if (cardDelay != 0)
        return presentCardLater(index, cardDelay, cardDelay);
    for (; index < cardCount(); ++index) {
        if (!isHeld(index))
            showCard(index);
    }
    m_isPresenting = false;
}

void CardHand::presentCardLater(int index, int64_t cardDelay, int64_t wait)
{
    const auto present = whileAlive([this, index, cardDelay] { presentCard(index, cardDelay); });
    startThread("card hand", [present, wait] {
        sleepFor(static_cast<double>(wait) / 1000);
        post(present);
    });
}

void CardHand::showWinScene(const std::string& payName, int64_t amount)
{
    hideWinScene();
    const auto scene = m_scene.lock();
    const std::string file = scene ? scene->getGameConfig()->getString("payBars." + payName) : "";
    if (file.empty() || m_cards.empty())
        return;
    if (!Files::exists(file))
        return log(LogLevel::Error, "", "Unable to find win payBar: %s", file.c_str());
    const auto bar = loadLayout(file);
    if (!bar)
        return;
    if (const auto label = deepGetChildByName<Text>(bar, "label_pay"))
        label->setText(commaString(amount, false));
    const auto holder = m_cards[m_cards.size() / 2]->parent();
    bar->setAnchor({0.5f, 0.5f});
    bar->setName("payBar");
    bar->setScale(holder->scale());
    bar->setPosition(holder->position() - Vec2 {0, kPayBarDrop * holder->scale()});
    holder->parent()->addChild(bar, kPayBarZ);
    m_winScene = bar;
}

void CardHand::hideWinScene()
{
    if (m_winScene)
        m_winScene->removeFromParent();
    m_winScene = nullptr;
}

void CardHand::pulseHand()
{
    for (const auto& card : m_cards)
        card->pulse();
}

void CardHand::dumpHand() const { dump(m_cards); }
void CardHand::dumpSortedHand() const { dump(m_sortedCards); }
