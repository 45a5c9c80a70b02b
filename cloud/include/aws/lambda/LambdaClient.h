#pragma once

#include <memory>

#include <aws/core/client/AWSClient.h>
#include <aws/core/utils/Outcome.h>
#include <aws/lambda/model/InvokeResult.h>

namespace Aws::Lambda {
enum class LambdaErrors { UNKNOWN = 100 };

namespace Model {
    class InvokeRequest;
    using InvokeOutcome = Aws::Utils::Outcome<InvokeResult, Aws::Client::AWSError<LambdaErrors>>;
}

class LambdaClient : public Aws::Client::AWSClient {
public:
    LambdaClient(const std::shared_ptr<Aws::Auth::AWSCredentialsProvider>& credentials,
        const Aws::Client::ClientConfiguration& configuration);
    virtual Model::InvokeOutcome Invoke(const Model::InvokeRequest& request) const; // Blocks.
};
}
