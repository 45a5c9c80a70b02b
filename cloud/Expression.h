#pragma once

#include <string>
#include <utility>

#include "cloud/Item.h"

// The expressions in which rows are changed and sought. Placeholders for names begin with "#", for values with ":";
// unknown and unused ones are refused, and so is a bare name that is a reserved word.

// "SET path = :v[, path = :v]" or "ADD path :v", the keyword in any letter case. The key can't be changed.
void applyUpdate(Item& item, const Item& key, const std::string& expression,
    const Aws::Map<Aws::String, Aws::String>& names, const Item& values);

// "path = :v": the path's name and the value.
std::pair<std::string, AttributeValue> readCondition(
    const std::string& condition, const Aws::Map<Aws::String, Aws::String>& names, const Item& values);
