#pragma once

#include <utility>

#include <aws/core/http/HttpResponse.h>
#include <aws/core/utils/memory/stl/AWSString.h>

namespace Aws::Client {
enum class CoreErrors { UNKNOWN = 100 };

template <class ErrorType> class AWSError {
public:
    AWSError() = default;
    AWSError(Aws::String message, Aws::Http::HttpResponseCode responseCode, bool isRetryable)
        : m_message(std::move(message))
        , m_responseCode(responseCode)
        , m_isRetryable(isRetryable)
    {
    }
    template <class Other>
    AWSError(const AWSError<Other>& other)
        : AWSError(other.GetMessage(), other.GetResponseCode(), other.ShouldRetry())
    {
    }
    const Aws::String& GetMessage() const { return m_message; }
    Aws::Http::HttpResponseCode GetResponseCode() const { return m_responseCode; } // REQUEST_NOT_MADE: no answer.
    bool ShouldRetry() const { return m_isRetryable; }

private:
    Aws::String m_message;
    Aws::Http::HttpResponseCode m_responseCode = Aws::Http::HttpResponseCode::REQUEST_NOT_MADE;
    bool m_isRetryable = false;
};
}
