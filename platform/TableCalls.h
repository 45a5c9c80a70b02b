#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include <aws/dynamodb/model/AttributeValue.h>
#include <aws/dynamodb/model/UpdateItemRequest.h>

#include "platform/CloudCalls.h"

// Calls that read and write one row of a cloud table and wait for it. Tables are named without their prefix.
// After a failure, which has been reported then, they answer nothing or false.

using Aws::DynamoDB::Model::AttributeValue;
using Attribute = std::pair<const char*, AttributeValue>;
AttributeValue cloudText(const std::string& text);
AttributeValue cloudDecimal(const std::string& digits);
template <class Number> AttributeValue cloudNumber(Number number) // A double has six decimals.
{
    return cloudDecimal(std::to_string(number));
}
AttributeValue cloudFlag(bool flag);
AttributeValue cloudList(const std::vector<AttributeValue>& elements);

// How most operations tell a failed call; writes name their table in the log.
FailureReport failedTableCall(
    const char* where, int line, const std::string& displayMessage, const std::string& writtenTable = {});

// An empty row when there is none; only one attribute when that is named.
std::optional<CloudRow> readTableRow(const std::string& table, const Attribute& key, const FailureReport& failure,
    const std::string& onlyAttribute = {});
// All rows of that key, for tables where one has several.
std::optional<std::vector<CloudRow>> queryTableRows(
    const std::string& table, const Attribute& key, const FailureReport& failure);
bool writeTableRow(const std::string& table, std::initializer_list<Attribute> attributes, const FailureReport& failure);

// What an update starts from: the row and the expression that changes it. Names and values are added by the caller.
Aws::DynamoDB::Model::UpdateItemRequest rowUpdate(
    const std::string& table, const Attribute& key, const std::string& expression);
bool updateTableRow(const Aws::DynamoDB::Model::UpdateItemRequest& request, const FailureReport& failure);
