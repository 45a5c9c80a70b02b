#include "platform/CloudPatience.h"

#include <cstdint>
#include <optional>

#include "engine/Clock.h"

namespace {
constexpr int64_t kPatienceNanoseconds = 20'000'000'000;
constexpr int64_t kFirstNanoseconds = 70'000'000'000;
thread_local std::optional<int64_t> t_start;
thread_local int64_t t_firstFailure = 0; // Counts on the SDK's own threads, where nobody tells the start.
}

void CloudPatience::startCall() { t_start = Clock::current()->steadyNanoseconds(); }

bool CloudPatience::ShouldRetry(
    const Aws::Client::AWSError<Aws::Client::CoreErrors>& error, long attemptedRetries) const
{
    const int64_t now = Clock::current()->steadyNanoseconds();
    if (attemptedRetries == 0)
        t_firstFailure = now;
    const int64_t patience = m_keepsConnections && attemptedRetries == 0 ? kFirstNanoseconds : kPatienceNanoseconds;
    const bool isYoung = now < t_start.value_or(t_firstFailure) + patience;
    return isYoung && DefaultRetryStrategy::ShouldRetry(error, attemptedRetries);
}
