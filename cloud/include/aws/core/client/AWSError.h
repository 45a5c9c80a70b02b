#pragma once

#include <utility>

#include <aws/core/utils/memory/stl/AWSString.h>

namespace Aws::Client {
enum class CoreErrors { UNKNOWN = 100 };

template <class ErrorType> class AWSError {
public:
    AWSError() = default;
    explicit AWSError(Aws::String message)
        : m_message(std::move(message))
    {
    }
    const Aws::String& GetMessage() const { return m_message; }

private:
    Aws::String m_message;
};
}
