#include "poker/CardPokerScene.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "engine/Button.h"
#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "hud/VIPCard.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "poker/CardHand.h"
#include "popups/GP_GenericPopup.h"
#include "vip/GP_VIPDetail.h"
#include "vip/GP_VIP_Join.h"
#include "vip/VIPPopups.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr Vec2 kMiddle {960, 540};
constexpr int kCardCount = 5;
constexpr int kLeastDeck = 2 * kCardCount; // Five cards, and all of them exchanged.
constexpr float kHoldAreaHeight = 270;
constexpr int kHoldAreaZ = 10;
}

// A new day or an error may end the scene in the middle of a play.
CardPokerScene::~CardPokerScene() { DataManager::getInstance()->payOwedCredits(); }

std::shared_ptr<CardPokerScene> CardPokerScene::createc(const std::string& game, const std::string& folder,
    const std::string& specsFile, const std::shared_ptr<ConfigManager>& cardConfig)
{
    const std::shared_ptr<CardPokerScene> scene(new CardPokerScene);
    return scene->setupForGame(game, folder, specsFile, cardConfig) ? scene : nullptr;
}

bool CardPokerScene::setupForGame(const std::string& game, const std::string& folder, const std::string& specsFile,
    const std::shared_ptr<ConfigManager>& cardConfig)
{
    if (!CardBaseScene::setupForGame(game, folder, specsFile, cardConfig))
        return false;
    m_dealDelay = m_cardConfig->getIntArray("dealDelay");
    m_startDealDelay = m_cardConfig->getIntArray("startDealDelay");
    m_handDelay = m_cardConfig->getIntArray("handDelay");
    return true;
}

bool CardPokerScene::loadScene()
{
    if (!CardBaseScene::loadScene() || !loadHolders())
        return false;
    m_deckName = m_gameConfig->getString("cardDeck");
    m_deck.emplace(*m_cardConfig, m_deckName);
    if (m_deck->cardCount() < kLeastDeck) {
        log(LogLevel::Error, "", "card game %s: no deck \"%s\" to play with", m_gameName.c_str(), m_deckName.c_str());
        return false;
    }
    m_deck->shuffle();
    setMeterValue(CardHandsMeter, getHandCount(), false);
    setMeterValue(CardWinMeter, 0, false);
    showWager();
    applyHandCount();
    if (m_hands.front()->cardCount() != kCardCount)
        return false; // The cards have told why.
    addHoldAreas();
    loadPayFunctions();
    if (!loadPaytables())
        return false;
    if (m_payOrder.empty())
        log(LogLevel::Error, "", "card game %s: no pay table for the lowest wager", m_gameName.c_str());
    return !m_payOrder.empty();
}

bool CardPokerScene::loadHolders()
{
    struct Group {
        const char* prefix;
        int hands;
        Holders& holders;
    };
    const Group groups[] = {
        {"node_c_3h_", 2, m_threeHandHolders},
        {"node_c_5h_", 4, m_fiveHandHolders},
        {"node_c_th_", 9, m_tenHandHolders},
    };
    for (int card = 0; card < kCardCount; ++card) {
        if (!findHolder("node_c_0_" + std::to_string(card), m_oneHandHolders))
            return false;
    }
    for (const auto& [prefix, hands, holders] : groups) {
        for (int place = 0; place < hands * kCardCount; ++place) {
            const int hand = place / kCardCount + 1;
            if (!findHolder(prefix + std::to_string(hand) + "_" + std::to_string(place % kCardCount), holders))
                return false;
        }
    }
    for (int card = 0; card < kCardCount; ++card) {
        if (!findHolder("held_" + std::to_string(card), m_heldIndicators))
            return false;
    }
    hideHeldIndicators();
    return true;
}

bool CardPokerScene::findHolder(const std::string& name, Holders& holders) const
{
    const auto holder = deepGetChildByName(m_sceneNode, name);
    if (!holder) {
        log(LogLevel::Error, "", "CardPokerScene:loadScene unable to find node: %s", name.c_str());
        return false;
    }
    holders.push_back(holder);
    return true;
}

// Over the player's cards, side by side without a gap. They only tell where a finger is: the listener holds the cards.
void CardPokerScene::addHoldAreas()
{
    const float width = m_oneHandHolders[1]->position().x - m_oneHandHolders[0]->position().x;
    for (const auto& holder : m_oneHandHolders) {
        const auto area = makeTapArea({width, kHoldAreaHeight});
        area->setName("Hold");
        addButton(holder, {0, 0}, "Hold", CardFirstHoldArea + static_cast<int>(m_holdButtons.size()), area, kHoldAreaZ);
        m_holdButtons.push_back(area);
    }
}

bool CardPokerScene::loadButtons(const std::shared_ptr<Node>& root)
{
    if (!configureButton(root, "button_bph_down", CardBetDown) || !configureButton(root, "button_bph_up", CardBetUp)
        || !configureButton(root, "button_hands_down", CardHandsDown)
        || !configureButton(root, "button_hands_up", CardHandsUp))
        return false;
    configureHoldListener();
    return CardBaseScene::loadButtons(root);
}

bool CardPokerScene::loadLabels(const std::shared_ptr<Node>& root)
{
    if (!CardBaseScene::loadLabels(root))
        return false;
    configureLabel(root, "label_percent", CardPercentMeter);
    return true;
}

void CardPokerScene::setButtonsEnabled(bool isEnabled)
{
    CardBaseScene::setButtonsEnabled(isEnabled);
    enableButton(CardHandsUp, isEnabled);
    enableButton(CardHandsDown, isEnabled);
}

void CardPokerScene::buttonListener(Widget& sender, WidgetEvent event)
{
    if (!isPressed(sender, event))
        return;
    const int tag = sender.tag();
    switch (tag) {
    case CardDrawButton: setNext(PokerState::Draw); return playSound("sound_draw_button");
    case CardDealButton:
        if (!HUDManager::getInstance()->mayWager())
            return;
        setNext(PokerState::Deal);
        return playSound("sound_deal_button");
    case CardVIPButton: return showVIP();
    case CardHelpButton: return showHelp();
    case CardBetDown: return changeBet(-1, "sound_down");
    case CardBetUp: return changeBet(1, "sound_up");
    case CardHandsUp: playSound("sound_up"); return setNext(PokerState::MoreHands);
    case CardHandsDown: playSound("sound_down"); return setNext(PokerState::FewerHands);
    default:
        if (tag < CardFirstHoldArea || tag > CardLastHoldArea)
            CardBaseScene::buttonListener(sender, event);
    }
}

void CardPokerScene::changeBet(int step, const char* sound)
{
    playSound(sound);
    const int last = static_cast<int>(m_wagers.size()) - 1;
    m_wagerIndex = static_cast<size_t>(std::clamp(static_cast<int>(m_wagerIndex) + step, 0, last));
    showWager();
    configurePaytables();
    checkWager();
}

void CardPokerScene::showWager()
{
    setMeterValue(CardBetMeter, getBet(), false);
    setMeterValue(CardWagerMeter, getTotalWager(), false);
}

void CardPokerScene::showVIP()
{
    const bool isMember = DataManager::getInstance()->getVIPLevel() > 0;
    std::shared_ptr<GenericPanel> popup;
    if (isMember)
        popup = GP_VIPDetail::create("HUD", kMiddle);
    else
        popup = GP_VIP_Join::create("HUD", kMiddle);
    if (presentOn(getModalLayer(), popup))
        PlatformLink::analyticsUI(isMember ? "VIPDetail" : "VIPJoin", m_gameName);
}

void CardPokerScene::showHelp()
{
    presentOn(HUDManager::getInstance()->getModalLayer(),
        GP_GenericPopup::create("CardCommon", kMiddle, m_gameConfig->getString("helpDashboard")));
}

void CardPokerScene::returnToLobby()
{
    DataManager::getInstance()->payOwedCredits();
    CardBaseScene::returnToLobby();
}
