// What a round of free spins will bring: decided before the reels of the paid spin stop.
#include "bonus/SlotBonusFreespin.h"

#include <algorithm>
#include <cstdlib>

#include "base/ConfigManager.h"
#include "engine/Log.h"
#include "minigames/SAB_Pick.h"
#include "rules/PaytableSet.h"
#include "rules/ReelStripSet.h"
#include "rules/SlotResultSet.h"
#include "slot/SlotBaseScene.h"

namespace {
constexpr int kUsualSpins = 5;
constexpr int kNudgedEntries = 4;
constexpr const char* kEndingPickPrefix = "pick";
}

bool SlotBonusFreespin::loadSpecData()
{
    m_startingSpinsByCount = m_keys->integers(".startingSpins");
    m_incrementDelay = static_cast<float>(getSpecDouble(".freespinIncrementDelay"));
    m_usesShark = getSpecInt(".usesShark") != 0;
    if (m_spec->hasTarget(m_templateName + ".alternateFrame")) {
        m_alternateFrame = getSpecInt(".alternateFrame");
        m_hasAlternateFrame = m_alternateFrame != 0;
        log("alternate frame %s", m_hasAlternateFrame ? "found" : "not found");
    }
    m_stampTriggers = getSpecInt(".stampTriggers") == 1;
    m_multiplierSounds = m_spec->getStringArray(m_templateName + ".multiplierSounds");
    const bool isLoaded = SlotBonus::loadSpecData() && m_config.hasPlayableReels();
    m_reelRows = m_config.reelRows;
    m_reelColumns = m_config.reelColumns;
    m_loadedWilds = m_config.getPaytableSet()->getWild();
    if (!getSpecString(".endingPick").empty() && !m_endingPick.emplace().load({*m_spec, kEndingPickPrefix}))
        m_endingPick.reset();
    return isLoaded;
}

void SlotBonusFreespin::reset(const bonusevent* event, int triggerStop, int startStop)
{
    m_freespinLabel = nullptr;
    SlotBonus::reset(event, triggerStop, startStop);
    takePickSpins(event ? event->parameters : std::vector<std::string> {});
}

void SlotBonusFreespin::takePickSpins(const std::vector<std::string>& parameters)
{
    setPickSpins(0); // Those of another event.
    if (!parameters.empty() && getStartingSpins() == 0)
        setPickSpins(std::atoi(parameters.front().c_str()));
}

int SlotBonusFreespin::getStartingSpins() const
{
    const size_t count = static_cast<size_t>(std::max(m_symbolCount, 0));
    if (m_startingSpinsByCount.empty() || m_startingSpinsByCount.size() < count) {
        log(LogLevel::Warning, "", "Warning: specs missing startingSpins, using 5.");
        return kUsualSpins;
    }
    if (count == 0)
        return m_startingSpinsByCount.back();
    const int spins = m_startingSpinsByCount[count - 1];
    return spins == 0 ? m_pickSpins : spins;
}

int64_t SlotBonusFreespin::evaluate(SlotResultSet& result, SeededRNG& random, int& stop, SymbolName triggerSymbol,
    int triggerCount, const std::vector<int>& countsByReel)
{
    RoundOutcome outcome {.pay = SlotBonus::evaluate(result, random, stop, triggerSymbol, triggerCount, countsByReel)};
    beginOutcome(result);
    outcome.totalSpins = getStartingSpins();
    int spin = 0;
    while (spin < kMostSpins && (m_usesShark ? !m_sharkFound : spin < outcome.totalSpins))
        evaluateSpin(spin++, result, stop, outcome);
    if (spin == kMostSpins)
        log(LogLevel::Warning, "", "%s: a round without end, cut at %d spins", m_templateName.c_str(), kMostSpins);
    result.getBonusFeats().freespinRounds.push_back(
        {.win = outcome.pay, .spins = spin, .isEverySpinWon = outcome.isEverySpinWon});
    return outcome.pay;
}

// Nothing is left of the round before.
void SlotBonusFreespin::beginOutcome(const SlotResultSet& result)
{
    m_startingMultiplier = 1;
    m_sharkFound = false;
    m_previousStop = -1;
    m_nudgeSymbols.clear();
    m_config.getPaytableSet()->setWild(m_loadedWilds);
    m_parameters = result.getLastBonusParameters();
    takePickSpins(m_parameters);
    if (isNudgeRound())
        m_nudgeSymbols.assign(m_parameters.begin(), m_parameters.end() - 1);
}

// Bonuses nested in the spin add their stops behind it; all that belongs to the spin is on its own stop.
void SlotBonusFreespin::evaluateSpin(int spin, SlotResultSet& result, int& stop, RoundOutcome& outcome)
{
    result.addStop();
    configureResultStop(spin, result);
    if (outcome.isRestampPending && m_stampTriggers) {
        scene().setStampReels(result, outcome.stampReels);
        result.addStampTriggers(outcome.retriggerStop, outcome.stampReels);
        std::fill(outcome.stampReels.begin(), outcome.stampReels.end(), 0);
        outcome.isRestampPending = false;
    }
    const int own = stop = m_previousStop = result.getStopIndex();

    SlotBaseScene& slot = scene();
    slot.evaluatePreStop(result, own, m_config);
    slot.determineStops(result, m_config, own);
    result.addStopSymbols(
        own, slot.getStopSymbols(result, result.getStops(own), own, m_config, m_reelRows), m_reelRows, m_reelColumns);
    if (isNudgeRound() && !m_nudgeSymbols.empty() && m_nudgeSymbols.back() == Symbols::kWild)
        result.getPaytableSet(own)->setWild(m_nudgeSymbols);
    preprocessEvalSymbols(result, own, m_reelRows, m_reelColumns);

    slot.evaluatePostStop(result, own, m_config);
    if (m_config.basicSticky)
        slot.evaluateStickyWilds(result, own, m_config);
    if (slot.evaluateReplicator(result, own, m_config))
        slot.evaluateWildReplicator(result, own, m_config);
    if (m_config.basicSticky)
        slot.evaluateStickyWilds(result, own, m_config);
    slot.evaluateBonuses(result, stop, m_config);

    takeWins(result, own, outcome);
    const int64_t pay = slot.evaluatePaytable(result, own, m_config, m_startingMultiplier);
    outcome.pay += pay;
    outcome.isEverySpinWon &= pay > 0;
    result.sortWins(own);
    if (!m_endingPick || spin + 1 < outcome.totalSpins)
        return;
    const std::vector<int> sequence = m_endingPick->drawSequence(*m_random);
    result.setPickSequence(sequence, own);
    const int spins = sequence.empty() ? 0 : m_endingPick->at(sequence.front()).spinAward;
    log("FS: Pick added %d spins.", spins);
    outcome.totalSpins += spins;
}

// Further spins, a higher multiplier from this spin on, or the end.
void SlotBonusFreespin::takeWins(SlotResultSet& result, int stop, RoundOutcome& outcome)
{
    for (const windata& win : result.getWins(stop)) {
        if (win.kind == WinKind::ExtraSpins) {
            outcome.totalSpins += static_cast<int>(win.amount);
            log("Evaluating additional free spins: %d for a total of: %d", static_cast<int>(win.amount),
                outcome.totalSpins);
            if (!m_stampTriggers)
                continue;
            outcome.isRestampPending = true;
            outcome.stampReels = scene().evaluateStampSymbols(result, stop, m_config);
            outcome.retriggerStop = stop;
        } else if (win.kind == WinKind::Bonus) {
            const bonusevent* const event = result.getBonusEvent(stop, win.bonusEvent);
            if (event && event->templateName == "endspin") {
                log("shark found on stop: %d", stop);
                m_sharkFound = true;
                return;
            }
            if (event && event->templateName == "addMultiple")
                ++m_startingMultiplier;
        }
    }
}

// A spin plays with what the one before had, unless it is the first.
void SlotBonusFreespin::configureResultStop(int spin, SlotResultSet& result)
{
    configureStopTables(spin, result);
    const bool isFirst = spin == 0;
    result.setReelStrips(
        result.getStopIndex(), isFirst ? m_config.getStripSet(m_random) : result.getReelStripSet(m_previousStop));
}

void SlotBonusFreespin::configureStopTables(int spin, SlotResultSet& result)
{
    const int stop = result.getStopIndex();
    const bool isFirst = spin == 0;
    result.setPaytables(stop, isFirst ? m_config.getPaytableSet() : result.getPaytableSet(m_previousStop));
    result.setPaylines(stop, isFirst ? m_config.getPaylineSet() : result.getPaylineSet(m_previousStop));
    result.setSymbols(stop, isFirst ? m_config.getSymbolSet() : result.getSymbolSet(m_previousStop));
}

std::shared_ptr<ReelStripSet> SlotBonusFreespin::getBonusReelStrips() { return m_config.getStripSet(m_random); }

void SlotBonusFreespin::preprocessEvalSymbols(SlotResultSet& result, int stop, int rows, int columns)
{
    if (!m_config.nudgeSymbols.empty())
        m_nudgeSymbols = m_config.nudgeSymbols;
    evalNudges(m_nudgeSymbols, result, stop, rows, columns, m_stampTriggers ? 1 : 0);
}

void SlotBonusFreespin::preprocessNudgeEval(SlotResultSet& result, int stop, int rows, int columns)
{
    evalNudges({Symbols::kTrigger}, result, stop, rows, columns, 1);
}

// A stack that shows in part counts as if it were all in view. With an offset it comes to rest that much higher.
void SlotBonusFreespin::evalNudges(
    const SymbolNames& symbols, SlotResultSet& result, int stop, int rows, int columns, int offset)
{
    std::vector<int> stops = result.getEvalStops(stop);
    const int reels = std::min(columns, static_cast<int>(stops.size()));
    for (int reel = 0; reel < reels; ++reel) {
        const auto& strip = result.getReelStripSet(stop)->getStrip(reel);
        const SymbolNames window = result.getStopSymbols(stop, reel);
        const int entries = std::min(kNudgedEntries, static_cast<int>(window.size()) - 1);
        for (const SymbolName symbol : symbols)
            for (int entry = 1; strip && entry <= entries; ++entry)
                if (window[entry].text().starts_with(symbol.text()))
                    stops[reel] = getNudgeStop(*strip, symbol, stops[reel], rows) - offset;
    }
    result.addEvalSymbols(stop, scene().getStopSymbols(result, stops, stop, m_config, rows));
    result.setEvalStops(stop, std::move(stops));
}

// The lowest part of the run that shows, also below the window; "_d" ends a stack.
int SlotBonusFreespin::getNudgeStop(const ReelStrip& strip, SymbolName symbol, int stop, int rows) const
{
    int found = stop;
    bool isInRun = false;
    const int top = stop + rows - 1;
    for (int position = top; position > top - strip.size(); --position) {
        const SymbolName shown = strip.getSymbol(position);
        const bool matches = shown.base() == symbol;
        if (matches)
            found = position;
        if ((isInRun && !matches) || (!matches && position <= stop) || (matches && shown.text().ends_with('d')))
            break;
        isInRun |= matches;
    }
    return found;
}

int SlotBonusFreespin::getWild2XMultiplier(
    const SlotResultSet& result, const SlotConfigData&, int stop, int rows, int columns) const
{
    int multiplier = 1;
    const SymbolNames& window = result.getEvalSymbols(stop);
    for (int cell = 0; cell < rows * columns; ++cell) {
        const size_t entry = static_cast<size_t>(cell / rows * (rows + 2) + cell % rows + 1);
        if (entry < window.size() && window[entry] == Symbols::kDoublingWild)
            multiplier *= 2;
    }
    log("2Xs Found: %i", multiplier);
    return multiplier;
}
