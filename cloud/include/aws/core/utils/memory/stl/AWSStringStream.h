#pragma once

#include <sstream>

#include <aws/core/utils/memory/stl/AWSStreamFwd.h>
#include <aws/core/utils/memory/stl/AWSString.h>

namespace Aws {
using StringStream = std::basic_stringstream<char, std::char_traits<char>, Allocator<char>>;
}
