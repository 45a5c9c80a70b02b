#pragma once

#include <memory>

#include <aws/core/utils/memory/stl/AWSString.h>
#include <aws/core/utils/memory/stl/AWSVector.h>

namespace Aws::DynamoDB::Model {
enum class ValueType {
    STRING,
    NUMBER,
    BYTEBUFFER,
    STRING_SET,
    NUMBER_SET,
    BYTEBUFFER_SET,
    ATTRIBUTE_MAP,
    ATTRIBUTE_LIST,
    BOOL,
    NULLVALUE
};

// One typed value of a row, refused until it has a type. Reading it as another type gives "", false or an empty list.
class AttributeValue {
public:
    AttributeValue() = default;
    explicit AttributeValue(const Aws::String& text) { SetS(text); }

    AttributeValue& SetS(const Aws::String& text) { return set(ValueType::STRING, text); }
    AttributeValue& SetN(const Aws::String& number) { return set(ValueType::NUMBER, number); }
    AttributeValue& SetBool(bool value)
    {
        m_type = ValueType::BOOL;
        m_bool = value;
        return *this;
    }
    AttributeValue& SetL(const Aws::Vector<std::shared_ptr<AttributeValue>>& list)
    {
        m_type = ValueType::ATTRIBUTE_LIST;
        m_list = list;
        return *this;
    }
    AttributeValue& AddLItem(const std::shared_ptr<AttributeValue>& item)
    {
        m_type = ValueType::ATTRIBUTE_LIST;
        m_list.push_back(item);
        return *this;
    }

    ValueType GetType() const { return m_type; }
    const Aws::String GetS() const { return m_type == ValueType::STRING ? m_text : Aws::String(); }
    const Aws::String GetN() const { return m_type == ValueType::NUMBER ? m_text : Aws::String(); }
    bool GetBool() const { return m_type == ValueType::BOOL && m_bool; }
    const Aws::Vector<std::shared_ptr<AttributeValue>> GetL() const { return m_list; }

private:
    AttributeValue& set(ValueType type, const Aws::String& text)
    {
        m_type = type;
        m_text = text;
        return *this;
    }

    ValueType m_type = ValueType::NULLVALUE;
    Aws::String m_text;
    bool m_bool = false;
    Aws::Vector<std::shared_ptr<AttributeValue>> m_list;
};
}
