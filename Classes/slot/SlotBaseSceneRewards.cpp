// What a play brings beside the coins of its lines and bonuses. The rules only state it.
#include "slot/SlotBaseScene.h"

#include "bank/ZIDManager.h"
#include "hud/HUDManager.h"
#include "player/ProgressiveManager.h"
#include "rules/PaylineSet.h"

namespace {
constexpr int kFiveOfAKind = 5;

std::vector<std::string> texts(const SymbolNames& names)
{
    std::vector<std::string> texts;
    for (const SymbolName name : names)
        texts.push_back(name.text());
    return texts;
}

// What five of a kind are: "W" when all are wild, empty when a group of different symbols paid.
SymbolName symbolOfLine(const SymbolNames& line)
{
    SymbolName symbol;
    int wilds = 0;
    for (const SymbolName name : line) {
        const SymbolName base = name.base();
        if (base.startsWith('W')) {
            if (++wilds == kFiveOfAKind)
                symbol = Symbols::kWild;
        } else if (symbol.isEmpty()) {
            symbol = base;
        } else if (base != symbol) {
            return {};
        }
    }
    return symbol;
}
}

void SlotBaseScene::rewardPlay(SlotResultSet& result)
{
    m_progressiveWinAmount = 0;
    for (int i = 0; i < result.getJackpots(); ++i)
        m_progressiveWinAmount += ProgressiveManager::getInstance()->winProgressive(m_slotName);

    const SymbolNames& window = result.getEvalSymbols(0);
    const int rows = result.getReelRows(0);
    const int reels = result.getReelColumns(0);
    if (m_bank.playZodevUviraBonus)
        m_bankHitIndex = ZIDManager::getInstance()->checkForWinner(m_slotName, getWager(), window, rows, reels);

    HUDManager& hud = *HUDManager::getInstance();
    if (!symbolThatFills(window).isEmpty())
        hud.checkAchievementBLACKOUT(m_slotName, getBetMultiple());
    for (const windata& win : result.getWins(0)) {
        if (win.kind != WinKind::Line || win.count != kFiveOfAKind)
            continue;
        const SymbolNames line
            = getSymbolsForPayline(window, result.getPaylineSet(0)->getPayline(win.payline), rows, reels);
        hud.checkAchievement5OAK(m_slotName, symbolOfLine(line).text(), getBetMultiple(), texts(line));
    }
    rewardBonuses(result.getBonusFeats());
    const int64_t multiple = result.getTotalWin() / getWager();
    if (multiple > 1 && !skipToPlayable(result, 0, result.getFirstBonusEvent(0)))
        hud.checkAchievementWINX(m_slotName, static_cast<int>(multiple), getBetMultiple());
}

void SlotBaseScene::rewardBonuses(const BonusFeats& feats)
{
    HUDManager& hud = *HUDManager::getInstance();
    const int bet = getBetMultiple();
    for (const std::string& name : feats.templates)
        hud.checkAchievementBONUSTEMPLATE(m_slotName, name, bet);
    for (const std::string& prize : feats.pickedPrizes)
        hud.checkAchievementFSPICK(m_slotName, prize, bet);
    for (const int64_t win : feats.pickWins)
        hud.checkAchievementFSPICKX(m_slotName, static_cast<int>(win / getWager()), bet);
    for (const FreespinRound& round : feats.freespinRounds)
        rewardFreespins(round);
}

void SlotBaseScene::rewardFreespins(const FreespinRound& round)
{
    HUDManager& hud = *HUDManager::getInstance();
    const int bet = getBetMultiple();
    hud.checkAchievementFSTWIN(m_slotName, round.win, bet);
    hud.checkAchievementFSTWINX(m_slotName, static_cast<int>(round.win / getWager()), bet);
    hud.checkAchievementFSSPINS(m_slotName, round.spins, bet);
    if (round.isEverySpinWon)
        hud.checkAchievementFSWINALLSPINS(m_slotName, bet);
}
