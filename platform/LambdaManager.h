#pragma once

#include <memory>
#include <mutex>

#include <aws/lambda/LambdaClient.h>
#include <aws/lambda/model/InvokeRequest.h>

// Holds the shared clients for server-side functions. From any thread.
class LambdaManager {
public:
    static LambdaManager* getInstance();

    std::shared_ptr<Aws::Lambda::LambdaClient> getLambdaClient();
    Aws::Lambda::Model::InvokeOutcome LambdaInvoke(const Aws::Lambda::Model::InvokeRequest& request); // Blocks.
    // Never repeats what may have arrived.
    Aws::Lambda::Model::InvokeOutcome invokeOnce(const Aws::Lambda::Model::InvokeRequest& request);

private:
    LambdaManager() = default;
    std::shared_ptr<Aws::Lambda::LambdaClient> getOnceClient();
    std::shared_ptr<Aws::Lambda::LambdaClient> makeClient(const Aws::Client::ClientConfiguration& configuration);

    std::mutex m_lock;
    std::shared_ptr<Aws::Auth::AWSCredentialsProvider> m_credentials; // Of both.
    std::shared_ptr<Aws::Lambda::LambdaClient> m_client;
    std::shared_ptr<Aws::Lambda::LambdaClient> m_onceClient;
};
