#pragma once

#include <aws/core/utils/memory/stl/AWSMap.h>
#include <aws/core/utils/memory/stl/AWSString.h>
#include <aws/core/utils/memory/stl/AWSVector.h>
#include <aws/dynamodb/model/AttributeValue.h>

namespace Aws::DynamoDB::Model {
class QueryResult {
public:
    using Items = Aws::Vector<Aws::Map<Aws::String, AttributeValue>>;
    QueryResult() = default;
    explicit QueryResult(Items items)
        : m_items(std::move(items))
    {
    }
    const Items& GetItems() const { return m_items; }

private:
    Items m_items;
};
}
