#pragma once

#include <cstddef>
#include <functional>
#include <memory>

namespace Aws::Utils::Threading {
class Executor {
public:
    virtual ~Executor() = default;
    template <class Function, class... Arguments> bool Submit(Function&& function, Arguments&&... arguments)
    {
        return SubmitToThread(std::bind(std::forward<Function>(function), std::forward<Arguments>(arguments)...));
    }

protected:
    virtual bool SubmitToThread(std::function<void()>&& work) = 0;
};

// A fixed number of threads that live as long as the process.
class PooledThreadExecutor : public Executor {
public:
    explicit PooledThreadExecutor(size_t poolSize);
    ~PooledThreadExecutor() override;

protected:
    bool SubmitToThread(std::function<void()>&& work) override;

private:
    struct Queue;
    std::shared_ptr<Queue> m_queue;
};
}
