// What a hand pays, and the tables that say it.
#include "poker/CardPokerScene.h"

#include <cstdio>

#include "base/ConfigManager.h"
#include "base/MapValue.h"
#include "base/NumberFormat.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "poker/CardHand.h"
#include "widgets/NodeHelpers.h"

void CardPokerScene::loadPayFunctions()
{
    m_payFunctions = {
        {"jacksorbetter", &HandCounts::jacksOrBetter},
        {"2pair", &HandCounts::twoPair},
        {"3kind", &HandCounts::threeKind},
        {"straight", &HandCounts::straight},
        {"flush", &HandCounts::flush},
        {"fullhouse", &HandCounts::fullHouse},
        {"4aces", &HandCounts::fourAces},
        {"424", &HandCounts::fourTwoFour},
        {"45king", &HandCounts::fourFiveKing},
        {"4kind", &HandCounts::fourKind},
        {"424wace4", &HandCounts::pay424wace4},
        {"4acesw24", &HandCounts::pay4acesw24},
        {"straightflush", &HandCounts::straightFlush},
        {"royalflush", &HandCounts::royalFlush},
        {"4deuces", &HandCounts::fourDeuces},
        {"wildroyalflush", &HandCounts::wildroyalflush},
        {"naturalroyalflush", &HandCounts::naturalroyalflush},
        {"4dwace", &HandCounts::fourDWAce},
        {"5kind", &HandCounts::fiveKind},
        {"5aces", &HandCounts::fiveAces},
        {"535", &HandCounts::pay535},
        {"56king", &HandCounts::five6King},
        {"4jacksqa", &HandCounts::pay4jacksqa},
        {"4qawja", &HandCounts::pay4qawja},
        {"4jacks", &HandCounts::pay4jacks},
        {"4qa", &HandCounts::pay4qa},
        {"4210", &HandCounts::pay4210},
    };
}

std::string CardPokerScene::evalHand(CardHand& hand)
{
    hand.sortCards();
    m_counts = {};
    for (int card = 0; card < hand.cardCount(); ++card) {
        if (hand.isCardWild(card))
            m_counts.addWildCard();
        else
            m_counts.addCard(hand.cardRanks(card), hand.getCardSuit(card));
    }
    for (const std::string& payName : m_payOrder) {
        if (evalPay(payName))
            return payName;
    }
    return "";
}

bool CardPokerScene::evalPay(const std::string& payName) const
{
    const PayFunction holds = valueAt(m_payFunctions, payName);
    if (holds)
        return (m_counts.*holds)();
    log(LogLevel::Error, "", "=====---------=======------- evalPay: Error: Unknown pay: %s", payName.c_str());
    return false;
}

CardPokerScene::HandResult CardPokerScene::payOf(CardHand& hand)
{
    const std::string payName = evalHand(hand);
    return {payName, valueAt(m_payValues, payName) * getBet()};
}

bool CardPokerScene::loadPaytables()
{
    const auto loadPanel = [this](const char* holderName, const char* key) {
        const auto holder = deepGetChildByName(m_sceneNode, holderName);
        const std::string file = m_gameConfig->getString(key);
        const auto layout = holder && !file.empty() ? loadLayout(file) : nullptr;
        const auto panel = deepGetChildByName(layout, "pt_panel");
        if (panel) {
            panel->setAnchor({0.5f, 1});
            panel->setPosition({0, 0});
            holder->addChild(layout);
        }
        return holder;
    };
    m_paytableLeft = loadPanel("node_pt_left", "pt_left");
    m_paytableRight = loadPanel("node_pt_right", "pt_right");
    configurePaytables();
    return true;
}

void CardPokerScene::configurePaytables()
{
    configurePaytable(m_paytableLeft);
    configurePaytable(m_paytableRight);
}

void CardPokerScene::configurePaytable(const std::shared_ptr<Node>& holder)
{
    for (const std::string& table : m_gameConfig->getKeys("paytables")) {
        const std::string key = "paytables." + table;
        if (getTotalWager() < m_gameConfig->getInt(key + ".minTotalWager"))
            continue;
        populatePaytable(holder, key);
        char percent[32];
        std::snprintf(percent, sizeof percent, "%.2f%%", m_gameConfig->getDouble(key + ".percent"));
        if (SlotMeter* const meter = getMeter(CardPercentMeter))
            meter->setValue(percent);
        return;
    }
}

void CardPokerScene::populatePaytable(const std::shared_ptr<Node>& holder, const std::string& tableKey)
{
    m_payValues.clear();
    m_payOrder.clear();
    for (const std::string& name : m_gameConfig->getKeys(tableKey)) {
        if (!m_payFunctions.contains(name))
            continue;
        const int64_t value = m_gameConfig->getInt(tableKey + "." + name);
        m_payOrder.push_back(name);
        m_payValues[name] = value;
        if (const auto label = holder ? deepGetChildByName<Text>(holder, "label_" + name) : nullptr)
            label->setText(tightCommaString(value * getBet(), true));
    }
}
