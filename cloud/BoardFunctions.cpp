/*
 * Keeps leaderboards as rows of the Boards table, one for a board and player, and registers the
 * cloud functions that feed and read them. A check function submits the caller's value, ranks and
 * trims the board, and answers the value in the last place; a scan function ranks and trims too,
 * but answers the places. The trophy board has no check function, so its scan first derives
 * entries from the UAchievements rows. The level board is worked out from the player tables at
 * each call and stores nothing. No state is held here between calls.
 */
#include <algorithm>
#include <tuple>

#include "cloud/CloudFunctions.h"
#include "cloud/TrophyEntries.h"

namespace {
// Lowering this deletes stored rows, as best() removes whatever ranks behind the last place.
constexpr size_t kPlaces = 50;
constexpr size_t kAchievements = 9; // Make one trophy.

// A board and how its rows and answers are called.
struct Board {
    const char* scan;
    const char* check; // The function that submits a value; null for none.
    const char* value;
    const char* game; // Null for a board without games.
    const char* minimum;
};
constexpr Board kTrophyBoard {"scanLBTrophy", nullptr, "TrophySize", "SlotName", nullptr};
constexpr Board kBoards[] = {
    {"scanLBWin", "checkUserWin", "WinAmount", "SlotName", "MinimumWin"},
    {"scanLBWinX", "CheckUserWinX", "WinMultiple", "SlotName", "MinimumWinX"},
    {"scanLBPWin", "checkUserPWin", "WinAmount", "GameName", "MinimumWin"},
    {"scanLBPWinX", "checkUserPWinX", "WinMultiple", "GameName", "MinimumWinX"},
    {"scanLBTrivia", "checkUserTrivia", "TriviaFirstCount", nullptr, "minimumTrivia"},
};

std::vector<Item> entriesOf(const FunctionCall& call, const Board& board)
{
    return call.tables().query(call.table("Boards"), "Board = :b", {}, {{":b", textValue(board.scan)}});
}

// One entry a player: the best value with its game. A lower one changes only how the player is called.
void submit(const FunctionCall& call, const Board& board, const std::string& uuid, const std::string& name,
    const std::string& socialID, const std::string& game, int64_t value)
{
    // FunctionCall::number() gives 0 for a missing value, so a check call without one just reads
    // the board.
    if (value < 1)
        return;
    const std::string table = call.table("Boards");
    const Item key {{"Board", textValue(board.scan)}, {"UUID", textValue(uuid)}};
    Item entry = call.tables().get(table, key);
    // An equal value keeps the old game and entry number, so repeating a best result does not move
    // the player behind others.
    if (numberIn(entry, "Value") < value) {
        // Numbers entries by arrival: with 3 and 7 on the board the new one gets 8. Among equal
        // values the lower number ranks first.
        int64_t last = 0;
        for (const Item& other : entriesOf(call, board))
            last = std::max(last, numberIn(other, "Entry"));
        // Starting again from the key drops the old value, game and number together. The name and
        // ID are set below in both cases.
        entry = key;
        entry["Value"] = numberValue(value);
        entry["Game"] = textValue(game);
        entry["Entry"] = numberValue(last + 1);
    }
    entry["Name"] = textValue(name);
    entry["FacebookID"] = textValue(socialID);
    call.tables().put(table, entry);
}

std::vector<Item> best(const FunctionCall& call, const Board& board)
{
    auto entries = entriesOf(call, board);
    std::sort(entries.begin(), entries.end(), [](const Item& left, const Item& right) {
        // Negating the value sorts it downwards while the entry number sorts upwards: 500 with
        // entry 4, 900 with entry 6 and 500 with entry 2 come out as 900, 500 (2), 500 (4).
        return std::tuple(-numberIn(left, "Value"), numberIn(left, "Entry"))
            < std::tuple(-numberIn(right, "Value"), numberIn(right, "Entry"));
    });
    // Removes the row from the table as well as from the list, so functions that only read a board
    // write to it too.
    for (; entries.size() > kPlaces; entries.pop_back()) // Only a better value would bring it back.
        call.tables().remove(
            call.table("Boards"), {{"Board", entries.back().at("Board")}, {"UUID", entries.back().at("UUID")}});
    return entries;
}

rapidjson::Document scan(const FunctionCall& call, const Board& board)
{
    std::vector<Item> rows;
    for (const Item& entry : best(call, board)) {
        // The size is taken before the row is added, so the first row gets place 1.
        Item row {{"LeaderPlace", numberValue(static_cast<int64_t>(rows.size()) + 1)}, {"UUID", entry.at("UUID")},
            {"Name", entry.at("Name")}, {"FacebookID", entry.at("FacebookID")}, {board.value, entry.at("Value")}};
        if (board.game)
            row[board.game] = entry.at("Game");
        rows.push_back(std::move(row));
    }
    return itemsReply(rows);
}

// Answers the value that a player has to beat to get on the board.
rapidjson::Document check(const FunctionCall& call, const Board& board)
{
    // Submitting comes first so that the answer counts the caller's value: on a full board ending
    // in 100, a new player's 120 pushes the 100 out, and the answer is the lowest value that
    // remains.
    submit(call, board, call.player(), call.text("Name"), call.text("FacebookID"),
        board.game ? call.text(board.game) : "", call.number(board.value));
    const auto entries = best(call, board);
    auto reply = emptyReply();
    // StringRef keeps the pointer without copying the text, so the name must outlive the reply;
    // the literals in kBoards do.
    reply.AddMember(rapidjson::StringRef(board.minimum), entries.empty() ? 0 : numberIn(entries.back(), "Value"),
        reply.GetAllocator());
    return reply;
}

rapidjson::Document scanLevels(const FunctionCall& call)
{
    auto players = call.tables().rows(call.table("UCounters"));
    std::sort(players.begin(), players.end(), [](const Item& left, const Item& right) {
        // Higher level first, then higher XP; the UUID settles the rest, so that equal players
        // keep the same order from call to call.
        return std::tuple(-numberIn(left, "Level"), -numberIn(left, "XP"), textIn(left, "UUID"))
            < std::tuple(-numberIn(right, "Level"), -numberIn(right, "XP"), textIn(right, "UUID"));
    });
    // The minimum matters: a plain resize to kPlaces would fill a short list with empty items, and
    // at("UUID") below would throw.
    players.resize(std::min(players.size(), kPlaces));
    std::vector<Item> rows;
    for (const Item& player : players) {
        const Item profile = call.tables().get(call.table("UProfile"), {{"UUID", player.at("UUID")}});
        const std::string socialID = textIn(profile, "FacebookID");
        rows.push_back({{"LeaderPlace", numberValue(static_cast<int64_t>(rows.size()) + 1)},
            {"UUID", player.at("UUID")}, {"Name", textValue(textIn(profile, "Name"))},
            {"FacebookID", textValue(socialID.empty() ? "none" : socialID)},
            {"Level", numberValue(numberIn(player, "Level"))}});
    }
    return itemsReply(rows);
}
}

// Groups the achievement rows by player and slot and submits each complete group as a trophy.
// Running it again is harmless: an unchanged sum does not beat the stored value, so only the name
// and ID are written anew. A player with several complete slots keeps one entry, the one with the
// largest sum.
void enterTrophies(const FunctionCall& call)
{
    struct Progress {
        size_t count = 0;
        int64_t sum = 0;
    };
    std::map<std::pair<std::string, std::string>, Progress> slots; // By player and slot.
    for (const Item& achievement : call.tables().rows(call.table("UAchievements"))) {
        std::string slot = textIn(achievement, "SlotPIndex");
        // An index of "Gems3" belongs to slot "Gems", and so do the other eight of its digits.
        slot.pop_back(); // The achievement's digit.
        Progress& progress = slots[{textIn(achievement, "UUID"), slot}];
        ++progress.count;
        progress.sum += numberIn(achievement, "betMultiple");
    }
    for (const auto& [player, progress] : slots) {
        if (progress.count != kAchievements)
            continue;
        const Item profile = call.tables().get(call.table("UProfile"), {{"UUID", textValue(player.first)}});
        const std::string socialID = textIn(profile, "FacebookID");
        submit(call, kTrophyBoard, player.first, textIn(profile, "Name"), socialID.empty() ? "none" : socialID,
            player.second, progress.sum);
    }
}

void addBoardFunctions(std::map<std::string, CloudFunction>& functions)
{
    // The lambdas hold references to the boards, which works because kBoards lives as long as the
    // program. The trophy board stays out of the array since its null check name can't become a
    // map key.
    for (const Board& board : kBoards) {
        functions[board.scan] = [&board](const FunctionCall& call) { return scan(call, board); };
        functions[board.check] = [&board](const FunctionCall& call) { return check(call, board); };
    }
    functions["scanLBLevel"] = scanLevels;
    functions["scanLBTrophy"] = [](const FunctionCall& call) {
        enterTrophies(call);
        return scan(call, kTrophyBoard);
    };
}
