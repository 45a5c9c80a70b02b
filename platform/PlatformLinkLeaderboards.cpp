#include "platform/PlatformLink.h"

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/CloudCalls.h"
#include "player/DataManager.h"

namespace {
constexpr const char* kSlot = "SlotName";
constexpr const char* kPoker = "GameName"; // In its place on the poker boards.

// Reads one board; `fill` adds what its rows hold besides the player.
template <class Row>
void loadBoard(const std::string& function, const std::string& board,
    void (DataManager::*update)(const std::vector<Row>&), void (*fill)(Row&, const CloudRow&))
{
    startThread(function, [=] {
        const auto reply = askFunction(function, jsonObject({{"tablePrefix", PlatformLink::getTablePrefix()}}),
            {.line = 20016, .displayMessage = "Unable to load " + board + "Leaderboard data."}, 20017,
            "Unable to parse " + board + "Leaderboard data.");
        const auto items = reply ? readRows(reply->View()) : std::nullopt;
        if (!items)
            return;
        std::vector<Row> rows;
        for (const CloudRow& item : *items) {
            Row& row = rows.emplace_back();
            row.LeaderPlace = static_cast<int>(wholeNumber(valueAt(item, "LeaderPlace").number));
            row.UUID = valueAt(item, "UUID").text;
            row.Name = valueAt(item, "Name").text;
            row.FacebookID = valueAt(item, "FacebookID").text;
            fill(row, item);
        }
        post([=] { (DataManager::getInstance()->*update)(rows); });
    });
}

int smallNumber(const CloudRow& item, const char* attribute)
{
    return static_cast<int>(wholeNumber(valueAt(item, attribute).number));
}

std::string gameName(const CloudRow& item) { return valueAt(item, item.contains(kPoker) ? kPoker : kSlot).text; }

void fillWin(LBWin& row, const CloudRow& item)
{
    row.WinAmount = wholeNumber(valueAt(item, "WinAmount").number);
    row.SlotName = gameName(item);
}

void fillWinX(LBWinX& row, const CloudRow& item)
{
    row.WinMultiple = smallNumber(item, "WinMultiple");
    row.SlotName = gameName(item);
}

// A result on its way to its board, and how the answer and its failures read.
struct Submission {
    std::string function {};
    std::string minimum {}; // The reply's member with the board's lowest value.
    std::string unreadableMessage {};
    std::string failureMessage {};
    std::string resultsName {}; // Of the function, in the log.
};

template <class Value>
void submit(const Submission& submission, JsonValue payload, const std::string& uuid, const std::string& name,
    const std::string& fbid, void (DataManager::*setMinimum)(Value))
{
    payload.WithString("UUID", forCloud(uuid));
    payload.WithString("tablePrefix", forCloud(PlatformLink::getTablePrefix()));
    payload.WithString("Name", forCloud(name));
    payload.WithString("FacebookID", forCloud(fbid.empty() ? "none" : fbid));
    startThread(submission.function, [=] {
        const auto reply = askFunction(submission.function, payload,
            {.line = 20018, .displayMessage = submission.failureMessage, .tellsFunctionError = false}, 20019,
            submission.unreadableMessage);
        if (!reply)
            return;
        const Aws::String member = forCloud(submission.minimum);
        const char* results = submission.resultsName.c_str();
        if (!reply->View().IsObject() || !reply->View().ValueExists(member))
            return log(LogLevel::Error, "PlatformLink", "Expected %s in %s results", member.c_str(), results);
        const int64_t minimum = reply->View().GetInt64(member);
        if (!minimum)
            return log(LogLevel::Error, "PlatformLink", "%s in %s results not returned", member.c_str(), results);
        post([=] { (DataManager::getInstance()->*setMinimum)(static_cast<Value>(minimum)); });
    });
}
}

void PlatformLink::loadLeaderboard(int)
{
    loadBoard<LBLevel>("scanLBLevel", "", &DataManager::updateLevelLeaderboard,
        [](LBLevel& row, const CloudRow& item) { row.Level = smallNumber(item, "Level"); });
}

void PlatformLink::loadTrophyLeaderboard(int)
{
    loadBoard<LBTrophy>(
        "scanLBTrophy", "Trophy ", &DataManager::updateTrophyLeaderboard, [](LBTrophy& row, const CloudRow& item) {
            row.TrophySize = smallNumber(item, "TrophySize");
            row.SlotName = valueAt(item, kSlot).text;
        });
}

void PlatformLink::loadWinLeaderboard(int)
{
    loadBoard<LBWin>("scanLBWin", "Win ", &DataManager::updateWinLeaderboard, &fillWin);
}

void PlatformLink::loadWinXLeaderboard(int)
{
    loadBoard<LBWinX>("scanLBWinX", "WinX ", &DataManager::updateWinXLeaderboard, &fillWinX);
}

void PlatformLink::loadPWinLeaderboard(int)
{
    loadBoard<LBWin>("scanLBPWin", "Poker Win ", &DataManager::updatePWinLeaderboard, &fillWin);
}

void PlatformLink::loadPWinXLeaderboard(int)
{
    loadBoard<LBWinX>("scanLBPWinX", "Poker WinX ", &DataManager::updatePWinXLeaderboard, &fillWinX);
}

void PlatformLink::loadTriviaLeaderboard(int)
{
    loadBoard<LBTrivia>("scanLBTrivia", "Trivia ", &DataManager::updateTriviaLeaderboard,
        [](LBTrivia& row, const CloudRow& item) { row.TriviaFirstCount = smallNumber(item, "TriviaFirstCount"); });
}

void PlatformLink::checkWinLB(
    const std::string& uuid, const std::string& slot, int64_t win, const std::string& name, const std::string& fbid)
{
    submit({"checkUserWin", "MinimumWin", "Unable to parse Check Win Leaderboard data.",
               "Unable to check Win Amount for Leaderboard.", "checkUserWin"},
        jsonObject({{kSlot, slot}, {"WinAmount", std::to_string(win)}}), uuid, name, fbid,
        &DataManager::setWinLeaderboardMinimum);
}

void PlatformLink::checkWinXLB(const std::string& uuid, const std::string& slot, int64_t hundredths,
    const std::string& name, const std::string& fbid)
{
    submit({"CheckUserWinX", "MinimumWinX", "Unable to parse Check Win Leaderboard data.",
               "Unable to check Win Amount Multiple for Leaderboard.", "checkUserWin"},
        jsonObject({{kSlot, slot}, {"WinMultiple", std::to_string(hundredths)}}), uuid, name, fbid,
        &DataManager::setWinXLeaderboardMinimum);
}

void PlatformLink::checkPWinLB(
    const std::string& uuid, const std::string& game, int64_t win, const std::string& name, const std::string& fbid)
{
    submit({"checkUserPWin", "MinimumWin", "Unable to parse Check Poker Win Leaderboard data.",
               "Unable to check Poker Win Amount for Leaderboard.", "checkUserPWin"},
        jsonObject({{kPoker, game}, {"WinAmount", std::to_string(win)}}), uuid, name, fbid,
        &DataManager::setPWinLeaderboardMinimum);
}

void PlatformLink::checkPWinXLB(const std::string& uuid, const std::string& game, int64_t hundredths,
    const std::string& name, const std::string& fbid)
{
    submit({"checkUserPWinX", "MinimumWinX", "Unable to parse Check Poker Win Leaderboard data.",
               "Unable to check Poker Win Amount Multiple for Leaderboard.", "checkUserPWin"},
        jsonObject({{kPoker, game}, {"WinMultiple", std::to_string(hundredths)}}), uuid, name, fbid,
        &DataManager::setPWinXLeaderboardMinimum);
}

void PlatformLink::checkTriviaLB(
    const std::string& uuid, int64_t firstGuessCount, const std::string& name, const std::string& fbid)
{
    submit({"checkUserTrivia", "minimumTrivia", "Unable to parse Check Win Leaderboard data.",
               "Unable to check Trivia Count for Leaderboard.", "checkUserTrivia"},
        jsonObject({{"TriviaFirstCount", std::to_string(firstGuessCount)}}), uuid, name, fbid,
        &DataManager::setTriviaLeaderboardMinimum);
}

void PlatformLink::checkTrophyLB(
    const std::string& uuid, const std::string& slot, const std::string& name, const std::string& fbid)
{
    const JsonValue payload = jsonObject({{"UUID", uuid}, {"tablePrefix", getTablePrefix()}, {"Name", name},
        {"FacebookID", fbid.empty() ? "none" : fbid}, {kSlot, slot}});
    sendToFunction(
        "checkUserTrophy", payload, {.line = 20020, .displayMessage = "Unable to check Trophy for Leaderboard."});
}
