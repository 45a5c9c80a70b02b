#pragma once

#include <memory>
#include <mutex>

#include <aws/lambda/LambdaClient.h>
#include <aws/lambda/model/InvokeRequest.h>

// Holds the shared client for server-side functions. From any thread.
class LambdaManager {
public:
    static LambdaManager* getInstance();

    std::shared_ptr<Aws::Lambda::LambdaClient> getLambdaClient();
    Aws::Lambda::Model::InvokeOutcome LambdaInvoke(const Aws::Lambda::Model::InvokeRequest& request); // Blocks.

private:
    LambdaManager() = default;

    std::mutex m_lock;
    std::shared_ptr<Aws::Lambda::LambdaClient> m_client;
};
