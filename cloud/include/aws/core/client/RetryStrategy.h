#pragma once

#include <aws/core/client/AWSError.h>

namespace Aws::Client {
// Asked after each failed attempt of a call.
class RetryStrategy {
public:
    virtual ~RetryStrategy() = default;
    virtual bool ShouldRetry(const AWSError<CoreErrors>& error, long attemptedRetries) const = 0;
};
}
