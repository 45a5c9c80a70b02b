#pragma once

#include <aws/core/utils/memory/stl/AWSMap.h>
#include <aws/core/utils/memory/stl/AWSString.h>
#include <aws/dynamodb/model/AttributeValue.h>

namespace Aws::DynamoDB::Model {
class QueryRequest {
public:
    void SetTableName(const Aws::String& name) { m_tableName = name; }
    const Aws::String& GetTableName() const { return m_tableName; }
    void SetKeyConditionExpression(const Aws::String& expression) { m_condition = expression; }
    const Aws::String& GetKeyConditionExpression() const { return m_condition; }
    QueryRequest& AddExpressionAttributeNames(const Aws::String& placeholder, const Aws::String& name)
    {
        m_names.emplace(placeholder, name);
        return *this;
    }
    const Aws::Map<Aws::String, Aws::String>& GetExpressionAttributeNames() const { return m_names; }
    QueryRequest& AddExpressionAttributeValues(const Aws::String& placeholder, const AttributeValue& value)
    {
        m_values.emplace(placeholder, value);
        return *this;
    }
    const Aws::Map<Aws::String, AttributeValue>& GetExpressionAttributeValues() const { return m_values; }

private:
    Aws::String m_tableName;
    Aws::String m_condition;
    Aws::Map<Aws::String, Aws::String> m_names;
    Aws::Map<Aws::String, AttributeValue> m_values;
};
}
