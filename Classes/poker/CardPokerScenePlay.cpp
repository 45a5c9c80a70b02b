// One play: deal, hold, draw, and the payout.
#include "poker/CardPokerScene.h"

#include <algorithm>

#include "base/MapValue.h"
#include "engine/Log.h"
#include "hud/HUDManager.h"
#include "platform/PlatformLink.h"
#include "player/DataManager.h"
#include "poker/CardHand.h"
#include "shell/GameApplication.h"
#include "widgets/TapOutNode.h"

namespace {
constexpr float kPauseSeconds = 0.2f;
constexpr float kHandCountSeconds = 0.5f; // After the last press.
constexpr int kTopWinSound = 5;
constexpr double kLeastTier = 0.001;
}

void CardPokerScene::update(float seconds)
{
    if (!m_isLeaving) // It is seen while it fades: nothing is played any more.
        stateEngine();
    DataManager::getInstance()->update(seconds);
}

void CardPokerScene::stateEngine()
{
    const auto state = static_cast<PokerState>(m_state.next());
    runState(state, m_state.stateChanged());
}

void CardPokerScene::runState(PokerState state, bool entered)
{
    switch (state) {
    case PokerState::Init:
        if (!state_init(entered))
            setNext(PokerState::Idle);
        return;
    case PokerState::Idle: state_idle(entered); return;
    case PokerState::Deal: return state_deal(entered);
    case PokerState::Dealt: return state_dealt(entered);
    case PokerState::Hold:
        if (entered)
            enableButton(CardDrawButton, true);
        return;
    case PokerState::Draw: return state_draw(entered);
    case PokerState::Pause:
        if (entered)
            m_stateTimer.mark();
        else if (m_stateTimer.waitFor(kPauseSeconds))
            setNext(PokerState::Payout);
        return;
    case PokerState::Payout: return state_payout(entered);
    case PokerState::MoreHands: return state_change_hands(1);
    case PokerState::FewerHands: return state_change_hands(-1);
    case PokerState::ApplyHandCount: return state_apply_hand_count(entered);
    }
    log(LogLevel::Error, "", "Poker stateEngine: Unknown state: %u", static_cast<unsigned>(state));
    unscheduleUpdate();
    GameApplication::showFatalError("stateEngine", 2179, "Slot unknown state", "");
}

bool CardPokerScene::state_init(bool) { return false; }

bool CardPokerScene::state_idle(bool entered)
{
    if (entered) {
        getButton(CardDealButton)->setVisible(true);
        getButton(CardDrawButton)->setVisible(false);
        setButtonsEnabled(true);
        m_tapOut->disable();
        HUDManager::getInstance()->checkMessages(false);
        log("CardPokerScene::state_idle");
    }
    checkWager(); // Coins may come at any time.
    return true;
}

void CardPokerScene::state_deal(bool entered)
{
    CardHand& own = *m_hands.front();
    if (!entered) {
        if (!own.isPresenting())
            setNext(PokerState::Dealt);
        return;
    }
    DataManager& data = *DataManager::getInstance();
    const int64_t wager = getTotalWager();
    if (data.getCredits() < wager)
        return setNext(PokerState::Idle); // Another finger has raised the bet in the same moment.
    setButtonsEnabled(false);
    data.addXP(static_cast<int64_t>(static_cast<float>(wager) * 0.4f));
    data.playerWagered(m_gameName, "Poker", wager);
    HUDManager::getInstance()->HUDXPAnimation();
    getButton(CardDealButton)->setVisible(false);
    getButton(CardDrawButton)->setVisible(true);
    enableButton(CardDrawButton, false);

    m_deck->shuffle();
    hideHeldIndicators();
    for (const auto& hand : m_hands)
        hand->hideAllCards();
    deal(own);
    for (const auto& hand : m_hands) {
        for (int card = 0; !hand->isPrimary() && card < hand->cardCount(); ++card)
            hand->setCard(card, own.getCard(card));
    }
    presentHand(own, m_startDealDelay);
    log("\n\n------------ New Hand -------------");
    setMeterValue(CardWinMeter, 0, false);
    m_totalWin = 0;
}

void CardPokerScene::state_dealt(bool entered)
{
    if (!entered)
        return setNext(PokerState::Hold);
    const auto [payName, pay] = payOf(*m_hands.front());
    if (payName.empty())
        return;
    playSound(pay > getBet() ? "sound_dealt_win" : "sound_dealt_push");
    m_hands.front()->pulseHand();
}

// All hands draw at once, face down: what the play wins is then settled, whatever happens before the last one is shown.
void CardPokerScene::state_draw(bool entered)
{
    if (entered) {
        enableButton(CardDrawButton, false);
        m_hands.front()->discard();
        m_drawHandIndex = 0;
        m_totalWin = 0;
        int64_t win = 0;
        m_results.clear();
        for (const auto& hand : m_hands) {
            drawCards(*hand);
            m_results.push_back(payOf(*hand));
            win += m_results.back().pay;
        }
        DataManager::getInstance()->settleWager(win);
        reportWin(win);
        return presentHand(*m_hands.front(), m_hands.size() == 1 ? m_startDealDelay : m_dealDelay);
    }
    CardHand& hand = *m_hands[m_drawHandIndex];
    if (hand.isPresenting())
        return;
    const auto& [payName, pay] = m_results[m_drawHandIndex];
    if (!payName.empty()) {
        m_totalWin += pay;
        log("hand hit payout: %s for %lld", payName.c_str(), static_cast<long long>(pay));
        hand.showWinScene(payName, pay);
        playHandWinSound(getBet(), pay);
    }
    if (++m_drawHandIndex == m_hands.size())
        return setNext(PokerState::Pause);
    presentHand(*m_hands[m_drawHandIndex], m_dealDelay);
}

void CardPokerScene::state_payout(bool entered)
{
    HUDManager& hud = *HUDManager::getInstance();
    if (!entered) {
        const bool hasTappedOut = m_tapOut->hasTappedOut();
        if (!hasTappedOut && meterIsRollingUp())
            return;
        setMeterValue(CardWinMeter, m_totalWin, true);
        hud.updateCredits();
        if (hasTappedOut)
            PlatformLink::stopSoundWithIndex(m_rollupSoundIndex);
        m_tapOut->disable();
        m_tapOut->clear(); // A play without a win doesn't enable it.
        return setNext(PokerState::Idle);
    }
    const int64_t wager = getTotalWager();
    if (m_totalWin > 0) {
        m_tapOut->enable();
        log("Total Win for play: %lld\n-----------------------------------", static_cast<long long>(m_totalWin));
        DataManager::getInstance()->payWin();
        startRollup();
    } else
        log("-----------------------------------");
    PlatformLink::analyticsPlayPoker(m_gameName, wager, getBet(), m_totalWin, getHandCount(),
        DataManager::getInstance()->getCredits() + wager - m_totalWin);
}

// A further step in the same state is a further press.
void CardPokerScene::state_change_hands(int step)
{
    setButtonsEnabled(false);
    incrementHandCountIndex(step);
    enableButton(CardHandsUp, true);
    enableButton(CardHandsDown, true);
    m_stateTimer.mark();
    setNext(PokerState::ApplyHandCount);
}

void CardPokerScene::state_apply_hand_count(bool entered)
{
    if (entered || !m_stateTimer.waitFor(kHandCountSeconds))
        return;
    applyHandCount();
    configurePaytables();
    checkWager();
    setNext(PokerState::Idle);
}

int64_t CardPokerScene::getTotalWager() const { return getBet() * getHandCount(); }

void CardPokerScene::checkWager()
{
    enableButton(CardDealButton, DataManager::getInstance()->getCredits() >= getTotalWager());
}

void CardPokerScene::reportWin(int64_t win) const
{
    if (win <= 0)
        return;
    const DataManager& data = *DataManager::getInstance();
    const std::string player = data.getPlayerUUID();
    const std::string name = data.getPlayerName();
    const std::string socialID = data.getFBUserID();
    PlatformLink::checkPWinLB(player, m_gameName, win, name, socialID);
    PlatformLink::checkPWinXLB(player, m_gameName, 100 * win / getTotalWager(), name, socialID);
}

void CardPokerScene::startRollup()
{
    const bool hasTiers = !m_rollupTiers.empty();
    std::string sound = "sound_credit";
    float seconds = computeRollupTime();
    if (hasTiers) {
        const auto ratio = static_cast<double>(static_cast<float>(winRatio()));
        const auto isAbove = [ratio](double threshold) { return threshold < kLeastTier || threshold > ratio; };
        const auto reached = std::ranges::find_if(m_rollupTiers, isAbove) - m_rollupTiers.begin();
        const size_t tier = std::min(static_cast<size_t>(reached), m_rollupTiers.size() - 1);
        sound = "sound_rollup_tier_" + std::to_string(tier);
        log("=== Rollup: %s", sound.c_str());
        if (!m_rollupTimes.empty())
            seconds = static_cast<float>(m_rollupTimes[std::min(tier, m_rollupTimes.size() - 1)]);
    }
    const uint32_t player = PlatformLink::playSoundFile(m_gameName, m_scenePath, valueAt(m_sounds, sound), !hasTiers);
    if (hasTiers)
        m_rollupSoundIndex = player;
    const int meterSound = hasTiers ? 0 : static_cast<int>(player); // The meter stops a looping one.
    rollupTimedMeterValue(CardWinMeter, seconds, m_totalWin, meterSound, 0, false);
    HUDManager::getInstance()->rollupCreditsTimed(seconds, 0, 0);
}

float CardPokerScene::computeRollupTime() const
{
    const auto ratio = static_cast<float>(winRatio());
    return ratio < 1.01 ? 0.5f : std::min(ratio / 10 * 15 + 0.5f, 16.0f);
}

void CardPokerScene::playHandWinSound(int64_t betPerHand, int64_t pay)
{
    if (pay <= 0)
        return;
    int level = 0;
    if (betPerHand < pay) {
        const float half = static_cast<float>(pay) / static_cast<float>(betPerHand) / 2;
        level = static_cast<int>(std::clamp(half, 1.0f, static_cast<float>(kTopWinSound)));
    }
    const std::string sound = "sound_winner_" + std::to_string(level);
    log("Winner Sound: %s", sound.c_str());
    playSound(sound);
}
