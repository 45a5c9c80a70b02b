#include "platform/LambdaManager.h"

#include <aws/core/client/ClientConfiguration.h>
#include <aws/core/client/DefaultRetryStrategy.h>
#include <aws/core/utils/memory/AWSMemory.h>
#include <aws/lambda/model/InvokeResult.h>

#include "platform/CloudCredentials.h"
#include "platform/CloudPatience.h"
#include "platform/PlatformLink.h"

namespace {
constexpr const char* kTag = "LambdaManager";

// Only an answer of the cloud tells that a call hasn't done its work.
class RepeatRefused : public Aws::Client::DefaultRetryStrategy {
public:
    bool ShouldRetry(const Aws::Client::AWSError<Aws::Client::CoreErrors>& error, long attemptedRetries) const override
    {
        const int response = static_cast<int>(error.GetResponseCode());
        const bool isRefused = response >= 400 && response < 500;
        return isRefused && DefaultRetryStrategy::ShouldRetry(error, attemptedRetries);
    }
};
}

// Never destroyed: workers may still use it while the process ends.
LambdaManager* LambdaManager::getInstance()
{
    static LambdaManager* const instance = new LambdaManager;
    return instance;
}

std::shared_ptr<Aws::Lambda::LambdaClient> LambdaManager::makeClient(
    const Aws::Client::ClientConfiguration& configuration)
{
    if (!m_credentials)
        m_credentials = makeCloudCredentials(kTag);
    return Aws::MakeShared<Aws::Lambda::LambdaClient>(kTag, m_credentials, configuration);
}

std::shared_ptr<Aws::Lambda::LambdaClient> LambdaManager::getLambdaClient()
{
    const std::lock_guard lock(m_lock);
    if (!m_client)
        m_client = makeClient(PlatformLink::getClientConfig());
    return m_client;
}

std::shared_ptr<Aws::Lambda::LambdaClient> LambdaManager::getOnceClient()
{
    const std::lock_guard lock(m_lock);
    if (!m_onceClient) {
        auto configuration = PlatformLink::getClientConfig();
        configuration.retryStrategy = Aws::MakeShared<RepeatRefused>(kTag);
        // Over HTTP/2 curl itself sends a call again when a used connection dies. Over 1.1 the cloud first answers "100
        // Continue", and then curl doesn't.
        configuration.version = Aws::Http::Version::HTTP_VERSION_1_1;
        m_onceClient = makeClient(configuration);
    }
    return m_onceClient;
}

Aws::Lambda::Model::InvokeOutcome LambdaManager::LambdaInvoke(const Aws::Lambda::Model::InvokeRequest& request)
{
    CloudPatience::startCall();
    return getLambdaClient()->Invoke(request);
}

Aws::Lambda::Model::InvokeOutcome LambdaManager::invokeOnce(const Aws::Lambda::Model::InvokeRequest& request)
{
    CloudPatience::startCall();
    return getOnceClient()->Invoke(request);
}
