#include "platform/PlatformLink.h"

#include <chrono>

#include <BuildSettings.h>
#include <aws/cognito-identity/CognitoIdentityClient.h>
#include <aws/cognito-identity/model/GetCredentialsForIdentityResult.h>
#include <aws/core/auth/AWSCredentialsProvider.h>
#include <aws/core/client/ClientConfiguration.h>
#include <aws/core/utils/DateTime.h>
#include <aws/core/utils/memory/AWSMemory.h>
#include <aws/identity-management/auth/CognitoCachingCredentialsProvider.h>

#include "engine/Log.h"
#include "platform/Certificates.h"
#include "platform/CloudCredentials.h"
#include "platform/CloudPatience.h"

namespace {
constexpr const char* kTag = "PlatformLink";
constexpr long kTimeoutMilliseconds = 60'000;
constexpr std::chrono::minutes kCredentialsLife {50}; // They last for an hour.
constexpr long kIdentityRepeats = 5; // Every attempt of another client asks anew: the waits multiply.

// The cloud tells when credentials end by its own clock, but the SDK compares that with the phone's, which may be off.
class CloudCredentials : public Aws::Auth::CognitoCachingAnonymousCredentialsProvider {
public:
    using CognitoCachingAnonymousCredentialsProvider::CognitoCachingAnonymousCredentialsProvider;

protected:
    Aws::CognitoIdentity::Model::GetCredentialsForIdentityOutcome GetCredentialsFromCognito() const override
    {
        auto outcome = CognitoCachingAnonymousCredentialsProvider::GetCredentialsFromCognito();
        if (outcome.IsSuccess()) {
            auto credentials = outcome.GetResult().GetCredentials();
            credentials.SetExpiration(Aws::Utils::DateTime::Now() + kCredentialsLife);
            outcome.GetResult().SetCredentials(credentials);
        }
        return outcome;
    }
};
}

std::shared_ptr<Aws::Auth::AWSCredentialsProvider> makeCloudCredentials(const char* tag)
{
    return Aws::MakeShared<CloudCredentials>(tag, kCloudAccountId, kIdentityPoolId, PlatformLink::getCognitoClient());
}

Aws::Client::ClientConfiguration PlatformLink::getClientConfig()
{
    log(LogLevel::Debug, kTag, "Generate ClientConfig");
    Aws::Client::ClientConfiguration configuration;
    configuration.scheme = Aws::Http::Scheme::HTTPS;
    configuration.region = "us-east-1";
    configuration.maxConnections = 8;
    configuration.requestTimeoutMs = kTimeoutMilliseconds;
    configuration.connectTimeoutMs = kTimeoutMilliseconds;
    configuration.retryStrategy = Aws::MakeShared<CloudPatience>(kTag);
    configuration.caFile = certificatesFile().c_str();
    log(LogLevel::Debug, kTag, "Using AWS CA Cert: %s", configuration.caFile.c_str());
    log(LogLevel::Debug, kTag, "Finished Generating ClientConfig");
    return configuration;
}

std::shared_ptr<Aws::CognitoIdentity::CognitoIdentityClient> PlatformLink::getCognitoClient()
{
    PlatformLink& link = *getInstance();
    const std::lock_guard lock(link.m_clientLock);
    if (!link.m_cognitoClient) {
        log(LogLevel::Debug, kTag, "Generating CognitoClient");
        auto configuration = getClientConfig();
        configuration.retryStrategy = Aws::MakeShared<CloudPatience>(kTag, kIdentityRepeats, false);
        link.m_cognitoClient = Aws::MakeShared<Aws::CognitoIdentity::CognitoIdentityClient>(
            kTag, Aws::MakeShared<Aws::Auth::AnonymousAWSCredentialsProvider>(kTag), configuration);
        log(LogLevel::Debug, kTag, "Finished Generating CognitoClient");
    }
    return link.m_cognitoClient;
}
