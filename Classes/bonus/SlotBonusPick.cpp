#include "bonus/SlotBonusPick.h"

#include <algorithm>

#include "hud/ScreenCover.h"
#include "minigames/SAB_Pick.h"
#include "rules/SeededRNG.h"
#include "rules/SlotResultSet.h"
#include "shell/GameApplication.h"
#include "slot/SlotBaseScene.h"

namespace {
constexpr int kMessageSeconds = 3;
constexpr float kHeadStart = 0.5f; // The boxes come up before the message has gone.
}

bool SlotBonusPick::loadSpecData()
{
    const bool isLoaded = SlotBonus::loadSpecData();
    m_hidesWinLabel = getSpecInt(".displayWin") != 0;
    const double seconds = getSpecDouble(".messageInTime");
    m_messageSeconds = seconds < 1 ? kMessageSeconds : static_cast<int>(seconds);
    m_hasOwnBackground = getSpecInt(".newBackground") != 0;
    m_keepsOwnScale = getSpecInt(".zoomFromReel") != 0;
    m_skipsCelebration = getSpecInt(".skipTrigCelebration") != 0;
    m_hasMask = getSpecInt(".trigPickMask") != 0;
    m_bonusAfterPick = getSpecString(".bonusAfterPick");
    m_hasPrizes = m_prizes.load(*m_keys);
    return isLoaded;
}

int64_t SlotBonusPick::evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol,
    int triggerCount, const std::vector<int>& countsByReel)
{
    SlotBonus::evaluate(result, random, stop, triggerSymbol, triggerCount, countsByReel);
    m_pickStop = m_stopIndex = stop = addFurtherStop();
    if (!m_hasPrizes)
        return 0;
    const std::vector<int> sequence = m_prizes.drawSequence(random);
    result.setPickSequence(sequence, m_pickStop);

    Outcome outcome {.picks = m_prizes.startingPicks()};
    const int boxes = std::min(m_prizes.boxCount(), static_cast<int>(sequence.size()));
    for (int i = 0; i < boxes && !outcome.isOver; ++i) {
        const bool isLastBox = i == boxes - 1; // The game opens it by itself.
        if (i >= outcome.picks && !isLastBox)
            break;
        takePrize(m_prizes.at(sequence[i]), stop, outcome);
    }
    if (!outcome.isOver && !m_bonusAfterPick.empty() && !outcome.parameters.empty())
        handOver(m_bonusAfterPick, stop, outcome);
    result.getBonusFeats().pickWins.push_back(outcome.pay);
    return outcome.pay;
}

void SlotBonusPick::addWin(WinKind kind, int64_t amount)
{
    m_result->getWins(m_pickStop).push_back({.kind = kind, .payline = m_pickStop, .amount = amount});
}

void SlotBonusPick::handOver(const std::string& name, int& stop, Outcome& outcome)
{
    addWin(WinKind::HandOver, 0);
    outcome.pay += evaluateBonus({"SlotBonusPick", 492}, name, stop, outcome.parameters);
}

void SlotBonusPick::takePrize(const PickPrize& prize, int& stop, Outcome& outcome)
{
    const auto keepParameters = [&] {
        outcome.parameters.insert(outcome.parameters.end(), prize.bonusParameters.begin(), prize.bonusParameters.end());
    };
    switch (prize.type) {
    case PickAwardType::Picks:
        if (!outcome.hasAll)
            outcome.picks += prize.pickAward;
        return;
    case PickAwardType::Coins: {
        const int64_t amount = int64_t {prize.coinAward} * scene().getBetMultiple();
        outcome.pay += amount;
        addWin(WinKind::Coins, amount);
        m_result->setTotalWin(m_result->getTotalWin() + amount);
        return;
    }
    case PickAwardType::Bonus:
        keepParameters();
        handOver(prize.bonusAward, stop, outcome);
        outcome.isOver = true;
        return;
    case PickAwardType::Stop: outcome.isOver = !outcome.hasAll; return;
    case PickAwardType::All:
        outcome.picks = m_prizes.boxCount();
        outcome.hasAll = true;
        return;
    case PickAwardType::Parameters: return keepParameters();
    case PickAwardType::Spins: // Nothing that a pick of its own could play.
        outcome.pay = 0;
        outcome.isOver = true;
        return;
    }
}

bool SlotBonusPick::slotbonus_trigger(bool entered)
{
    return !m_skipsCelebration && SlotBonus::slotbonus_trigger(entered);
}

bool SlotBonusPick::slotbonus_present(bool entered)
{
    const auto seconds = static_cast<float>(m_messageSeconds);
    if (entered) {
        m_pickGame = nullptr;
        showMessageIn();
        m_timer.mark();
        return true;
    }
    if (!m_pickGame) {
        if (!m_timer.waitFor(seconds - kHeadStart) || ScreenCover::isAnyOpen())
            return true;
        launch();
    }
    if (m_pickGame && !m_timer.waitFor(seconds))
        return true;
    removeMessageIn();
    return false;
}

void SlotBonusPick::launch()
{
    m_stopIndex = m_startStopIndex;
    m_pickGame = SAB_Pick::create(m_scenePath, m_spec, m_templateName, std::make_shared<SeededRNG>(0));
    if (!m_pickGame)
        return;
    SlotBaseScene& slot = scene();
    m_pickGame->setBoxPlacement(slot.getTriggerVectors());
    m_pickGame->usePickSequence(m_result->getPickSequence(m_stopIndex));
    slot.endTriggerAnimation();
    if (m_hidesWinLabel)
        slot.hideWinLabel();
    if (m_hasOwnBackground)
        slot.SABonusSwapBackground();
    if (m_hasMask)
        slot.addMask(155);
    m_pickGame->RunBonus(slot.getModalLayer(), {960, 540}, 0, m_keepsOwnScale ? 0 : slot.getReelZoom());
    if (m_pickGame->hasBonusMusic())
        m_pickGame->playBonusMusic(1);
}

bool SlotBonusPick::slotbonus_setup(bool)
{
    m_stopIndex = m_startStopIndex;
    if (m_pickGame)
        return false;
    GameApplication::showFatalError("slotbonus_setup", 198, "Configuration error, unable to load In-Game Pick", "");
    return true;
}

bool SlotBonusPick::slotbonus_play(bool)
{
    if (!m_pickGame->IsBonusDone())
        return true;
    m_pickGame->endBonusMusic();
    std::exchange(m_pickGame, nullptr)->EndBonus();
    if (m_hasOwnBackground)
        scene().SABonusRestoreBackground();
    if (m_hasMask)
        scene().removeMask();
    if (m_hidesWinLabel)
        scene().revealWinLabel();
    return false;
}

bool SlotBonusPick::slotbonus_postbonus(bool entered)
{
    if (!entered)
        return updateNested();
    if (startNested())
        return true;
    ++m_stopIndex;
    return false;
}
