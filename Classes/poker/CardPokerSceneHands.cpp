// The hands on the table: as many as are played, their cards, and which of them the player holds.
#include "poker/CardPokerScene.h"

#include <algorithm>
#include <iterator>

#include "engine/Button.h"
#include "engine/Log.h"
#include "engine/Touch.h"
#include "player/DataManager.h"
#include "poker/CardHand.h"
#include "shell/GameApplication.h"

namespace {
constexpr int handCounts[] = {1, 3, 5, 10};
constexpr size_t kHandSize = 5;

// By the player's spin style; a shorter list ends with what the faster styles have, too.
int delayFor(const std::vector<int>& delays)
{
    const auto style = static_cast<size_t>(DataManager::getInstance()->getSpinStyle());
    return delays.empty() ? 0 : delays[std::min(style, delays.size() - 1)];
}
}

int CardPokerScene::getHandCount() const { return handCounts[m_handCountIndex]; }

void CardPokerScene::incrementHandCountIndex(int step)
{
    const int last = static_cast<int>(std::size(handCounts)) - 1;
    m_handCountIndex = static_cast<size_t>(std::clamp(static_cast<int>(m_handCountIndex) + step, 0, last));
    setMeterValue(CardHandsMeter, getHandCount(), false);
    setMeterValue(CardWagerMeter, getTotalWager(), false);
}

void CardPokerScene::applyHandCount()
{
    switch (getHandCount()) {
    case 1: return configureOneHand();
    case 3: return configureMultiHand(m_threeHandHolders);
    case 5: return configureMultiHand(m_fiveHandHolders);
    case 10: return configureMultiHand(m_tenHandHolders);
    }
    log(LogLevel::Error, "", "CardPokerScene::applyHandCount: unknown _handCountIndex: %zu", m_handCountIndex);
    GameApplication::showFatalError("applyHandCount", 1712, "Invalid number of hands selected", "");
}

void CardPokerScene::configureOneHand()
{
    removeAllHands();
    showTitle(true);
    m_hands.push_back(createHand(m_oneHandHolders, 0));
    m_hands.front()->setPrimary();
}

void CardPokerScene::configureMultiHand(const Holders& holders)
{
    configureOneHand();
    showTitle(false);
    for (size_t first = 0; first < holders.size(); first += kHandSize)
        m_hands.push_back(createHand(holders, first));
}

std::shared_ptr<CardHand> CardPokerScene::createHand(const Holders& holders, size_t first)
{
    auto hand = CardHand::create(m_cardConfig, std::static_pointer_cast<CardBaseScene>(shared_from_this()), m_deckName);
    for (size_t place = first; place < first + kHandSize; ++place)
        hand->addCard(holders[place]);
    return hand;
}

void CardPokerScene::removeAllHands()
{
    for (const auto& hand : m_hands)
        hand->removeAllCards();
    m_hands.clear();
    hideHeldIndicators();
}

void CardPokerScene::hideHeldIndicators()
{
    for (const auto& indicator : m_heldIndicators)
        indicator->setVisible(false);
}

void CardPokerScene::deal(CardHand& hand)
{
    for (int card = 0; card < hand.cardCount(); ++card)
        hand.setCard(card, m_deck->popCard());
}

// Each hand from the same undealt cards, in an order of its own.
void CardPokerScene::drawCards(CardHand& hand)
{
    CardDeck rest = m_deck->duplicate();
    rest.shuffleRemaining();
    for (int card = 0; card < hand.cardCount(); ++card) {
        if (!hand.isHeld(card))
            hand.setCard(card, rest.popCard());
    }
}

void CardPokerScene::presentHand(CardHand& hand, const std::vector<int>& cardDelays)
{
    hand.presentAllCards(delayFor(cardDelays), delayFor(m_handDelay));
}

void CardPokerScene::configureHoldListener()
{
    const auto listener = TouchListener::create(); // It dies with the scene's layer.
    listener->onBegan = [this](const Touch& touch) { return onTouchesBegan(touch); };
    listener->onMoved = [this](const Touch& touch) { onTouchesMoved(touch); };
    listener->onEnded = [this](const Touch& touch) { onTouchesEnded(touch); };
    listener->onCancelled = [this](const Touch& touch) { onTouchesCancelled(touch); };
    getUILayer()->addTouchListener(listener);
}

// A finger that comes down beside the cards is followed, too: it may slide onto them.
bool CardPokerScene::onTouchesBegan(const Touch& touch)
{
    if (!isHolding() || m_isLeaving)
        return false;
    const CardHand& hand = *m_hands.front();
    std::vector<bool>& holds = m_touchStartHolds[touch.id];
    holds.clear();
    for (int card = 0; card < hand.cardCount(); ++card)
        holds.push_back(hand.isHeld(card));
    onTouchesMoved(touch);
    return true;
}

void CardPokerScene::onTouchesMoved(const Touch& touch)
{
    const int index = getTouchedCardIndex(touch.location);
    if (index >= 0)
        touchHoldCard(touch.id, index);
}

void CardPokerScene::onTouchesEnded(const Touch& touch) { m_touchStartHolds.erase(touch.id); }

void CardPokerScene::onTouchesCancelled(const Touch& touch)
{
    log("CardPokerScene::onTouchesCancelled");
    m_touchStartHolds.erase(touch.id);
}

int CardPokerScene::getTouchedCardIndex(Vec2 location) const
{
    const auto touched = std::ranges::find_if(m_holdButtons,
        [location](const auto& area) { return area->boundingBox().contains(area->toLocalFromAnchor(location)); });
    return touched == m_holdButtons.end() ? -1 : static_cast<int>(touched - m_holdButtons.begin());
}

void CardPokerScene::touchHoldCard(int finger, int index)
{
    const bool isHeld = m_hands.front()->isHeld(index);
    if (!isHolding() || isHeld != m_touchStartHolds[finger][static_cast<size_t>(index)])
        return;
    playSound(isHeld ? "sound_cancel" : "sound_hold");
    for (const auto& hand : m_hands)
        holdCard(*hand, index);
}

void CardPokerScene::holdCard(CardHand& hand, int index)
{
    if (!isHolding())
        return;
    hand.holdCard(index);
    if (hand.isPrimary())
        m_heldIndicators[static_cast<size_t>(index)]->setVisible(hand.isHeld(index));
}
