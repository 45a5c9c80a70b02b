#include "cloud/CloudError.h"
#include "cloud/CloudFunctions.h"
#include "engine/Random.h"

namespace {
Item prizeKey(const FunctionCall& call) { return {{"DataKey", textValue(call.text("prizeKey"))}}; }

// The stock of every prize, by its code.
Item stock(const FunctionCall& call)
{
    Item prizes = call.tables().get(call.table(call.text("prizeEvent")), prizeKey(call));
    prizes.erase("DataKey");
    return prizes;
}

int64_t total(const Item& prizes)
{
    int64_t sum = 0;
    for (const auto& [code, count] : prizes)
        sum += numberIn(prizes, code.c_str());
    return sum;
}

rapidjson::Document textReply(const char* name, const std::string& value)
{
    auto reply = emptyReply();
    reply.AddMember(
        rapidjson::StringRef(name), rapidjson::Value(value.c_str(), reply.GetAllocator()), reply.GetAllocator());
    return reply;
}

// Draws a prize by its share of the stock and takes it out.
rapidjson::Document drawPrize(const FunctionCall& call)
{
    const Item prizes = stock(call);
    const int64_t sum = total(prizes);
    if (sum <= 0)
        return emptyReply();
    int64_t drawn = static_cast<int64_t>(randomBits()) % sum;
    for (const auto& [code, count] : prizes) {
        drawn -= numberIn(prizes, code.c_str());
        if (drawn >= 0)
            continue;
        call.tables().update(call.table(call.text("prizeEvent")), prizeKey(call), "ADD #code :less", {{"#code", code}},
            {{":less", numberValue(-1)}});
        return textReply("Prize", code.c_str());
    }
    return emptyReply();
}

rapidjson::Document countGuesses(const FunctionCall& call)
{
    const Item key {{"TriviaIndex", numberValue(call.number("TriviaIndex"))}};
    const auto updates = call.payload().FindMember("AttributeUpdates");
    if (updates == call.payload().MemberEnd() || !updates->value.IsObject())
        throw CloudError("AttributeUpdates is missing");
    for (const auto& [name, update] : updates->value.GetObject())
        call.tables().update(call.table("TriviaStats"), key, "ADD #guess :one", {{"#guess", name.GetString()}},
            {{":one", numberValue(1)}});
    return emptyReply();
}
}

void addPrizeFunctions(std::map<std::string, CloudFunction>& functions)
{
    functions["countPrizes"]
        = [](const FunctionCall& call) { return textReply("PrizeCount", std::to_string(total(stock(call)))); };
    functions["getRandomPrize"] = drawPrize;
    functions["incTriviaStats"] = countGuesses;
}
