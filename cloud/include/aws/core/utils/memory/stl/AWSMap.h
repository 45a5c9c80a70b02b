#pragma once

#include <functional>
#include <map>

#include <aws/core/utils/memory/stl/AWSAllocator.h>

namespace Aws {
template <class Key, class Value>
using Map = std::map<Key, Value, std::less<Key>, Allocator<std::pair<const Key, Value>>>;
}
