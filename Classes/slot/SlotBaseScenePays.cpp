// What a stop pays: its triggers, its lines and the blackout.
#include "slot/SlotBaseScene.h"

#include <algorithm>

#include "engine/Log.h"
#include "rules/PaylineSet.h"
#include "rules/PaytableSet.h"
#include "rules/Window.h"

namespace {
struct TriggerCount {
    int total = 0;
    std::vector<int> byReel {};
    std::string templateName {};
};

// Marks the reels on which the trigger may still come, on the way.
TriggerCount countTrigger(SlotResultSet& result, int stop, const SlotConfigData& spec, const trigger_t& trigger)
{
    TriggerCount count {.templateName = trigger.bonusTemplate};
    for (int reel = 0; reel < spec.reelColumns; ++reel) {
        int found = result.countSymbols(trigger.symbol, reel, stop);
        for (size_t key = 0; key < trigger.keySymbols.size(); ++key) {
            const int keys = result.countSymbols(trigger.keySymbols[key], reel, stop);
            if (keys > 0 && key < trigger.keyTemplates.size())
                count.templateName = trigger.keyTemplates[key];
            found += keys;
        }
        count.total += spec.countAllTriggers ? found : found > 0;
        count.byReel.push_back(found);

        const int next = reel + 1;
        if (!trigger.triggerOnly && next < spec.reelColumns && count.total + 1 >= trigger.symbolCount
            && next < static_cast<int>(trigger.hyperSpinReels.size()) && trigger.hyperSpinReels[next] == 1)
            result.setHyperspin(next, stop);
    }
    return count;
}

int64_t triggerPay(const trigger_t& trigger, int count)
{
    const int length = static_cast<int>(trigger.paytable.size());
    if (count >= 1 && count <= length)
        return trigger.paytable[count - 1];
    log(LogLevel::Error, "", "Freespin retrigger paytable error: %d %d", length, count);
    return 0;
}
}

void SlotBaseScene::evaluateBonuses(SlotResultSet& result, int& stop, const SlotConfigData& spec)
{
    const int own = stop; // The bonuses move `stop` on.
    const auto& paytable = result.getPaytableSet(own);
    if (!paytable)
        return;
    for (const trigger_t& trigger : paytable->getTriggers()) {
        const TriggerCount count = countTrigger(result, own, spec, trigger);
        if (count.total < trigger.symbolCount)
            continue;
        const SlotBonus* const known = getBonusTemplate(count.templateName);
        const bool isUnderWay = known && known->isUnderWay(); // No bonus is triggered within itself.
        const std::string templateName = isUnderWay ? "null" : count.templateName;
        const int event = result.addBonus(templateName, own, trigger.symbol, count.total, trigger.triggerOnly, {});
        log("evaluateBonuses: triggerOnly: %d, symbol: %s, template: %s", trigger.triggerOnly, trigger.symbol.c_str(),
            templateName.c_str());
        m_bonusTriggered = true;

        windata win {.kind = WinKind::Bonus, .count = static_cast<uint8_t>(count.total), .bonusEvent = event};
        if (trigger.triggerOnly) {
            win.kind = static_cast<WinKind>(trigger.winType);
            win.amount = triggerPay(trigger, count.total); // Not scaled by the bet.
        } else if (SlotBonus* bonus = findBonus(templateName)) {
            if (own == 0)
                result.getBonusFeats().templates.push_back(templateName);
            win.amount = bonus->decide(result, m_playRNG, stop, trigger.symbol, count.total, count.byReel);
        }
        result.getWins(own).push_back(win);
        if (win.kind == WinKind::ExtraSpins)
            log("Added bonus free spin trigger");
        else
            result.addBonusPays(own, win.amount);
    }
}

SlotBonus* SlotBaseScene::findBonus(const std::string& templateName) const
{
    if (templateName == "null")
        return nullptr;
    SlotBonus* bonus = getBonusTemplate(templateName);
    if (!bonus)
        log(LogLevel::Error, "", "evaluateBonuses: unknown bonus template: %s", templateName.c_str());
    return bonus;
}

SlotBonus* SlotBaseScene::getBonusTemplate(const std::string& templateName) const
{
    const auto found = m_bonuses.find(templateName);
    return found != m_bonuses.end() ? found->second.get() : nullptr;
}

int64_t SlotBaseScene::evaluatePaytable(SlotResultSet& result, int stop, const SlotConfigData&, int lineMultiplier)
{
    std::vector<windata>& wins = result.getWins(stop);
    int64_t stopWin = result.getStopWin(stop);
    const SymbolNames& window = result.getEvalSymbols(stop);
    checkBlackout(result, stop);
    const auto& paylines = result.getPaylineSet(stop);
    const auto& paytable = result.getPaytableSet(stop);
    const int rows = result.getReelRows(stop);
    const int reels = result.getReelColumns(stop);
    const int betMultiple = getBetMultiple();
    for (int payline = 0; paylines && paytable && payline < paylines->paylineCount(); ++payline) {
        const SymbolNames line = getSymbolsForPayline(window, paylines->getPayline(payline), rows, reels);
        windata win = paytable->getPaytableWin(line, betMultiple);
        if (win.amount < 1)
            continue;
        win.payline = payline;
        win.amount *= lineMultiplier;
        result.setTotalWin(result.getTotalWin() + win.amount);
        wins.push_back(win);
        stopWin += win.amount;
    }
    result.setStopWin(stop, stopWin);
    return stopWin;
}

void SlotBaseScene::checkBlackout(SlotResultSet& result, int stop)
{
    const auto& wagers = m_config.FJSWagers;
    if (stop == 0 && m_config.FJS && !m_forcedJackpotHit && std::ranges::find(wagers, getWager()) != wagers.end()
        && symbolThatFills(result.getEvalSymbols(stop)) == Symbols::kWild)
        result.addJackpot();
}

SymbolName SlotBaseScene::symbolThatFills(const SymbolNames& window) const
{
    const int rows = m_config.reelRows;
    const int cells = m_config.reelColumns * rows;
    const SymbolName symbol = cells > 0 ? window[windowIndex(0, rows)] : SymbolName();
    for (int position = 1; position < cells; ++position) {
        if (window[windowIndex(position, rows)] != symbol)
            return {};
    }
    return symbol;
}

std::vector<int> SlotBaseScene::getTriggerPositions(
    const SlotResultSet& result, int stop, const SlotConfigData& spec) const
{
    std::vector<int> positions;
    const SymbolNames& window = result.getEvalSymbols(stop);
    for (int position = 0; position < spec.reelColumns * spec.reelRows; ++position) {
        if (window[windowIndex(position, spec.reelRows)] == Symbols::kTrigger)
            positions.push_back(position);
    }
    return positions;
}

SymbolName SlotBaseScene::getStopSymbol(const SymbolNames& window, int row, int reel, int rows, int reels)
{
    const bool isInside = row >= -1 && row <= rows && reel >= 0 && reel < reels;
    return isInside ? window[windowIndex(reel, row, rows)] : SymbolName();
}

void SlotBaseScene::setStopSymbol(SymbolName symbol, SymbolNames& window, int row, int reel, int rows, int reels)
{
    if (row >= -1 && row <= rows && reel >= 0 && reel < reels)
        window[windowIndex(reel, row, rows)] = symbol;
}

SymbolNames SlotBaseScene::getSymbolsForPayline(
    const SymbolNames& window, const std::vector<int>& payline, int rows, int reels)
{
    SymbolNames line;
    line.reserve(payline.size());
    for (const int row : payline) // Counted from 1.
        line.push_back(getStopSymbol(window, row - 1, static_cast<int>(line.size()), rows, reels));
    return line;
}
