#pragma once

#include <vector>

#include <aws/core/utils/memory/stl/AWSAllocator.h>

namespace Aws {
template <class Type> using Vector = std::vector<Type, Allocator<Type>>;
}
