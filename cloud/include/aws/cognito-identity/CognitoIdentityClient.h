#pragma once

#include <memory>

#include <aws/core/auth/AWSCredentialsProvider.h>
#include <aws/core/client/ClientConfiguration.h>

namespace Aws::CognitoIdentity {
class CognitoIdentityClient {
public:
    CognitoIdentityClient(const std::shared_ptr<Aws::Auth::AWSCredentialsProvider>& credentials,
        const Aws::Client::ClientConfiguration& configuration);
};
}
