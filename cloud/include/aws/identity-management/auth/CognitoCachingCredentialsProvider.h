#pragma once

#include <memory>
#include <mutex>

#include <aws/cognito-identity/CognitoIdentityClient.h>
#include <aws/core/auth/AWSCredentialsProvider.h>

namespace Aws::Auth {
// Asks for new credentials when the device's clock says that the old ones have expired.
class CognitoCachingAnonymousCredentialsProvider : public AWSCredentialsProvider {
public:
    CognitoCachingAnonymousCredentialsProvider(const Aws::String& accountId, const Aws::String& identityPoolId,
        const std::shared_ptr<Aws::CognitoIdentity::CognitoIdentityClient>& client = nullptr);
    AWSCredentials GetAWSCredentials() override;

protected:
    virtual Aws::CognitoIdentity::Model::GetCredentialsForIdentityOutcome GetCredentialsFromCognito() const;

private:
    std::mutex m_lock;
    AWSCredentials m_credentials;
    double m_expiry = 0;
};
}
