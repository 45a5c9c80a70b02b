#pragma once

#include <memory>
#include <utility>

namespace Aws {
template <class Type, class... Arguments> std::shared_ptr<Type> MakeShared(const char*, Arguments&&... arguments)
{
    return std::make_shared<Type>(std::forward<Arguments>(arguments)...);
}
}
