#pragma once

#include <memory>

namespace Aws {
// The SDK may bring an allocator of its own, which makes its containers types of their own.
template <class Type> class Allocator : public std::allocator<Type> {
public:
    using value_type = Type;
    Allocator() = default;
    template <class Other> Allocator(const Allocator<Other>&) noexcept { }
    template <class Other> struct rebind {
        using other = Allocator<Other>;
    };
};
}
