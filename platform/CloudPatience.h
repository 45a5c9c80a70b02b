#pragma once

#include <aws/core/client/DefaultRetryStrategy.h>

// Repeats failed calls, but only while they are young: on a line that lets nothing through each attempt takes a minute.
// But a first attempt may take that minute: a connection that was open can die unseen, as when the phone sleeps.
class CloudPatience : public Aws::Client::DefaultRetryStrategy {
public:
    // Who calls once an hour keeps no connections: then a dead line is told at once.
    explicit CloudPatience(long repeats = 10, bool keepsConnections = true)
        : DefaultRetryStrategy(repeats)
        , m_keepsConnections(keepsConnections)
    {
    }
    static void startCall(); // On this thread. What it needs first, such as credentials, belongs to it.
    bool ShouldRetry(const Aws::Client::AWSError<Aws::Client::CoreErrors>& error, long attemptedRetries) const override;

private:
    bool m_keepsConnections;
};
