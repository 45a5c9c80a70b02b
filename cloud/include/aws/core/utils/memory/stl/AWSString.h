#pragma once

#include <string>

#include <aws/core/utils/memory/stl/AWSAllocator.h>

namespace Aws {
using String = std::basic_string<char, std::char_traits<char>, Allocator<char>>;
}
