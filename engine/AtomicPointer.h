#pragma once

#include <memory>
#include <mutex>
#include <utility>

// One thread replaces it while others read it. Clang's library has no std::atomic<std::shared_ptr<T>>.
template <class T> class AtomicPointer {
public:
    AtomicPointer(std::shared_ptr<T> pointer = nullptr)
        : m_pointer(std::move(pointer))
    {
    }
    std::shared_ptr<T> load() const
    {
        const std::lock_guard lock(m_lock);
        return m_pointer;
    }
    void operator=(std::shared_ptr<T> pointer) // The old object dies outside the lock.
    {
        const std::lock_guard lock(m_lock);
        m_pointer.swap(pointer);
    }

private:
    mutable std::mutex m_lock;
    std::shared_ptr<T> m_pointer;
};
