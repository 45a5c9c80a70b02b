#pragma once

#include <aws/core/utils/memory/stl/AWSMap.h>
#include <aws/core/utils/memory/stl/AWSString.h>
#include <aws/core/utils/memory/stl/AWSVector.h>
#include <aws/dynamodb/model/AttributeValue.h>

namespace Aws::DynamoDB::Model {
class GetItemRequest {
public:
    void SetTableName(const Aws::String& name) { m_tableName = name; }
    const Aws::String& GetTableName() const { return m_tableName; }
    GetItemRequest& AddKey(const Aws::String& name, const AttributeValue& value)
    {
        m_key.emplace(name, value);
        return *this;
    }
    const Aws::Map<Aws::String, AttributeValue>& GetKey() const { return m_key; }
    GetItemRequest& AddAttributesToGet(const Aws::String& name)
    {
        m_attributesToGet.push_back(name);
        return *this;
    }
    const Aws::Vector<Aws::String>& GetAttributesToGet() const { return m_attributesToGet; }
    void SetConsistentRead(bool) { } // Here every read is.

private:
    Aws::String m_tableName;
    Aws::Map<Aws::String, AttributeValue> m_key;
    Aws::Vector<Aws::String> m_attributesToGet;
};
}
