#pragma once

#include <aws/core/client/DefaultRetryStrategy.h>

// Repeats failed calls, but only while they are young: on a line that lets nothing through each attempt takes a minute.
class CloudPatience : public Aws::Client::DefaultRetryStrategy {
public:
    using DefaultRetryStrategy::DefaultRetryStrategy;
    static void startCall(); // On this thread. What it needs first, such as credentials, belongs to it.
    bool ShouldRetry(const Aws::Client::AWSError<Aws::Client::CoreErrors>& error, long attemptedRetries) const override;
};
