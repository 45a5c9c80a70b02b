#pragma once

#include <aws/core/utils/memory/stl/AWSMap.h>
#include <aws/core/utils/memory/stl/AWSString.h>
#include <aws/dynamodb/model/AttributeValue.h>

namespace Aws::DynamoDB::Model {
enum class ReturnValue { NOT_SET, NONE, ALL_OLD, UPDATED_OLD, ALL_NEW, UPDATED_NEW };

class UpdateItemRequest {
public:
    void SetTableName(const Aws::String& name) { m_tableName = name; }
    const Aws::String& GetTableName() const { return m_tableName; }
    UpdateItemRequest& AddKey(const Aws::String& name, const AttributeValue& value)
    {
        m_key.emplace(name, value);
        return *this;
    }
    const Aws::Map<Aws::String, AttributeValue>& GetKey() const { return m_key; }
    void SetUpdateExpression(const Aws::String& expression) { m_updateExpression = expression; }
    const Aws::String& GetUpdateExpression() const { return m_updateExpression; }
    UpdateItemRequest& AddExpressionAttributeNames(const Aws::String& placeholder, const Aws::String& name)
    {
        m_names.emplace(placeholder, name);
        return *this;
    }
    const Aws::Map<Aws::String, Aws::String>& GetExpressionAttributeNames() const { return m_names; }
    UpdateItemRequest& AddExpressionAttributeValues(const Aws::String& placeholder, const AttributeValue& value)
    {
        m_values.emplace(placeholder, value);
        return *this;
    }
    const Aws::Map<Aws::String, AttributeValue>& GetExpressionAttributeValues() const { return m_values; }
    void SetReturnValues(ReturnValue value) { m_returnValues = value; }

private:
    Aws::String m_tableName;
    Aws::Map<Aws::String, AttributeValue> m_key;
    Aws::String m_updateExpression;
    Aws::Map<Aws::String, Aws::String> m_names;
    Aws::Map<Aws::String, AttributeValue> m_values;
    ReturnValue m_returnValues = ReturnValue::NOT_SET;
};
}
