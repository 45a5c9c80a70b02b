#pragma once

#include <aws/core/utils/memory/stl/AWSMap.h>
#include <aws/core/utils/memory/stl/AWSString.h>
#include <aws/dynamodb/model/AttributeValue.h>

namespace Aws::DynamoDB::Model {
class GetItemResult {
public:
    GetItemResult() = default;
    explicit GetItemResult(Aws::Map<Aws::String, AttributeValue> item)
        : m_item(std::move(item))
    {
    }
    const Aws::Map<Aws::String, AttributeValue>& GetItem() const { return m_item; } // Empty when there is no such row.

private:
    Aws::Map<Aws::String, AttributeValue> m_item;
};
}
