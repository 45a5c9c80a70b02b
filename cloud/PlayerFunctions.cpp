#include "cloud/CloudFunctions.h"

namespace {
// A change of the player's row in the terms of an update expression.
CloudFunction updating(const char* base)
{
    return [base](const FunctionCall& call) {
        call.tables().update(call.table(base), {{"UUID", textValue(call.player())}}, call.text("UpdateExpression"),
            call.names("ExpressionAttributeNames"), call.item("ExpressionAttributeValues"));
        return emptyReply();
    };
}

CloudFunction reading(const char* base)
{
    return [base](const FunctionCall& call) {
        return itemReply(call.tables().get(call.table(base), {{"UUID", textValue(call.player())}}));
    };
}

rapidjson::Document saveBellData(const FunctionCall& call)
{
    const std::string table = call.table("UCounters");
    const Item key {{"UUID", textValue(call.player("playerUUID"))}};
    Item counters = call.tables().get(table, key);
    counters.insert(key.begin(), key.end());
    for (const char* name : {"uCoins", "sCoins", "Credits", "eUBells", "eSBells", "eBellsU", "eBellsP",
             "bellAccumulator", "spinsU", "spinsP"})
        counters[name] = AttributeValue().SetN(call.text(name).c_str());
    call.tables().put(table, counters);
    return emptyReply();
}
}

void addPlayerFunctions(std::map<std::string, CloudFunction>& functions)
{
    functions["incCounters"] = updating("UCounters");
    functions["saveProfileData"] = functions["updateProfile"] = updating("UProfile");
    functions["queryCounters"] = reading("UCounters");
    functions["queryProfile"] = functions["queryProfileData"] = reading("UProfile");
    functions["saveBellData"] = saveBellData;
}
