#include "platform/PlatformLink.h"

#include "base/MapValue.h"
#include "engine/Log.h"
#include "engine/Workers.h"
#include "platform/TableCalls.h"
#include "rules/SlotResultSet.h"
#include "trivia/SlotBonusTriviaTsm.h"
#include "trivia/TriviaManager.h"

namespace {
// Whoever waits may be gone when the answer comes: only the engine thread looks.
void readQuestion(int index, const std::string& table, std::function<void(const TriviaQuestion_t&)> onRead)
{
    startThread("requestTrivia", [=] {
        const TriviaQuestion_t question = PlatformLink::requestTriviaSync(index, table);
        post([=] { onRead(question); });
    });
}
}

void PlatformLink::requestTrivia(std::weak_ptr<SlotResultSet> results, int stop, int index, const std::string& table)
{
    readQuestion(index, table, [=](const TriviaQuestion_t& question) {
        if (const auto waiting = results.lock())
            TriviaManager::getInstance()->receivedTrivia(*waiting, stop, question);
    });
}

void PlatformLink::requestTriviaTsm(std::weak_ptr<SlotBonusTriviaTsm> bonus, int index, const std::string& table)
{
    readQuestion(index, table, [=](const TriviaQuestion_t& question) {
        if (const auto waiting = bonus.lock())
            waiting->receivedTrivia(question);
    });
}

void PlatformLink::requestTriviaData(int index, int request, const std::string& table)
{
    readQuestion(index, table,
        [=](const TriviaQuestion_t& question) { TriviaManager::getInstance()->receivedTriviaData(request, question); });
}

TriviaQuestion_t PlatformLink::requestTriviaSync(int index, const std::string& table)
{
    const auto row = readTableRow(table, {"QuestionID", cloudNumber(index)},
        {.headline = "0-0-0-0 Failed to load trivia index: " + std::to_string(index)
                + " from table: " + getTablePrefix() + table,
            .errorName = "DynamoDB error"});
    if (!row)
        return {.questionIndex = index};
    log(LogLevel::Debug, "PlatformLink", "Loaded Trivia Data for Index: %d", index);
    for (const auto& [name, value] : *row)
        log(LogLevel::Debug, "PlatformLink", "    %s = %s", name.c_str(), value.text.c_str());
    return {.question = valueAt(*row, "question").text,
        .answer_a = valueAt(*row, "answer_a").text,
        .answer_b = valueAt(*row, "answer_b").text,
        .answer_c = valueAt(*row, "answer_c").text,
        .answer_d = valueAt(*row, "answer_d").text,
        .followup = valueAt(*row, "followup").text,
        .category = valueAt(*row, "category").text,
        .questionIndex = index};
}

void PlatformLink::incrementTriviaStats(int index, int guess)
{
    JsonValue update;
    update.WithObject("Value", typedNumber(1));
    update.WithString("Action", "ADD");
    JsonValue updates;
    updates.WithObject(forCloud("Guess_" + std::to_string(guess)), update);
    JsonValue payload;
    payload.WithObject("AttributeUpdates", updates);
    payload.WithString("tablePrefix", forCloud(getTablePrefix()));
    payload.WithString("TriviaIndex", forCloud(std::to_string(index)));
    sendToFunction("incTriviaStats", payload, {});
}
