/*
 * Decodes the payload of a server-side function call and builds the map from function names to
 * their code. A FunctionCall finds the arguments, insists on a table prefix and then gives the
 * functions typed arguments and prefixed table names. Functions with no work to do in the game
 * store their payload through record(); the rest come from the topic functions. A call refers to
 * its payload and table store without owning them, so both must outlive it.
 */
#include "cloud/CloudFunctions.h"

#include <cstdlib>

#include "cloud/CloudError.h"
#include "cloud/CompactJson.h"

namespace {
const rapidjson::Value* member(const rapidjson::Value& object, const char* key)
{
    const auto found = object.FindMember(key);
    return found == object.MemberEnd() ? nullptr : &found->value;
}

// One function takes all its arguments nested.
const rapidjson::Value& argumentsIn(const rapidjson::Value& payload)
{
    // FindMember needs an object, so anything else is passed on as it is for the constructor to
    // refuse.
    const auto* nested = payload.IsObject() ? member(payload, "queryStringParameters") : nullptr;
    return nested ? *nested : payload;
}

// Functions whose work happens outside the game: they keep what they were sent.
constexpr const char* kRecorders[] = {"logFatalError", "alertTheMothership", "logFeedback", "logPlayerEvent", "addSale",
    "updateEmail", "shipGoodsByEmail", "prizeWheelEmail", "checkUserTrophy"};
constexpr const char* kRecordersWithPlayer[] = {"sendVIPEmail_P", "addPlayer"};
}

FunctionCall::FunctionCall(const std::string& function, const rapidjson::Value& payload, TableStore& tables)
    : m_function(function)
    , m_payload(argumentsIn(payload))
    , m_tables(tables)
{
    // Must come before the first text(), which searches the payload as an object.
    if (!m_payload.IsObject())
        throw CloudError("the payload is no object");
    m_prefix = text("tablePrefix");
    if (m_prefix.empty())
        throw CloudError("tablePrefix is missing");
}

std::string FunctionCall::text(const char* key) const
{
    const auto* value = member(m_payload, key);
    // A value of another type counts as missing: a UUID sent as the number 5 reads as "", and
    // player() then throws.
    return value && value->IsString() ? value->GetString() : "";
}

int64_t FunctionCall::number(const char* key) const
{
    const auto* value = member(m_payload, key);
    if (value && value->IsInt64())
        return value->GetInt64();
    // Text is read up to its first character that is no digit: "250" gives 250, "12abc" gives 12
    // and "abc" gives 0. A fraction such as 2.5 is neither an integer nor text and gives 0 as
    // well.
    return std::strtoll(text(key).c_str(), nullptr, 10);
}

std::string FunctionCall::player(const char* key) const
{
    std::string id = text(key);
    if (id.empty())
        throw CloudError(std::string(key) + " is missing");
    return id;
}

Item FunctionCall::item(const char* key) const
{
    const auto* value = member(m_payload, key);
    return value ? itemFromJson(*value) : Item {};
}

TableStore::Names FunctionCall::names(const char* key) const
{
    TableStore::Names names;
    const auto* value = member(m_payload, key);
    if (value && value->IsObject())
        for (const auto& [placeholder, name] : value->GetObject())
            names.emplace(placeholder.GetString(), name.IsString() ? name.GetString() : "");
    return names;
}

void FunctionCall::record() const
{
    // The next number follows the function's last record. Without an earlier number strtoll reads
    // 0, and the first record becomes 0000000001. The zeros matter from the tenth on, since "10"
    // as text would sort before "9".
    const std::string before = textIn(m_tables.last(table("Records"), m_function), "Number");
    char number[24]; // Of one length, so that they sort.
    std::snprintf(number, sizeof number, "%010lld", std::strtoll(before.c_str(), nullptr, 10) + 1);
    m_tables.put(table("Records"),
        {{"FunctionName", textValue(m_function)}, {"Number", textValue(number)},
            {"Payload", textValue(compactJson(m_payload))}});
}

rapidjson::Document emptyReply() { return rapidjson::Document(rapidjson::kObjectType); }

rapidjson::Document itemReply(const Item& item)
{
    auto reply = emptyReply();
    if (!item.empty())
        reply.AddMember("Item", toJson(item, reply.GetAllocator()), reply.GetAllocator());
    return reply;
}

rapidjson::Document itemsReply(const std::vector<Item>& items)
{
    auto reply = emptyReply();
    rapidjson::Value list(rapidjson::kArrayType);
    // The rows are made with the reply's allocator because their memory has to live as long as the
    // reply that takes them over.
    for (const Item& item : items)
        list.PushBack(toJson(item, reply.GetAllocator()), reply.GetAllocator());
    reply.AddMember("Items", list, reply.GetAllocator());
    return reply;
}

const std::map<std::string, CloudFunction>& cloudFunctions()
{
    // Built once, at the first call. Names are assigned in order, so a later entry of the same
    // name replaces an earlier one.
    static const auto table = [] {
        std::map<std::string, CloudFunction> functions;
        for (const char* name : kRecorders)
            functions[name] = [](const FunctionCall& call) {
                call.record();
                return emptyReply();
            };
        for (const char* name : kRecordersWithPlayer)
            functions[name] = [](const FunctionCall& call) {
                // Called just for its exception: without a playerUUID the function fails before
                // anything is recorded.
                call.player("playerUUID");
                call.record();
                return emptyReply();
            };
        addPlayerFunctions(functions);
        addBoardFunctions(functions);
        addCompetitionFunctions(functions);
        addPrizeFunctions(functions);
        return functions;
    }();
    return table;
}
