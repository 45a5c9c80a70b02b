#pragma once

#include <memory>

#include <aws/core/auth/AWSCredentialsProvider.h>
#include <aws/core/utils/memory/stl/AWSString.h>

namespace Aws::CognitoIdentity {
class CognitoIdentityClient;
}

namespace Aws::Auth {
class CognitoCachingAnonymousCredentialsProvider : public AWSCredentialsProvider {
public:
    CognitoCachingAnonymousCredentialsProvider(const Aws::String& accountId, const Aws::String& identityPoolId,
        const std::shared_ptr<Aws::CognitoIdentity::CognitoIdentityClient>& client = nullptr);
};
}
