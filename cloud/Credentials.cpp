/*
 * Supplies the time, the client configuration and the Cognito credentials that the clients work
 * with, drawn from Clock and LocalCloud. GetAWSCredentials() hands out a cached session token and
 * fetches another shortly before it ends. Constructors report to countClient(), so that tests can
 * see what was made.
 */
#include <cstdlib>
#include <string>

#include <aws/core/client/DefaultRetryStrategy.h>
#include <aws/identity-management/auth/CognitoCachingCredentialsProvider.h>

#include "cloud/ClientCount.h"
#include "cloud/LocalCloud.h"
#include "engine/Clock.h"

namespace {
constexpr double kLifeSeconds = 3600;
constexpr double kGraceSeconds = 30; // New ones are asked for that much earlier.
}

Aws::Utils::DateTime Aws::Utils::DateTime::Now() { return DateTime(Clock::current()->wallSeconds()); }

Aws::Client::ClientConfiguration::ClientConfiguration()
    : retryStrategy(std::make_shared<DefaultRetryStrategy>())
{
    const char* isDisabled = std::getenv("AWS_EC2_METADATA_DISABLED");
    // Only the exact text "true" counts as disabled; "TRUE" or "1" does not. The null test comes
    // first because a std::string can't be compared with a null pointer.
    if (!isDisabled || isDisabled != std::string("true"))
        countClient("EC2Metadata");
}

Aws::CognitoIdentity::CognitoIdentityClient::CognitoIdentityClient(
    const std::shared_ptr<Aws::Auth::AWSCredentialsProvider>&, const Aws::Client::ClientConfiguration&)
{
    countClient("CognitoIdentity");
}

namespace Aws::Auth {
CognitoCachingAnonymousCredentialsProvider::CognitoCachingAnonymousCredentialsProvider(
    const Aws::String&, const Aws::String&, const std::shared_ptr<Aws::CognitoIdentity::CognitoIdentityClient>&)
{
    countClient("CognitoCredentials");
}

AWSCredentials CognitoCachingAnonymousCredentialsProvider::GetAWSCredentials()
{
    // Held during the fetch as well, so threads that arrive meanwhile wait and then find the new
    // token instead of each asking for one.
    const std::lock_guard lock(m_lock);
    // A token that ends at 4600 is replaced once the time has passed 4570.
    if (Aws::Utils::DateTime::Now().SecondsWithMSPrecision() + kGraceSeconds > m_expiry) {
        const auto outcome = GetCredentialsFromCognito();
        m_credentials = AWSCredentials(outcome.GetResult().GetCredentials().GetSessionToken());
        m_expiry = outcome.GetResult().GetCredentials().GetExpiration().SecondsWithMSPrecision();
    }
    return m_credentials;
}

// The token tells its end, for LocalCloud::checkToken().
Aws::CognitoIdentity::Model::GetCredentialsForIdentityOutcome
CognitoCachingAnonymousCredentialsProvider::GetCredentialsFromCognito() const
{
    const auto cloud = LocalCloud::current();
    if (cloud)
        cloud->waitForCredentials();
    // Without a cloud the end is 0, which is long past, so the next request for credentials
    // fetches again.
    const double end = cloud ? cloud->time() + kLifeSeconds : 0;
    Aws::CognitoIdentity::Model::Credentials credentials;
    credentials.SetSessionToken(std::to_string(end).c_str());
    credentials.SetExpiration(Aws::Utils::DateTime(end));
    Aws::CognitoIdentity::Model::GetCredentialsForIdentityResult result;
    result.SetCredentials(credentials);
    return result;
}
}
