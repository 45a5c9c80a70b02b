#include "cloud/Item.h"

#include <cstdlib>

#include "cloud/CloudError.h"
#include "cloud/CompactJson.h"

using Aws::DynamoDB::Model::ValueType;

namespace {
using Allocator = rapidjson::Document::AllocatorType;

rapidjson::Value text(const Aws::String& value, Allocator& allocator)
{
    return {value.c_str(), static_cast<rapidjson::SizeType>(value.size()), allocator};
}

rapidjson::Value toJson(const AttributeValue& value, Allocator& allocator)
{
    rapidjson::Value typed(rapidjson::kObjectType);
    switch (value.GetType()) {
    case ValueType::STRING: typed.AddMember("S", text(value.GetS(), allocator), allocator); break;
    case ValueType::NUMBER: typed.AddMember("N", text(value.GetN(), allocator), allocator); break;
    case ValueType::BOOL: typed.AddMember("BOOL", value.GetBool(), allocator); break;
    case ValueType::ATTRIBUTE_LIST: {
        rapidjson::Value list(rapidjson::kArrayType);
        for (const auto& element : value.GetL())
            list.PushBack(toJson(*element, allocator), allocator);
        typed.AddMember("L", list, allocator);
        break;
    }
    default: break; // No type.
    }
    return typed;
}

AttributeValue valueFromJson(const rapidjson::Value& typed)
{
    if (!typed.IsObject() || typed.MemberCount() != 1)
        throw CloudError("Supplied AttributeValue is empty, must contain exactly one of the supported datatypes");
    const std::string type = typed.MemberBegin()->name.GetString();
    const rapidjson::Value& value = typed.MemberBegin()->value;
    AttributeValue result;
    if (type == "S" && value.IsString())
        return result.SetS(value.GetString());
    if (type == "N" && value.IsString())
        return result.SetN(value.GetString());
    if (type == "BOOL" && value.IsBool())
        return result.SetBool(value.GetBool());
    if (type == "L" && value.IsArray()) {
        result.SetL({});
        for (const auto& element : value.GetArray())
            result.AddLItem(std::make_shared<AttributeValue>(valueFromJson(element)));
        return result;
    }
    throw CloudError("Type mismatch for attribute: " + type);
}
}

std::string textIn(const Item& item, const char* name)
{
    const auto found = item.find(name);
    return found == item.end() ? "" : found->second.GetS().c_str();
}

int64_t numberIn(const Item& item, const char* name)
{
    const auto found = item.find(name);
    return found == item.end() ? 0 : std::strtoll(found->second.GetN().c_str(), nullptr, 10);
}

rapidjson::Value toJson(const Item& item, Allocator& allocator)
{
    rapidjson::Value object(rapidjson::kObjectType);
    for (const auto& [name, value] : item)
        object.AddMember(text(name, allocator), toJson(value, allocator), allocator);
    return object;
}

std::string toJson(const Item& item)
{
    rapidjson::Document document;
    return compactJson(toJson(item, document.GetAllocator()));
}

Item itemFromJson(const rapidjson::Value& object)
{
    if (!object.IsObject())
        throw CloudError("An item is an object of typed values");
    Item item;
    for (const auto& [name, value] : object.GetObject())
        item.emplace(name.GetString(), valueFromJson(value));
    return item;
}
