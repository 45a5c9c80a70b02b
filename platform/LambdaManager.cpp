#include "platform/LambdaManager.h"

#include <aws/core/client/ClientConfiguration.h>
#include <aws/core/utils/memory/AWSMemory.h>
#include <aws/lambda/model/InvokeResult.h>

#include "platform/CloudCredentials.h"
#include "platform/PlatformLink.h"

// Never destroyed: workers may still use it while the process ends.
LambdaManager* LambdaManager::getInstance()
{
    static LambdaManager* const instance = new LambdaManager;
    return instance;
}

std::shared_ptr<Aws::Lambda::LambdaClient> LambdaManager::getLambdaClient()
{
    const std::lock_guard lock(m_lock);
    if (!m_client)
        m_client = Aws::MakeShared<Aws::Lambda::LambdaClient>(
            "LambdaManager", makeCloudCredentials("LambdaManager"), PlatformLink::getClientConfig());
    return m_client;
}

Aws::Lambda::Model::InvokeOutcome LambdaManager::LambdaInvoke(const Aws::Lambda::Model::InvokeRequest& request)
{
    return getLambdaClient()->Invoke(request);
}
