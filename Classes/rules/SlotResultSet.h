#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "rules/StopResult.h"

// The whole outcome of one play, known before any reel stops. Stop 0 is the base spin; every bonus spin follows as the
// next stop. Reading a stop that was never written gives empty values. References stay valid while stops are added.
//
// A window holds, reel by reel from the left, one symbol above the visible rows, the rows from the top, and one below.
// Positions count the visible cells only: reel x rows + row.
class SlotResultSet : public std::enable_shared_from_this<SlotResultSet> {
public:
    SlotResultSet(std::shared_ptr<ReelStripSet> strips, std::shared_ptr<PaylineSet> paylines,
        std::shared_ptr<PaytableSet> paytable, std::shared_ptr<SymbolSet> symbols);

    int addStop(); // Its number.
    int getStopIndex() const { return m_stopIndex; } // The last one added.
    void reset() { m_stopIndex = 0; }

    // What a stop is played with; null is ignored. Stop -1 reads the last one added.
    void setPaylines(int stop, std::shared_ptr<PaylineSet> paylines);
    void setPaytables(int stop, std::shared_ptr<PaytableSet> paytable);
    void setSymbols(int stop, std::shared_ptr<SymbolSet> symbols);
    void setReelStrips(int stop, std::shared_ptr<ReelStripSet> strips);
    const std::shared_ptr<PaylineSet>& getPaylineSet(int stop) const { return stopOrNewest(stop).paylines; }
    const std::shared_ptr<PaytableSet>& getPaytableSet(int stop) const { return stopOrNewest(stop).paytable; }
    const std::shared_ptr<SymbolSet>& getSymbolSet(int stop) const { return stopOrNewest(stop).symbols; }
    const std::shared_ptr<ReelStripSet>& getReelStripSet(int stop) const { return stopOrNewest(stop).strips; }

    // Where the reels stop, and the stops after nudges, on which the pays are evaluated.
    void addStops(int stop, std::vector<int> stops); // Both.
    void setEvalStops(int stop, std::vector<int> stops) { at(stop).evalStops = std::move(stops); }
    const std::vector<int>& getStops(int stop) const { return at(stop).stops; }
    const std::vector<int>& getEvalStops(int stop) const { return at(stop).evalStops; }

    // The window that the reels show, and the one after features, on which the pays are evaluated.
    void addStopSymbols(int stop, SymbolNames window, int rows, int columns); // Both.
    void addEvalSymbols(int stop, SymbolNames window) { at(stop).evalSymbols = std::move(window); }
    void stopsToEval(int stop) { at(stop).stopSymbols = at(stop).evalSymbols; }
    const SymbolNames& getAllStopSymbols(int stop) const { return at(stop).stopSymbols; }
    const SymbolNames& getEvalSymbols(int stop) const { return at(stop).evalSymbols; }
    SymbolNames getStopSymbols(int stop, int reel) const;
    int getReelRows(int stop) const { return at(stop).rows; }
    int getReelColumns(int stop) const { return at(stop).columns; }
    int countSymbols(SymbolName base, int reel, int stop) const; // Visible cells of one reel, by their base names.
    void setHyperspin(int reel, int stop); // The reel spins longer, as a trigger may still come.
    int getHyperspin(int reel, int stop) const;

    // Wins. Only what is in the total win is paid to the player at the end.
    void addWins(int stop, const std::vector<windata>& wins, int64_t stopWin); // In place of the earlier ones.
    std::vector<windata>& getWins(int stop) { return at(stop).wins; } // The stop's own list.
    void sortWins(int stop); // The largest first.
    void addBonusPays(int stop, int64_t amount) { at(stop).win += amount; }
    void setStopWin(int stop, int64_t amount) { at(stop).win = amount; }
    int64_t getStopWin(int stop) const { return at(stop).win; }
    void setTotalWin(int64_t amount) { m_totalWin = amount; }
    int64_t getTotalWin() const { return m_totalWin; }
    void addJackpot() { ++m_jackpots; } // Its amount is known only where it is paid.
    int getJackpots() const { return m_jackpots; }
    int64_t getCertainPrizes() const; // Of questions, whatever the player answers. Not in the total win.
    BonusFeats& getBonusFeats() { return m_bonusFeats; }

    // Bonus events. Each stop has a cursor: a bonus within a bonus doesn't disturb the outer walk. Null or empty past
    // the end.
    int addBonus(const std::string& templateName, int stop, SymbolName symbol, int count, int triggerOnly,
        const std::vector<std::string>& parameters); // Its place among the stop's events.
    const bonusevent* getFirstBonusEvent(int stop);
    const bonusevent* getNextBonusEvent(int stop);
    std::string getFirstBonusEventTemplate(int stop);
    std::string getNextBonusEventTemplate(int stop);
    const bonusevent* getBonusEvent(int stop, int index) const;
    const std::string& getLastBonusTemplate() const { return m_lastBonusTemplate; } // The newest event's, of any stop.
    const std::vector<std::string>& getLastBonusParameters() const { return m_lastBonusParameters; }

    // What features did. Values are positions, except those that a replicator begins with and those that are stuck:
    // these are window indexes. Stamp triggers are a flag for each reel.
    void addMysterySymbol(int stop, SymbolName symbol) { at(stop).mysterySymbol = symbol; }
    SymbolName getMysterySymbol(int stop) const { return at(stop).mysterySymbol; }
    void addMysteryValues(int stop, std::vector<int> values) { at(stop).mysteryValues = std::move(values); }
    const std::vector<int>& getMysteryValues(int stop) const { return at(stop).mysteryValues; }
    void addReplicatorValues(int stop, std::vector<int> values) { at(stop).replicatorValues = std::move(values); }
    const std::vector<int>& getReplicatorValues(int stop) const { return at(stop).replicatorValues; }
    void addBurstingValues(int stop, std::vector<int> values) { at(stop).burstingValues = std::move(values); }
    const std::vector<int>& getBurstingValues(int stop) const { return at(stop).burstingValues; }
    void addStampTriggers(int stop, std::vector<int> reels) { at(stop).stampTriggers = std::move(reels); }
    const std::vector<int>& getStampTriggers(int stop) const { return at(stop).stampTriggers; }
    void addStickyValues(int stop, std::vector<int> values) { at(stop).stickyValues = std::move(values); }
    const std::vector<int>& getStickyValues(int stop) const { return at(stop).stickyValues; }
    void addStuckValues(int stop, std::vector<int> indexes) { at(stop).stuckValues = std::move(indexes); }
    const std::vector<int>& getStuckValues(int stop) const { return at(stop).stuckValues; }
    void addWild2xValues(int stop, SymbolNames symbols) { at(stop).wild2xValues = std::move(symbols); }
    const SymbolNames& getWild2xValues(int stop) const { return at(stop).wild2xValues; }
    void setPickSequence(std::vector<int> picks, int stop) { at(stop).pickSequence = std::move(picks); }
    const std::vector<int>& getPickSequence(int stop) const { return at(stop).pickSequence; }
    void setSuperSymbol(int stop, std::string symbol)
    {
        at(stop).superSymbol = std::move(symbol);
    } // Its strips end in it.
    const std::string& getSuperSymbol(int stop) const { return at(stop).superSymbol; }
    void setMysteryReels(int stop, MysteryReels reels) { at(stop).mysteryReels = std::move(reels); }
    const MysteryReels& getMysteryReels(int stop) const { return at(stop).mysteryReels; }
    void clearMysteryReels();
    void addTrivia(int stop, const TriviaQuestion_t& question);
    bool hasTrivia(int stop) const { return at(stop).trivia.has_value(); } // It has arrived.
    TriviaQuestion_t getTrivia(int stop) const;

private:
    StopResult& at(int stop);
    const StopResult& at(int stop) const;
    const StopResult& stopOrNewest(int stop) const { return at(stop == -1 ? m_stopIndex : stop); }

    std::deque<StopResult> m_stops; // Keeps its elements in place while it grows.
    int m_stopIndex = 0;
    int64_t m_totalWin = 0;
    int m_jackpots = 0;
    BonusFeats m_bonusFeats;
    std::string m_lastBonusTemplate;
    std::vector<std::string> m_lastBonusParameters;
};
