#pragma once

#include <aws/core/client/RetryStrategy.h>

namespace Aws::Client {
class DefaultRetryStrategy : public RetryStrategy {
public:
    explicit DefaultRetryStrategy(long maxRetries = 10)
        : m_maxRetries(maxRetries)
    {
    }
    bool ShouldRetry(const AWSError<CoreErrors>& error, long attemptedRetries) const override
    {
        return attemptedRetries < m_maxRetries && error.ShouldRetry();
    }

private:
    long m_maxRetries;
};
}
