#pragma once

#include <memory>

#include <aws/core/auth/AWSCredentialsProvider.h>
#include <aws/core/client/ClientConfiguration.h>

namespace Aws::Client {
// What the clients of the services share.
class AWSClient {
public:
    virtual ~AWSClient() = default;

protected:
    AWSClient(const std::shared_ptr<Aws::Auth::AWSCredentialsProvider>& credentials,
        const ClientConfiguration& configuration, const char* kind);
    // Calls the service until it has answered or the strategy forbids another attempt.
    template <class Outcome, class Error, class Work> Outcome attempt(Work work) const;

private:
    std::shared_ptr<Aws::Auth::AWSCredentialsProvider> m_credentials; // Null in tests: nobody checks them.
    Aws::Http::Version m_version;
    std::shared_ptr<RetryStrategy> m_retryStrategy;
};
}
