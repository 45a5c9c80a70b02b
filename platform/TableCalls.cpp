#include "platform/TableCalls.h"

#include <aws/core/utils/memory/AWSMemory.h>
#include <aws/dynamodb/DynamoDBClient.h>
#include <aws/dynamodb/model/GetItemRequest.h>
#include <aws/dynamodb/model/GetItemResult.h>
#include <aws/dynamodb/model/PutItemRequest.h>
#include <aws/dynamodb/model/PutItemResult.h>
#include <aws/dynamodb/model/QueryRequest.h>
#include <aws/dynamodb/model/QueryResult.h>
#include <aws/dynamodb/model/UpdateItemResult.h>

#include "platform/CloudPatience.h"
#include "platform/DynamoDBManager.h"
#include "platform/PlatformLink.h"

namespace {
Aws::String tableName(const std::string& table) { return forCloud(PlatformLink::getTablePrefix() + table); }

CloudValue fromTable(const AttributeValue& value)
{
    CloudValue result {.number = plain(value.GetN()), .text = plain(value.GetS()), .flag = value.GetBool()};
    for (const auto& element : value.GetL())
        result.list.push_back(fromTable(*element));
    return result;
}

CloudRow readAttributes(const Aws::Map<Aws::String, AttributeValue>& item)
{
    CloudRow row;
    for (const auto& [name, value] : item)
        row[plain(name)] = fromTable(value);
    return row;
}

std::shared_ptr<Aws::DynamoDB::DynamoDBClient> clientForCall()
{
    CloudPatience::startCall();
    return DynamoDBManager::getInstance()->getDynamoDBClient();
}

template <class Outcome> bool hasSucceeded(const Outcome& outcome, const FailureReport& failure)
{
    if (!outcome.IsSuccess())
        report(failure, plain(outcome.GetError().GetMessage()));
    return outcome.IsSuccess();
}
}

AttributeValue cloudText(const std::string& text)
{
    AttributeValue value;
    value.SetS(forCloud(text));
    return value;
}

AttributeValue cloudDecimal(const std::string& digits)
{
    AttributeValue value;
    value.SetN(forCloud(digits));
    return value;
}

AttributeValue cloudFlag(bool flag)
{
    AttributeValue value;
    value.SetBool(flag);
    return value;
}

AttributeValue cloudList(const std::vector<AttributeValue>& elements)
{
    AttributeValue value;
    value.SetL({}); // An empty one has a type, too.
    for (const AttributeValue& element : elements)
        value.AddLItem(Aws::MakeShared<AttributeValue>("TableCalls", element));
    return value;
}

FailureReport failedTableCall(
    const char* where, int line, const std::string& displayMessage, const std::string& writtenTable)
{
    return {.headline = "DynamoDB call NOT successful" + (writtenTable.empty() ? "" : " (" + writtenTable + ")"),
        .errorName = "DynamoDB error",
        .where = where,
        .line = line,
        .displayMessage = displayMessage};
}

std::optional<CloudRow> readTableRow(
    const std::string& table, const Attribute& key, const FailureReport& failure, const std::string& onlyAttribute)
{
    Aws::DynamoDB::Model::GetItemRequest request;
    request.SetTableName(tableName(table));
    request.AddKey(key.first, key.second);
    // A new player's link is read back at once: missing it would make a second account.
    request.SetConsistentRead(true);
    if (!onlyAttribute.empty())
        request.AddAttributesToGet(forCloud(onlyAttribute));
    const auto outcome = clientForCall()->GetItem(request);
    if (!hasSucceeded(outcome, failure))
        return {};
    return readAttributes(outcome.GetResult().GetItem());
}

std::optional<std::vector<CloudRow>> queryTableRows(
    const std::string& table, const Attribute& key, const FailureReport& failure)
{
    Aws::DynamoDB::Model::QueryRequest request;
    request.SetTableName(tableName(table));
    request.SetKeyConditionExpression(forCloud(std::string(key.first) + " = :val"));
    request.AddExpressionAttributeValues(":val", key.second);
    const auto outcome = clientForCall()->Query(request);
    if (!hasSucceeded(outcome, failure))
        return {};
    std::vector<CloudRow> rows;
    for (const auto& item : outcome.GetResult().GetItems())
        rows.push_back(readAttributes(item));
    return rows;
}

bool writeTableRow(const std::string& table, std::initializer_list<Attribute> attributes, const FailureReport& failure)
{
    Aws::DynamoDB::Model::PutItemRequest request;
    request.SetTableName(tableName(table));
    for (const auto& [name, value] : attributes)
        request.AddItem(name, value);
    return hasSucceeded(clientForCall()->PutItem(request), failure);
}

Aws::DynamoDB::Model::UpdateItemRequest rowUpdate(
    const std::string& table, const Attribute& key, const std::string& expression)
{
    Aws::DynamoDB::Model::UpdateItemRequest request;
    request.SetTableName(tableName(table));
    request.AddKey(key.first, key.second);
    request.SetUpdateExpression(forCloud(expression));
    request.SetReturnValues(Aws::DynamoDB::Model::ReturnValue::UPDATED_NEW);
    return request;
}

bool updateTableRow(const Aws::DynamoDB::Model::UpdateItemRequest& request, const FailureReport& failure)
{
    return hasSucceeded(clientForCall()->UpdateItem(request), failure);
}
