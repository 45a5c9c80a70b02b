#pragma once

#include <memory>
#include <utility>

// Base of everything shared: nodes, actions, textures, listeners.
class Object : public std::enable_shared_from_this<Object> {
public:
    virtual ~Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    // Runs once, right after construction, when shared_from_this() works. False makes create() answer null.
    // Subclasses call their base's first.
    virtual bool init() { return true; }

protected:
    Object() = default;

    // Wraps a callback that may come late: it does nothing once this object is gone, and keeps it alive while it runs.
    template <class Function> auto whileAlive(Function function)
    {
        return [weak = weak_from_this(), function = std::move(function)](auto&&... arguments) mutable {
            if (const auto self = weak.lock())
                function(std::forward<decltype(arguments)>(arguments)...);
        };
    }
};

// Ends every static create(): `return initialised(new Reel(strip));`. Runs init() and answers null when that fails.
template <class Type> std::shared_ptr<Type> initialised(Type* fresh)
{
    std::shared_ptr<Type> object(fresh);
    return static_cast<Object&>(*object).init() ? object : nullptr;
}
