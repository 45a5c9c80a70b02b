#pragma once

#include <cstddef>
#include <vector>

namespace Aws::Utils {
template <class Type> class Array {
public:
    explicit Array(size_t length = 0)
        : m_items(length)
    {
    }
    Type& operator[](size_t index) { return m_items[index]; }
    const Type& operator[](size_t index) const { return m_items[index]; }
    size_t GetLength() const { return m_items.size(); }

private:
    std::vector<Type> m_items;
};
}
