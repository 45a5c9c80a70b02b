#pragma once

#include <memory>

#include <aws/cognito-identity/model/GetCredentialsForIdentityResult.h>
#include <aws/core/auth/AWSCredentialsProvider.h>
#include <aws/core/client/AWSError.h>
#include <aws/core/client/ClientConfiguration.h>
#include <aws/core/utils/Outcome.h>

namespace Aws::CognitoIdentity {
enum class CognitoIdentityErrors { UNKNOWN = 100 };

namespace Model {
    using GetCredentialsForIdentityOutcome
        = Aws::Utils::Outcome<GetCredentialsForIdentityResult, Aws::Client::AWSError<CognitoIdentityErrors>>;
}

class CognitoIdentityClient {
public:
    CognitoIdentityClient(const std::shared_ptr<Aws::Auth::AWSCredentialsProvider>& credentials,
        const Aws::Client::ClientConfiguration& configuration);
};
}
