#include "platform/DynamoDBManager.h"

#include <aws/core/client/ClientConfiguration.h>
#include <aws/core/utils/memory/AWSMemory.h>

#include "engine/Log.h"
#include "platform/CloudCredentials.h"
#include "platform/PlatformLink.h"

namespace {
constexpr const char* kTag = "DynamoDBManager";
}

// Never destroyed: workers may still use it while the process ends.
DynamoDBManager* DynamoDBManager::getInstance()
{
    static DynamoDBManager* const instance = new DynamoDBManager;
    return instance;
}

std::shared_ptr<Aws::DynamoDB::DynamoDBClient> DynamoDBManager::getDynamoDBClient()
{
    const std::lock_guard lock(m_lock);
    if (!m_client) {
        log(LogLevel::Debug, kTag, "Generating DynamoDBClient");
        log(LogLevel::Debug, kTag, "Generating Credentials provider");
        const auto credentials = makeCloudCredentials(kTag);
        log(LogLevel::Debug, kTag, "Finished Generating Credentials provider");
        m_client = Aws::MakeShared<Aws::DynamoDB::DynamoDBClient>(kTag, credentials, PlatformLink::getClientConfig());
        log(LogLevel::Debug, kTag, "Finished Generating DynamoDBClient");
    }
    return m_client;
}
