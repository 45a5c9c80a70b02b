#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include <rapidjson/document.h>

#include "cloud/TableStore.h"

// One call of a server-side function: what was sent, and the tables under the sent prefix.
// Whatever throws ends as the function's error.
class FunctionCall {
public:
    FunctionCall(const std::string& function, const rapidjson::Value& payload, TableStore& tables);

    const std::string& function() const { return m_function; }
    const rapidjson::Value& payload() const { return m_payload; }
    TableStore& tables() const { return m_tables; }
    std::string table(const std::string& base) const { return m_prefix + base; }

    std::string text(const char* key) const; // "" when missing.
    int64_t number(const char* key) const; // Decimal text or a number; 0 when missing.
    std::string player(const char* key = "UUID") const; // Throws when missing.
    Item item(const char* key) const; // Typed values; empty when missing.
    TableStore::Names names(const char* key) const;

    // Keeps the payload for whoever looks after the game.
    void record() const;

private:
    std::string m_function;
    const rapidjson::Value& m_payload;
    TableStore& m_tables;
    std::string m_prefix;
};

// The reply, an object; empty for nothing to answer.
using CloudFunction = std::function<rapidjson::Document(const FunctionCall& call)>;
const std::map<std::string, CloudFunction>& cloudFunctions();

// The topics that make up the table above.
void addPlayerFunctions(std::map<std::string, CloudFunction>& functions);
void addBoardFunctions(std::map<std::string, CloudFunction>& functions);
void addCompetitionFunctions(std::map<std::string, CloudFunction>& functions);
void addPrizeFunctions(std::map<std::string, CloudFunction>& functions);

rapidjson::Document emptyReply();
rapidjson::Document itemReply(const Item& item); // {"Item": {...}}; without "Item" for an empty one.
rapidjson::Document itemsReply(const std::vector<Item>& items); // {"Items": [...]}, always.
