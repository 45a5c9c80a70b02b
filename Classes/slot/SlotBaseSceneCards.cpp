// The bank's card beside the reels, and the player's VIP card.
#include "slot/SlotBaseScene.h"

#include "bank/GP_ZIDSymbol.h"
#include "bank/ZIDManager.h"
#include "base/NumberFormat.h"
#include "engine/Button.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "engine/Timeline.h"
#include "engine/View.h"
#include "hud/HUDManager.h"
#include "hud/VIPCard.h"
#include "rules/SymbolSet.h"
#include "vip/VIPPopups.h"
#include "widgets/NodeHelpers.h"

namespace {
constexpr const char* kCardFile = "zid_card_node.csb";
constexpr const char* kMarqueeFile = "zid_marquee_node.csb";
constexpr int kContainerZ = 11;
constexpr int kBankMeter = 10013;
constexpr float kCelebrationSeconds = 10;
constexpr Vec2 kMiddle {960, 540};
}

void SlotBaseScene::showVBSymbols()
{
    if (m_bank.symbols.empty())
        return log(LogLevel::Error, "", "SlotBaseScene::showVBSymbols::Error no symbols defined for ZID");
    const auto card = loadLayout(kCardFile);
    const auto marquee = loadAnimatedLayout(kMarqueeFile);
    if (!card || !marquee)
        return log(LogLevel::Error, "", "SlotBaseScene::showVBSymbols: unable to load card/marquee scenes.");
    const auto tower = deepGetChildByName(card, "tower");
    if (!tower)
        return log(
            LogLevel::Error, "", "SlotBaseScene::showVBSymbols::Error: can't find tower in scene: %s", kCardFile);
    const Size size = tower->contentSize();
    m_bankContainer = Node::create();
    m_bankCard = card;
    marquee->setPosition({0, size.height / 2 + 30});
    card->setPosition({0, 0});
    m_bankContainer->addChild(card, 0);
    m_bankContainer->addChild(marquee, 10);
    addButton(m_bankContainer, {0, 0}, "ZIDButton", SlotBankDetails, makeTapArea(size), 200);
    m_bankContainer->setPosition({View::get().visibleOrigin().x + 20 + size.width / 2, 520});
    getActionLayer()->addChild(m_bankContainer, kContainerZ);
    addBankSymbols(size.height);
    m_bankAnimation = deepGetChildByName(card, "anim");
    show(m_bankAnimation, false);
    configureLabel(marquee, "label_zid", kBankMeter);
    updateVBDisplay(true);
}

void SlotBaseScene::addBankSymbols(float height)
{
    const float top = height / 2 - 20;
    const float cell = 2 * top / static_cast<float>(m_bank.symbols.size());
    float y = top - cell / 2;
    m_bankSymbols.clear();
    for (const std::string& name : m_bank.symbols) {
        if (const auto symbol = m_config.getSymbolSet()->getSymbolSprite(name)) {
            symbol->setPosition({0, y});
            symbol->setScale((cell - 5) / static_cast<float>(m_config.symbolHeight));
            m_bankContainer->addChild(symbol, 1);
        }
        const auto mark = Node::create();
        mark->setPosition({0, y});
        m_bankContainer->addChild(mark, 2);
        m_bankSymbols.push_back(mark);
        y -= cell;
    }
}

void SlotBaseScene::updateVBDisplay(bool isForced)
{
    Glimmerosa_Live& live = ZIDManager::getInstance()->getZIDLiveData(m_slotName);
    if (!m_bankContainer || (!isForced && !live.needsDisplay))
        return;
    if (SlotMeter* const meter = getMeter(kBankMeter))
        meter->setValue(priceString(live.cents()));
    bool isNew = false;
    for (size_t i = 0; i < m_bankSymbols.size(); ++i) {
        const auto& mark = m_bankSymbols[i];
        const auto found = live.symbolsFound.find(static_cast<int>(i));
        if (found == live.symbolsFound.end() || !found->second) {
            mark->removeAllChildren();
        } else if (mark->childCount() == 0) {
            const auto check = Sprite::create("glimmerosa_goal_card_check-mark.png");
            if (!check)
                continue;
            mark->addChild(check);
            genericPulse(check, 1.5f, 0.4f, 3);
            isNew = true;
        }
    }
    if (isNew)
        zidAnimate(true);
    ZIDManager::getInstance()->dataDisplayed(m_slotName);
}

void SlotBaseScene::zidAnimate(bool isOn)
{
    if (!m_bankAnimation)
        return;
    m_bankAnimation->setVisible(isOn);
    m_bankCard->stopAllActions();
    if (!isOn)
        return;
    if (const auto timeline = Timeline::create(kCardFile)) {
        timeline->play();
        m_bankCard->runAction(timeline);
    }
    m_bankCard->callAfter(kCelebrationSeconds, [this] { zidAnimate(false); });
}

void SlotBaseScene::showZID() { show(m_bankContainer, true); }

void SlotBaseScene::hideZID() { show(m_bankContainer, false); }

void SlotBaseScene::zidHitPanelDone()
{
    m_bankHitIndex = -1;
    updateVBDisplay(false);
}

// The jackpot, then the bank's symbol: each alone, until the player has closed it.
bool SlotBaseScene::state_jackpot(bool entered)
{
    if (entered && m_progressiveWinAmount == 0 && m_bankHitIndex < 0)
        return false;
    if (ScreenCover::isAnyOpen())
        return true;
    const int64_t jackpot = std::exchange(m_progressiveWinAmount, 0);
    if (jackpot > 0)
        HUDManager::getInstance()->progressiveWin(jackpot);
    return jackpot > 0;
}

bool SlotBaseScene::state_zid_hit(bool entered)
{
    if (!entered) {
        if (m_bankHitIndex < 0) // The popup has gone.
            setNext(SlotSpinState::ZidWait);
        return true;
    }
    if (m_bankHitIndex < 0)
        return false;
    const auto hit = static_cast<size_t>(m_bankHitIndex);
    const std::string symbol = hit < m_bank.symbolDescriptions.size() ? m_bank.symbolDescriptions[hit] : "";
    const Vec2 target = hit < m_bankSymbols.size() ? m_bankSymbols[hit]->toWorld({0, 0}) : kMiddle;
    if (!presentOn(getModalLayer(),
            GP_ZIDSymbol::create("HUD", kMiddle, m_slotName, std::to_string(m_bank.hitCountRequired) + " " + symbol,
                std::static_pointer_cast<SlotBaseScene>(shared_from_this()), target)))
        zidHitPanelDone();
    return true;
}

void SlotBaseScene::updateVIP() { showPlayerVIPCard(*this, m_vipNode, SlotVIPDetails); }
