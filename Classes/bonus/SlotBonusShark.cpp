#include "bonus/SlotBonusShark.h"

#include "engine/Log.h"
#include "rules/ReelStripSet.h"
#include "rules/SeededRNG.h"
#include "rules/SlotResultSet.h"
#include "slot/SlotBaseScene.h"

namespace {
constexpr int kSpinsMeter = 11002;
constexpr const char* kEndTemplate = "endspin";
}

int64_t SlotBonusShark::evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol,
    int triggerCount, const std::vector<int>& countsByReel)
{
    FreespinRound round {.win = SlotBonus::evaluate(result, random, stop, triggerSymbol, triggerCount, countsByReel)};
    beginOutcome(result);
    while (!m_sharkFound && round.spins < kMostSpins) {
        const int64_t pay = evaluateSharkSpin(round.spins++, result, stop);
        round.win += pay;
        round.isEverySpinWon &= pay > 0;
    }
    if (!m_sharkFound)
        log(LogLevel::Warning, "", "%s: no shark in %d spins", m_templateName.c_str(), kMostSpins);
    m_sharkFound = false;
    result.getBonusFeats().freespinRounds.push_back(round);
    return round.win;
}

int64_t SlotBonusShark::evaluateSharkSpin(int spin, SlotResultSet& result, int& stop)
{
    result.addStop();
    configureResultStop(spin, result);
    const int own = stop = m_previousStop = result.getStopIndex();
    std::vector<int> stops;
    for (int reel = 0; reel < m_reelColumns; ++reel)
        stops.push_back(
            static_cast<int>(m_random->randMod(static_cast<uint32_t>(result.getReelStripSet(own)->stripSize(reel)))));
    result.addStops(own, stops);
    result.addStopSymbols(
        own, scene().getStopSymbols(result, stops, own, m_config, m_reelRows), m_reelRows, m_reelColumns);
    preprocessEvalSymbols(result, own, m_reelRows, m_reelColumns);
    scene().evaluateBonuses(result, stop, m_config);
    const int64_t pay = scene().evaluatePaytable(result, own, m_config, 1);
    result.sortWins(own);
    for (const windata& win : result.getWins(own)) {
        const bonusevent* const event
            = win.kind == WinKind::Bonus ? result.getBonusEvent(own, win.bonusEvent) : nullptr;
        if (event && event->templateName == kEndTemplate) {
            log("shark found on stop: %d", own);
            m_sharkFound = true;
            break;
        }
        if (event)
            log("shark not found, found: (%s) %d", event->templateName.c_str(), win.bonusEvent);
    }
    return pay;
}

void SlotBonusShark::updateSpinsMeter() { setMeterString(kSpinsMeter, std::to_string(m_spinsPlayed)); }

bool SlotBonusShark::playFreespin_trigger(bool entered)
{
    for (int i = 0; entered && !m_sharkFound; ++i) {
        const bonusevent* const event = m_result->getBonusEvent(m_stopIndex, i);
        if (!event)
            break;
        if (event->templateName == kEndTemplate)
            endWithShark(0.3f);
    }
    return SlotBonusFreespin::playFreespin_trigger(entered);
}

bool SlotBonusShark::slotbonus_depart(bool entered)
{
    if (entered && !m_usesShark)
        removeShark();
    return SlotBonusFreespin::slotbonus_depart(entered);
}
