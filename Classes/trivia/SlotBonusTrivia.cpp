#include "trivia/SlotBonusTrivia.h"

#include <algorithm>

#include "base/ConfigManager.h"
#include "base/NumberFormat.h"
#include "engine/Button.h"
#include "engine/Sprite.h"
#include "engine/Text.h"
#include "hud/HUDManager.h"
#include "hud/ScreenCover.h"
#include "hud/VIPCard.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "prizes/PrizeWheelFlow.h"
#include "rules/SlotResultSet.h"
#include "slot/SlotBaseScene.h"
#include "vip/GP_VIPDetail.h"
#include "vip/VIPPopups.h"
#include "widgets/NodeHelpers.h"

namespace {
// It loses a tenth with each wrong answer. Both are in single precision.
int64_t prizeOfTheDay(int wrongGuesses)
{
    return static_cast<int64_t>(
        static_cast<float>(DataManager::getInstance()->getQoDPayout()) * (1 - static_cast<float>(wrongGuesses) * 0.1f));
}

int64_t withVIPBonus(int64_t prize)
{
    const auto bonus = static_cast<float>(DataManager::getInstance()->getPlayerVIPQoDBonus());
    return static_cast<int64_t>(static_cast<float>(prize) + static_cast<float>(prize) * (bonus / 100));
}
}

int64_t SlotBonusTrivia::evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol,
    int triggerCount, const std::vector<int>& countsByReel)
{
    SlotBonus::evaluate(result, random, stop, triggerSymbol, triggerCount, countsByReel);
    const std::vector<std::string> suffixes = m_spec->getStringArray(m_templateName + ".payoutSuffix");
    const auto count = static_cast<size_t>(triggerCount);
    m_pays.load(*m_spec, m_templateName, count < suffixes.size() ? suffixes[count] : "");
    openTriviaStop(stop, m_pays.drawRow(random), isQoD());
    findPrizeRecord(stop);
    m_prizeRecord->amount = paidPrize(kMostGuesses); // His before he answers, also if the app ends.
    return 0;
}

bool SlotBonusTrivia::slotbonus_trigger(bool entered)
{
    if (isQoD())
        return false;
    if (entered) {
        runTriggerCelebration(6, 2);
        m_timer.mark();
    } else if (m_timer.waitFor(m_triggerCelebrationTime)) {
        endTriggerCelebration();
        return false;
    }
    return true;
}

std::optional<TriviaQuestion_t> SlotBonusTrivia::receivedQuestion() const
{
    if (!m_result->hasTrivia(m_startStopIndex))
        return {};
    return m_result->getTrivia(m_startStopIndex);
}

void SlotBonusTrivia::configureBonusScene()
{
    TriviaBonus::configureBonusScene();
    addVIPCard();
}

void SlotBonusTrivia::addVIPCard()
{
    const auto holder = deepGetChildByName(m_bonusSceneNode, "vip_node");
    const auto card = holder ? HUDManager::getInstance()->getPlayerVIPCard() : nullptr;
    if (!card)
        return;
    if (DataManager::getInstance()->getPlayerVIPTierIndex() > 0)
        card->setScale(0.3f);
    hueCycleScene(card, 1);
    holder->addChild(card);
    addButton(holder, {0, 0}, "vip_card", TriviaVIPCard, makeTapArea({200, 150}), 2);
}

void SlotBonusTrivia::handleButton(Widget& sender, WidgetEvent event)
{
    if (sender.tag() != TriviaVIPCard)
        return TriviaBonus::handleButton(sender, event);
    constexpr int kAboveQuestion = 300;
    if (event == WidgetEvent::Ended && !ScreenCover::isAnyOpen()
        && presentOn(scene().getModalLayer(), GP_VIPDetail::create("HUD", {960, 540}), kAboveQuestion))
        PlatformLink::analyticsUI("VIPDetail", "Trivia");
}

int64_t SlotBonusTrivia::leastPrizeOfTheDay() { return withVIPBonus(prizeOfTheDay(kMostGuesses)); }

int64_t SlotBonusTrivia::shownPrize(int wrongGuesses) const
{
    if (isQoD())
        return prizeOfTheDay(wrongGuesses);
    const int row = m_prizeRecord ? m_prizeRecord->payline : 0;
    return m_pays.pay(row, wrongGuesses) * scene().getBetMultiple();
}

int64_t SlotBonusTrivia::paidPrize(int wrongGuesses) const
{
    return isQoD() ? withVIPBonus(prizeOfTheDay(wrongGuesses)) : shownPrize(wrongGuesses);
}

int64_t SlotBonusTrivia::consolationPrize() const
{
    if (!isQoD())
        return shownPrize(3);
    return static_cast<int64_t>(static_cast<float>(DataManager::getInstance()->getQoDPayout()) * 0.7f);
}

std::string SlotBonusTrivia::prizeText(int64_t prize) const
{
    if (!isQoD())
        return "";
    return commaString(prize, false) + " + " + std::to_string(DataManager::getInstance()->getPlayerVIPQoDBonus()) + "%";
}

// Right at once, a VIP also spins the big wheel.
bool SlotBonusTrivia::winsPrizeWheel() const
{
    const DataManager& data = *DataManager::getInstance();
    return isQoD() && data.prizeWheelActive() && data.getVIPLevel() != 0;
}

void SlotBonusTrivia::removePrizeWheelIcon()
{
    if (const auto icon = std::exchange(m_prizeWheelIcon, nullptr))
        icon->removeFromParent();
}

// The prize that falls after a wrong answer has no wheel beside it.
bool SlotBonusTrivia::playTrivia_present_prize(bool entered)
{
    if (entered)
        removePrizeWheelIcon();
    return TriviaBonus::playTrivia_present_prize(entered);
}

void SlotBonusTrivia::decoratePrize()
{
    SlotMeter* const meter = getMeter(TriviaRightMeter);
    removePrizeWheelIcon();
    if (!isQoD() || !meter)
        return;
    const std::string text = prizeText(shownPrize(m_guesses));
    if (!winsPrizeWheel() || m_guesses > 0)
        return meter->setValue(text);
    m_prizeWheelIcon = Sprite::create("PrizeWheel_96.png");
    if (!m_prizeWheelIcon)
        return meter->setValue(text + " + Prize Wheel!");
    meter->setValue(text + " +");
    const auto& label = meter->getLabel();
    if (!label)
        return;
    m_prizeWheelIcon->setAnchor({0, 0.5f});
    m_prizeWheelIcon->setPosition(label->position() + Vec2 {label->renderedWidth() + 16, 0});
    label->parent()->addChild(m_prizeWheelIcon);
}

void SlotBonusTrivia::findPrizeRecord(int stop)
{
    std::vector<windata>& wins = m_result->getWins(stop);
    const auto record
        = std::find_if(wins.begin(), wins.end(), [](const windata& win) { return win.kind == WinKind::Trivia; });
    m_prizeRecord = record == wins.end() ? nullptr : &*record;
}

bool SlotBonusTrivia::playTrivia_init(bool entered)
{
    findPrizeRecord(m_startStopIndex);
    return TriviaBonus::playTrivia_init(entered);
}

// Into the play's win, which is paid when the play ends. The guess is counted last: an error there loses nothing.
void SlotBonusTrivia::settle(int64_t prize)
{
    TriviaBonus::settle(prize);
    const int64_t further = prize - (m_prizeRecord ? std::exchange(m_prizeRecord->amount, prize) : 0);
    if (m_ownWin)
        m_ownWin->amount = prize;
    m_result->addBonusPays(m_triggerStopIndex, prize);
    m_result->setTotalWin(m_result->getTotalWin() + prize);
    if (isQoD())
        DataManager::getInstance()->oweCredits(further);
    else
        DataManager::getInstance()->oweWin(further);
    if (m_guesses == 1 && winsPrizeWheel())
        PrizeWheelFlow::keepSpin();
    if (m_guesses > 0)
        PlatformLink::incrementTriviaStats(m_question.questionIndex, m_firstGuess);
}

void SlotBonusTrivia::endWithoutQuestion()
{
    findPrizeRecord(m_startStopIndex);
    settle(paidPrize(kMostGuesses));
}

bool SlotBonusTrivia::playTrivia_prizewheel(bool entered)
{
    HUDManager& hud = *HUDManager::getInstance();
    if (entered) {
        if (!winsPrizeWheel() || m_guesses != 1)
            return false;
        hud.initPrizeWheelEngine(scene().getTransitionLayer());
        return true;
    }
    setMeterValue(TriviaCreditsMeter, scene().getCredits() + m_bonusWin);
    return hud.prizeWheelEngine();
}

bool SlotBonusTrivia::playTrivia_done(bool entered)
{
    if (TriviaBonus::playTrivia_done(entered))
        return true;
    PlatformLink::logPlayerEvent(
        isQoD() ? "QoD" : "Trivia", "Guesses/Win: " + std::to_string(m_guesses) + "/" + std::to_string(m_bonusWin));
    return false;
}
