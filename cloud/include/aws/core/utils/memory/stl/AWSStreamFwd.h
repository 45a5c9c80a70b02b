#pragma once

#include <iosfwd>

namespace Aws {
using IStream = std::basic_istream<char, std::char_traits<char>>;
using IOStream = std::basic_iostream<char, std::char_traits<char>>;
}
