#pragma once

#include <aws/core/utils/memory/stl/AWSMap.h>
#include <aws/core/utils/memory/stl/AWSString.h>
#include <aws/dynamodb/model/AttributeValue.h>

namespace Aws::DynamoDB::Model {
class PutItemRequest {
public:
    void SetTableName(const Aws::String& name) { m_tableName = name; }
    const Aws::String& GetTableName() const { return m_tableName; }
    PutItemRequest& AddItem(const Aws::String& name, const AttributeValue& value)
    {
        m_item.emplace(name, value);
        return *this;
    }
    const Aws::Map<Aws::String, AttributeValue>& GetItem() const { return m_item; }

private:
    Aws::String m_tableName;
    Aws::Map<Aws::String, AttributeValue> m_item;
};
}
