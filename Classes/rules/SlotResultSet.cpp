/*
 * Stores the outcome of a play as numbered stops, which the setters fill and the getters read
 * back. Writing to a stop creates it and those before it; reading leaves the list as it is. Spins
 * are numbered by addStop, while stop 0 exists from the start. Each stop keeps what is shown apart
 * from what is evaluated, and the two begin as equal copies. Bonus events are walked with a cursor
 * kept in the stop itself, so even looking through them needs a set that can be changed.
 */
#include "rules/SlotResultSet.h"

#include <algorithm>
#include <cassert>

#include "engine/Log.h"

SlotResultSet::SlotResultSet(std::shared_ptr<ReelStripSet> strips, std::shared_ptr<PaylineSet> paylines,
    std::shared_ptr<PaytableSet> paytable, std::shared_ptr<SymbolSet> symbols)
{
    setPaylines(0, std::move(paylines));
    setPaytables(0, std::move(paytable));
    setSymbols(0, std::move(symbols));
    setReelStrips(0, std::move(strips));
}

// Grows the list up to the stop asked for. With two stops stored, writing to stop 4 makes five,
// and stops 2 and 3 keep their initial values.
StopResult& SlotResultSet::at(int stop)
{
    assert(stop >= 0);
    if (static_cast<size_t>(stop) >= m_stops.size())
        m_stops.resize(stop + 1);
    return m_stops[stop];
}

const StopResult& SlotResultSet::at(int stop) const
{
    static const StopResult unwritten;
    // A negative stop turns into a huge unsigned number and so fails the same test as one past the
    // end.
    return static_cast<size_t>(stop) < m_stops.size() ? m_stops[stop] : unwritten;
}

int SlotResultSet::addStop()
{
    // The first call gives 1, as 0 is the base spin. The stop may exist already, written ahead or
    // left from before a reset; only its wins are emptied, and the rest stays.
    StopResult& added = at(++m_stopIndex);
    added.wins.clear();
    added.win = 0;
    return m_stopIndex;
}

void SlotResultSet::setPaylines(int stop, std::shared_ptr<PaylineSet> paylines)
{
    // With null, at() isn't called either, so no stop is created and an earlier value is kept.
    if (paylines)
        at(stop).paylines = std::move(paylines);
}

void SlotResultSet::setPaytables(int stop, std::shared_ptr<PaytableSet> paytable)
{
    if (paytable)
        at(stop).paytable = std::move(paytable);
}

void SlotResultSet::setSymbols(int stop, std::shared_ptr<SymbolSet> symbols)
{
    if (symbols)
        at(stop).symbols = std::move(symbols);
}

void SlotResultSet::setReelStrips(int stop, std::shared_ptr<ReelStripSet> strips)
{
    if (strips)
        at(stop).strips = std::move(strips);
}

void SlotResultSet::addStops(int stop, std::vector<int> stops)
{
    // The copy must come first: after the move the argument no longer holds the stops.
    at(stop).evalStops = stops;
    at(stop).stops = std::move(stops);
}

void SlotResultSet::addStopSymbols(int stop, SymbolNames window, int rows, int columns)
{
    StopResult& shown = at(stop);
    shown.evalSymbols = window;
    shown.stopSymbols = std::move(window);
    shown.rows = rows;
    shown.columns = columns;
}

SymbolNames SlotResultSet::getStopSymbols(int stop, int reel) const
{
    const StopResult& shown = at(stop);
    // The visible rows and the symbols above and below. With 3 rows a reel takes 5 places, so reel
    // 2 is places 10 to 14 and the window must hold at least 15. A window that is too short gives
    // an empty list.
    const size_t height = shown.rows + 2;
    const size_t first = reel * height;
    if (reel < 0 || first + height > shown.stopSymbols.size())
        return {};
    return {shown.stopSymbols.begin() + first, shown.stopSymbols.begin() + first + height};
}

int SlotResultSet::countSymbols(SymbolName base, int reel, int stop) const
{
    const StopResult& shown = at(stop);
    // The 1 skips the symbol above the rows: with 3 rows, reel 1 begins at 5 and its visible cells
    // are 6 to 8. It counts in the evaluated window, so changes made by features are included.
    const size_t first = static_cast<size_t>(reel) * (shown.rows + 2) + 1;
    if (reel < 0 || first + shown.rows > shown.evalSymbols.size())
        return 0;
    const auto top = shown.evalSymbols.begin() + first;
    return static_cast<int>(
        std::count_if(top, top + shown.rows, [base](SymbolName name) { return name.base() == base; }));
}

void SlotResultSet::setHyperspin(int reel, int stop)
{
    // Grows to the highest reel marked; those between are 0, and getHyperspin gives 0 for reels
    // beyond. The reel must not be negative.
    auto& hyperspins = at(stop).hyperspins;
    if (static_cast<size_t>(reel) >= hyperspins.size())
        hyperspins.resize(reel + 1);
    hyperspins[reel] = 1;
}

int SlotResultSet::getHyperspin(int reel, int stop) const
{
    const auto& hyperspins = at(stop).hyperspins;
    return static_cast<size_t>(reel) < hyperspins.size() ? hyperspins[reel] : 0;
}

void SlotResultSet::addWins(int stop, const std::vector<windata>& wins, int64_t stopWin)
{
    at(stop).wins = wins; // May be the stop's own list.
    at(stop).win = stopWin;
}

void SlotResultSet::sortWins(int stop) { std::ranges::sort(at(stop).wins, winCompare); }

int SlotResultSet::addBonus(const std::string& templateName, int stop, SymbolName symbol, int count, int triggerOnly,
    const std::vector<std::string>& parameters)
{
    auto& events = at(stop).events;
    // Taken before the event is added, so it is the event's own place, by which getBonusEvent
    // finds it.
    const int index = static_cast<int>(events.size());
    log("addBonus(%d): %s %s %d %d num: %d", stop, templateName.c_str(), symbol.c_str(), count, triggerOnly, index);
    events.push_back({templateName, symbol, count, triggerOnly, index, parameters});
    m_lastBonusTemplate = events.back().templateName; // The arguments may have been an older event's.
    m_lastBonusParameters = events.back().parameters;
    return index;
}

int64_t SlotResultSet::getCertainPrizes() const
{
    int64_t prizes = 0;
    for (const StopResult& stop : m_stops)
        for (const windata& win : stop.wins)
            if (win.kind == WinKind::Trivia)
                prizes += win.amount;
    return prizes;
}

const bonusevent* SlotResultSet::getFirstBonusEvent(int stop)
{
    // One before the first, as getNextBonusEvent moves the cursor before it reads.
    at(stop).eventCursor = -1;
    return getNextBonusEvent(stop);
}

// The cursor moves even when nothing is found. With two events the third call gives null and
// leaves it at 2, so an event added at place 2 after that is met only by a new walk or by its
// index.
const bonusevent* SlotResultSet::getNextBonusEvent(int stop) { return getBonusEvent(stop, ++at(stop).eventCursor); }

std::string SlotResultSet::getFirstBonusEventTemplate(int stop)
{
    const bonusevent* event = getFirstBonusEvent(stop);
    return event ? event->templateName : "";
}

std::string SlotResultSet::getNextBonusEventTemplate(int stop)
{
    const bonusevent* event = getNextBonusEvent(stop);
    return event ? event->templateName : "";
}

const bonusevent* SlotResultSet::getBonusEvent(int stop, int index) const
{
    const auto& events = at(stop).events;
    return static_cast<size_t>(index) < events.size() ? &events[index] : nullptr;
}

void SlotResultSet::clearMysteryReels()
{
    // Goes through all stored stops, also those above m_stopIndex after a reset.
    for (StopResult& stop : m_stops)
        stop.mysteryReels.clear();
}

void SlotResultSet::addTrivia(int stop, const TriviaQuestion_t& question)
{
    log("addTrivia: %d: %s", stop, question.question.c_str());
    at(stop).trivia = question;
}

TriviaQuestion_t SlotResultSet::getTrivia(int stop) const
{
    log("getTrivia: %d", stop);
    // A question that hasn't arrived reads as an empty one; hasTrivia tells the difference.
    return at(stop).trivia.value_or(TriviaQuestion_t {});
}
