#pragma once

#include <string>

#include <aws/core/utils/memory/stl/AWSMap.h>
#include <aws/dynamodb/model/AttributeValue.h>
#include <rapidjson/document.h>

// A row, or a part of one: typed values by name.
using AttributeValue = Aws::DynamoDB::Model::AttributeValue;
using Item = Aws::Map<Aws::String, AttributeValue>;

inline AttributeValue textValue(const std::string& text) { return AttributeValue().SetS(text.c_str()); }
inline AttributeValue numberValue(int64_t number) { return AttributeValue().SetN(std::to_string(number).c_str()); }
std::string textIn(const Item& item, const char* name); // "" when missing or of another type.
int64_t numberIn(const Item& item, const char* name); // 0 likewise.

// The form in which rows are stored, seeded and sent: {"Level": {"N": "12"}, "Name": {"S": "x"}}.
std::string toJson(const Item& item);
rapidjson::Value toJson(const Item& item, rapidjson::Document::AllocatorType& allocator);
Item itemFromJson(const rapidjson::Value& object); // Throws CloudError for anything else.
